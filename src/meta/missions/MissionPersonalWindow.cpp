#include "meta/missions/MissionPersonalWindow.h"

#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "meta/missions/MissionItemGroup.h"
#include "meta/missions/MissionMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"

DESCRIBE_COMPONENT(MissionPersonalWindow, SubWindow, FIELDS(missionItemGroup, _helpList))

static void SetCamera(Lobby::LobbyCameraType type) {
    if (const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby()) lobby->SetCurActorCamera(type);
}

Routine MissionPersonalWindow::OnProcess_Open() {
    ListenWhileOpen(HeroInfoWindow::eventChagneTalentType, Bind<&MissionPersonalWindow::Refresh>(this));
    Init();
    if (!ActorDataMgr::Instance()->SelectedActorData()) co_return;
    if (const Ref<HeroInfoWindow> beneath = ActorDataMgr::Instance()->actorInfoWindow) {
        beneath->ShowFullMenu(false);
        beneath->ForceHideStatus();
    }
    SetCamera(Lobby::LobbyCameraType::Left);
    ListenWhileOpen(MissionMgr::eventReceiveReward, Bind<&MissionPersonalWindow::OnReceiveReward>(this));
    MissionMgr::Instance()->selectMissionCategoryType = MissionCategoryType::personalMission;
    missionItemGroup->SetActiveScroll();
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
}

Routine MissionPersonalWindow::OnProcess_Close() {
    missionItemGroup->ClearNewMarks(MissionCategoryType::personalMission);
    if (const Ref<HeroInfoWindow> beneath = ActorDataMgr::Instance()->actorInfoWindow) {
        beneath->ShowFullMenu(true);
        SetCamera(Lobby::LobbyCameraType::Zoom);
    }
    co_return;
}

void MissionPersonalWindow::Init() { missionItemGroup->Init(); }

void MissionPersonalWindow::Refresh() {
    missionItemGroup->ClearNewMarks(MissionCategoryType::personalMission);
    missionItemGroup->SetActiveScroll();
}

void MissionPersonalWindow::OnReceiveReward(Shared<MissionData>) { missionItemGroup->SetActiveScroll(); }
