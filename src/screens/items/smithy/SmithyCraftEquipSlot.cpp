#include "screens/items/smithy/SmithyCraftEquipSlot.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SmithyTables.h"
#include "engine/platform/Log.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "roster/display/StandardItemSlot.h"
#include "rules/SmithyPrices.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SmithyCraftEquipMaterial.h"
#include "screens/items/smithy/SmithyCraftEquipWindow.h"
#include "screens/items/smithy/SmithyCraftRewardWindow.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/widgets/GrayUI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(SmithyCraftEquipSlot, SmithyCraftSlot,
                   FIELDS(_craftEquipWindow, _rewardWindow, _material1, _material2, _material3, _itemSlot,
                          _iconGrayUI, _material1_UpImg, _material2_UpImg, _material3_UpImg,
                          _material1_DownImg, _material2_DownImg, _material3_DownImg, buttonImg, enableSprite,
                          disableSrpite, _itemCraftHelpList),
                   OPERATIONS(OnPlus, OnOpenRewardWindw, OnRequestCraft, OnCancel, RefreshInventory))

void SmithyCraftEquipSlot::Open(const DataRef<GDS_ItemCraft>& script, uint8_t craftslot) {
    _craftslot = craftslot;
    GetObject()->SetActive(true);
    GameMgr::PushEscapeFunc(Bind<&SmithyCraftEquipSlot::closeWindow>(this));
    SetCraftInfo(script);
    Listen(SubWindow_Reward::eventClosed, Bind(this, [this] {
               const DataRef<GDS_ItemCraft> recipe =
                   GameDB::Instance()->FindItemCraftReqLv(AccountMgr::Instance()->accountLevel);
               recipe == _script ? ShowCraftInfo() : SetCraftInfo(recipe);
               SetRewardList(_script);  // the odds may be on show
           }));
}

void SmithyCraftEquipSlot::SetCraftInfo(DataRef<GDS_ItemCraft> script) {
    if (!script) return;
    _script = script;
    _main_material = {};
    ShowCraftInfo();
}

void SmithyCraftEquipSlot::ShowCraftInfo() {
    isAbleCraft = false;
    if (!_script || !GameDB::Instance()->FindMaterialItem(_script->RecipeID)) return;
    ShowRecipeItem();
    _material1->SetMaterialItem(_script->MainMaterial1, _script->MainMaterialCount1);
    _material2->SetMaterialItem(_script->MainMaterial2, _script->MainMaterialCount2);
    _material3->SetMaterialItem(_script->MainMaterial3, _script->MainMaterialCount3);
    UpdateNeedMaterialCount();
    HelpTooltipMgr::Instance()->PrepareHelpList(_itemCraftHelpList);
    TutorialMgr::Instance()->Trigger_Smity(TutorialTriggerType::Smity_OnSelectRecipe);
}

void SmithyCraftEquipSlot::ShowRecipeItem() {
    const int32_t held = Helper_Smithy::Held(GDE_RewardType::Material, _script->RecipeID);
    const bool isShort = !HasRecipe();
    Helper_UI::SetKey(_itemName, _script->InName);
    _itemSlot->InitRewardItem(GDE_RewardType::Material, _script->RecipeID, 0, held, 0);
    Helper_Smithy::ShowNeed(_itemCount, _script->RecipeCount, isShort);
    if (!_iconGrayUI) _iconGrayUI = _itemSlot->GetComponent<GrayUI>();
    if (_iconGrayUI) _iconGrayUI->SetGrayMaterial(isShort);
}

bool SmithyCraftEquipSlot::HasRecipe() const {
    return Helper_Smithy::Held(GDE_RewardType::Material, _script->RecipeID) >= _script->RecipeCount;
}

void SmithyCraftEquipSlot::closeWindow() {
    Release();
    GetObject()->SetActive(false);
    GetObject()->GetComponentInParents<SmithyWindow>()->PrepareHelp();
}

void SmithyCraftEquipSlot::Release() {
    _rewardWindow->CloseWindow();
    _script = nullptr;
    _main_material = {};
    _itemSlot->Init(nullptr);
    Helper_UI::Unload_UIAssetIcon(_itemImage);
    for (const Ref<LocalizeString>& label : {_itemName, _itemCount, _userCount}) Helper_UI::Write(label, "");
    for (const Ref<SmithyCraftEquipMaterial>& cell : Cells()) cell->Release();
    GameMgr::PopEscapeFunc(Bind<&SmithyCraftEquipSlot::closeWindow>(this));
}

// ---- Shifting the weight ----

