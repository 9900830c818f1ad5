/*
 * Drives the window manager through openings, closings, scene changes and back presses, and
 * compares what it announces and reports with what is expected. Loading and queued openings take
 * frames, so the tests run frames or seconds between a request and its check. The manager's static
 * events flow into one string of "+name" and "-name" marks, and taking that string empties it, so
 * a check sees only what came since the last take. Button taps, the back key and checks of visible
 * text go through the pilot's small scripts, while other steps call the manager directly.
 */
#include <cmath>

#include "InterfaceWorld.h"
#include "core/managers/GameMgr.h"
#include "engine/world/Scene.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "ui/windows/ReservedUI.h"
#include "ui/windows/UIControl_OptionWindow.h"

namespace {

// Tells what the window manager announced, in order.
struct Announcements : SharedSelf<Announcements> {
    void Listen() {
        UIMgr::eventOpenWindow.Add(Bind(this, [this](WindowType type) { Note("+" + EnumText(type)); }));
        UIMgr::eventCloseWindow.Add(Bind(this, [this](WindowType type) { Note("-" + EnumText(type)); }));
        UIMgr::eventOpenSubWindow.Add(Bind(this, [this](SubWindowType type) { Note("+" + EnumText(type)); }));
        UIMgr::eventClosedSubWindow.Add(
            Bind(this, [this](SubWindowType type) { Note("-" + EnumText(type)); }));
        UIMgr::eventClosedLastWindow.Add(Bind(this, [this] { Note("none"); }));
    }
    // A space goes only between marks, so "+mailbox" followed by "-mailbox" reads "+mailbox
    // -mailbox" and can be compared as a whole.
    void Note(const std::string& what) { text += (text.empty() ? "" : " ") + what; }
    std::string Take() { return std::exchange(text, ""); }
    std::string text;
};

class WindowsTest : public InterfaceWorld {
protected:
    // The members, news among them, are initialised before this body runs, although news is
    // declared further down.
    WindowsTest() { news->Listen(); }

    // Opens it, which may take the scene's arrival and the queue.
    void Open(WindowType type) {
        windows->OpenWindow(type);
        Testing::RunFrames(8);
        // An ASSERT in a helper ends the helper and not the test, so a test goes on after a failed
        // opening and may report more failures.
        ASSERT_TRUE(windows->IsActiveWindow(type)) << EnumText(type);
    }
    void EnterLobby() {
        LobbyMgr::Instance()->SetCurLobby(SceneObject::Create("Lobby")->AddComponent<Lobby>());
    }
    // The two extra frames give the manager time to act on the key before the test looks.
    void PressBack() { pilot.Run("back\nrun 2 frames"); }

