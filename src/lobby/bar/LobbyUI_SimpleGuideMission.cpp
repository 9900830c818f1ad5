#include "lobby/bar/LobbyUI_SimpleGuideMission.h"

#include "data/tables/MissionTables.h"
#include "engine/text/Format.h"
#include "meta/missions/Helper_Mission.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "net/AwaitReply.h"
#include "net/account/Helper_Account.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LobbyUI_SimpleGuideMission, Component,
                   FIELDS(_body, _txtGuideName, _onProgressing, _txtProgressingRate, _txtGuideMissionDesc,
                          _onCompleted),
                   OPERATIONS(OnClickShortCut, OnClickOpenGuideWindow, TestReward))

void LobbyUI_SimpleGuideMission::OnEnable() {
    Listen(MissionMgr::onChangeCurGuideMission, Bind<&LobbyUI_SimpleGuideMission::Init>(this));
    Init(MissionMgr::Instance()->_curGuideMission);
}

void LobbyUI_SimpleGuideMission::Init(Shared<MissionData> curMission) {
    _curMission = curMission;
    const bool isOver = !curMission || (curMission->_state == MissionState::End &&
                                        curMission->GetGuideMissionScript()->NextMission == 0);
    Helper_UI::SetActive(_body, !isOver);
    if (isOver) return;

    const MissionData& mission = *curMission;
    if (_txtGuideName)
        _txtGuideName->SetLocaleKey("guide_title",
                                    {std::to_string(Helper_Mission::GetGuideNumber(mission.GetID()))});
    if (_txtGuideMissionDesc)
        _txtGuideMissionDesc->SetLocaleKey(mission.GetInName() + "_desc",
                                           {Helper_Account::ConvertGoodsNumber(mission.GetMissionCount()),
                                            Helper_Account::ConvertGoodsNumber(mission.GetMissionParam())});
    if (_txtProgressingRate)
        _txtProgressingRate->SetCustomText(
            FormatText("{0} / {1}", mission._count, mission.GetMissionCount()));
    if (!mission.IsInProgress() && !mission.IsCanReqReward()) return;
    Helper_UI::SetActive(_onProgressing, mission.IsInProgress());
    Helper_UI::SetActive(_onCompleted, !mission.IsInProgress());
}

void LobbyUI_SimpleGuideMission::OnClickShortCut() {
    if (_curMission && !UIMgr::Instance()->IsWindowOnItsWay())
        MissionMgr::Instance()->GoToRunMission(_curMission->GetMissionType(), _curMission->GetMissionParam());
}

void LobbyUI_SimpleGuideMission::OnClickOpenGuideWindow() {
    UIMgr::Instance()->OpenHere(SubWindowType::guideWindow);
}

void LobbyUI_SimpleGuideMission::TestReward() {
    const Shared<MissionData> mission = _curMission;
    if (!mission || !mission->IsCanReqReward() || RefuseWhileWaiting()) return;
    mission->SetState(MissionState::WaitReward, false);
    MissionMgr::Instance()->Claim(mission);
}
