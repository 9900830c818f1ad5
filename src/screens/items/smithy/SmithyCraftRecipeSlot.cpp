#include "screens/items/smithy/SmithyCraftRecipeSlot.h"

#include "data/GameDB.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SmithyTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "net/account/AccountMgr.h"
#include "screens/items/smithy/SmithyCraftEquipSlot.h"
#include "screens/items/smithy/SmithyCraftJewelSlot.h"
#include "screens/items/smithy/SynthesisGoods.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(SmithyCraftRecipeSlot, SmithyCraftSlot,
                   FIELDS(_lockBg, normalSprite, lockSprite, notenoughSprite, recipeImg, _itemLv))

bool SmithyCraftRecipeSlot::CheckReqLeve(int32_t reqLv) {
    const bool isOpen = AccountMgr::Instance()->accountLevel >= reqLv;
    if (!isOpen) _isAbleCraft = false;
    return isOpen;
}

void SmithyCraftRecipeSlot::OnUnLockRecipe(int32_t reqLv, const std::string& recipeName) {
    MessageBoxMgr::Instance()->ShowMessage_Default(
        {}, Localized("ui_common_notice"),
        Localized("ui_smithy_recipe_lv", {std::to_string(reqLv), Localized(recipeName)}) + "\n\n" +
            Localized("ui_smithy_craft_notice_msg"));
}

// ---- Jewels and materials ----

void SmithyCraftRecipeSlot::InitSynthesisSlot(DataRef<GDS_ItemCraftMaterial> script,
                                              const Ref<SmithyCraftJewelSlot>& craftSynthesisSlot) {
    if (!script) return;
    _materialScript = script;
    _isAbleCraft = false;
    const auto input = SynthesisGoods::Find(script->ItemCraftType, script->Material1);
    const auto result = SynthesisGoods::Find(script->ItemCraftType, script->ResultItemID);
    if (!input || !result) return;
    if (input->type == GDE_RewardType::Jewel) {
        _jewelScript = GameDB::Instance()->FindJewelItem(script->Material1);
        _jewelType = _jewelScript->ItemJewelType;
    }
    Helper_UI::SetKey(_itemName, result->InName);
    Helper_UI::Write(_userCount, std::to_string(result->held));
    _itemImage->iconType = UIAssetIcon::IconType::Item;
    _itemImage->LoadImage(result->IconPath);

    const bool isOpen = CheckReqLeve(script->ReqLevel);
    _isAbleCraft = isOpen && input->held >= script->MaterialCount1;
    Helper_UI::SetSprite(_lockBg, _isAbleCraft ? normalSprite : isOpen ? notenoughSprite : lockSprite);
    Helper_UI::SetActive(_lockImage, !isOpen);
    _eventButton->clicked.Clear();
    if (isOpen)
        _eventButton->clicked.Add(
            Bind<&SmithyCraftRecipeSlot::OnSynthesiRecipe>(this, script, craftSynthesisSlot));
    else
        _eventButton->clicked.Add(
            Bind<&SmithyCraftRecipeSlot::OnUnLockRecipe>(this, script->ReqLevel, result->InName));
}

void SmithyCraftRecipeSlot::OnSynthesiRecipe(const DataRef<GDS_ItemCraftMaterial>& script,
                                             const Ref<SmithyCraftJewelSlot>& craftSynthesisSlot) {
    craftSynthesisSlot->SetCraftInfo(script);
}

// ---- Equipment ----

void SmithyCraftRecipeSlot::InitRecipeSlot(DataRef<GDS_ItemCraft> script, uint8_t craftSlot,
                                           const Ref<SmithyCraftEquipSlot>& craftEquipSlot) {
    if (!script) return;
    _script = script;
    if (craftEquipSlot) _curSlot = craftEquipSlot;
    Helper_UI::Write(_itemLv, std::to_string(script->ReqLevel));
    Helper_UI::SetKey(_itemName, script->InName);
    const bool isOpen = CheckReqLeve(script->ReqLevel);
    SetGray(!isOpen);
    Helper_UI::SetActive(_lockImage, !isOpen);
    Helper_UI::SetActive(recipeImg, isOpen);
    _eventButton->clicked.Clear();
    if (isOpen)
        _eventButton->clicked.Add(
            Bind<&SmithyCraftRecipeSlot::OnCraftRecipe>(this, script, craftSlot, craftEquipSlot));
    else
        _eventButton->clicked.Add(
            Bind<&SmithyCraftRecipeSlot::OnUnLockRecipe>(this, script->ReqLevel, script->InName));
}

void SmithyCraftRecipeSlot::OnCraftRecipe(const DataRef<GDS_ItemCraft>& script, uint8_t craftSlot,
                                          const Ref<SmithyCraftEquipSlot>& craftEquipSlot) {
    if (script) craftEquipSlot->Open(script, craftSlot);
}
