#include "meta/missions/SubWindow_MissionClear.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/managers/GameMgr.h"
#include "lobby/LobbyMgr.h"
#include "meta/missions/Helper_Mission.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/RewardGroup.h"
#include "net/AwaitReply.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(MissionClearPopup, SubWindow, FIELDS(missionTitle, missionDesc, _rewardGroup),
                   OPERATIONS(OnClickReward, OnClickCancel))
DESCRIBE_COMPONENT(SubWindow_MissionClear, MissionClearPopup, FIELDS(),
                   OPERATIONS(OnClickMoveToMissionWindow))
DESCRIBE_COMPONENT(SubWindow_GuideMissionClear, MissionClearPopup, FIELDS())

void MissionClearPopup::Announce(const Shared<MissionData>& mission) {
    if (!mission || mission->_state != MissionState::CompletePopup) return CloseWindow();
    SetClearMissionData(mission);
    mission->SetState(MissionState::CompleteBadge, false);
}

void MissionClearPopup::SetClearMissionData(const Shared<MissionData>& data) {
    _missionItemData = data;
    Helper_UI::Write(missionTitle, data ? Helper_Mission::GetTitle(*data) : "");
    Helper_UI::Write(missionDesc, data ? Helper_Mission::GetDesc(*data) : "");
    _rewardGroup->InitRewards(data ? Helper_Mission::GetRewards(*data) : nullptr);
}

void MissionClearPopup::OnClickReward() {
    if (_missionItemData && RefuseWhileWaiting()) return;
    if (_missionItemData) Claim();
    CloseWindow();
}

// ---- Daily and weekly missions, achievements ----

Routine SubWindow_MissionClear::OnProcess_Open() {
    ListenWhileOpen(MissionMgr::eventOnRecvDailyMissionReward,
                    Bind<&SubWindow_MissionClear::OnReceiveDailyReward>(this));
    ListenWhileOpen(MissionMgr::eventOnRecvAchieveMissionReward,
                    Bind<&SubWindow_MissionClear::OnReceiveAchieveReward>(this));
    // Yesterday's can no longer be claimed.
    ListenWhileOpen(
        GameMgr::eventNewDay, Bind(this, [this] {
            if (std::ranges::count(MissionMgr::Instance()->GetCommonMissions(), _missionItemData) == 0)
                CloseWindow();
        }));
    Announce(MissionMgr::Instance()->GetFirstCompletedPopupData());
    co_return;
}

void SubWindow_MissionClear::Claim() { MissionMgr::Instance()->Claim(_missionItemData); }

void SubWindow_MissionClear::OnReceiveDailyReward(int32_t missionID) {
    if (missionID == 0 || !_missionItemData || missionID == _missionItemData->GetID()) CloseWindow();
}

void SubWindow_MissionClear::OnClickMoveToMissionWindow() {
    const Shared<MissionData> mission = _missionItemData;
    if (!mission) return;
    MissionCategoryType& category = MissionMgr::Instance()->selectMissionCategoryType;
    if (mission->IsDailyMission()) category = MissionCategoryType::dailyMission;
    if (mission->IsWeeklyMission()) category = MissionCategoryType::week;
    if (mission->IsAchieveMission()) category = MissionCategoryType::achieve;
    if (mission->IsPersonalMission()) category = MissionCategoryType::personalMission;
    const WindowType list = mission->IsPersonalMission() ? WindowType::actorInfo : WindowType::mission;
    if (LobbyMgr::Instance()->IsInLobbyState()) CloseWindow();  // a result would begin its lessons then
    SelectedBattle().TryGotoLobby(list, SubWindowType::none);
}

// ---- The guide ----

Routine SubWindow_GuideMissionClear::OnProcess_Open() {
    // The guide's window can open above it, and the step be claimed there.
    ListenWhileOpen(MissionMgr::eventOnRecvGuideMissionReward,
                    Bind(this, [this](int32_t) { CloseWindow(); }));
    Announce(MissionMgr::Instance()->_curGuideMission);
    co_return;
}

void SubWindow_GuideMissionClear::Claim() {
    _missionItemData->SetState(MissionState::WaitReward, false);
    MissionMgr::Instance()->Claim(_missionItemData);
    UIMgr::Instance()->ShowNetLoadingUINow();
    AutoPopupMgr::Instance()->AddAutoPopup(SubWindowType::guideWindow);
}
