#include "story/tutorial/TutorialMgr.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/NotBuilt.h"
#include "engine/platform/Log.h"
#include "net/QWNetworkMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "roster/heroes/ActorData.h"
#include "store/platform/QWLogger.h"

DESCRIBE_COMPONENT(TutorialMgr, SingletonComponent<TutorialMgr>, FIELDS(_bEnable))

void TutorialMgr::ReleaseInstance() {
    _storage.Release();
    EndTutorial();
}

void TutorialMgr::AddCompleteTutorial(const Shared<TutorialData>& data, bool send) {
    if (_storage.Complete(data)) OnCompleted(data->ID, send && !data->SkipSave);
}

void TutorialMgr::AddCompleteTutorialID(int32_t id, bool send) {
    if (_storage.Complete(id)) OnCompleted(id, send);
}

void TutorialMgr::SetAllFirstTutorialsToComplete() {
    constexpr int32_t lastOfFirst = 59;
    for (int32_t id = 1; id <= lastOfFirst; ++id) _storage.Complete(_storage.GetTutorialData(id));
}

void TutorialMgr::OnCompleted(int32_t id, bool send) {
    constexpr int32_t stepCompleted = 2;
    if (id == _lastBeginnerTutorial) SetAllFirstTutorialsToComplete();
    if (!send) return;
    QWNetworkMgr::Instance()->SendTutorialUpdate(std::vector{id});
    QWLogger::Instance()->SendCustomTutorialEvent(id, stepCompleted, "");
}

bool TutorialMgr::KnowsHeroTabs() {
    return IsCompletedTutorial(143) || IsCompletedTutorial(14301) || IsCompletedTutorial(14302);
}

bool TutorialMgr::CheckAutoStyleChange(const Shared<ActorData>& hero) {
    if (!hero || hero->talent_type != GDE_SkillTalentType::Basic ||
        hero->talent_unlock_type() != GDE_SkillTalentType::Spec1 ||
        !ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::StyleChange, 0))
        return false;
    Log::Error("try auto style change.");
    return true;
}

bool TutorialMgr::IsCurrentTutorialTriggerTypeBy(TutorialTriggerType trigger) {
    return _curTutorialData && _curTutorialData->triggerType == trigger;
}

bool TutorialMgr::IsCanClickLobbyActor() {
    return curTutorialID() != _createNickTutorial && curTutorialID() != _firstLobbyStoryTutorial;
}

bool TutorialMgr::CheckBattleTutorial() { return _storage.hasRemainTutorial() && bool{NotBuilt()}; }

void TutorialMgr::BeginTutorial(TutorialTriggerType) {
    if (_bEnable && !IsPlayingTutorial() && _storage.hasRemainTutorial()) NotBuilt();
}

void TutorialMgr::EndTutorial() { _curTutorialData = nullptr; }

void TutorialMgr::EndBattleTriggerTutorial() {
    if (IsCurrentTutorialTriggerTypeBy(TutorialTriggerType::Battle)) EndTutorial();
}

void TutorialMgr::TutorialPause() {
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage) stage->TutorialPause();
}

void TutorialMgr::TutorialResume() {
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage) stage->TutorialResume();
}
