/*
 * Records completed tutorials in _storage and passes new ones on to the server and the logger.
 * _curTutorialData doubles as the running state: null means idle, and EndTutorial returns to that.
 * Pause and resume go straight to the current battle stage.
 */
#include "story/TutorialMgr.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleStage.h"
#include "core/NotBuilt.h"
#include "engine/Log.h"
#include "net/QWNetworkMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "roster/ActorData.h"
#include "store/QWLogger.h"

DESCRIBE_COMPONENT(TutorialMgr, SingletonComponent<TutorialMgr>, FIELDS(_bEnable))

void TutorialMgr::ReleaseInstance() {
    _storage.Release();
    EndTutorial();
}

// Complete runs first in the condition, so the id is recorded even when send is false. A negative
// or already recorded id stops here, so nothing is sent twice for it.
void TutorialMgr::AddCompleteTutorialID(int32_t id, bool send) {
    constexpr int32_t stepCompleted = 2;
    if (!_storage.Complete(id) || !send) return;
    QWNetworkMgr::Instance()->SendTutorialUpdate(std::vector{id});
    QWLogger::Instance()->SendCustomTutorialEvent(id, stepCompleted, "");
}

bool TutorialMgr::CheckAutoStyleChange(const Shared<ActorData>& hero) {
    if (!hero || hero->talent_type != GDE_SkillTalentType::Basic ||
        hero->talent_unlock_type() != GDE_SkillTalentType::Spec1 ||
        !ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::StyleChange, 0))
        return false;
    Log::Error("try auto style change.");
    return true;
}

bool TutorialMgr::HasTutorial(int32_t) { return NotBuilt(); }

int32_t TutorialMgr::curTutorialID() { return IsPlayingTutorial() ? int32_t{NotBuilt()} : -1; }

// While idle the id is -1, which matches neither constant, so clicks are allowed.
bool TutorialMgr::IsCanClickLobbyActor() {
    return curTutorialID() != _createNickTutorial && curTutorialID() != _firstLobbyStoryTutorial;
}

bool TutorialMgr::CheckBattleTutorial() { return _storage.hasRemainTutorial && bool{NotBuilt()}; }

void TutorialMgr::BeginTutorial(TutorialTriggerType) {
    if (_bEnable && !IsPlayingTutorial() && _storage.hasRemainTutorial) NotBuilt();
}

void TutorialMgr::EndTutorial() { _curTutorialData = nullptr; }

void TutorialMgr::EndBattleTriggerTutorial() {
    if (IsPlayingTutorial()) NotBuilt();
}

// Does nothing when there is no current battle stage.
void TutorialMgr::TutorialPause() {
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage) stage->TutorialPause();
}

void TutorialMgr::TutorialResume() {
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage) stage->TutorialResume();
}
