/*
 * Runs the tutorial steps that open or close windows, put a hero on show or wait for the player.
 * An opening task finishes at once if its window already shows; otherwise it listens for the
 * opened event and then asks UIMgr for the window. Its OnProcess is the way out when that event
 * does not come. Finish stands for a step that is done, Drop for one given up.
 */
#include "story/tutorial/tasks/WindowTasks.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/util/ExtendUtility.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "story/tutorial/Helper_Tutorial.h"
#include "story/tutorial/TutorialMgr.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/windows/UIMgr.h"

namespace {

// Until nothing is on its way any more.
Routine WaitForWindows() {
    constexpr int32_t enoughFrames = 5;  // between a window's arrival and its opening
    // A busy frame starts the count again. From the start it takes five quiet frames; after a busy
    // one the loop's own increment makes idle 1, so four quiet ones end the wait.
    for (int32_t idle = 0; idle < enoughFrames; ++idle) {
        co_await NextFrame();
        if (UIMgr::Instance()->IsOpeningWindow() || LoadTaskMgr::Instance()->IsLoading) idle = 0;
    }
}

}  // namespace

// ---- Main windows ----

void TutorialTask_OpenWindow::Process() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    const WindowType type = Helper_Tutorial::GetWindowType(value);
    if (windows->IsActiveWindow(type)) return Finish();
    if (!windows->CanOpenWindow(type)) return Drop();
    // Subscribed before the window is asked for, so that an event raised within the opening call
    // still counts. Other windows that open meanwhile are passed over.
    Listen(UIMgr::eventOpenWindow, Bind(this, [this, type](WindowType opened) {
               if (opened == type) Finish();
           }));
    _window->RunTaskProcess();
    TutorialMgr::Instance()->OutliveStage();
    windows->OpenInLobby(type);
}

// Once nothing is opening or loading any more, the awaited window will not come by itself, so the
// task is dropped instead of waiting on.
Routine TutorialTask_OpenWindow::OnProcess() {
    co_await WaitForWindows();
    Drop();
}

void TutorialTask_CloseWindow::Process() {
    const WindowType type = Helper_Tutorial::GetWindowType(value);
    if (UIMgr::Instance()->IsActiveWindow(type)) UIMgr::Instance()->CloseWindow(type);
    Finish();
}

// ---- Sub-windows ----

void TutorialTask_OpenSubWindow::Process() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    const SubWindowType type = Helper_Tutorial::GetSubWindowType(value);
    if (windows->IsActiveSubWindow(type)) return Finish();
    if (!windows->CanOpenSubWindow(type)) return Drop();
    Listen(UIMgr::eventOpenSubWindow, Bind(this, [this, type](SubWindowType opened) {
               if (opened == type) Finish();
           }));
    _window->RunTaskProcess();
    windows->OpenSubWindow(type);
}

Routine TutorialTask_OpenSubWindow::OnProcess() {
    co_await WaitForWindows();
    Drop();
}

void TutorialTask_CloseSubWindow::Process() {
    const SubWindowType type = Helper_Tutorial::GetSubWindowType(value);
    if (UIMgr::Instance()->IsActiveSubWindow(type)) UIMgr::Instance()->CloseRemoveSubWindow(type);
    Finish();
}

// ---- Heroes ----

void TutorialTask_SelectLobbyActor::Process() {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActorDataByActorID(Number());
    if (hero) {
        ActorDataMgr::Instance()->SetSelectedActorData(hero);
        TutorialMgr::Instance()->OutliveStage();
        SelectedBattle().TryGotoLobby(WindowType::actorInfo, SubWindowType::none);
    }
    // An unknown hero id finishes the step too, so the tutorial does not stand still over it.
    Finish();
}

Routine TutorialTask_LearnSkill::OnProcess() {
    const size_t comma = value.find(',');
    Shared<ActorData> hero;
    // Exactly one comma is accepted: "1010,1" gives hero 1010 and level 1. With none or several,
    // hero stays null, the loop is skipped and the task finishes a frame later.
    if (comma != std::string::npos && comma == value.rfind(','))
        hero = ActorDataMgr::Instance()->FindActorDataByActorID(
            ExtendUtility::TryParseInt(value.substr(0, comma), 0));
    const int32_t level = ExtendUtility::TryParseInt(value.substr(comma + 1), 0);
    while (hero && hero->GetTalentLevel(GDE_SkillTalentType::Spec1) < level) {
        // With no reply outstanding nothing here is left to raise the level, so waiting on could
        // last forever.
        if (!QWNetworkMgr::IsWaitingRecv()) co_return Drop();
        co_await NextFrame();
    }
    co_await NextFrame();
    Finish();
}

void TutorialTask_CreateNickName::Process() {
    if (!AccountMgr::Instance()->nickName().empty()) return Finish();
    Listen(AccountMgr::eventChangedNickName, Bind(this, [this](const std::string&) { Finish(); }));
    Block(false);
}
