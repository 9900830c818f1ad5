#include "battle/hud/BattleButtons.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/storage/GameOption.h"
#include "engine/space/ParticleSystem.h"
#include "engine/ui/WidgetAnimator.h"
#include "lobby/LobbyMgr.h"
#include "net/QWNetworkMgr.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleAutoButton, Component,
                   FIELDS(anim, lockAutoImage, lockObject, battleScaleButton, _NormalMark, _AutoMark),
                   OPERATIONS(ToggleAutoBattle, SetBattleScaleButton))
DESCRIBE_COMPONENT(BattleSacleButton, Component, FIELDS(), OPERATIONS(OnClickChangeBattleScale))
DESCRIBE_COMPONENT(BattleCancelButton, Component, FIELDS(), OPERATIONS(OnCancelBattle))
DESCRIBE_COMPONENT(BattleContinueButton, Component, FIELDS(), OPERATIONS(OnClickContinueBattle))
DESCRIBE_COMPONENT(BattleGotoLobbyButton, Component, FIELDS(reserveWindow),
                   OPERATIONS(OnGotoLobby, OnGotoLobby_OpenLastWindow))
DESCRIBE_COMPONENT(BattleReplayButton, Component, FIELDS(), OPERATIONS(OnReplayBattle))
DESCRIBE_COMPONENT(HidePveUI, Component, FIELDS(_targetObjs, _DoHideToggleOnStart),
                   OPERATIONS(onToggleHideBtn))

namespace {

BattleData_Control& control() { return *BattleDataMgr::Instance()->control; }

WindowType WindowOf(GDE_MapType mapType) {
    switch (mapType) {
        case GDE_MapType::Adventure:
        case GDE_MapType::AdventureHard: return WindowType::adventure;
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold: return WindowType::dailyDungeon;
        case GDE_MapType::Tower: return WindowType::combatPrepare;
        case GDE_MapType::KingsTreasure: return WindowType::kingsTreasure;
        default: return WindowType::none;
    }
}

}  // namespace

// ---- BattleAutoButton ----

void BattleAutoButton::OnEnable() {
    SetAutoBattle(control().curAutoBattleType);
    SetVisibleLockObject(false);
}

void BattleAutoButton::ToggleAutoBattle() {
    const bool wasAuto = control().curAutoBattleType == AutoBattleType::Auto;
    control().SetUser_AutoBattle(wasAuto ? AutoBattleType::Normal : AutoBattleType::Auto);
    SetAutoBattle(control().curAutoBattleType);
}

void BattleAutoButton::SetAutoBattle(AutoBattleType type) {
    Helper_UI::SetActive(_AutoMark, type == AutoBattleType::Auto);
    Helper_UI::SetActive(_NormalMark, type == AutoBattleType::Normal);
    UpdateAnimation();
}

void BattleAutoButton::UpdateAnimation() {
    if (anim) anim->SetBool("on", true);
}

void BattleAutoButton::SetVisibleLockObject(bool is_on) {
    const bool isLocked = control().curAutoBattleType == AutoBattleType::AlwaysOff;
    Helper_UI::SetActive(lockObject, isLocked);
    if (!lockAutoImage) return;
    Helper_UI::SetActive(lockAutoImage->GetParent(), !isLocked);
    if (!isLocked) lockAutoImage->SetActive(is_on);
}

void BattleAutoButton::SetBattleScaleButton(bool isOn) {
    Helper_UI::SetActive(battleScaleButton, isOn && !BattleDataMgr::Instance()->isArenaMap());
}

void BattleAutoButton::StopAni() {
    if (!anim) return;
    GetObject()->SetParent(nullptr);
    anim->SetBool("on", false);
    for (const Ref<ParticleSystem>& particles : GetObject()->GetComponentsInChildren<ParticleSystem>(true)) {
        particles->Stop();
        particles->Clear();
        particles->GetObject()->SetActive(false);
    }
}

// ---- Ending, going on, leaving ----

void BattleCancelButton::OnCancelBattle() {
    Helper_MsgBox::LocalizeDefault(Bind<&BattleCancelButton::OnMsgBoxEvent_CancelBattle>(this),
                                   "ui_surrender", "ui_surrender_desc", MessageButtonType::OK_CANCEL);
}

void BattleCancelButton::OnMsgBoxEvent_CancelBattle(bool isOk) {
    if (isOk) SelectedBattle().TrySurrenderBattle();
}

void BattleContinueButton::OnClickContinueBattle() { SelectedBattle().TryContinueBattle(); }

void BattleGotoLobbyButton::OnGotoLobby() {
    if (LobbyMgr::Instance()->IsLoadedLobby())
        UIMgr::Instance()->CloseAllLobbyWindow();
    else
        SelectedBattle().TryGotoLobby(reserveWindow, SubWindowType::none);
}

void BattleGotoLobbyButton::OnGotoLobby_OpenLastWindow() {
    SelectedBattle().TryGotoLobby(WindowOf(SelectedBattle().curMapType()), SubWindowType::none);
}

void BattleReplayButton::OnReplayBattle() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const Ref<BattleStage> stage = battle->curBattleStage;
    if (stage) {
        SelectedBattle().SetSector(0, true);
        stage->SetVisible_CombatPrepareArea(!QWNetworkMgr::IsClientMode());
    }
    if (QWNetworkMgr::IsClientMode()) {
        UIMgr::Instance()->CloseAllUI(true);
        if (stage) stage->Restart();
    } else {
        const GDE_MapType mapType = SelectedBattle().curMapType();
        UIMgr::Instance()->OpenWindow(mapType == GDE_MapType::None ? WindowType::combatPrepare
                                                                   : UIMgr::GetPrepareWindowType(mapType));
    }
    battle->ReplayStepWithSmartCaching = BattleScenarioReplayStepEnum::SELECT;
}

// ---- HidePveUI ----

void HidePveUI::onToggleHideBtn() {
    *DataStorage::GameOption::_HideUI = !*DataStorage::GameOption::_HideUI;
    UpdateVisible();
}

void HidePveUI::UpdateVisible() {
    _bShowTargets = !*DataStorage::GameOption::_HideUI;
    for (const Ref<SceneObject>& object : _targetObjs) Helper_UI::SetActive(object, _bShowTargets);
}

void HidePveUI::OnUpdate() {
    if (_bShowTargets == *DataStorage::GameOption::_HideUI) UpdateVisible();
}
