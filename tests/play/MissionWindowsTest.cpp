#include <gmock/gmock.h>

#include "MetaRun.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/tables/AccountTables.h"
#include "engine/ui/Button.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMenuObject.h"
#include "lobby/LobbyMgr.h"
#include "lobby/select/AdventureDataMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/packets/MissionPackets.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "story/tutorial/TutorialMgr.h"

namespace {

using enum GDE_MissionType;

struct MissionWindowsTest : MetaRun {
    MissionWindowsTest() { showsResults = true; }

    static MissionMgr& missions() { return *MissionMgr::Instance(); }
    void Count(GDE_MissionType type, int32_t amount) {
        Holdings(player(), rules).missions().Count(type, amount);
    }
    void Win(int32_t mapID) {
        Begin(mapID);
        Until([] { return CountShown("Reward") > 0; });
    }
    void WinQuickly(int32_t mapID) {
        Begin(mapID);
        Until([] {
            if (stage()->IsPlaying()) Kill(ActorType::Enemy);
            return CountShown("Reward") > 0;
        });
    }
    // Back to the step that asks for the first map.
    void BeginGuide() {
        account().guidemissionlist = nullptr;
        Add(account().guidemissionlist).id = 1;
        std::erase_if(*account().maplist, [](const auto& map) { return map->mapID >= 1 && map->mapID <= 4; });
        ComeBack();
    }
    void ExpectResultWorks() {
        Play("run 3");
        EXPECT_FALSE(AutoPopupMgr::Instance()->HasAutoPopupList(false));
        EXPECT_TRUE(ScreenReader::FindObjects("btnNext").at(0)->GetComponent<Button>()->IsInteractive());
        EXPECT_EQ(CountShown("blockObj"), 0u);
    }
};

TEST_F(MissionWindowsTest, DailyAndWeeklyMissionsAreDoneChangedAndClaimed) {
    Enter();
    Count(Map_Aventure, 2);
    Count(GDE_MissionType::Kill, 29);
    Find(account().weeklymissionlist, &ServerDefMission::id, 1)->count = 9;
    ComeBack();
    Win(1);
    Play(R"(
        wait window SubWindow_MissionAlarm
        wait text "3 / 3"
        wait text "30 / 30"
        run 0.6
    )");
    Look("alarm");
    Play("wait no window SubWindow_MissionAlarm\nrun 2");

    // A battle that is over has no pause, and cannot be given up.
    Menu("Options", "SubWindow_Option");
    Play(R"(
        see object optionTap
        see no object _btnSurrender
        back
        run 0.5
        back
        run 0.5
    )");

    Menu("Missions", "MissionWindow");
    Play("see text \"Daily missions 3/3\"\nsee text \"list is full: 3\"");
    Look("daily");
    Play("tap Btn_Tab_Achieve\nrun 0.3");
    Look("achievements");
    Play(R"(
        tap Btn_Tab_Daily
        run 0.3
        tap _btnChange
        wait text "Changes left today: 1"
    )");
    Look("change");
    Play(R"(
        tap btnMissionChange
        wait no window SubWindow_MissionChange
        run 0.3
        see no object _btnChange
    )");
    EXPECT_FALSE(missions().GetDailyMissionData(3));

    Play("tap allRecvImage");
    EXPECT_EQ(TakeRewards(), "FreeGem 10, MissionToken 20, TeamExp 100, Gold 1000");
    EXPECT_FALSE(HasNotice(NoticeType::MissionClear));
    Play(R"(
        see no object _dailyMissionComplete/_badgeMark
        see object _weeklyMissionComplete/_badgeMark
        see text 120
        tap allRecvImage
        wait text "No mission is complete"
        run 4
    )");
    EXPECT_EQ(CountShown("Vacant"), 2u);
    Look("daily-claimed");

    Play("tap Btn_Tab_Weekly\nrun 0.3");
    host->Order(GameHost::Refusal(1, "network_err_mission"));
    Play(R"(
        tap _btnRecvReward
        wait text "no reward for you"
        tap OK
        run 0.5
    )");
    Errors();
    EXPECT_TRUE(HasNotice(NoticeType::WeeklyMissionClear));
    Play("tap _btnRecvReward");
    EXPECT_EQ(TakeRewards(), "TeamExp 100, FreeGem 20");
    Play("see text \"10 / 20\"\nsee no object _weeklyMissionComplete/_badgeMark");
    Look("weekly");

    // From over the result, a shortcut leads through the lobby.
    Play("tap _btnShortCut");
    Until([] { return !stage() && UIMgr::Instance()->IsActiveWindow(WindowType::adventure); }, 30);
    rules.SetNow(rules.Now() + 6 * day);
    ExpectTheSameAfterAnotherStart();
    EXPECT_TRUE(missions().GetWeeklyMissionData(2));
    rules.SetNow(rules.Now() + day);
    ComeBack();
    EXPECT_FALSE(missions().GetWeeklyMissionData(2));
    EXPECT_EQ(missions().GetWeeklyMissionData(1)->_count, 0);
}

TEST_F(MissionWindowsTest, AGuideStepIsClaimedOverTheResultOrNot) {
    Enter();
    for (const std::string way : {"claimed", "cancelled", "refused", "claimed in the guide"}) {
        SCOPED_TRACE(way);
        BeginGuide();
        WinQuickly(1);
        Play(R"(
            wait window SubWindow_GuideMissionClear
            wait no window SubWindow_MissionAlarm
            see text "Guide 1"
        )");
        if (way == "cancelled") {
            Play("tap GuideMissionClear/Panel/Close");
        } else if (way == "claimed in the guide") {
            Play("open guideWindow\ntap btnGuideClaim");
            TakeRewards();
            Play("see no window SubWindow_GuideMissionClear\ntap SubWindowGuide/Panel/Close");
        } else if (way == "refused") {
            host->Order(GameHost::Refusal(1, "network_err_mission"));
            Play(R"(
                tap btnGuideReward
                wait text "no reward for you"
                tap OK
                wait object btnGuideClaim
                run 0.5
                back
            )");
            Errors();
        } else {
            Look("guide-clear");
            // The back key waits for the reward.
            host->Order({.kind = GameHost::Trouble::IsSlow, .number = 100});
            Play("tap btnGuideReward\nback");
            EXPECT_THAT(TakeRewards(), testing::StartsWith("TeamExp 100"));
            Play("wait window SubWindow_Guide\nwait object btnGuideGo");
            Look("guide");
            Play("tap SubWindowGuide/Panel/Close");
        }
        ExpectResultWorks();
        EXPECT_EQ(HasNotice(NoticeType::GuideClear), !way.starts_with("claimed"));
    }
    ExpectTheSameAfterAnotherStart();
}

TEST_F(MissionWindowsTest, TheYardShowsTheStepThatIsDoneThere) {
    Enter();
    const GDS_GuideMission& step = *missions()._curGuideMission->GetGuideMissionScript();
    const_cast<GDS_GuideMission&>(step).MissionType = CollectGold;
    Play("see object _onProgressing");
    missions().OnGainCurrency(GDE_PriceType::Gold, step.MissionCount);
    Play(R"(
        wait window SubWindow_GuideMissionClear
        run 0.5
        back
        run 0.5
        see object _onCompleted
    )");
    Play("see no object _onProgressing");
}

TEST_F(MissionWindowsTest, AnUnseenRewardsExperienceCountsAlthoughThePlayerLeaves) {
    Enter();
    BeginGuide();
    missions().GoToRunMission(CompleteMap, 5);
    Play("wait window AdventureWindow");
    EXPECT_EQ(SelectedBattle().curMapID(), 1);  // the others are closed
    WinQuickly(1);
    Play("wait window SubWindow_GuideMissionClear");  // the reward waits behind it
    const int32_t before = AccountMgr::Instance()->accountExp();
    host->Order({GameHost::Trouble::Says, R"({"mailidx":1,"rewardlist":[{"type":6,"value":50}]})"});
    QWNetworkMgr::Instance()->SendMailRecv(1);
    UntilAnswered();
    handle().TryGotoLobby(WindowType::none, SubWindowType::none);
    Until([] { return !stage() && LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading; }, 30);
    Play("run 3");
    EXPECT_EQ(AccountMgr::Instance()->accountExp(), before + 50);
}

TEST_F(MissionWindowsTest, ClearPopupsFollowEachOtherHoweverTheyEnd) {
    Enter();
    TutorialMgr::Instance()->_bEnable = false;
    Count(GDE_MissionType::Kill, 100);
    Count(Map_Aventure, 3);
    missions().AddMissionCount(GDE_MissionType::Kill, 0,
                               100);  // a daily one, a weekly one and an achievement
    missions().AddMissionCount(Map_Aventure, 0, 3);
    AutoPopupMgr::Instance()->AddAutoPopup(SubWindowType::guideMissionClear);  // with nothing to announce
    Play("wait text \"Win 3 adventure battles\"\nrun 0.3");
    Look("mission-clear");
    Play("back\nwait text \"Defeat 30 monsters\"\ntap btnMissionReward");
    EXPECT_EQ(TakeRewards(), "FreeGem 5, MissionToken 10, TeamExp 50, Gold 500");
    host->Order(GameHost::Refusal(1, "network_err_mission"));
    Play(R"(
        wait text "Defeat 100 monsters"
        tap btnMissionReward
        wait text "no reward for you"
        tap OK
        wait text "Monster Hunter"
        run 0.5
        tap ToList
        wait window MissionWindow
        run 1
        see text "0% achieved"
    )");
    Errors();
    EXPECT_FALSE(AutoPopupMgr::Instance()->HasAutoPopupList(false));
    EXPECT_FALSE(UIMgr::Instance()->IsOpenSubWindowList());
    Play("tap allRecvImage");
    EXPECT_EQ(TakeRewards(), "FreeGem 10");
    Play("see text \"100 / 1,000\"");

    // The options' tabs are not this window's.
    Play(R"(
        open option
        run 0.3
        tap optionTap/Account
        back
        run 0.3
        see text "100 / 1,000"
    )");
}

TEST_F(MissionWindowsTest, GuideStepsOpenTheDailyMissionsAndTheLobbysPlaces) {
    Enter();
    const auto beginStepThatOpens = [&](GDE_ContentsType contents) {
        const int32_t id = tables.FindContentsUnlock(contents)->ID;
        std::erase_if(*account().unlockcontentlist, [=](const auto& open) { return open->id == id; });
        account().guidemissionlist = nullptr;
        Add(account().guidemissionlist) = {.id = tables.FindGuideMissionByUnLockContentID(id)->ID,
                                           .count = 255};
        ComeBack();
        Play("wait window SubWindow_GuideMissionClear");
    };
    beginStepThatOpens(GDE_ContentsType::DailyMission);
    EXPECT_TRUE(missions()._dailyMissions.empty());
    Play("tap btnGuideReward");
    TakeRewards();
    EXPECT_EQ(missions()._dailyMissions.size(), 3u);

    beginStepThatOpens(GDE_ContentsType::Explore);
    const Ref<SceneObject> lock = LobbyMgr::Instance()
                                      ->curLobby()
                                      ->GetObject()
                                      ->FindInSubtree("Caravan")
                                      ->GetComponent<LobbyMenuObject>()
                                      ->lockImageObj;
    EXPECT_TRUE(lock->IsActiveSelf());
    Play("tap btnGuideReward");
    TakeRewards();
    EXPECT_FALSE(lock->IsActiveSelf());
}

TEST_F(MissionWindowsTest, ANewPlayersWeekBeginsWithTheStepThatOpensIt) {
    rules.newAccounts = NewAccount::Taught;
    Enter();
    account().guidemissionlist = nullptr;
    Add(account().guidemissionlist) = {.id = 12, .count = 1};
    ComeBack();
    Play(R"(
        wait window SubWindow_GuideMissionClear
        run 0.5
        back
        run 0.5
    )");
    EXPECT_TRUE(missions()._weeklyMissions.empty());

    Menu("Missions", "MissionWindow");
    Play("tap WeeklyLock\nwait text \"reward of Guide 14\"");
    Menu("Guide", "SubWindow_Guide");
    Play("tap btnGuideClaim");
    TakeRewards();
    while (UIMgr::Instance()->IsActiveSubWindow())
        Play(R"(
            run 2
            tap 20 20
            back
            run 0.5
        )");
    Play(R"(
        see no object WeeklyLock
        tap Btn_Tab_Weekly
        wait text "Win 10 adventure battles"
    )");

    // The server counts along from here on.
    Count(GDE_MissionType::Kill, 100);
    missions().AddMissionCount(GDE_MissionType::Kill, 0, 100);
    Play("tap Btn_Tab_Achieve\ntap Btn_Tab_Weekly\ntap _btnRecvReward");
    EXPECT_EQ(TakeRewards(), "TeamExp 100, Gold 3000");
    ExpectTheSameAfterAnotherStart();
}

TEST_F(MissionWindowsTest, TheAlarmNamesAMissionOnceHoweverOftenItCounted) {
    Enter();
    for (int32_t i = 0; i < 3; ++i) missions().SetMissionAlarm(missions().GetAchieveMissionData(21));
    missions().CheckMissionAlarm();
    Play("wait text \"Weapon Collector\"\nrun 1");
    EXPECT_EQ(CountShown("gaugeText"), 1u);
}

TEST_F(MissionWindowsTest, EachShortcutLeadsToWhereItsMissionIsDone) {
    constexpr auto normal = GDE_DifficultyType::Normal, hard = GDE_DifficultyType::Hard;
    const struct {
        GDE_MissionType type;
        std::string window;  // or an object in it
        int32_t param = 0;
        int32_t hero = 0;
        GDE_DifficultyType difficulty = GDE_DifficultyType::None;
    } ways[] = {
        {Map_AventureHard, "AdventureWindow", 0, 0, hard},
        {KillGrade_Boss, "AdventureWindow", 0, 0, hard},
        {GainEquipExp, "AdventureWindow", 0, 0, normal},
        {CompleteMap, "AdventureWindow", 102, 0, hard},
        {Map_Aventure, "AdventureWindow", 0, 0, normal},
        {CompleteMap, "AdventureWindow", 4, 0, normal},
        {Map_Daily, "BattleDailyDungeonWindow"},
        {CompleteMap, "BattleDailyDungeonWindow", 311},
        {RuneUpgrade, "noxTowerType"},
        {CompleteMap, "noxTowerType", 601},
        {CompleteMap, "SelectBattleWindow", 9999},
        {Map_Treasure, "KingsTreasure"},
        {ExploreBegin, "ExploreWindow"},
        {Enchant, "_windowEnchant"},
        {CraftRare, "_windowCraftEquip"},
        {CombineMaterial, "_craftMaterialTab"},
        {CombineJewel, "_craftJewelTab"},
        {CraftComplete, "SmithyWindow"},
        {Disassemble, "HeroInfoWindow_Item", 0, 1010},  // while the hero's window has yet to load
        {LionSpec3TalentLevel, "HeroInfoWindow", 0, 1020},
        {EquipJewel, "HeroInfoWindow_Item", 0, 1010},
        {ScarletTotalTalentLevel, "HeroInfoWindow", 0, 1030},
        {LearnSkill, "HeroInfoWindow", 0, 1010},
        {DailyMissionChange, "Page/Daily"},
        {ShopGambleBuy, "RandomShopWindow"},
    };
    Enter();
    OpenAllMaps();
    Play(R"(
        wait window SubWindow_GuideMissionClear
        run 0.5
        back
        run 0.5
    )");
    for (const std::string from : {"", "open mission\nrun 1", "open actorInfo\nrun 1.5\ntap NextHero\nrun 1"})
        for (const auto& way : ways) {
            SCOPED_TRACE(EnumText(way.type) + " after: " + from);
            Play(from);
            missions().GoToRunMission(way.type, way.param);
            Play("run 1.5\nsee window " + way.window);
            EXPECT_TRUE(way.hero == 0 ||
                        way.hero == ActorDataMgr::Instance()->SelectedActorData()->actorID());
            EXPECT_TRUE(way.difficulty == GDE_DifficultyType::None ||
                        way.difficulty == AdventureDataMgr::Instance()->curDifficultyType());
            EXPECT_TRUE(way.type != CompleteMap || way.difficulty == GDE_DifficultyType::None ||
                        way.param == SelectedBattle().curMapID());
            UIMgr::Instance()->CloseAllLobbyWindow();
            Play("run 1");
        }

    // Also from one chapter of the adventure to another.
    for (const auto& [map, name] : {std::pair{4, "Fallen Gate"}, {2, "Wolf Trail"}}) {
        missions().GoToRunMission(CompleteMap, map);
        Play(std::string("run 1.5\nsee text \"") + name + "\"");
    }
    UIMgr::Instance()->CloseAllLobbyWindow();
    Play("run 1");

    ContentsUnlockChecker::Instance()->Initialize();
    missions().GoToRunMission(UseSkillBelow, 0);
    missions().GoToRunMission(Map_Daily, 0);
    Play("wait text \"reward of Guide 10\"\nrun 1");
    EXPECT_FALSE(UIMgr::Instance()->IsOpenWindowList());
    Menu("Missions", "MissionWindow");
    Play("see object Page/Achievements\nrun 3");
    Look("missions-locked");
    Play("tap DailyLock\nwait text \"Guide 7\"");
    missions().GoToRunMission(Map_Daily_Try, 0);
    Play("wait window BattleDailyDungeonWindow");
}

TEST_F(MissionWindowsTest, AStoryIsHeardToItsEndAndPaysOnce) {
    Enter();
    Find(account().personalmissionlist, &ServerDefMission::id, 101)->count = 20;
    ComeBack();
    const auto points = [] {
        return ActorDataMgr::Instance()->FindActorDataByActorID(GameDB::ActorID_Mark)->talent_point();
    };
    const int32_t before = points();
    missions().GoToRunMission(Map_PersonalStory, 0);
    Play(R"(
        wait window HeroInfoWindow
        run 1
        tap Btn_Tab_Story
        wait window MissionPersonalWindow
        run 1.5
    )");
    Look("story");
    Play(R"(
        tap _btnPlay
        wait window Story_Dialog
        run 1
        see no object skipBtn
        back
        run 1
        see window Story_Dialog
    )");
    while (!ScreenReader::FindComponents("Story_Dialog").empty()) Play("tap 640 100\nrun 1");
    EXPECT_EQ(TakeRewards(), "MarkTalentPoint 1");
    Play("see text \"0 / 10\"");
    Look("story-told");

    Play(R"(
        tap _btnReplay
        wait window Story_Dialog
        run 1
        tap skipBtn
        wait no window Story_Dialog
        run 2
    )");
    EXPECT_EQ(Requests<CS_MissionPersonalReward>().size(), 1u);
    EXPECT_EQ(points(), before + 1);
    ComeBack();
    EXPECT_EQ(points(), before + 1);
    EXPECT_EQ(missions().GetPersonalMissionData(102)->_count, 0);
}

}  // namespace
