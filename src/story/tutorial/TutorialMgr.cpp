/*
 * Runs one tutorial entry at a time, from its trigger to its completion. BeginTutorial takes the
 * first unfinished entry whose conditions hold; Begin makes it the current one and either asks the
 * player or goes straight to TutorialTask_Start, after which the TutorialWindow plays the tasks.
 * End_Task closes the entry, while EndTutorial breaks it off and remembers its id so that it does
 * not come back at once. OnUpdate watches over the running entry. Completion goes to the storage
 * first, then to OnCompleted, which may tell the server and the analytics.
 */
#include "story/tutorial/TutorialMgr.h"

#include <algorithm>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/ExceptionHandler.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/world/Scene.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "store/platform/QWLogger.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/windows/UIMgr.h"

// The life of an entry; the tests of its conditions stand in TutorialMgr_Conditions.cpp.

DESCRIBE_COMPONENT(TutorialMgr, SingletonComponent<TutorialMgr>, FIELDS(_bEnable))

namespace {

constexpr int32_t stepBegun = 0, stepCompleted = 2;  // as the analytics count
// The prologue's finish and the first lobby wait for these.
constexpr int32_t awaitedTutorials[] = {TutorialMgr::_lastPrologueTutorialID,
                                        TutorialMgr::_createNickTutorial,
                                        TutorialMgr::_firstLobbyStoryTutorial};

// An open window blocks the screen by its background alone; without one, a window has to be opened
// first.
void OpenOrBlock() {
    if (const Ref<TutorialWindow> window = UIMgr::Instance()->tutorialWindow())
        window->BlockBackGround->SetActive(true);
    else
        UIMgr::Instance()->OpenTutorialWindow();
}

}  // namespace

// A faulty script makes Init throw; the handler turns that into false and keeps the text in
// initInstanceError. The listeners come after the script, so no window event meets a storage that
// failed to load.
bool TutorialMgr::InitInstance() try {
    _storage.Init();
    Listen(UIMgr::eventOpenWindow, Bind<&TutorialMgr::OnOpenWindow>(this));
    Listen(UIMgr::eventOpenSubWindow, Bind<&TutorialMgr::OnOpenSubWindow>(this));
    Listen(UIMgr::eventClosedSubWindow, Bind<&TutorialMgr::OnCloseSubWindow>(this));
    return true;
} catch (const std::exception& error) {
    initInstanceError = error.what();
    return false;
}

// The window goes with the rest of the game; until then its task must not ask for managers.
void TutorialMgr::ReleaseInstance() {
    // Looked up in the scenes and not through UIMgr, so that this step needs no other manager.
    if (const Ref<TutorialWindow> window = Scenes::FindComponent<TutorialWindow>()) window->StopAllRoutines();
    _storage.Release();
    _openWindowType = WindowType::none;
    _openSubWindowType = _closeSubWindowType = SubWindowType::none;
    // Lets the entry go without End_Task, so it is not completed and no update is sent.
    SetCurTutorialData(nullptr);
}

void TutorialMgr::OnUpdate() {
    if (!_curTutorialData) return;
    // Begin sets the flag for Battle and Reward entries, which cannot go on once their stage has
    // gone.
    if (_needsStage && !CurStage()) return EndTutorial();
    // A battle that goes on after a login may overtake a lesson of the yard, which would block it for ever.
    if (IsCurrentTutorialTriggerTypeBy(TutorialTriggerType::Login) && CurStage() &&
        !CurStage()->IsIntroBattle())
        return EndTutorial();
    // A change of scene may have swallowed the window on its way.
    if (!LoadTaskMgr::Instance()->IsLoading) UIMgr::Instance()->OpenTutorialWindow();
}

// ---- What is done ----

void TutorialMgr::InitCompletedTutorialList(const std::vector<int32_t>& ids) {
    // Entries that were broken off may begin again after a new list has come.
    _droppedIDs.clear();
    _storage.InitCompleteTutorial(ids);
}

