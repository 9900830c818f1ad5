#include <gmock/gmock.h>

#include "TutorialRun.h"
#include "core/managers/GameMgr.h"
#include "data/ProgramItemScript.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "game/Holdings.h"
#include "lobby/LobbyMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/packets/ItemPackets.h"
#include "story/tutorial/TutorialWindow.h"

namespace {

using Task = TutorialTaskType;

// The real script, from a new account to the guide's end.
struct JourneyTest : TutorialRun {
    void ExpectFewTries() {
        std::map<std::pair<GDE_MapType, int32_t>, int32_t> defeats;
        for (const FightNote& fight : fights)
            if (!fight.isWon) ++defeats[{fight.kind, fight.place}];
        for (const auto& [place, count] : defeats) EXPECT_LT(count, 3) << "place " << place.second;
    }
    int32_t CountMaterial(int32_t id) {
        const auto* const stack = Find(account().materiallist, &ServerDefItemMaterial::itemid, id);
        return stack != nullptr ? stack->count : 0;
    }

    // Each time from the account as it is now: he plays until the entry, the game is killed at one of its
    // tasks, and `goOn` plays on. Tasks that end at once have no moment of their own.
    void KillAtEachTask(int32_t entry, const std::function<void()>& goOn) {
        Player& kept = player();
        const std::string saved = Json::Write(kept);
        const auto tasks = std::ssize(tutorials()->_storage.GetTutorialData(entry)->taskList);
        for (int32_t step = 0; step < tasks; ++step) {
            kept = {};
            Json::Read(saved, kept);
            Restart();
            PlayUntil([&] { return tutorials()->curTutorialID() == entry && overlay(); });
            PlayUntil(
                [&] { return tutorials()->curTutorialID() != entry || overlay()->GetCurTaskStep() >= step; });
            step = tutorials()->curTutorialID() == entry ? overlay()->GetCurTaskStep() : INT16_MAX;
            SCOPED_TRACE("task " + std::to_string(step));
            Restart();
            goOn();
            EXPECT_TRUE(GameMgr::checkEscapeKey() || tutorials()->IsPlayingTutorial());
        }
    }
};

TEST_F(JourneyTest, WhoFollowsEveryLessonAndTheGuideComesToItsEnd) {
    Install();
    PlayUntilTask(140, Task::L_OpendDialog);
    Play("see no window HeroInfoWindow");  // which would cover the part of the yard that it tells of
    PlayUntilStep(0);
    Tap({"GlobalMenu", "Entries/Smithy", "TabSockets", "TabJewels", "TabMaterials", "TabEquipment",
         "SmithyCraftStatusSlot_1"});
    PlayUntilStep(0);
    ExpectFewTries();

    std::set<int32_t> lessons(std::begin(NewAccount::allTutorials), std::end(NewAccount::allTutorials));
    lessons.erase(10);   // over as it begins
    lessons.erase(132);  // only when a piece has come that far
    played.erase(132);
    EXPECT_EQ(played, lessons);
    EXPECT_EQ(Requests<CS_ItemCraftStart>().size(), 1u);  // a press on a clone acts once
    EXPECT_EQ(account().unlockcontentlist->size(), tables.DB_ContentsUnlockMgr.DataList.size());
    for (const auto& hero : *account().herolist)
        EXPECT_EQ(hero->talent_unlock_type, ToInt(GDE_SkillTalentType::Spec3));
}

TEST_F(JourneyTest, WhoSkipsWhatHeCanGetsAsFar) {
    skipsLessons = true;
    SetSeed(2);
    Install();
    PlayUntilStep(0);
    ExpectFewTries();
    for (int32_t bubble = 114; bubble <= 118; ++bubble) played.erase(bubble);  // which do not ask
    EXPECT_EQ(*played.rbegin(), 99);
    EXPECT_TRUE(tutorials()->KnowsHeroTabs() && tutorials()->IsCompletedTutorial(111) &&
                tutorials()->IsCompletedTutorial(121));
}

TEST_F(JourneyTest, APieceThatHasLearntAllIsReinforced) {
    BeginAtStep(17, {132});
    ServerDefItem& sword = *Find(account().itemlist, &ServerDefItem::itemid, 20101);
    sword.exp = tables.FindItem(20101)->MaxExp;
    const int32_t level = sword.level;
    Restart();
    PlayUntilStep(17);
    Tap({"GlobalMenu", "Entries/Heroes", "Btn_Tab_Equip"});
    PlayUntil([] { return !tutorials()->IsPlayingTutorial(); });
    UntilAnswered();
    EXPECT_EQ(played, std::set{132});
    EXPECT_GT(Find(account().itemlist, &ServerDefItem::itemid, 20101)->level, level);
}

TEST_F(JourneyTest, KilledInThePrologueHePlaysItAgain) {
    winsAtOnce = true;
    Install();
    KillAtEachTask(3, [&] { PlayUntilTask(11, Task::ShowDialog); });
}

TEST_F(JourneyTest, KilledOnTheWayToTheFirstMapHeWinsItOnce) {
    winsAtOnce = true;
    BeginAtStep(1, {12, 13, 15, 16, 99});
    KillAtEachTask(12, [&] {
        PlayUntilStep(2);
        EXPECT_TRUE(
            MissionMgr::Instance()->_missionAlarmDatas.empty());  // or he would read it at his next deed
    });
}

TEST_F(JourneyTest, TheFirstFightGoesOnAlthoughTheLoginsLastReplyIsLate) {
    BeginAtStep(1, {12, 13, 15, 16, 99});
    PlayUntil([] { return stage() && stage()->IsPlaying(); });
    for (int32_t earlier = 0; earlier < 3; ++earlier) host->Order({});
    host->Order({.kind = GameHost::Trouble::IsSilent});  // when it is asked for the missions of the day
    Start();
    Until([] { return LobbyMgr::IsInLobby() && !IsShown("goBlindImage"); }, 60);
    Play("run 2");
    ASSERT_TRUE(host->IsHolding());
    host->LetGo();
    Until([] { return stage() && stage()->IsPlaying(); }, 30);
    Errors();
}

TEST_F(JourneyTest, KilledAtTheFirstRewardHeKeepsItOnce) {
    winsAtOnce = true;
    BeginAtStep(1, {12, 13, 15, 16, 99});
    KillAtEachTask(16, [&] {
        PlayUntilStep(2);
        EXPECT_TRUE(tutorials()->IsCompletedTutorial(99));
        EXPECT_EQ(Find(account().maplist, &ServerDefMap::mapID, 1)->clearCount, 1);
        EXPECT_EQ(account().diamond, tables.FindBattleMap(1)->FirstRewardCount);
    });
}

TEST_F(JourneyTest, KilledWhileEquippingHeEquipsByHimself) {
    BeginAtStep(2, {101});
    KillAtEachTask(101, [&] { PlayUntilStep(3); });
}

TEST_F(JourneyTest, KilledInTheSmithyHePaysForOneCraft) {
    BeginAtStep(5, {113});
    const size_t pieces = account().itemlist->size();
    KillAtEachTask(113, [&] {
        PlayUntilStep(6);
        EXPECT_EQ(account().itemlist->size(), pieces + 2);  // and the guide's sword
        EXPECT_EQ(CountMaterial(201) + CountMaterial(6), 0);
        EXPECT_EQ(CountMaterial(101), 10);
    });
}

TEST_F(JourneyTest, TheSmithTeachesHeroesOfAnyLevel) {
    BeginAtStep(5, {113});
    const std::string saved = Json::Write(player());
    for (const int32_t level : {10, 15, 20}) {
        SCOPED_TRACE(level);
        Player& kept = player();
        kept = {};
        Json::Read(saved, kept);
        Holdings(kept, rules).GiveExp(tables.FindAccountExpScript(level)->ReqExp - account().exp);
        Restart();
        PlayUntilStep(6);
        EXPECT_TRUE(tutorials()->IsCompletedTutorial(113));
        EXPECT_EQ(CountMaterial(6), 0);
    }
}

TEST_F(JourneyTest, WhoWaitsTheCraftOutHearsTheLessonToItsEnd) {
    BeginAtStep(5, {113});
    PlayUntil([&] { return !account().craftlist->empty() && IsShown("SmithyCraftStatusSlot_1(Clone)"); });
    Play("run 65");
    Look("craft-waited-out");
    Play("see no text 00:");  // the clone's countdown has run too
    PlayUntilTask(113, Task::L_OpendDialog);
    Play("run 2");
    Look("craft-taken");
    PlayUntilStep(6);
    EXPECT_EQ(CountMaterial(6), 1);  // the hourglass is still his
}

TEST_F(JourneyTest, GoBeginsTheLessonOfTheNextStep) {
    BeginAtStep(2, {101, 140, 143});
    PlayUntil([] { return GuideStep() == 3 && IsShown("btnGuideGo"); });
    Play("tap btnGuideGo\nrun 2");
    EXPECT_EQ(tutorials()->curTutorialID(), 143);
    PlayUntilStep(16);
}

TEST_F(JourneyTest, GoAfterTheFirstVictoryLeadsThroughTheLessonsOfTheYard) {
    winsAtOnce = true;
    BeginAtStep(1, {12, 13, 15, 16, 99, 101, 140});
    PlayUntil([] { return GuideStep() == 2 && IsShown("btnGuideGo"); });
    Play("tap btnGuideGo");
    PlayUntil([] { return tutorials()->curTutorialID() == 140; });
    Play(R"(
        tap SkipBox/Panel/Buttons/OkCancel/No
        wait text "Equipment"
        tap SkipBox/Panel/Buttons/OkCancel/No
        wait window HeroInfoWindow
    )");
}

TEST_F(JourneyTest, GoLeadsToTheStepsPlaceAlsoWhenItsLessonIsSkipped) {
    BeginAtStep(6, {150});
    PlayUntil([] { return GuideStep() == 7 && IsShown("btnGuideGo"); });
    Play(R"(
        tap btnGuideGo
        wait object SkipBox
        tap SkipBox/Panel/Buttons/OkCancel/No
        wait window AdventureWindow
    )");
    EXPECT_FALSE(tutorials()->IsPlayingTutorial());
}

TEST_F(JourneyTest, WhoSkipsTheLessonAboutTargetsHasTheSwitchAtOnce) {
    BeginAtStep(4, {121});
    PlayUntil([] { return tutorials()->curTutorialID() == 121 && IsShown("SkipBox"); });
    Play("tap SkipBox/Panel/Buttons/OkCancel/No");
    PlayUntil(
        [&] { return !stage() || IsShown("_markTargetModeAll") || IsShown("_markTargetModeMainActor"); });
    EXPECT_TRUE(stage());
}

TEST_F(JourneyTest, TheJewelLessonTakesTheLeastOfThem) {
    BeginAtStep(11, {129});
    for (const int32_t better : {102, 103, 104, 501})
        Holdings(player(), rules).Give(GDE_RewardType::Jewel, better, 1);
    Restart();
    PlayUntilStep(12);
    std::vector<int32_t> left;
    for (const auto& stack : *account().jewellist) left.push_back(stack->jewelid);
    EXPECT_THAT(left, testing::UnorderedElementsAre(102, 103, 104, 501));
}

TEST_F(JourneyTest, WhoCannotPayForASocketIsTaughtNoFurther) {
    BeginAtStep(11, {129});
    account().gold = 0;
    Restart();
    PlayUntil([] { return IsShown("btnOk_socket(Clone)"); });
    Play(R"(
        tap btnOk_socket(Clone)
        wait window MessageBox
        see no text "lost its way"
        tap Cancel
        run 6
    )");
    Play("see no window MessageBox");
    EXPECT_FALSE(tutorials()->IsPlayingTutorial());
    EXPECT_TRUE(GameMgr::checkEscapeKey());
}

TEST_F(JourneyTest, ALessonOutlastsASilentServer) {
    BeginAtStep(5, {113});
    PlayUntil([] { return IsShown("craftButton(Clone)"); });
    constexpr int32_t attempts = 5;
    for (int32_t i = 0; i < attempts; ++i) host->Order({.kind = GameHost::Trouble::IsSilent});
    Play("tap craftButton(Clone)");
    for (size_t sent = 1; sent <= attempts; ++sent) {
        while (Requests<CS_ItemCraftStart>().size() < sent) Testing::RunFrame(0.05f);
        Testing::RunFrame(QWNetworkMgr::requestTimeout() / 1000.0f);
    }
    host->LetGo();
    Play("wait text \"connection failed\"\nrun 8");
    rules.SetNow(ServerTime::Instance()->GetCurrTime());
    Play("tap Confirm");
    Errors();
    PlayUntil([] { return IsShown("btnOk_InstantSlot(Clone)"); });
    EXPECT_EQ(account().craftlist->size(), 1u);
}

TEST_F(JourneyTest, ARefusalEndsTheLessonWithoutAnotherWord) {
    BeginAtStep(5, {113});
    PlayUntil([] { return IsShown("craftButton(Clone)"); });
    host->Order(GameHost::Refusal(3, "network_err_material"));
    Play(R"(
        tap craftButton(Clone)
        wait window MessageBox
        run 1
        tap OK
    )");
    EXPECT_FALSE(tutorials()->IsPlayingTutorial());
    Errors();
    PlayUntilStep(6);
}

}  // namespace
