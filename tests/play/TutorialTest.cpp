#include <gmock/gmock.h>

#include "TutorialRun.h"
#include "battle/actor/ActorStatus.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/loading/LoadPage_BattleIntro.h"
#include "core/managers/GameMgr.h"
#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Scene.h"
#include "net/QWNetworkMgr.h"
#include "net/packets/ShopPackets.h"
#include "story/tutorial/TutorialCheck.h"
#include "story/tutorial/TutorialMessageBoxes.h"
#include "story/tutorial/TutorialWindow.h"
#include "ui/windows/UIMgr.h"

namespace {

using Task = TutorialTaskType;

// Lessons made for the occasion, and what goes wrong in the real ones.
struct TutorialTest : TutorialRun {
    // In place of the script; entry 500 is offered from the next frame on.
    static void Teach(const std::string& tasks, const std::string& trigger = "Login",
                      const std::string& more = {}) {
        const std::vector<int32_t> done(std::begin(NewAccount::allTutorials),
                                        std::end(NewAccount::allTutorials));
        tutorials()->_storage.Init(
            R"({"TutorialDataList":[{"TutorialData":{"TutorialActive":true,"ID":500,)" + more +
            R"("RequireType":{"Login":1},"TriggerType":")" + trigger + R"(","EventType":[)" + tasks +
            "]}}]}");
        tutorials()->InitCompletedTutorialList(done);
    }
    void ExpectNothingBlocks() {
        EXPECT_FALSE(tutorials()->IsPlayingTutorial());
        EXPECT_TRUE(GameMgr::checkEscapeKey());
        for (const char* part : {"BlockBackGround", "TouchBackGround", "mirror", "HelpImage", "NarratorObj"})
            EXPECT_FALSE(IsShown(part)) << part;
    }
};

TEST_F(TutorialTest, RequirementsAskThePlayersState) {
    using Kind = TutorialRequireType;
    Enter();
    const struct {
        Kind kind;
        const char *holds, *fails;
    } cases[] = {
        {Kind::Login, "x", nullptr},
        {Kind::LoginType, "Guest", "guest"},
        {Kind::AccountLevel, "10", "9"},
        {Kind::TeamLevel, "10", "11"},
        {Kind::ActorLevelup, "9", "10"},
        {Kind::Gold, "50000", "50001"},
        {Kind::ReqEventID, "99", "98"},
        {Kind::CompleteTutorial, "99", "98"},
        {Kind::NotCompleteTutorial, "98", "99"},
        {Kind::NotCompleteTutorial2, "98", "99"},
        {Kind::ClearMapID, "4", "5"},
        {Kind::NotClearMapID, "5", "4"},
        {Kind::CurGuideQuest, "13", "12"},
        {Kind::LobbyState, "x", nullptr},
        {Kind::OpenWindow, "selectBattle", "adventure"},
        {Kind::ActiveWindow, "selectBattle", "SelectBattle"},
        {Kind::OpenSubWindow, "globalMenu", "nothing"},
        {Kind::TopActiveSubWindow, "globalMenu", "SkillTalent"},
        {Kind::CloseSubWindow, nullptr, "globalMenu"},
        {Kind::SectorID, "0", "11"},
        {Kind::BattleTriggerIndex, "none", "1"},
        {Kind::Energy, nullptr, "0"},
        {Kind::EnoughActorCount_InInven, "3", "4"},
        {Kind::ActorZeroSkillLevel, nullptr, "1010"},
        {Kind::FoundByActorID, nullptr, "7"},
        {Kind::ReadyReinforce, nullptr, "x"},
        {Kind::EquipRune, nullptr, "1"},
        {Kind::None, nullptr, "1"},
    };
    Play("open selectBattle\nopen globalMenu");
    for (const auto& [kind, holds, fails] : cases) {
        EXPECT_TRUE(holds == nullptr || tutorials()->HasRequiredValue(kind, holds)) << EnumText(kind);
        EXPECT_FALSE(fails != nullptr && tutorials()->HasRequiredValue(kind, fails)) << EnumText(kind);
    }

    Begin(1);
    EXPECT_TRUE(tutorials()->HasRequiredValue(Kind::CurMapID, "1") &&
                tutorials()->HasRequiredValue(Kind::SectorID, "11"));
    stage()->SetPlayer_Energy(0);
    for (const bool holds : {false, false, true})
        EXPECT_EQ(tutorials()->HasRequiredValue(Kind::Energy, "2"), holds);
}

TEST_F(TutorialTest, TheScriptHasAllThatItNamesAndTheServerKnowsItsEntries) {
    Enter();
    EXPECT_THAT(TutorialCheck::Run(tutorials()->_storage), testing::IsEmpty());
    EXPECT_EQ(tutorials()->_storage.totalTutorialCount(), std::ssize(NewAccount::allTutorials));
    EXPECT_FALSE(tutorials()->_storage.hasRemainTutorial());

    Teach(R"({"L_OpendDialog":"unsaid","ShowDialog":5,"HelpImage":"unseen","OpenWindow":"door"})", "Rune",
          R"("TutorialSkip":true,)");
    EXPECT_THAT(TutorialCheck::Run(tutorials()->_storage),
                testing::ElementsAre(
                    "Tutorial 500: there is no text ui_tutorial_500_title",
                    "Tutorial 500: there is no text unsaid", "Tutorial 500: there is no story 5",
                    "Tutorial 500: there is no picture unseen", "Tutorial 500: there is no window door"));
    Errors();
}

TEST_F(TutorialTest, AnEntryThatCannotGoOnIsDroppedUntilTheNextLogin) {
    Enter();
    for (const char* task :
         {R"("TouchButton":"/")", R"("TouchObject":"/")", R"("ShowDialog":5)", R"("MeetEnemy":"null")",
          R"("WaitFullEnergy":"null")", R"("WaitEndSector":1)", R"("OpenWindow":"door")",
          R"("OpenSubWindow":"door")", R"("LearnSkill":"1010,9")", R"("TouchButton":"nowhere")",
          R"("TouchObject":"nowhere")", R"("HighlightObject":"nowhere")"}) {
        SCOPED_TRACE(task);
        Teach(R"({"HelpImage":"help_skills","L_OpendDialog":"tutorial_1_1"},{)" + std::string(task) +
              R"(,"Drag":1})");
        Play("wait text \"in the village\"\nrun 0.5\ntap 300 600");
        if (strstr(task, "nowhere") != nullptr) Play("wait text \"lost its way\" 6\ntap OK");
        Play("run 1");
        ExpectNothingBlocks();
        EXPECT_FALSE(tutorials()->IsCompletedTutorial(500));
        EXPECT_TRUE(Scenes::FindComponents<TutorialWindow>().empty());
    }
    Errors();

    // A button that he has no means for.
    Scenes::FindObject("Battles")->GetComponent<Button>()->SetInteractive(false);
    Teach(R"({"TouchButton":"Battles"})");
    Play("run 3\nsee no window MessageBox");
    ExpectNothingBlocks();
    Scenes::FindObject("Battles")->GetComponent<Button>()->SetInteractive(true);

    // Nothing waits for a hero that he does not own.
    Teach(R"({"SelectLobbyActor":7,"LearnSkill":"7,1"})");
    Play("run 1\nsee no window HeroInfoWindow");
    EXPECT_TRUE(tutorials()->IsCompletedTutorial(500));

    // Dropped before its window has come.
    Teach(R"({"Drag":1})");
    tutorials()->Trigger_Login();
    tutorials()->EndTutorial();
    Play(R"(
        run 1
        tap Battles
        wait window SelectBattleWindow
        run 1
    )");

    // None begins over a window; one that is written off is told once.
    Teach(R"({"Drag":1})", "Login", R"("ForceCompleteType":{"AboveActorCount_InInven":3},)");
    host->ForgetRequests();
    Play("run 1");
    EXPECT_FALSE(tutorials()->IsCompletedTutorial(500));
    Play("back\nrun 2");
    EXPECT_TRUE(tutorials()->IsCompletedTutorial(500));
    EXPECT_EQ(Requests<CS_TutorialUpdate>().size(), 1u);
}

TEST_F(TutorialTest, APressThatTheServerRefusesEndsTheLessonQuietly) {
    Enter();
    const auto press = [] { QWNetworkMgr::Instance()->SendItemSocketing(1); };
    Scenes::FindObject("Battles")->GetComponent<Button>()->clicked.Add(Bind(tutorials(), press));
    host->Order(GameHost::Refusal(1, "network_err_server"));
    Teach(R"({"TouchButton":"Battles"},{"L_OpendDialog":"tutorial_1_1"},{"TouchButton":"nowhere"})");
    Play(R"(
        tap Battles(Clone)
        wait text "went wrong"
        tap OK
        run 7
        see no text "lost its way"
    )");
    ExpectNothingBlocks();
    Errors();
}

TEST_F(TutorialTest, ALessonInABattleNeverLeavesItPaused) {
    Enter();
    Begin(5);
    const Ref<Actor> main = stage()->GetMainActor();
    Teach(R"({"Drag":1})", "Battle", R"("TutorialSkip":true,)");
    Play("wait object SkipBox");
    EXPECT_FALSE(stage()->IsPlaying());
    Input::PutKey(Key::Digit2, true);
    Input::PutKey(Key::Digit2, false);
    Play("back\nrun 0.5");
    EXPECT_EQ(stage()->GetMainActor(), main);
    Play("tap Skip");
    EXPECT_TRUE(stage()->IsPlaying() && tutorials()->IsCompletedTutorial(500));
    ExpectNothingBlocks();

    // The enemy that it points at dies; then a clone lies exactly over its button, whatever the screen.
    Teach(R"({"Pause":1,"EnemyTarget":2,"TouchButton":"Ultimate"},{"TouchButton":"nowhere"})", "Battle");
    Play("wait object SelectArrow");
    Kill(ActorType::Enemy);
    for (const char* screen : {"960 720", "1680 720"}) {
        Play(std::string("wait object Ultimate(Clone)\nscreen ") + screen + "\nrun 3 frames");
        const auto real = ScreenReader::FindObjects("Main/Card/actorskillSlotGroup/Ultimate")
                              .at(0)
                              ->GetRect()
                              .GetWorldCorners();
        const auto clone = Scenes::FindObject("Ultimate(Clone)")->GetRect().GetWorldCorners();
        for (const size_t corner : {0u, 2u}) {
            EXPECT_NEAR(real[corner].x, clone[corner].x, 0.01f);
            EXPECT_NEAR(real[corner].y, clone[corner].y, 0.01f);
        }
    }
    Play("tap Ultimate(Clone)\nwait text \"lost its way\" 6\ntap OK");
    EXPECT_TRUE(stage()->IsPlaying());
    ExpectNothingBlocks();
    Errors();

    // It goes with its stage, unless it leaves that itself.
    Teach(R"({"WaitInputTouch":0})", "Battle");
    Play("wait object TouchBackGround");
    handle().TryGotoLobby(WindowType::none, SubWindowType::none);
    EnterAgain();
    ExpectNothingBlocks();
    Begin(1);
    Teach(R"({"OpenWindow":"selectBattle"})", "Battle");
    Play("wait window SelectBattleWindow\nrun 1");
    EXPECT_TRUE(tutorials()->IsCompletedTutorial(500));
}

TEST_F(TutorialTest, TheSwitchOfTargetsTellsWhatHoldsWhenALessonShowsIt) {
    Enter();
    Begin(1);
    Input::PutKey(Key::Tab, true);
    Play("wait object _markTargetModeAll");
    Teach(R"({"ShowUI":"battle_selct_target_mode"})", "Battle");
    Play("wait object _markTargetModeMainActor");
    EXPECT_EQ(stage()->GetSelectTargetMode(), SelectTargetMode::TargetOfMainActor);
}

TEST_F(TutorialTest, ABattleEndsALessonOfTheYard) {
    Enter();
    Teach(R"({"WaitInputTouch":0})");
    Play("wait object TouchBackGround");
    Begin(1);
    ExpectNothingBlocks();
}

// The moment of its beginning, or of its next task, comes while the options are still on their way in.
TEST_F(TutorialTest, ALessonWaitsUntilTheOptionsOfABattleAreClosed) {
    Enter();
    Begin(5);
    Play("tap Options\nwait window SubWindow_Option");
    Teach(R"({"Drag":1})", "Battle", R"("TutorialSkip":true,)");
    Play(R"(
        run 1
        see no object SkipBox
        tap Resume
        wait object SkipBox
        tap Skip
    )");
    EXPECT_TRUE(stage()->IsPlaying());
    ExpectNothingBlocks();
    Teach(R"({"WaitFullEnergy":"null"},{"WaitInputTouch":0})", "Battle");
    Play("run 0.2\ntap Options\nwait window SubWindow_Option");
    stage()->FillPlayerSkillEnergy(1000);
    Play(R"(
        run 1
        see no object TouchBackGround
        tap Resume
        wait object TouchBackGround
        tap TouchBackGround
        run 0.2
    )");
    ExpectNothingBlocks();
}

TEST_F(TutorialTest, NoVeilLiesOverTheOptionsWhileTheHeroesWalkToAnEnemy) {
    Enter();
    Begin(1);
    Teach(R"({"MeetEnemy":"null"})", "Battle");
    Play("run 2 frames");
    ASSERT_TRUE(tutorials()->IsPlayingTutorial());
    Play(R"(
        open option
        run 1
        tap Resume
        run 3
    )");
    ExpectNothingBlocks();
}

TEST_F(TutorialTest, OnlyADragReachesTheYardWhileItIsTaught) {
    Enter();
    Play("run 1");
    const std::optional<Vector2> gate =
        ScreenReader::FindTouchPoint(Scenes::FindObject("Menu_adventuregate")).position;
    ASSERT_TRUE(gate);
    Teach(R"({"Drag":1}, {"TouchButton":"Btn_LeftArrow"})");
    Play("wait object DragEffect");
    for (const Vector2 point : {*gate, Vector2(640, 200)})
        Play(FormatText("tap {0:F0} {1:F0}\nrun 1", point.x, point.y));
    Play(R"(
        see object DragEffect
        see no window AdventureWindow
        see no window HeroInfoWindow
    )");
    // At the yard's end only one arrow is left.
    Play("drag 100 360 1200 360 0.2\nwait object lobbyViewRightButton(Clone) 4");
    Play("tap lobbyViewRightButton(Clone)\nrun 0.2");
    EXPECT_TRUE(tutorials()->IsCompletedTutorial(500));
    ExpectNothingBlocks();
    Play("tap Battles\nwait window SelectBattleWindow");
}

TEST_F(TutorialTest, TheGameCanBeginAnewInTheMidstOfALesson) {
    Enter();
    Teach(R"({"TouchButton":"Battles"})");
    Play("wait object Battles(Clone)");
    GameMgr::TryRestart();
    Play("wait scene scLogo");
    EnterAgain();
    ExpectNothingBlocks();
    EXPECT_TRUE(Scenes::FindComponents<TutorialWindow>().empty());
}

TEST_F(TutorialTest, APrologueThatIsLostByTimeIsTaughtAgain) {
    winsAtOnce = true;
    Install();
    PlayUntilTask(1, Task::L_OpendDialog);
    Engine::SetPaused(true);
    Play("run 2 frames");
    EXPECT_EQ(Time::GetScale(), 0);
    Engine::SetPaused(false);
    Play("run 2 frames");
    EXPECT_EQ(Time::GetScale(), 1);

    PlayUntil([] { return tutorials()->IsCompletedTutorial(2); });
    Play(R"(
        tap Pause
        see text Paused
        see no object Paused/Surrender
        tap Resume
    )");
    // The ultimate never gets ready, and the boss never falls.
    Until([] {
        for (const Ref<Actor>& hero : stage()->GetActorList(ActorType::Player))
            hero->actorSkill().SetSkillEnergy(0);
        if (const Ref<Actor> boss = stage()->GetBossActor(ActorType::Enemy))
            boss->actorStatus().SetCurHP(boss->actorStatus().GetMaxHP(), true, nullptr);
        return stage()->IsEndedSector();
    });
    Play("wait text \"village has fallen\"");
    ExpectNothingBlocks();
    Play("tap \"Enter the hold\"");
    played.clear();
    PlayUntilTask(11, Task::ShowDialog);
    EXPECT_EQ(played, (std::set{1, 2, 3}));
}

TEST_F(TutorialTest, TheTaleBeforeThePrologueCanBeSkippedAtItsLastLine) {
    rules.newAccounts = NewAccount::Fresh;
    SignInAsGuest();
    Errors();  // of the start-up
    Play("wait object _skipButton");
    const auto page = Scenes::FindComponents<LoadPage_BattleIntro>().at(0);
    Until([&] { return page->_prologueTxts.back()->IsActive(); });
    Play(R"(
        tap Skip
        run 5
        tap Yes
        wait no object _skipButton
    )");
    Until([] { return stage() && stage()->IsPlaying(); }, 10);
}

TEST_F(TutorialTest, AFingerThatSlidesMarksTheFirstEnemy) {
    Install();
    PlayUntilTask(1, Task::EnemyTarget);
    Play("run 1");
    const Vector2 place =
        ScreenReader::FindTouchPoint(ScreenReader::FindObjects("actor_m_shaman").at(0)).position.value();
    Play(FormatText("drag {0} {1} {2} {1} 1\nwait object NarratorObj 5", place.x, place.y, place.x + 20));
}

TEST_F(TutorialTest, TheFirstUltimateIsSeenToItsEnd) {
    winsAtOnce = true;
    Install();
    PlayUntilTask(3, Task::TouchButton);
    Play("tap Ultimate(Clone)");
    const ActorSkill& skills = stage()->GetMainActor()->actorSkill();
    const Shared<SkillInfo> ultimate = skills.GetCurUltimateSkill();
    Until([&] { return skills.CurUsingSkill() == ultimate; }, 5);
    const float begin = Time::SinceStart();
    Until([&] { return skills.CurUsingSkill() != ultimate; }, 10);
    EXPECT_GT(Time::SinceStart() - begin, 1);
    Play("wait window Story_Dialog 5");
}

TEST_F(TutorialTest, TheDragonFallsByTheAnswerToHerSpeechAndByNothingElse) {
    winsAtOnce = true;
    Install();
    PlayUntil([] { return stage() && stage()->IsPlaying() && stage()->IsBossFighting(); });
    const Ref<Actor> dragon = stage()->GetBossActor(ActorType::Enemy);
    ActorStatus& status = dragon->actorStatus();
    status.AddDamage(HitType::Normal, status.GetMaxHP(), InfluenceType::None, stage()->GetMainActor());
    ASSERT_GT(status.GetCurHPRatio(), 0.05f);

    PlayUntilTask(3, Task::TouchButton);
    for (const Ref<Actor>& hero : stage()->GetStandingActors(ActorType::Player)) {
        if (hero == stage()->GetMainActor()) continue;
        hero->actorSkill().SetSkillEnergy(0);  // his ultimate is asked for, and has to wait
        hero->actorSkill().SetReserveSkill(hero->actorSkill().GetCurUltimateSkill());
    }
    Play("tap Ultimate(Clone)\nwait window Story_Dialog 6");
    EXPECT_FALSE(dragon->isDie());
    Play("tap skipBtn");
    const ActorSkill& skills = stage()->GetMainActor()->actorSkill();
    Until([&] { return skills.CurUsingSkill() == skills.GetCurUltimateSkill(); }, 1);
    stage()->GetMainActor()->ChangeState(ActorFSM_Idle::Instance());  // something stops him
    Until([&] { return dragon->isDie(); }, 5);
    EXPECT_EQ(status.lastBlow.skillID, 1013);
}

TEST_F(TutorialTest, WithoutTheHeroWhoAnswersTheDragonFallsToAnyBlow) {
    winsAtOnce = true;
    Install();
    PlayUntil([] { return stage() && stage()->IsPlaying() && stage()->IsBossFighting(); });
    const Ref<Actor> dragon = stage()->GetBossActor(ActorType::Enemy);
    stage()->GetMainActor()->actorStatus().SetCurHP(0, true, nullptr);
    ActorStatus& status = dragon->actorStatus();
    status.AddDamage(HitType::Normal, status.GetMaxHP(), InfluenceType::None, nullptr);
    EXPECT_TRUE(dragon->isDie());
}

TEST_F(TutorialTest, TheBoxesThatNoEntryShowsHaveTheirTexts) {
    Enter();
    Teach(R"({"WaitInputTouch":0})");
    Play("wait object TouchBackGround");
    host->ForgetRequests();
    for (const bool form : {true, false}) {
        overlay()->GetObject()->GetComponentInChildren<TutorialMessageBox_Slot>(true)->Init(form);
        Look(FormatText("box-hero-{0}", form));
        Play("see no text _\ntap Yes\nsee no object HeroBox");
        overlay()->GetObject()->GetComponentInChildren<TutorialMessageBox_ImgIcon>(true)->Init(form);
        Look(FormatText("box-stamina-{0}", form));
        Play("see no text _\ntap Yes\nsee no object StaminaBox");
    }
    UntilAnswered();
    EXPECT_EQ(Requests<CS_TutorialUpdate>().size(), 1u);
}

}  // namespace