void TutorialMgr::AddCompleteTutorial(const Shared<TutorialData>& data, bool send) {
    // SkipSave holds back the server's update and the analytics alike; the storage records the
    // entry all the same.
    if (_storage.Complete(data)) OnCompleted(data->ID, send && !data->SkipSave);
}

void TutorialMgr::AddCompleteTutorialID(int32_t id, bool send) {
    // SkipSave is not consulted here. An id that the script lacks is passed on only the first
    // time, because the storage then answers false.
    if (_storage.Complete(id)) OnCompleted(id, send);
}

void TutorialMgr::SetAllFirstTutorialsToComplete() {
    constexpr int32_t lastOfFirst = 59;
    // Goes by entry and not by id: a number from 1 to 59 without an entry is passed over, whereas
    // Complete(id) would record it.
    for (int32_t id = 1; id <= lastOfFirst; ++id) _storage.Complete(_storage.GetTutorialData(id));
}

void TutorialMgr::OnCompleted(int32_t id, bool send) {
    // Stands before the test of send, so the first entries are completed locally even when nothing
    // is to be sent.
    if (id == _lastBeginnerTutorial) SetAllFirstTutorialsToComplete();
    if (!send) return;
    QWNetworkMgr::Instance()->SendTutorialUpdate(std::vector{id});
    QWLogger::Instance()->SendCustomTutorialEvent(id, stepCompleted, "");
}

bool TutorialMgr::KnowsHeroTabs() {
    return IsCompletedTutorial(143) || IsCompletedTutorial(14301) || IsCompletedTutorial(14302);
}

// Only answers whether the change is due, and logs it; the hero is left as he is.
bool TutorialMgr::CheckAutoStyleChange(const Shared<ActorData>& hero) {
    if (!hero || hero->talent_type != GDE_SkillTalentType::Basic ||
        hero->talent_unlock_type() != GDE_SkillTalentType::Spec1 ||
        !ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::StyleChange, 0))
        return false;
    Log::Info("try auto style change.");
    return true;
}

// ---- Beginning ----

void TutorialMgr::OnOpenWindow(WindowType type) {
    // Stored before BeginTutorial, which tests the conditions at once. Begin forgets it again, so
    // one opening does not go on counting after an entry has begun.
    _openWindowType = type;
    BeginTutorial(TutorialTriggerType::OpenWindow);
}

void TutorialMgr::OnOpenSubWindow(SubWindowType type) {
    _openSubWindowType = type;
    BeginTutorial(TutorialTriggerType::OpenSubWindow);
}

void TutorialMgr::OnCloseSubWindow(SubWindowType type) {
    _closeSubWindowType = type;
    BeginTutorial(TutorialTriggerType::CloseSubWindow);
}

void TutorialMgr::BeginTutorial(TutorialTriggerType trigger) {
    // A trigger that comes while an entry runs is dropped, not queued.
    if (!_bEnable || IsPlayingTutorial() || !_storage.hasRemainTutorial()) return;
    if (trigger == TutorialTriggerType::Battle && Helper_Tutorial::IsHeldByOptions()) return;
    const TutorialDataStorage::List* const remaining =
        Helper_Tutorial::GetTutorialDataList(trigger, _storage.remainDic());
    if (remaining == nullptr) {
        if (Log::IsDebugBuild())
            Log::Error(trigger == TutorialTriggerType::None
                           ? "BeginTutorial() :: TutorialTriggerType None"
                           : "BeginTutorial() :: List<TutorialData> is null");
        return;
    }
    // Walks over a copy, because HasForceCompleteValue may complete an entry, and the storage then
    // rebuilds the very list that was passed in. With 3, 5 and 7 remaining, 3 broken off earlier
    // and 5 written off now, 7 begins if its requirements hold. An entry is written off only after
    // its requirements have been met.
    for (const Shared<TutorialData>& data : TutorialDataStorage::List(*remaining)) {
        if (_droppedIDs.contains(data->ID) || !HasRequiresType(data) || HasForceCompleteValue(data)) continue;
        Begin(data);
        break;
    }
    if (IsCurrentTutorialTriggerTypeBy(TutorialTriggerType::Reward)) CheckContentUnlock();
}

