/*
 * Fills one mission row and passes its clicks on. Init stores the mission and redraws the whole
 * row from it: kind, texts, rewards, state buttons and gauge. The click handlers later read the
 * same stored mission, so they act on whatever Init was given last. ShowState and ShowGauge use
 * that mission unchecked and must run after Init has found one, while the other drawing steps cope
 * with none.
 */
#include "meta/missions/MissionItem.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/LobbyMgr.h"
#include "meta/missions/Helper_Mission.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/RewardGroup.h"
#include "meta/rewards/Rewards.h"
#include "net/AwaitReply.h"
#include "ui/Helper_UI.h"
#include "ui/localize/TextWidgets.h"
#include "ui/windows/ReservedUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(MissionItem, Component,
                   FIELDS(_activeObject, _onEmpty, _markNormalMission, _markWeeklyMisson, _markEventMission,
                          _markPersonalMission, _markAchieve, titleText, descText, gaugeText, gaugeImageBG,
                          gaugeImage, _rewardGroup, _btnPlay, _btnReplay, _btnRecvReward, _btnShortCut,
                          _btnRefresh, _btnChange, clearImage, _onEndState, _onLockState, _onNewState,
                          _markForCannotChange, _remainedMissionTime),
                   OPERATIONS(OnClickRecvReward, OnClickPersonalMissionPlay, OnClickPersonalMissionReplay,
                              OnClickShortCut, OnClickChange, OnHideObject))

void MissionItem::Init(const Shared<MissionData>& _mission_info) {
    _data = _mission_info;
    Helper_UI::SetActive(_activeObject, static_cast<bool>(_data));
    Helper_UI::SetActive(_onEmpty, !_data);
    // Comes before the early return because an emptied row must also lose the kind mark of the
    // mission it showed before.
    ShowKind();
    if (!_data) return;
    InitText();
    InitReward();
    ShowState();
    ShowGauge();
    // No countdown is shown for any mission here: the timer is set to zero and hidden each time
    // the row is filled.
    if (_remainedMissionTime) _remainedMissionTime->Init(0);
    Helper_UI::SetActive(_remainedMissionTime, false);
}

void MissionItem::ShowKind() {
    // Daily and guide missions share one mark, which gives way to the event mark if the mission is
    // also an event. The two marks are never on together, and without a mission both are off.
    const bool isPlain = _data && (_data->IsDailyMission() || _data->IsGuideMission());
    Helper_UI::SetActive(_markWeeklyMisson, _data && _data->IsWeeklyMission());
    Helper_UI::SetActive(_markPersonalMission, _data && _data->IsPersonalMission());
    Helper_UI::SetActive(_markAchieve, _data && _data->IsAchieveMission());
    Helper_UI::SetActive(_markEventMission, isPlain && _data->IsEventMission());
    Helper_UI::SetActive(_markNormalMission, isPlain && !_data->IsEventMission());
}

void MissionItem::InitText() {
    if (!_data) return;
    const int32_t target = _data->GetMissionCount();
    Helper_UI::SetText(titleText, Helper_Mission::GetTitle(*_data));
    Helper_UI::SetText(descText, Helper_Mission::GetDesc(*_data));
    // The count may run past the target, so it is capped: 12 of 10 reads 10 / 10. A trophy gets an
    // empty text, as its tally may be a limit to stay under.
    Helper_UI::SetText(gaugeText,
                       _data->IsTrophyMission()
                           ? std::string()
                           : FormatText("{0:N0} / {1:N0}", std::min(_data->_count, target), target));
}

void MissionItem::InitReward() {
    // Without a mission or a reward widget the rewards are not even asked for, and the widget
    // keeps what it showed.
    const Shared<Rewards> rewards = _data && _rewardGroup ? Helper_Mission::GetRewards(*_data) : nullptr;
    if (!rewards) return;
    // The received flags are written into the rewards before InitRewards is given them, so the
    // widget starts from the right state.
    for (RewardInfo& reward : rewards->_rewards) reward._isReceived = _data->IsCompleteEnd();
    _rewardGroup->InitRewards(rewards);
}

