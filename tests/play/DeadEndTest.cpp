#include "BattleRun.h"
#include "core/loading/LoadScene.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/Time.h"
#include "engine/pilot/ScreenReader.h"
#include "net/account/PlayerData.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/windows/UIMgr.h"

// Keys and taps at the worst moment: none may leave the player without a way on.
namespace {

struct DeadEndTest : BattleRun {
    DeadEndTest() { Enter(); }
    static bool IsLoading() { return LoadTaskMgr::Instance()->IsLoading; }
};

TEST_F(DeadEndTest, TheBackKeyWaitsForWindowsAndScenesButAnswersBoxes) {
    Play(R"(
        open adventure
        run 1
        tap Chapter1
        tap "Forest Edge"
    )");
    int32_t presses = 0;
    for (; !UIMgr::Instance()->IsActiveWindow(WindowType::combatPrepare) && presses < 9; ++presses) {
        GameMgr::OnEscapeFunc();
        Play("run 1 frames");
    }
    EXPECT_GT(presses, 0);
    ASSERT_EQ(handle().curMapID(), 1);

    Play("run 1\ntap enterBattleButton");
    Until(IsLoading, 10);
    Play("back\nsee window CombatPrepareWindow");
    Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", "ui_battle_start_no_hero");
    Play("see window MessageBox\nback\nsee no window MessageBox");
    EXPECT_TRUE(IsLoading());
    Until([] {
        if (stage() && stage()->IsPlaying()) Kill(ActorType::Enemy);
        return stage() && stage()->IsEndedSector();
    });
    UntilAnswered();
    EXPECT_EQ(Requests<CS_MapPlayFinish>().size(), 1u);
}

TEST_F(DeadEndTest, ThePauseOffersNoShortcutsAndASurrenderFromItLetsTheClockRun) {
    Begin(1);
    Play(R"(
        run 2
        tap Pause
        tap Options
        wait window SubWindow_Option
        run 0.5
        tap _trophyButtonObj
        see object _missionGold
        see no object _btnShortCut
        back
        tap _btnSurrender
        tap OK
        run 2 frames
    )");
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_EQ(UntilMapIsOver(), BattleFinishType::Lose);
}

TEST_F(DeadEndTest, ARestartGetsThroughAtTheMomentWhenALoadChangesTheScene) {
    int32_t framesToChange = 0;
    LoadScene::GotoLobby();
    const Ref<SceneObject> oldLobby = ScreenReader::FindObjects("Menu_adventuregate").at(0);
    for (; oldLobby; ++framesToChange) Play("run 1 frames");
    Until([] { return !IsLoading(); }, 30);

    for (int32_t frames = framesToChange - 3; frames <= framesToChange; ++frames) {
        LoadScene::GotoLobby();
        Play("run " + std::to_string(frames) + " frames");
        const Ref<GameMgr> oldGame = GameMgr::Instance();
        LoadScene::GotoRestart();
        Play("run 10 frames");
        ASSERT_FALSE(oldGame) << frames;
        EnterAgain();
    }
}

TEST_F(DeadEndTest, ARestartDuringABosssEntranceLeavesHisStoryUntold) {
    Begin(3);
    Until([] {
        if (stage()->IsPlaying() && !stage()->bossActor) Kill(ActorType::Enemy);
        return stage()->IsBossEntering();
    });
    LoadScene::GotoRestart();
    EXPECT_FALSE(PlayerData::instance()->IsInSeenCine(1021));
    Play("run 10 frames");
    EnterAgain();
}

}  // namespace