// Also in a battle that he fights alone, or has nearly lost.
static bool IsAnotherHeroInField() {
    // With just the main actor and the ally standing the answer is false, as it is without a
    // stage; one more standing hero makes it true.
    return CurStage() &&
           std::ranges::any_of(CurStage()->GetStandingActors(ActorType::Player), [](const auto& hero) {
               return hero != CurStage()->GetMainActor() && hero != CurStage()->GetAlly();
           });
}

bool TutorialMgr::HasRequiresType(const Shared<TutorialData>& data) const {
    // IsValidData also guards the last test, since all_of is true for an empty list of
    // requirements.
    return data && data->IsValidData() && !data->IsFinished &&
           (data->ID != _ChangeMainActorTutorialID || IsAnotherHeroInField()) &&
           std::ranges::all_of(data->RequireType, [this](const auto& each) {
               return HasRequiredValue(each.first, each.second);
           });
}

bool TutorialMgr::HasForceCompleteValue(const Shared<TutorialData>& data) {
    for (const auto& [kind, value] : data->ForceCompleteType) {
        // The first condition that holds settles it; later ones are not tested.
        if (!IsForceComplete(kind, value)) continue;
        const std::string line = FormatText(
            "[Tutorial] force complete. id='{0}' completeType='{1}' reqValue='{2}'", data->ID, kind, value);
        Log::Info(line);
        ExceptionHandler::Instance()->SendLog(line);
        // Completed without sending and then sent by hand, so the server hears of it even with
        // SkipSave, and the analytics do not count it as played through.
        AddCompleteTutorial(data, false);
        QWNetworkMgr::Instance()->SendTutorialUpdate(data->ID);
        return true;
    }
    return false;
}

void TutorialMgr::Begin(const Shared<TutorialData>& data) {
    const bool isBattle = data->triggerType == TutorialTriggerType::Battle;
    // Has to come first: the skip box, the start and the logging all read the current entry.
    SetCurTutorialData(data);
    _needsStage = isBattle || data->triggerType == TutorialTriggerType::Reward;
    // Kept for as long as the entry runs; End_Task lets it go.
    _backKey = GameMgr::HoldEscapeKey();
    if (isBattle && Helper_Tutorial::IsValidTriggerValue_CurMapID_Sector_Wave(data)) OpenOrBlock();
    // Recorded before any task is played, so breaking the entry off later does not undo it.
    if (data->IsStartComplete) AddCompleteTutorial(data, true);
    if (data->TutorialSkip) {
        // The battle stands still while the player decides; a refusal resumes it in
        // TutorialTask_Start.
        if (isBattle) TutorialPause();
        ShowTutorialWindow_Skip();
    } else {
        TutorialTask_Start(true);
    }
    _openWindowType = WindowType::none;
}

// A window that has yet to come asks by itself.
void TutorialMgr::ShowTutorialWindow_Skip() {
    if (const Ref<TutorialWindow> window = UIMgr::Instance()->tutorialWindow())
        window->AskWhetherToPlay();
    else
        UIMgr::Instance()->OpenTutorialWindow();
}

void TutorialMgr::CheckContentUnlock() {
    // The order matters: clearing after the popups were added would lose them, and opening comes
    // once the list is filled.
    AutoPopupMgr::Instance()->ClearAutoPopupList(true);
    ActorDataMgr::Instance()->AddAutoPopup_FirstMaxLevel();
    AutoPopupMgr::Instance()->OpenAutoPopupList();
}

void TutorialMgr::TutorialTask_Start(bool play) {
    if (play) {
        // Logged here and not in Begin, so an entry that the player declines is not counted as
        // begun.
        QWLogger::Instance()->SendCustomTutorialEvent(curTutorialID(), stepBegun, "");
        const Ref<TutorialWindow> window = UIMgr::Instance()->tutorialWindow();
        return window ? window->UpdateTutorialData(true) : UIMgr::Instance()->OpenTutorialWindow();
    }
    if (IsCurrentTutorialTriggerTypeBy(TutorialTriggerType::Battle)) {
        // The stage gets its event although no task is played, and then the pause from Begin is
        // lifted.
        if (CurStage()) CurStage()->DispatchEvent_StartBattleTutorial();
        TutorialResume();
    } else if (IsCurrentTutorialTriggerTypeBy(TutorialTriggerType::NotenoughStamina)) {
        QWNetworkMgr::Instance()->SendFatigueRefresh();
    }
    Helper_Tutorial::TutorialWindow_Skip_Task();
    // Comes last, because the tests of the trigger above read the current entry and this clears
    // it.
    End_Task(true);
}

