#include "MetaRun.h"
#include "core/managers/GameMgr.h"
#include "game/Mailbox.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "ui/Localized.h"

namespace {

// Midnight, a Monday and the first of a month in one, with each window open that shows something of the day.
struct MidnightTest : MetaRun {
    static DayOfWeek Today() { return GameMgr::Instance()->curDayOfWeek(); }

    // The game's clock is ahead of the server's, and asks for the new day too early.
    void BeginEvening() {
        rules.SetNow(static_cast<int32_t>(monday.AddHours(-1).ToUnixSeconds()));
        ServerTime::Instance()->SetServerTime(monday.AddSeconds(-10).ToUnixSeconds(), 0);
        account().attendance->attendanceDate = rules.Now() / day;
        Until([] { return Today() == DayOfWeek::Sunday; }, 10);
        UntilAnswered();
    }
    void PassMidnight() {
        Play("run 11");
        EXPECT_EQ(Today(), DayOfWeek::Sunday);
        rules.SetNow(static_cast<int32_t>(monday.AddSeconds(30).ToUnixSeconds()));
        Until([] { return Today() == DayOfWeek::Monday; }, 10);
        UntilAnswered();
        Play("run 0.3");
    }
    static std::vector<int32_t> Ids(const std::vector<Shared<MissionData>>& list) {
        std::vector<int32_t> ids;
        for (const Shared<MissionData>& mission : list) ids.push_back(mission->GetID());
        std::ranges::sort(ids);
        return ids;
    }

    const DateTime monday{2027, 2, 1};
};

TEST_F(MidnightTest, OtherDungeonsOpenAndHardMapsToo) {
    Enter();
    BeginEvening();
    account().corruption = AccountMgr::Instance()->MaxCorruiption;
    AccountMgr::Instance()->SetCorruption(account().corruption);
    Play("open dailyDungeon\nrun 0.5\nsee object Mint/selectTextObj");
    PassMidnight();
    Play(R"(
        see no object Mint/selectTextObj
        see object Forge/selectTextObj
        see text 23:59
        tap Level1
    )");
    Play("wait window CombatPrepareWindow");
    EXPECT_EQ(handle().curMapID(), 311);
    EXPECT_EQ(AccountMgr::Instance()->corruption(), 0);
}

TEST_F(MidnightTest, TheYardTellsWhichDungeonsAreOpen) {
    Enter();
    BeginEvening();
    Play("see object TodaysGold/Open");
    PassMidnight();
    Play(R"(
        see object TodaysGold/Closed
        see no object TodaysGold/Open
        see object TodaysForge/Open
    )");
}

TEST_F(MidnightTest, APreparedDungeonMayHaveClosed) {
    Enter();
    BeginEvening();
    Play(R"(
        open dailyDungeon
        run 0.5
        tap Mint
        run 0.5
        tap Level1
        wait window CombatPrepareWindow
        run 0.5
    )");
    PassMidnight();
    Play("tap enterBattleButton\nwait text \"closed today\"\ntap OK");
    EXPECT_FALSE(stage());
}

TEST_F(MidnightTest, APreparedHardMapOpens) {
    Enter();
    OpenAllMaps();
    BeginEvening();
    account().corruption = AccountMgr::Instance()->MaxCorruiption;
    AccountMgr::Instance()->SetCorruption(account().corruption);
    BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::AdventureHard, 101, 1);
    Play(R"(
        open combatPrepare
        run 2
        tap enterBattleButton
        wait text "corruption is at 100%"
        tap OK
    )");
    PassMidnight();
    Play("tap enterBattleButton");
    Until([] { return stage() && stage()->IsPlaying(); }, 30);
}

// It comes during the fight, which nothing disturbs.
TEST_F(MidnightTest, AResultLeadsToTheNewDaysDungeons) {
    showsResults = true;
    Enter();
    BeginEvening();
    Play(R"(
        open dailyDungeon
        run 0.5
        tap Mint
        run 0.5
        tap Level1
        wait window CombatPrepareWindow
        run 1
    )");
    Play("tap enterBattleButton");
    Until([] { return stage() && stage()->IsPlaying(); }, 30);
    Play("run 11");
    rules.SetNow(static_cast<int32_t>(monday.AddSeconds(30).ToUnixSeconds()));
    Play("run 4");
    EXPECT_EQ(Today(), DayOfWeek::Sunday);
    Until([] {
        Kill(ActorType::Enemy);
        return UIMgr::Instance()->IsActiveWindow(WindowType::winReward);
    });
    Until([] { return Today() == DayOfWeek::Monday; }, 10);
    Play(R"(
        run 4
        tap "Daily dungeons"
        wait window BattleDailyDungeonWindow 30
        run 1
    )");
    Play("see no object Mint/selectTextObj\nsee object Forge/selectTextObj");
}

