#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "story/tutorial/TutorialDataStorage.h"
#include "story/tutorial/TutorialTypes.h"

class ActorData;

// Keeps which tutorials are done, and hears of the moments at which one may begin. Much of the game holds back
// while the first ones, which end with `_lastBeginnerTutorial`, are not done. There is no script yet, so none
// ever runs.
class TutorialMgr : public SingletonComponent<TutorialMgr> {
    DESCRIBED_COMPONENT
public:
    static constexpr int32_t _createNickTutorial = 10;
    static constexpr int32_t _firstLobbyStoryTutorial = 11;
    static constexpr int32_t _lastPrologueTutorialID = 3;
    static constexpr int32_t _sectorResultTutorial = 13;
    static constexpr int32_t _lastBeginnerTutorial = 99;
    static constexpr int32_t _ChangeMainActorTutorialID = 111;
    static constexpr int32_t _SelectTargetModeTutorialID = 121;
    static constexpr int32_t _firstBattleChapterID = 1;
    static constexpr int32_t _firstBattleChapterStoryID = 111001;

    // Set in the scene: without it no tutorial ever begins.
    bool _bEnable = false;

    // ---- What is done ----

    void InitCompletedTutorialList(const std::vector<int32_t>& ids) { _storage.InitCompleteTutorial(ids); }
    // The last beginner's tutorial completes all the first ones, of which the server is not told.
    void AddCompleteTutorial(const Shared<TutorialData>& data, bool send);
    void AddCompleteTutorialID(int32_t id, bool send);                   // the server hears only of a new one
    void UpdateCompleteTutorialByServer(const std::vector<int32_t>&) {}  // the list here is ahead of it
    bool IsCompletedTutorial(int32_t id) { return _storage.hasCompleteTutorial(id); }
    bool HasTutorial(int32_t id) { return static_cast<bool>(_storage.GetTutorialData(id)); }  // in the script
    // What it would teach is open to the player: he has done it, or there is none to do.
    bool IsPastTutorial(int32_t id) { return IsCompletedTutorial(id) || !HasTutorial(id); }
    bool IsPlayingFirstTutorial() { return _bEnable && !IsCompletedTutorial(_lastBeginnerTutorial); }
    bool KnowsHeroTabs();  // until then no shortcut leads further than the hero's window
    bool CheckAutoStyleChange(const Shared<ActorData>& hero);  // he could take his first style, and has not

    // ---- The running one ----

    const Shared<TutorialData>& curTutorialData() const { return _curTutorialData; }
    int32_t curTutorialID() { return _curTutorialData ? _curTutorialData->ID : -1; }
    bool IsPlayingTutorial() { return static_cast<bool>(_curTutorialData); }
    bool IsCurrentTutorialTriggerTypeBy(TutorialTriggerType trigger);
    bool IsCanClickLobbyActor();
    bool CheckBattleTutorial();  // one will play where the battle is now
    void EndTutorial();          // drops it without completing it
    void EndBattleTriggerTutorial();
    void TutorialPause();
    void TutorialResume();

    // ---- Moments ----

    void Trigger_Login() { BeginTutorial(TutorialTriggerType::Login); }
    void Trigger_Battle() { BeginTutorial(TutorialTriggerType::Battle); }
    void Tirgger_Reward() { BeginTutorial(TutorialTriggerType::Reward); }
    void Trigger_Smity(TutorialTriggerType trigger) { BeginTutorial(trigger); }
    void BeginTutorial(TutorialTriggerType trigger);

    TutorialDataStorage _storage;

protected:
    void ReleaseInstance() override;

private:
    void OnCompleted(int32_t id, bool send);
    void SetAllFirstTutorialsToComplete();

    Shared<TutorialData> _curTutorialData;
};