// ---- The running one ----

void TutorialMgr::SetCurTutorialData(const Shared<TutorialData>& data) {
    // The exchange returns the former entry, so a line is logged only on a change, and it already
    // tells of the new one.
    if (std::exchange(_curTutorialData, data) != data) PrintCurTutorialInfo();
}

void TutorialMgr::PrintCurTutorialInfo() {
    if (!Log::IsDebugBuild()) return;
    Log::Info(curTutorialID() < 0 ? "[tutorial] dont tutorial playing"
                                  : FormatText("[tutorial] current info. id='{0}'", curTutorialID()));
}

bool TutorialMgr::IsCurrentTutorialTriggerTypeBy(TutorialTriggerType trigger) const {
    return _curTutorialData && _curTutorialData->triggerType == trigger;
}

bool TutorialMgr::IsCanClickLobbyActor() {
    const Ref<TutorialWindow> window = UIMgr::Instance()->tutorialWindow();
    // Two entries refuse the click whatever their task; in the others it is refused only while the
    // window is at a drag.
    return curTutorialID() != _createNickTutorial && curTutorialID() != _firstLobbyStoryTutorial &&
           (!window || window->GetCurTaskType() != ToInt(TutorialTaskType::Drag));
}

void TutorialMgr::TutorialPause() {
    // Does nothing without a stage, as does TutorialResume, so EndTutorial can call that for
    // entries outside a battle too.
    if (CurStage()) CurStage()->TutorialPause();
}

void TutorialMgr::TutorialResume() {
    if (CurStage()) CurStage()->TutorialResume();
}

// ---- Ending ----

void TutorialMgr::End_Task(bool complete) {
    if (!_curTutorialData) return;
    // Must precede the clearing below, which lets go of the entry. A second call finds none and
    // returns above.
    if (complete) AddCompleteTutorial(_curTutorialData, true);
    SetCurTutorialData(nullptr);
    _backKey = nullptr;
}

void TutorialMgr::EndTutorial() {
    if (IsPlayingTutorial()) {
        // The id is noted while the entry is still current. BeginTutorial passes over it until
        // InitCompletedTutorialList empties the set.
        _droppedIDs.insert(curTutorialID());
        // Breaking off does not itself complete an entry, except for the awaited ones: left
        // undone, they would hold up the prologue's finish or the first lobby.
        End_Task(std::ranges::count(awaitedTutorials, curTutorialID()) != 0);
        TutorialResume();
    }
    // Done even if no entry was running, so that a window left open is closed as well.
    if (const Ref<TutorialWindow> window = UIMgr::Instance()->tutorialWindow()) {
        window->Force_End_Task();
        window->CloseWindow();
    }
}

void TutorialMgr::EndBattleTriggerTutorial() {
    if (IsCurrentTutorialTriggerTypeBy(TutorialTriggerType::Battle)) EndTutorial();
}

void TutorialMgr::PrintMsgBox_NotFoundObject(const std::string& name) {
    if (Log::IsDebugBuild())
        Log::Error(FormatText("TutorialTask_TouchObject :: Not Found Object - {0}", name));
    // The entry may have gone meanwhile, and another begun.
    const auto drop = [this, lost = _curTutorialData](bool) {
        if (_curTutorialData == lost) EndTutorial();
    };
    // If the box cannot be shown, no button will ever call drop, so the entry is ended right here.
    if (!Helper_MsgBox::LocalizeDefault(Bind(this, drop), "ui_tutorial_error_notfound_object",
                                        "ui_tutorial_error_notfound_object_desc"))
        EndTutorial();
}