    Shared<Announcements> news = MakeShared<Announcements>();
};

TEST_F(WindowsTest, ButtonsLeadFromWindowToWindowAndBack) {
    EnterLobby();
    windows->OpenWindow(WindowType::mailbox);
    pilot.Run(R"(
        wait text mailbox
        tap Go
        wait text selectBattle
        wait no text mailbox
    )");
    pilot.Run(R"(
        tap Close
        wait text mailbox
        wait no text selectBattle
        back
        wait no text mailbox
    )");
    // Covering the mailbox is not announced as a closing: there is no "-mailbox" before
    // "+selectBattle". Its return is announced as an opening, though, so it appears twice with a
    // plus and once with a minus.
    EXPECT_EQ(news->Take(), "+mailbox +selectBattle -selectBattle +mailbox -mailbox none");
}

TEST_F(WindowsTest, TheBackKeyLeadsFromWindowToWindowAndOut) {
    Open(WindowType::mailbox);
    Open(WindowType::selectBattle);
    EXPECT_FALSE(windows->IsActiveWindow(WindowType::mailbox));
    // A covered window stops being active but keeps its place in the list, which is how the back
    // key finds it again.
    EXPECT_TRUE(windows->IsOpenWindowList(WindowType::mailbox));
    EXPECT_EQ(news->Take(), "+mailbox +selectBattle");

    PressBack();
    EXPECT_TRUE(windows->IsActiveWindow(WindowType::mailbox));
    EXPECT_FALSE(windows->GetWindowUI(WindowType::selectBattle));
    PressBack();
    EXPECT_EQ(news->Take(), "-selectBattle +mailbox -mailbox none");
    // With nothing open, the back key must stay silent; not even "none" comes a second time.
    PressBack();
    EXPECT_EQ(news->Take(), "");

    // Opened again, it stands where it stood.
    Open(WindowType::mailbox);
    Open(WindowType::selectBattle);
    Open(WindowType::mailbox);
    // The mailbox was asked for last, so it is the one that closes, and selectBattle must show up
    // again behind it.
    PressBack();
    EXPECT_TRUE(windows->IsActiveWindow(WindowType::selectBattle));
}

TEST_F(WindowsTest, AnOpeningThatIsCutShortBeginsAnew) {
    windows->LoadMainWindowScene(WindowType::actorInfo, true);
    Testing::RunFrames(6);
    const Ref<TestWindow> window = RefCast<TestWindow>(windows->GetWindowUI(WindowType::actorInfo));
    ASSERT_TRUE(window);
    EXPECT_FALSE(window->isVisible());  // only preloaded

    // Two openings and a closing follow each other without a frame between them, so the window is
    // caught while it is still opening.
    windows->OpenWindow(WindowType::actorInfo);
    windows->OpenWindow(WindowType::actorInfo);
    windows->CloseWindow(WindowType::actorInfo);
    // Half a second passes so that anything left over from the broken opening would have had time
    // to show the window again.
    Testing::RunSeconds(0.5f);
    EXPECT_FALSE(window->isOpened);
    EXPECT_FALSE(window->GetObject()->IsActive());
    EXPECT_EQ(windows->GetWindowUI(WindowType::actorInfo), window);  // this one stays loaded

    windows->OpenWindow(WindowType::actorInfo);
    Testing::RunSeconds(0.5f);
    EXPECT_TRUE(window->isOpened);
    // OpenWindow was called three times but only two openings count, so a call doubled within one
    // opening adds nothing.
    EXPECT_EQ(window->openings, 2);
}

TEST_F(WindowsTest, AWindowListensUntilItClosesAndAWidgetUntilItIsHidden) {
    Open(WindowType::adventure);  // stays loaded
    const Ref<TestWindow> window = RefCast<TestWindow>(windows->GetWindowUI(WindowType::adventure));
    struct Widget : Component {
        using Component::Listen;
    };
    const Ref<Widget> widget = window->GetObject()->AddComponent<Widget>();
    // Both listen to the same event. "1, " reaches window and widget, "2" only the window because
    // the canvas is switched off, and "3" nobody because the window has closed.
    Event<std::string> event;
    std::string heard;
    window->ListenWhileOpen(event, Bind(window, [&](std::string text) { heard += "window " + text; }));
    widget->Listen(event, Bind(widget, [&](std::string text) { heard += "widget " + text; }));
    event.Raise("1, ");
    windows->canvasTransform()->SetActive(false);
    event.Raise("2");
    window->CloseWindowUI();
    event.Raise("3");
    EXPECT_EQ(heard, "window 1, widget 1, window 2");
    // Hearing nothing is not enough: both listeners must be gone from the event, or they would
    // pile up with every opening.
    EXPECT_FALSE(event.HasListeners());
}

TEST_F(WindowsTest, QueuedWindowsOpenOneAFrame) {
    // Preloading both takes the scene's arrival out of the picture, so the frames counted below
    // belong to the queue alone.
    windows->LoadMainWindowScene(WindowType::shop, true);
    windows->LoadMainWindowScene(WindowType::inventory, true);
    Testing::RunFrames(6);
    windows->OpenWindow(WindowType::shop);
    windows->OpenWindow(WindowType::inventory);
    windows->OpenWindow(WindowType::shop);
    // The check comes before the frame. The first empty string shows that OpenWindow announces
    // nothing by itself, the next three show one opening per frame in the order of the calls, and
    // the last shows that the queue has run dry.
    for (const char* expected : {"", "+shop", "+inventory", "+shop", ""}) {
        EXPECT_EQ(news->Take(), expected);
        Testing::RunFrame();
    }
}

TEST_F(WindowsTest, ASceneWithoutItsWindowIsForgottenAndCanBeAskedForAgain) {
    // The second round proves that the first failure left no trace that would block a new request.
    for (int i = 0; i < 2; ++i) {
        windows->LoadMainWindowScene(WindowType::mission, true);
        EXPECT_TRUE(windows->IsLoadingWindowType(WindowType::mission));
        Testing::RunFrames(10);
        EXPECT_FALSE(windows->IsLoadingWindowType(WindowType::mission));
        EXPECT_FALSE(windows->IsPreloadingUI(WindowType::mission));
        EXPECT_FALSE(Scenes::FindObject("Nothing"));  // nobody could ever close it
    }
    windows->OpenWindow(WindowType::winReward);  // its whole bundle is missing
    // No frame has run since the call, so a request that cannot succeed must be dropped within the
    // call itself.
    EXPECT_FALSE(windows->IsLoadingWindowType(WindowType::winReward));
    windows->OpenWindow(WindowType::actorCombine);  // has no scene at all
    EXPECT_FALSE(windows->IsLoadingWindowType(WindowType::actorCombine));

    // A scene change ends the scene before its window could register.
    windows->OpenWindow(WindowType::mailbox);
    windows->OpenSubWindow(SubWindowType::reward);
    ChangeScene("Battle");
    Testing::RunFrames(10);
    EXPECT_FALSE(windows->IsLoadingWindowType(WindowType::mailbox));
    EXPECT_FALSE(windows->IsLoadingSubWindowType(SubWindowType::reward));
    // If the mailbox were still marked as loading, this opening would never come about.
    Open(WindowType::mailbox);
}

TEST_F(WindowsTest, AWindowThatArrivesDuringASceneChangeGoesWithItsScene) {
    windows->OpenWindow(WindowType::mailbox);
    // The scene change is played by hand as begin, load and end, which leaves room for the mailbox
    // to arrive after the begin but before the old scene goes.
    GameMgr::OnChangeScene_Begin();
    Testing::RunFrames(6);  // the main scene takes its time
    EXPECT_TRUE(windows->IsActiveWindow(WindowType::mailbox));
    Scenes::Load("Battle");
    Testing::RunFrames(2);
    GameMgr::OnChangeScene_End();
    EXPECT_FALSE(windows->GetWindowUI(WindowType::mailbox));
    EXPECT_FALSE(windows->IsOpenWindowList());
    Open(WindowType::mailbox);
}

TEST_F(WindowsTest, SubWindowsLieOnTopAndBringTheirParent) {
    // Only the sub window is asked for, yet the mailbox it belongs to has to open first.
    windows->OpenSubWindow(SubWindowType::mailGain);
    Testing::RunFrames(12);
    EXPECT_EQ(news->Take(), "+mailbox +mailGain");
    windows->OpenSubWindow(SubWindowType::reward);
    windows->OpenSubWindow(SubWindowType::SectorResult);
    Testing::RunFrames(3);
    EXPECT_TRUE(windows->IsTopActiveSubWindow(SubWindowType::SectorResult));
    PressBack();  // that one must be answered
    EXPECT_TRUE(windows->IsActiveSubWindow(SubWindowType::SectorResult));
    windows->CloseRemoveSubWindow(SubWindowType::SectorResult);
    PressBack();
    EXPECT_TRUE(windows->IsTopActiveSubWindow(SubWindowType::mailGain));
    news->Take();
    windows->CloseWindow(WindowType::mailbox);
    // Closing the parent takes its sub window along. The window is announced first, then the sub
    // window, and "none" ends the row.
    EXPECT_EQ(news->Take(), "-mailbox -mailGain none");
    EXPECT_FALSE(windows->IsOpenSubWindowList());
}

TEST_F(WindowsTest, TheEquipmentStaysWhenTheWindowBelowReturns) {
    for (const bool isSpared : {false, true}) {
        Open(WindowType::actorInfo);
        Open(WindowType::mailbox);
        windows->OpenSubWindow(SubWindowType::reward);
        Testing::RunFrames(3);
        *HeroInfoWindow::IsActiveEquipWindow = isSpared;
        windows->CloseWindow(WindowType::mailbox);
        EXPECT_TRUE(windows->IsActiveWindow(WindowType::actorInfo));
        // The reward goes when actorInfo returns, unless the flag says that the equipment window
        // is active. Both rounds run the same steps, so the flag alone makes the difference.
        EXPECT_EQ(windows->IsActiveSubWindow(SubWindowType::reward), isSpared);
    }
}

TEST_F(WindowsTest, AButtonOfTheOptionsMayWaitAMoment) {
    const Ref<SceneObject> object = SceneObject::Create("Options");
    // The object is off while the fields are filled in, so the component is first switched on with
    // them in place.
    object->SetActive(false);
    const Ref<UIControl_OptionWindow> button = object->AddComponent<UIControl_OptionWindow>();
    button->tapType = SubWindow_Option::OptionTapType::Language;
    button->isClickOn = false;
    object->SetActive(true);
    Testing::RunSeconds(1);
    // This press comes one second after switching on and must be ignored; the next one, about two
    // seconds after, must work.
    button->OpenOptionWindow();
    Testing::RunFrames(3);
    EXPECT_FALSE(windows->IsOpenSubWindowList());
    Testing::RunSeconds(1);
    button->OpenOptionWindow();
    Testing::RunFrames(3);
    EXPECT_TRUE(windows->IsActiveSubWindow(SubWindowType::option));
    EXPECT_EQ(*SubWindow_Option::selectedOptionTapType, SubWindow_Option::OptionTapType::Language);
}

TEST_F(WindowsTest, TheStackOfTheLobbyComesBackAfterABattle) {
    EnterLobby();
    Open(WindowType::mailbox);
    Open(WindowType::adventure);
    Open(WindowType::inventory);
    // This keeps the inventory out of what is put aside for the return, so the last check below
    // finds no trace of it.
    windows->GetWindowUI(WindowType::inventory)->isExceptReserve = true;
    Open(WindowType::selectBattle);
    windows->OpenSubWindow(SubWindowType::reward);
    Testing::RunFrames(3);
    news->Take();
    ChangeScene("Battle");
    LobbyMgr::Instance()->SetCurLobby(nullptr);
    // Only the sub window is announced as closed. The windows go without a word, since they are
    // put aside and not closed by the player.
    EXPECT_EQ(news->Take(), "-reward");
    EXPECT_FALSE(windows->GetWindowUI(WindowType::mailbox));
    // A window opened during the battle must not mix with the lobby's stack, and the shop is
    // indeed missing from the marks at the end.
    Open(WindowType::shop);

    ChangeScene("Lobby");
    EnterLobby();
    windows->LoadReserveWindow();
    // The stack is loaded a second time, now with a window to show first. Three back presses still
    // empty it, so nothing was stacked twice.
    windows->lobbyOpenWindowType = WindowType::selectBattle;
    windows->LoadReserveWindow();
    Testing::RunFrames(8);
    news->Take();
    EXPECT_TRUE(windows->IsActiveWindow(WindowType::selectBattle));
    PressBack();
    PressBack();
    PressBack();
    EXPECT_EQ(news->Take(), "-selectBattle +adventure -adventure +mailbox -mailbox none");
    EXPECT_FALSE(windows->IsReserveList());
}

TEST_F(WindowsTest, WhatIsReservedOpensWhenTheLobbyStarts) {
    const auto reserve = [this](GDE_ContentsType contents, WindowType window, SubWindowType subWindow) {
        windows->ReserveUIOnLobbyStart(
            MakeShared<ReservedUI>(contents, window, subWindow, GDE_MissionType::None, 0));
    };
    // The contents weigh more than the window named beside them: the shop is given here, but the
    // mailbox is what opens.
    reserve(GDE_ContentsType::Mail, WindowType::shop, SubWindowType::none);  // the first one counts
    reserve(GDE_ContentsType::None, WindowType::none, SubWindowType::reward);
    EXPECT_FALSE(ReservedUI::OpenContents(GDE_ContentsType::Mail));  // there is no lobby
    EnterLobby();
    EXPECT_TRUE(ReservedUI::OpenContents(GDE_ContentsType::End));
    windows->PopReservedUIOnLobbyStart();
    Testing::RunFrames(8);
    EXPECT_TRUE(windows->IsOpenWindowList(WindowType::mailbox));
    // One pop clears the whole list, including the second reservation that was passed over.
    EXPECT_FALSE(windows->IsThereReservedUIOnLobbyStart());
}

TEST_F(WindowsTest, HidingTheInterfaceLeavesTheButtonThatBringsItBack) {
    Open(WindowType::mailbox);
    for (const SubWindowType type : {SubWindowType::option, SubWindowType::hideUI})
        windows->OpenSubWindow(type);
    Testing::RunFrames(3);
    windows->HideUI(true);
    pilot.Run("see no text mailbox\nsee no text option\nsee text hideUI");
    windows->CloseRemoveSubWindow(SubWindowType::option);  // although it is switched off
    PressBack();
    windows->HideUI(false);
    // The option was closed while it was hidden, so it must not return along with the mailbox.
    pilot.Run("see text mailbox\nsee no text option\nsee no text hideUI");
}

TEST_F(WindowsTest, TheScreenFadesOnceAtATime) {
    const Callback<void()> covered = Bind(news, [this] { news->Note("covered"); });
    EXPECT_TRUE(windows->FadeInOut(0.2f, 0.2f, 0.2f, covered));
    // The refused call must not bring its callback either, which is why "covered" is expected
    // once.
    EXPECT_FALSE(windows->FadeInOut(0.2f, 0.2f, 0.2f, covered));
    // Three stretches of 0.2 seconds make 0.6 in all. At 0.3 the screen is in the middle stretch
    // and the callback has run; at 0.8 the fade is over and its object gone.
    Testing::RunSeconds(0.3f);
    EXPECT_EQ(news->Take(), "covered");
    EXPECT_TRUE(Scenes::FindObject("fadeinout(Clone)"));
    Testing::RunSeconds(0.5f);
    EXPECT_FALSE(Scenes::FindObject("fadeinout(Clone)"));
    EXPECT_TRUE(windows->FadeInOut(0, 0, 0, covered));
}

TEST_F(WindowsTest, TheWaitIndicatorShowsOnlyWhenTheWaitIsLong) {
    const auto isShown = [] { return static_cast<bool>(Scenes::FindObject("LoadingUI(Clone)")); };
    windows->OpenLoadingUI(true, 2);
    Testing::RunSeconds(1.9f);
    EXPECT_FALSE(isShown());
    windows->OpenLoadingUI(false, 2);
    // This brings the total to 2.9 seconds, past the delay of 2, so the indicator that was still
    // pending must have been called off.
    Testing::RunSeconds(1);
    EXPECT_FALSE(isShown());

    windows->OpenLoadingUI(true, 2);
    windows->ShowNetLoadingUINow();
    EXPECT_TRUE(isShown());
    windows->OpenLoadingUI(false, 0);
    EXPECT_FALSE(isShown());
    windows->OnWaitingNetRecv();
    windows->OnWaitingNetRecv();
    EXPECT_TRUE(isShown());
    ChangeScene("Battle");  // the old one ends with its scene
    // A single number picks another overload: the indicator shows at once and goes by itself after
    // that many seconds.
    windows->OpenLoadingUI(3);
    EXPECT_TRUE(isShown());
    Testing::RunSeconds(3.1f);
    EXPECT_FALSE(isShown());
}

}  // namespace