TEST_F(MidnightTest, TheOpenMailboxGetsTheGiftAndTheYardShowsIt) {
    Enter();
    BeginEvening();
    Mailbox(player(), rules)
        .Send(GDE_MailType::Mail_Event_Push, {{GDE_RewardType::Gold, 0, 777}})
        .expireDate = static_cast<int32_t>(monday.ToUnixSeconds());
    Menu("Mail", "MailBoxWindow");
    Play("see text 777\nsee no text \"Day 7\"");
    PassMidnight();
    Play(R"(
        see no text 777
        see text "Day 7"
        run 2
        see no window AttendanceWindow
        back
    )");
    Play("wait window AttendanceWindow");
    EXPECT_EQ(TakeRewards(), "FreeGem 50");
    EXPECT_EQ(CountShown("clearAni"), 7u);
    Play("tap btnAttendanceClose\nrun 2\nsee no window AttendanceWindow");
}

TEST_F(MidnightTest, AnotherBoardFollowsTheOneThatWasOpen) {
    Enter();
    BeginEvening();
    Play("open attendance\nrun 1.5");
    EXPECT_EQ(CountShown("clearAni"), 6u);
    PassMidnight();
    Play("tap btnAttendanceClose");
    EXPECT_EQ(TakeRewards(), "FreeGem 50");
    EXPECT_EQ(CountShown("clearAni"), 7u);
}

TEST_F(MidnightTest, ExpeditionsHaveAnotherBonus) {
    Enter();
    BeginEvening();
    account().explorebonus = nullptr;
    AccountMgr::Instance()->LoadExploreBonusList(nullptr);
    Play(R"(
        open Explore
        run 0.5
        see no object _todayBonusTab
        tap Card1/buttonImg
        run 0.5
        see no text Lucky
    )");
    do {
        BeginEvening();
        PassMidnight();
    } while (account().explorebonus->front()->id != 1);
    Play(R"(
        see text Lucky
        back
        run 0.5
        see object Card1/_todayBonusTab
        see text 23:59
    )");
}

TEST_F(MidnightTest, DailyAndWeeklyMissionsBeginAnew) {
    Enter();
    BeginEvening();
    MissionMgr& missions = *MissionMgr::Instance();
    Menu("Missions", "MissionWindow");
    Play("tap Btn_Tab_Daily\nrun 0.3");
    const std::vector<int32_t> yesterday = Ids(missions._dailyMissions);
    const Shared<MissionData> weekly = missions._weeklyMissions.at(0);
    Find(account().weeklymissionlist, &ServerDefMission::id, weekly->GetID())->count = 1;
    weekly->_count = 1;
    Play("tap _btnChange\nwait window SubWindow_MissionChange");
    PassMidnight();
    Play("see no window SubWindow_MissionChange\nsee text 23:59");
    EXPECT_NE(Ids(missions._dailyMissions), yesterday);
    Play("see text \"" + Localized(missions._dailyMissions.at(0)->GetInName()) +
         "\"\ntap Btn_Tab_Weekly\nrun 0.3");
    EXPECT_EQ(missions.GetWeeklyMissionData(weekly->GetID())->_count, 0);
    EXPECT_EQ(Find(account().weeklymissionlist, &ServerDefMission::id, weekly->GetID())->count, 0);
}

// For them alone: had the whole day begun once more, the week would have lost what was done on its Monday.
TEST_F(MidnightTest, MissionsThatWereRefusedAreAskedForAgain) {
    Enter();
    BeginEvening();
    MissionMgr& missions = *MissionMgr::Instance();
    const std::vector<int32_t> yesterday = Ids(missions._dailyMissions);
    Play("run 11");
    host->Order(GameHost::Refusal(3, "network_err_server"));
    rules.SetNow(static_cast<int32_t>(monday.AddSeconds(30).ToUnixSeconds()));
    // Nobody reads it: no box comes upon the other.
    Play("wait text \"went wrong\"\nrun 10");
    EXPECT_EQ(Today(), DayOfWeek::Sunday);
    host->Order({});
    host->Order(GameHost::Refusal(3, "network_err_server"));
    Play("tap OK");
    Until([] { return Today() == DayOfWeek::Monday; }, 10);
    Play("wait text \"went wrong\"\nrun 130");
    Errors();
    EXPECT_EQ(Ids(missions._dailyMissions), yesterday);
    const Shared<MissionData> weekly = missions._weeklyMissions.at(0);
    weekly->_count = 1;
    Play("tap OK\nrun 1");
    UntilAnswered();
    EXPECT_NE(Ids(missions._dailyMissions), yesterday);
    EXPECT_EQ(missions._weeklyMissions.at(0), weekly);
}

TEST_F(MidnightTest, TheShopSellsAgain) {
    Enter();
    BeginEvening();
    for (const int32_t row : {21, 23, 26}) {
        QWNetworkMgr::Instance()->SendBuyProduct(std::to_string(row), rules.RandomKey(), "", "", 0);
        UntilAnswered();
        Play("wait object Ok/Yes\nback\nrun 0.3");
    }
    Play(R"(
        open shop
        run 0.5
        tap TabItem
        run 0.3
        see text "1 of 3"
        see text "1 of 10"
    )");
    PassMidnight();
    Play(R"(
        see text "0 of 3"
        see text "0 of 10"
        tap TabCraft
        run 0.3
        see text "0 of 5"
    )");
}

}  // namespace
