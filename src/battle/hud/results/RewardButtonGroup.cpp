/*
 * Chooses the buttons that lead out of the reward window by the outcome of the battle and the kind
 * of map. Init hides all groups and then shows at most one. The adventure and treasure buttons
 * start locked after a victory, and the caller must unlock them through SetInteractable.
 */
#include "battle/hud/results/RewardButtonGroup.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "lobby/select/AdventureRewardButton.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(RewardButtonGroup, Component,
                   FIELDS(adventrueBtnUI, noxBtnUI, kingstreasureBtnUI, losebtnName, loseMapObj,
                          adventureBtnGroup, dailyBattleBtnGroup, loseBtnGroup, noxTowerBtnGroup,
                          kingsTreasureBtnGroup))

void RewardButtonGroup::Init() {
    // Needed on a second Init, which could otherwise leave the group of the last battle beside the
    // new one.
    Close();
    if (SelectedBattle().lastBattleFinishType == BattleFinishType::Win)
        ShowWinGroup();
    else
        ShowLoseGroup();
}

void RewardButtonGroup::ShowWinGroup() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const auto showWaiting = [](const Ref<SceneObject>& group, const Ref<AdventureRewardButton>& buttons) {
        Helper_UI::SetActive(group, true);
        if (!buttons) return;
        buttons->Init();
        buttons->SetInteractable(false);
    };
    // The first match decides; a map of none of these kinds gets no buttons here.
    if (battle->isChapterMap()) {
        showWaiting(adventureBtnGroup, adventrueBtnUI);
    } else if (battle->isDailyBattleMap()) {
        Helper_UI::SetActive(dailyBattleBtnGroup, true);
    } else if (battle->IsNoxMap()) {
        // These buttons are not locked here, so SetInteractable passes them by.
        if (noxBtnUI) noxBtnUI->InitNox();
        Helper_UI::SetActive(noxTowerBtnGroup, true);
    } else if (battle->IsKingsTreasureMap()) {
        showWaiting(kingsTreasureBtnGroup, kingstreasureBtnUI);
    }
}

void RewardButtonGroup::ShowLoseGroup() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    Helper_UI::SetActive(loseMapObj, !battle->IsNoxMap());
    // Maps that match neither this check nor the next keep the label that the button already has.
    if (battle->isChapterMap() || battle->IsKingsTreasureMap())
        Helper_UI::SetKey(losebtnName, "ui_common_btn_map");
    if (battle->isDailyBattleMap()) Helper_UI::SetKey(losebtnName, "ui_btn_dailydungeon_select");
    Helper_UI::SetActive(loseBtnGroup, true);
}

void RewardButtonGroup::SetInteractable(bool interactable) {
    for (const Ref<AdventureRewardButton>& buttons : {adventrueBtnUI, kingstreasureBtnUI})
        if (buttons) buttons->SetInteractable(interactable);
}

void RewardButtonGroup::Close() {
    for (const Ref<SceneObject>& group :
         {adventureBtnGroup, dailyBattleBtnGroup, loseBtnGroup, noxTowerBtnGroup, kingsTreasureBtnGroup})
        Helper_UI::SetActive(group, false);
}
