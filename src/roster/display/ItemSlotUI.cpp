/*
 * Shows an item from its table row: icon, grade, level, count, name and description. The Init
 * overloads first call Clear, then look up a row and hand its fields to ItemSlot, which hides the
 * labels that have nothing to say. The equipment overload afterwards writes coloured name, grade
 * and level texts over that result, and the reward overload adds ability lines and a tooltip for
 * some types. An unknown id therefore leaves a cleared slot. Sockets and the tooltip of an owned
 * piece are filled by separate calls, since they need the item and not its row.
 */
#include "roster/display/ItemSlotUI.h"

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/display/JewelSocketUI.h"
#include "roster/items/EquipItem.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"

DESCRIBE_COMPONENT(ItemSlotUI, Component,
                   FIELDS(actorFragmentCountText, itemImage, actorPieceImage, actorSummonPieceImage,
                          countText, levelText, bonuslevelText, itemgrade, gradeText, bgImg, itemName,
                          itemDesc, gemSprite, _actorFragmentParentObj, _jewelSocket, _itemAbilityArr))

void ItemSlotUI::Init(int32_t _item_id, int32_t _item_lv, int32_t _item_bonus_lv) {
    Init(GameDB::Instance()->FindEqipItem(_item_id), _item_lv, _item_bonus_lv);
}

void ItemSlotUI::Init(const DataRef<ProgramItemScript>& script, int32_t _item_lv, int32_t _item_bonus_lv) {
    Clear();
    if (!script) return;
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    const GDE_ItemGradeType grade = script->ItemGradeType;
    // Level and count go in as 0 to keep their labels hidden; the level is written further down
    // with its own localized wording.
    ItemSlot(script->IconPath, grade, 0, 0, script->InName, "");
    if (itemName) itemName->RefreshLocale();
    // The coloured name is written after the key has been set and refreshed, so that it is the
    // text that stays.
    Helper_UI::Write(itemName, texts->GetItemColorLocalizeStr(script->InName, EnumText(grade)));
    if (gradeText && grade != GDE_ItemGradeType::None) {
        gradeText->SetRich(true);
        gradeText->SetText(texts->GetItemGradeLocalizeStr(EnumText(grade)));
    }
    if (bgImg) bgImg->SetColor(Helper_UI::GetGradeColor(grade));
    // Level 0 means that no level is known, and both level labels stay as hidden as Clear and
    // ItemSlot left them.
    if (_item_lv == 0) return;
    Helper_UI::SetText(levelText, Localized("ui_common_level", {std::to_string(_item_lv)}));
    Helper_UI::Write(bonuslevelText, Localized("ui_common_level_up2", {std::to_string(_item_bonus_lv)}));
    // Clear disabled this label, so a bonus of 3 has to enable it again, while 0 keeps it off.
    Helper_UI::SetEnabled(bonuslevelText, _item_bonus_lv != 0);
}

void ItemSlotUI::Init(GDE_RewardType rewardType, int32_t _item_id, int32_t _item_lv, int32_t count, bool) {
    Clear();
    const Shared<GameDB> db = GameDB::Instance();
    constexpr GDE_ItemGradeType noGrade = GDE_ItemGradeType::None;
    switch (rewardType) {
        case GDE_RewardType::FreeGem:
            // Free gems have no table row, so a fixed sprite goes straight to the image without an
            // icon path; the count is not shown.
            if (itemImage) Helper_UI::SetSprite(itemImage->imageTarget(), gemSprite);
            break;
        case GDE_RewardType::ItemEquip:
            if (const auto row = db->FindEqipItem(_item_id))
                ItemSlot(row->IconPath, row->ItemGradeType, _item_lv, 0, row->InName, "");
            break;
        case GDE_RewardType::Rune:
            if (const auto row = db->FindRuneItem(_item_id))
                ItemSlot(row->IconPath, noGrade, 0, 0, "", "", UIAssetIcon::IconType::Rune);
            break;
        case GDE_RewardType::Jewel:
            if (const auto row = db->FindJewelItem(_item_id)) {
                // The description has no column of its own here: its key is the name's key with
                // "_desc" appended.
                ItemSlot(row->IconPath, row->ItemGradeType, 0, count, row->InName, row->InName + "_desc");
                // Clear hid these lines and SetJewelAbilities only fills them, so they must be
                // switched on here.
                for (const Ref<ItemAbilitySlotUI>& line : _itemAbilityArr) Helper_UI::SetActive(line, true);
                ItemAbilitySlotUI::SetJewelAbilities(_itemAbilityArr, *row);
                SetTooltipItem(rewardType, _item_id);
            }
            break;
        case GDE_RewardType::Material:
            if (const auto row = db->FindMaterialItem(_item_id)) {
                ItemSlot(row->IconPath, noGrade, 0, count, row->InName, row->InName + "_desc");
                SetTooltipItem(rewardType, _item_id);
            }
            break;
        default: break;
    }
}

