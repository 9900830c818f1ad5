#include "story/TutorialMgr.h"

#include "core/NotBuilt.h"
#include "net/QWNetworkMgr.h"

DESCRIBE_COMPONENT(TutorialMgr, SingletonComponent<TutorialMgr>, FIELDS(_bEnable))

int32_t TutorialMgr::curTutorialID() { return NotBuilt(); }
bool TutorialMgr::IsPlayingFirstTutorial() { return NotBuilt(); }
bool TutorialMgr::IsCompletedTutorial(int32_t id) { return _completed.contains(id); }
void TutorialMgr::Trigger_Login() { NotBuilt(); }
void TutorialMgr::Trigger_Battle() { NotBuilt(); }
void TutorialMgr::OnOpenSubWindow(SubWindowType) { NotBuilt(); }
void TutorialMgr::OnCloseSubWindow(SubWindowType) { NotBuilt(); }
void TutorialMgr::TutorialPause() { NotBuilt(); }
void TutorialMgr::TutorialResume() { NotBuilt(); }

void TutorialMgr::AddCompleteTutorialID(int32_t id, bool send) {
    if (_completed.insert(id).second && send) QWNetworkMgr::Instance()->SendTutorialUpdate(id);
}

void TutorialMgr::InitCompletedTutorialList(const std::vector<int32_t>& ids) {
    _completed = {ids.begin(), ids.end()};
}

// The list here is ahead of the server's.
void TutorialMgr::UpdateCompleteTutorialByServer(const std::vector<int32_t>&) {}

void TutorialMgr::AwakeInstance() {}

bool TutorialMgr::InitInstance() { return true; }

void TutorialMgr::ReleaseInstance() {}