void MissionItem::ShowState() {
    // One claimable state leads to two buttons: a personal mission offers its story, any other
    // offers the reward directly. Replay appears once a personal mission has ended.
    const bool isClaimable = _data->IsCanReqReward();
    const bool isPersonal = _data->IsPersonalMission();
    Helper_UI::SetActive(_btnRecvReward, isClaimable && !isPersonal);
    Helper_UI::SetActive(_btnPlay, isClaimable && isPersonal);
    Helper_UI::SetActive(_btnReplay, _data->IsCompleteEnd() && isPersonal);
    Helper_UI::SetActive(_btnShortCut, _data->IsInProgress());
    SetActiveMissionClear(_data->IsCompleteEnd());
    Helper_UI::SetActive(_onEndState, _data->IsCompleteEnd());
    Helper_UI::SetActive(_onLockState, _data->_state == MissionState::None);
    Helper_UI::SetActive(_onNewState, _data->isNew());

    // Only a daily mission can be swapped, while resets are left and no reward is waiting to be
    // claimed. Every other row, weekly ones included, shows the mark that it cannot be changed.
    const bool canChange =
        _data->IsDailyMission() && MissionMgr::Instance()->_availableNumReset > 0 && !isClaimable;
    Helper_UI::SetActive(_btnRefresh, canChange);
    Helper_UI::SetActive(_btnChange, canChange);
    Helper_UI::SetActive(_markForCannotChange, !canChange);
}

void MissionItem::ShowGauge() {
    if (!gaugeImage) return;
    Helper_UI::SetActive(gaugeImage, true);
    Helper_UI::SetActive(gaugeImageBG, true);
    // The rate is used only while the mission is in progress. A locked mission shows an empty bar,
    // and any later state a full one, whatever its count says.
    gaugeImage->SetFill(_data->IsInProgress()                 ? _data->GetCompleteRate()
                        : _data->_state == MissionState::None ? 0
                                                              : 1);
}

void MissionItem::SetActiveMissionClear(bool _active) { Helper_UI::SetActive(clearImage, _active); }

// ---- Buttons ----

void MissionItem::OnClickRecvReward() {
    // Keeps a second click from sending another claim while a reply is still awaited.
    if (RefuseWhileWaiting()) return;
    // A personal mission is claimed at the end of its story.
    const Shared<MissionData> mission = _data;  // a list may fill this row anew when the notice goes
    if (!mission || !mission->IsCanReqReward() || mission->IsPersonalMission()) return;
    // Set before the claim, so the mission is already in WaitReward when MissionMgr handles it.
    mission->SetState(MissionState::WaitReward, false);
    MissionMgr::Instance()->Claim(mission);
}

// Play and replay both end here, so the mission may be claimable or already ended. No claim is
// made by the button itself.
void MissionItem::OnClickPersonalMissionPlay() { MissionMgr::Instance()->RunPersonalStoryDialog(_data); }

void MissionItem::OnClickShortCut() {
    if (UIMgr::Instance()->IsWindowOnItsWay()) return;  // it may show the selected battle
    // In the tutorial's mode the row opens no window for the mission, and the lobby is asked for
    // with no window to show.
    if (!IsGotoLobby)
        OpenWindowMissionType();
    else
        SelectedBattle().TryGotoLobby(WindowType::none, SubWindowType::none);
}

void MissionItem::OpenWindowMissionType() {
    const Shared<MissionData> mission = _data;  // this row may go with its window
    const Ref<UIMgr> windows = UIMgr::Instance();
    // From here on only the local copies are used, because closing the sub window may take this
    // row and its members along.
    windows->CloseOpenSubWindow(nullptr, true);
    if (!mission || mission->GetMissionType() == GDE_MissionType::None) return;
    // The target is described by the mission's type and parameter alone, with no window named.
    const auto place = MakeShared<ReservedUI>(GDE_ContentsType::None, WindowType::none, SubWindowType::none,
                                              mission->GetMissionType(), mission->GetMissionParam());
    // Guide missions take the route that waits for lessons. The others open in the lobby, which
    // takes a list of places, here with one entry.
    mission->IsGuideMission() ? windows->OpenAfterLessons(place) : windows->OpenInLobby({place});
}

void MissionItem::OnClickChange() {
    // Handed over first, so the mission to replace is known by the time the window opens.
    MissionMgr::Instance()->SetChangeMissionData(_data);
    UIMgr::Instance()->OpenHere(SubWindowType::missionChange);
}
