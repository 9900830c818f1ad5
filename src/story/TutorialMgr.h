/*
 * Declares the singleton that holds at most one running tutorial and the calls through which the
 * game reports its moments. _curTutorialData is the running state: the playing check reads only
 * this pointer, and EndTutorial clears it. Completion is recorded separately through
 * AddCompleteTutorialID, so ending a tutorial does not mark it as done.
 */
#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/SingletonComponent.h"
#include "story/TutorialTypes.h"
#include "ui/SubWindowType.h"
#include "ui/WindowType.h"

// Forward declarations are enough here, since both types appear only inside Shared.
class ActorData;
class TutorialData;

// Begins the tutorials when their moment has come and keeps which ones are done.
class TutorialMgr : public SingletonComponent<TutorialMgr> {
    DESCRIBED_COMPONENT
public:
    // IsCanClickLobbyActor compares the running id with this one and the next; lobby actors cannot
    // be clicked while either runs.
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

    // The reference follows the member and so reads null after EndTutorial; copy the Shared to
    // keep the entry alive beyond that.
    const Shared<TutorialData>& curTutorialData() const { return _curTutorialData; }
    int32_t curTutorialID();  // -1 when none runs
    // Derived from the pointer, so there is no separate flag that could disagree with it.
    bool IsPlayingTutorial() { return static_cast<bool>(_curTutorialData); }
    bool IsPlayingFirstTutorial();
    bool IsCompletedTutorial(int32_t id);
    bool IsCanClickLobbyActor();
    bool CheckBattleTutorial();
    bool CheckAutoStyleChange(const Shared<ActorData>& hero);

    // ---- Moments ----

    void Trigger_Login();
    void Trigger_Battle();
    void Tirgger_Reward();
    void Trigger_Smity(TutorialTriggerType trigger);
    void OnOpenWindow(WindowType type);
    void OnOpenSubWindow(SubWindowType type);
    void OnCloseSubWindow(SubWindowType type);
    void BeginTutorial(TutorialTriggerType trigger);

    // ---- The running one ----

    void TutorialTask_Start(bool play);
    void End_Task(bool complete);
    void EndTutorial();  // drops it without completing it
    void EndBattleTriggerTutorial();
    void TutorialPause();
    void TutorialResume();
    void PrintMsgBox_NotFoundObject(const std::string& objectName);

    // ---- What is done ----

    void AddCompleteTutorialID(int32_t id, bool send);
    void InitCompletedTutorialList(const std::vector<int32_t>& ids);
    void UpdateCompleteTutorialByServer(const std::vector<int32_t>& ids);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    Shared<TutorialData> _curTutorialData;
    std::set<int32_t> _completed;
};