// Runs before each fill, because a slot is reused and the reward types fill different parts; a
// leftover label would otherwise describe the previous item.
void ItemSlotUI::Clear() {
    Helper_UI::Unload_UIAssetIcon(itemImage);
    Helper_UI::Write(actorFragmentCountText, "");
    Helper_UI::Write(gradeText, "");
    Helper_UI::SetEnabled(bonuslevelText, false);
    // The labels have different Ref types, so the element type is spelled out; a bare braced list
    // could not deduce one.
    for (const Ref<Component>& label :
         std::initializer_list<Ref<Component>>{levelText, countText, itemName, itemDesc})
        Helper_UI::SetActive(label, false);
    for (const Ref<ItemAbilitySlotUI>& line : _itemAbilityArr) Helper_UI::SetActive(line, false);
    // Type None with id 0 takes the last item off the tooltip; the reward types that set none keep
    // it that way.
    SetTooltipItem(GDE_RewardType::None, 0);
}

// An empty path returns before anything changes. Otherwise a level of 0 and a count of 5 hide the
// level label and show "5", and empty keys hide name and description.
void ItemSlotUI::ItemSlot(const std::string& icon_path, GDE_ItemGradeType gradeType, int32_t item_lv,
                          int32_t item_count, const std::string& name, const std::string& desc,
                          UIAssetIcon::IconType iconType) {
    if (icon_path.empty()) return;
    SetItemImage(iconType, icon_path);
    if (itemgrade) itemgrade->SetSprite(IconCacheMgr::Instance()->LoadItemGrade(gradeType));
    Helper_UI::Write(levelText, "Lv. " + std::to_string(item_lv));
    Helper_UI::SetActive(levelText, item_lv != 0);
    Helper_UI::Write(countText, std::to_string(item_count));
    Helper_UI::SetActive(countText, item_count != 0);
    Helper_UI::SetKey(itemName, name);
    Helper_UI::SetActive(itemName, !name.empty());
    Helper_UI::SetKey(itemDesc, desc);
    Helper_UI::SetActive(itemDesc, !desc.empty());
}

void ItemSlotUI::SetTooltipItem(GDE_RewardType type, int32_t id) {
    if (const Ref<TooltipData_Item> data = GetComponent<TooltipData_Item>()) data->SetData(id, type);
}

// An owned piece is told by its serial and goes to another component than SetTooltipItem uses;
// without that component or an item nothing happens.
void ItemSlotUI::SetToolTipEquipItem(const Shared<EquipItem>& item) {
    const Ref<TooltipData_ItemEquip> data = GetComponent<TooltipData_ItemEquip>();
    if (data && item) data->SetData(item->_serialID);
}

void ItemSlotUI::SetItemImage(UIAssetIcon::IconType type, const std::string& path) {
    if (!itemImage) return;
    // The type is set before loading, as LoadImage is given nothing but the path.
    itemImage->iconType = type;
    itemImage->LoadImage(path);
}

void ItemSlotUI::SetJewel(const Shared<EquipItem>& item) {
    if (item && _jewelSocket) _jewelSocket->InitJewelSocket(item);
}
