#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "engine/world/Hold.h"
#include "story/tutorial/TutorialDataStorage.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

class ActorData;

// Hears of the moments at which an entry of the script may begin, has the TutorialWindow play one at a time, and
// keeps which are done. Much of the game holds back while the first ones, which end with `_lastBeginnerTutorial`,
// are not.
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

    void InitCompletedTutorialList(const std::vector<int32_t>& ids);  // at a login
    // The last beginner's tutorial completes all the first ones, of which the server is not told.
    void AddCompleteTutorial(const Shared<TutorialData>& data, bool send);
    void AddCompleteTutorialID(int32_t id, bool send);
    void UpdateCompleteTutorialByServer(const std::vector<int32_t>&) {}  // the list here is ahead of it
    bool IsCompletedTutorial(int32_t id) const { return _storage.hasCompleteTutorial(id); }
    bool IsPlayingFirstTutorial() const { return _bEnable && !IsCompletedTutorial(_lastBeginnerTutorial); }
    bool KnowsHeroTabs();  // until then no shortcut leads further than the hero's window
    bool CheckAutoStyleChange(const Shared<ActorData>& hero);  // he could take his first style, and has not

    // ---- Moments. One that comes while an entry runs is lost. ----

    void Trigger_Login() { BeginTutorial(TutorialTriggerType::Login); }
    void Trigger_Battle() { BeginTutorial(TutorialTriggerType::Battle); }
    void Tirgger_Reward() { BeginTutorial(TutorialTriggerType::Reward); }
    void Trigger_Smity(TutorialTriggerType trigger) { BeginTutorial(trigger); }
    void Trigger_AccountLevelup() { BeginTutorial(TutorialTriggerType::AccountLevelup); }
    void Trigger_ChangeGold() { BeginTutorial(TutorialTriggerType::ChangeGold); }
    void Trigger_Rune() { BeginTutorial(TutorialTriggerType::Rune); }
    void Trigger_BattleStart() { BeginTutorial(TutorialTriggerType::BattleStart); }
    void Trigger_BattleEnd() { BeginTutorial(TutorialTriggerType::BattleEnd); }
    void Trigger_OpenWindow() { BeginTutorial(TutorialTriggerType::OpenWindow); }
    void Trigger_ReqEventID() { BeginTutorial(TutorialTriggerType::ReqEventID); }
    void Tirgger_ActiveSkill() { BeginTutorial(TutorialTriggerType::ActiveSkill); }
    void Trigger_NotenoughStamina() { BeginTutorial(TutorialTriggerType::NotenoughStamina); }
    void OnOpenWindow(WindowType type);
    void OnOpenSubWindow(SubWindowType type);
    void OnCloseSubWindow(SubWindowType type);
    void BeginTutorial(TutorialTriggerType trigger);  // the first by id whose requirements hold

    bool HasRequiredValue(TutorialRequireType kind,
                          const std::string& value) const;  // too little Energy is raised
    bool IsForceComplete(TutorialForceCompleteType kind, const std::string& value) const;
    bool CheckBattleTutorial();  // one will play where the battle is now

    // ---- The running one ----

    const Shared<TutorialData>& curTutorialData() const { return _curTutorialData; }
    int32_t curTutorialID() { return _curTutorialData ? _curTutorialData->ID : -1; }
    bool IsPlayingTutorial() const { return static_cast<bool>(_curTutorialData); }
    bool IsCurrentTutorialTriggerTypeBy(TutorialTriggerType trigger) const;
    bool IsCanClickLobbyActor();
    void TutorialTask_Start(bool play);  // otherwise it is skipped, and so completed
    void End_Task(bool complete);
    // Drops it: it is not offered again before the next login. One that the game waits for counts as completed.
    void EndTutorial();
    void EndBattleTriggerTutorial();
    void PrintMsgBox_NotFoundObject(const std::string& name);  // its answer drops the entry
    void TutorialPause();
    void TutorialResume();
    void OutliveStage() { _needsStage = false; }  // it leads the player out of the battle itself
    void PrintCurTutorialInfo();
    void PrintTutorialCount() {}

    TutorialDataStorage _storage;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;
    void OnUpdate() override;

private:
    bool HasRequiresType(const Shared<TutorialData>& data) const;
    bool HasForceCompleteValue(const Shared<TutorialData>& data);  // it is then written off
    void Begin(const Shared<TutorialData>& data);
    void ShowTutorialWindow_Skip();
    void CheckContentUnlock();
    void SetCurTutorialData(const Shared<TutorialData>& data);
    void OnCompleted(int32_t id, bool send);
    void SetAllFirstTutorialsToComplete();

    Shared<TutorialData> _curTutorialData;
    Hold _backKey;
    bool _needsStage = false;  // the running one is dropped when the battle's stage goes
    std::set<int32_t> _droppedIDs;
    WindowType _openWindowType = WindowType::none;  // the last of each
    SubWindowType _openSubWindowType = SubWindowType::none;
    SubWindowType _closeSubWindowType = SubWindowType::none;
};
