#include "story/TutorialMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(TutorialMgr, SingletonComponent<TutorialMgr>, FIELDS(_bEnable))

int32_t TutorialMgr::curTutorialID() {
    NotBuilt();
    return {};
}

bool TutorialMgr::IsPlayingFirstTutorial() {
    NotBuilt();
    return false;
}

bool TutorialMgr::IsCompletedTutorial(int32_t) {
    NotBuilt();
    return false;
}

bool TutorialMgr::IsCanClickLobbyActor() {
    NotBuilt();
    return false;
}

bool TutorialMgr::CheckBattleTutorial() {
    NotBuilt();
    return false;
}

bool TutorialMgr::CheckAutoStyleChange(const Shared<ActorData>&) {
    NotBuilt();
    return false;
}

void TutorialMgr::Trigger_Login() { NotBuilt(); }

void TutorialMgr::Trigger_Battle() { NotBuilt(); }

void TutorialMgr::Tirgger_Reward() { NotBuilt(); }

void TutorialMgr::Trigger_Smity(TutorialTriggerType) { NotBuilt(); }

void TutorialMgr::OnOpenWindow(WindowType) { NotBuilt(); }

void TutorialMgr::OnOpenSubWindow(SubWindowType) { NotBuilt(); }

void TutorialMgr::OnCloseSubWindow(SubWindowType) { NotBuilt(); }

void TutorialMgr::BeginTutorial(TutorialTriggerType) { NotBuilt(); }

void TutorialMgr::TutorialTask_Start(bool) { NotBuilt(); }

void TutorialMgr::End_Task(bool) { NotBuilt(); }

void TutorialMgr::EndTutorial() { NotBuilt(); }

void TutorialMgr::EndBattleTriggerTutorial() { NotBuilt(); }

void TutorialMgr::TutorialPause() { NotBuilt(); }

void TutorialMgr::TutorialResume() { NotBuilt(); }

void TutorialMgr::PrintMsgBox_NotFoundObject(const std::string&) { NotBuilt(); }

void TutorialMgr::AddCompleteTutorialID(int32_t, bool) { NotBuilt(); }

void TutorialMgr::InitCompletedTutorialList(const std::vector<int32_t>&) { NotBuilt(); }

void TutorialMgr::UpdateCompleteTutorialByServer(const std::vector<int32_t>&) { NotBuilt(); }

void TutorialMgr::AwakeInstance() {}

bool TutorialMgr::InitInstance() { return true; }

void TutorialMgr::ReleaseInstance() {}