SmithyCraftEquipSlot::Percentages SmithyCraftEquipSlot::Raised(Percentages shares, size_t index) {
    const int32_t step = std::min(GameDB::CraftAddPercent, GameDB::CraftMaxAddPercent - shares[index]);
    if (step <= 0) return shares;
    shares[index] += step;

    const float loss = step < GameDB::CraftAddPercent ? static_cast<float>(step) * -0.5f
                                                      : static_cast<float>(GameDB::CraftRemovePercent);
    const auto lower = [](int32_t& share, float by) {
        share = static_cast<int32_t>(static_cast<float>(share) + by);
    };
    int32_t& first = shares[index == 0 ? 1 : 0];
    int32_t& second = shares[index == 2 ? 1 : 2];
    const bool firstGives = first > GameDB::CraftMaxRemovePercent;
    if (firstGives == (second > GameDB::CraftMaxRemovePercent)) {
        lower(first, loss);
        lower(second, loss);
    } else {
        lower(firstGives ? first : second, 2 * loss);
    }
    return shares;
}

void SmithyCraftEquipSlot::OnPlus(Ref<SmithyCraftEquipMaterial> material) {
    const auto cells = Cells();
    const auto index = static_cast<size_t>(std::ranges::find(cells, material) - cells.begin());
    if (!_script || index == cells.size() || _main_material[index] >= GameDB::CraftMaxAddPercent) return;
    _main_material = Raised(_main_material, index);
    LogPercentages();
    UpdateNeedMaterialCount();
}

void SmithyCraftEquipSlot::UpdateNeedMaterialCount() {
    const auto cells = Cells();
    const int32_t counts[] = {_script->MainMaterialCount1, _script->MainMaterialCount2,
                              _script->MainMaterialCount3};
    isAbleCraft = true;
    for (size_t i = 0; i < cells.size(); ++i) {
        const int32_t need = SmithyPrices::NeedCount(*_script, counts[i], _main_material[i]);
        cells[i]->UpdateNeedCount(need);
        cells[i]->SetFillGauge(_main_material[i]);
        isAbleCraft = isAbleCraft && cells[i]->isEnoughMaterial(need);
    }
    Helper_UI::SetSprite(buttonImg, isAbleCraft && HasRecipe() ? enableSprite : disableSrpite);
    SetUpDownImage(_main_material[0], _material1_UpImg, _material1_DownImg);
    SetUpDownImage(_main_material[1], _material2_UpImg, _material2_DownImg);
    SetUpDownImage(_main_material[2], _material3_UpImg, _material3_DownImg);
}

void SmithyCraftEquipSlot::SetUpDownImage(int32_t value, const Ref<Image>& up, const Ref<Image>& down) {
    Helper_UI::SetActive(up, value > 0);
    Helper_UI::SetActive(down, value < 0);
}

void SmithyCraftEquipSlot::LogPercentages() const {
    const auto [first, second, third] = _main_material;
    Log::DebugInfo(
        FormatText("craft percentages {0}, {1}, {2}; sum {3}", first, second, third, first + second + third));
}

// ---- The odds ----

void SmithyCraftEquipSlot::OnOpenRewardWindw() {
    SetRewardList(_script);
    _rewardWindow->OpenWindow();
}

void SmithyCraftEquipSlot::SetRewardList(const DataRef<GDS_ItemCraft>& script) {
    if (!script) return;
    DataRows<GDS_RewardList> rows;
    for (const int32_t list :
         {script->ResultRewardListID1, script->ResultRewardListID2, script->ResultRewardListID3})
        GameDB::Instance()->FindRewardIDList(list, rows);
    _rewardWindow->InitRewardWindow(rows, script->InName);
}

// ---- Starting ----

void SmithyCraftEquipSlot::OnRequestCraft() {
    if (!_script || RefuseWhileWaiting()) return;
    // Enchanting and jewels lead here earlier than the guide.
    if (!ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::Craft)) {
        Helper_Account::ShowContentsLockMsg(GDE_ContentsType::Craft);
        return;
    }
    if (!isAbleCraft) {
        Helper_Smithy::Refuse("ui_msg_craft_lack_material");
        return LogPercentages();
    }
    if (!HasRecipe()) {
        const std::string& name = GameDB::Instance()->FindMaterialItem(_script->RecipeID)->InName;
        Helper_Smithy::Refuse("ui_msg_craft_lack_recipe", {Localized(name)});
        return;
    }
    Helper_Smithy::Ask(
        [this] {
            QWNetworkMgr::Instance()->SendItemCraftStart(_craftslot, _script->ID, _main_material[0],
                                                         _main_material[1], _main_material[2]);
        },
        Bind<&SmithyCraftEquipSlot::RecvPacketStart>(this));
}

// The queue shows the craft although the panel was left before the reply.
void SmithyCraftEquipSlot::RecvPacketStart(const ReplyOutcome& reply) {
    if (!reply.IsAccepted() || !_craftEquipWindow->IsActiveAndEnabled()) return;
    closeWindow();
    _craftEquipWindow->CloseWindow();
    _craftEquipWindow->OpenWindow();
}
