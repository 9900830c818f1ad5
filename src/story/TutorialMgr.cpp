#include "story/TutorialMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(TutorialMgr, SingletonComponent<TutorialMgr>, FIELDS(_bEnable))

int32_t TutorialMgr::curTutorialID() { return NotBuilt(); }
bool TutorialMgr::IsPlayingFirstTutorial() { return NotBuilt(); }
bool TutorialMgr::IsCompletedTutorial(int32_t) { return NotBuilt(); }
void TutorialMgr::Trigger_Login() { NotBuilt(); }
void TutorialMgr::Trigger_Battle() { NotBuilt(); }
void TutorialMgr::OnOpenSubWindow(SubWindowType) { NotBuilt(); }
void TutorialMgr::OnCloseSubWindow(SubWindowType) { NotBuilt(); }
void TutorialMgr::TutorialPause() { NotBuilt(); }
void TutorialMgr::TutorialResume() { NotBuilt(); }
void TutorialMgr::AddCompleteTutorialID(int32_t, bool) { NotBuilt(); }
void TutorialMgr::InitCompletedTutorialList(const std::vector<int32_t>&) { NotBuilt(); }
void TutorialMgr::UpdateCompleteTutorialByServer(const std::vector<int32_t>&) { NotBuilt(); }

void TutorialMgr::AwakeInstance() {}

bool TutorialMgr::InitInstance() { return true; }

void TutorialMgr::ReleaseInstance() {}
