#include "BattleRun.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/storage/GameOption.h"
#include "core/storage/PlayInfo.h"
#include "core/storage/Sound.h"
#include "data/tables/BattleTables.h"
#include "data/tables/MissionTables.h"
#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/text/Format.h"
#include "game/Holdings.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionItem.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "story/StoryMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

struct MissionsInBattleTest : BattleRun {
    void Win(int32_t mapID) {
        Begin(mapID);
        ASSERT_EQ(UntilMapIsOver(), BattleFinishType::Win);
    }
    static Shared<MissionData> Achieve(int32_t id) { return MissionMgr::Instance()->GetAchieveMission(id); }
    static std::string Counts() {
        std::string counts;
        for (const Shared<MissionData>& mission : MissionMgr::Instance()->GetCommonMissions())
            if (!mission->IsTrophyMission() && mission->GetID() < 1000 && !mission->IsCompleteEnd())
                counts +=
                    FormatText("{0} {1}: {2}\n", mission->GetInName(), mission->GetID(), mission->_count);
        return counts;
    }
};

TEST_F(MissionsInBattleTest, TheGameCountsAsTheServerDoesAndATrophyIsWonOnce) {
    constexpr int32_t swift = 1002;
    Enter();
    auto& seconds = const_cast<GDS_Achieve&>(*GameDB::Instance()->FindAchieveToID(swift)).MissionParam;
    const int32_t usual = std::exchange(seconds, 1);
    Win(1);
    EXPECT_FALSE(Achieve(swift));
    EXPECT_EQ(Achieve(11)->_count, 1);
    EXPECT_GT(Achieve(1)->_count, 0);

    seconds = usual;
    const std::string counted = Counts();
    ComeBack();
    UntilAnswered();
    EXPECT_EQ(Counts(), counted);
    EXPECT_FALSE(Achieve(swift));
    Win(1);
    EXPECT_TRUE(Achieve(swift)->IsCanReqReward());

    ComeBack();
    EXPECT_TRUE(Achieve(swift)->IsCanReqReward());
    const int32_t gems = account().diamond;
    QWNetworkMgr::Instance()->SendAchieveReward(swift);
    Play("wait window SubWindow_Reward\nrun 1\ntap _confirmButton");
    EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem), gems + 10);
    Win(1);
    EXPECT_TRUE(Achieve(swift)->IsCompleteEnd());
    EXPECT_EQ(account().diamond, gems + 10);
}

TEST_F(MissionsInBattleTest, ClaimsGoOnAlongTheChainAndOnlyOnce) {
    Enter();
    Holdings(player(), rules).missions().Count(GDE_MissionType::Kill, 150);
    ComeBack();
    UntilAnswered();
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    network->SendMissionWeeklyReward(11);
    Play("wait window SubWindow_Reward\nrun 1");
    EXPECT_EQ(MissionMgr::Instance()->GetWeeklyMissionData(12)->_count, 100);
    EXPECT_FALSE(NoticeMgr::Instance()->isCompleteMissionType(NoticeType::WeeklyMissionClear));
    for (const int32_t id : {11, 12}) {
        network->SendMissionWeeklyReward(id);
        Play("wait text \"no reward for you\"\ntap OK\nrun 1");
    }
    // What an achievement pays counts for its next step already, and what weekly missions pay does not.
    for (GameDB* each : {static_cast<GameDB*>(&tables), GameDB::Instance().Get()}) {
        const_cast<GDS_Achieve&>(*each->FindAchieveToID(2)).MissionType = GDE_MissionType::CollectGem;
        const_cast<GDS_WeeklyMission&>(*each->FindWeeklyMission(2)).MissionType =
            GDE_MissionType::CollectGold;
    }
    network->SendAchieveReward(1);
    Play("wait window SubWindow_Reward\nrun 1");
    EXPECT_EQ(Achieve(2)->_count, 10);
    EXPECT_EQ(Find(account().achievelist, &ServerDefAchieve::id, 2)->count, 10);
    for (const int32_t id : {1, 12})
        Find(account().weeklymissionlist, &ServerDefMission::id, id)->count = 300;
    network->SendMissionWeeklyRewardAll({1, 12});  // the second one pays gold
    UntilAnswered();
    EXPECT_EQ(MissionMgr::Instance()->GetWeeklyMissionData(2)->_count, 0);
    EXPECT_EQ(Find(account().weeklymissionlist, &ServerDefMission::id, 2)->count, 0);
    EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), account().gold);
    EXPECT_EQ(AccountMgr::Instance()->accountExp(), account().exp);
    Errors();
}

TEST_F(MissionsInBattleTest, ThePauseHoldsTheClockAndSetsTheSound) {
    using DataStorage::Sound;
    Enter();
    Begin(1);
    Play("run 2");
    Time::SetScale(2);
    Play(R"(
        open option
        run 1
        see text "Forest Edge"
        see text Normal
    )");
    EXPECT_EQ(Time::GetScale(), 0);
    Play("tap Effects/Volume\ntap _effectMuteToggle");
    EXPECT_EQ(SoundMgr::Instance()->volume_Game_Effect, 0);
    Look("pause");
    Play(R"(
        tap _effectMuteToggle
        tap fpsTab/Middle
        tap qualityTab/Middle
        tap _CameraShake
    )");
    EXPECT_NEAR(SoundMgr::Instance()->volume_Game_Effect, 0.5f, 0.01f);
    EXPECT_NEAR(Sound::LoadGameEffectVolume(), 0.5f, 0.01f);
    EXPECT_EQ(DataStorage::GameOption::LoadFrameRate(), 30);
    EXPECT_FALSE(*DataStorage::GameOption::_monsterRealTimeShadow ||
                 DataStorage::GameOption::LoadCameraShake());

    Play("tap _trophyButtonObj\nsee text \"Clear Forest Edge within 120 seconds.\"");
    Look("pause-trophies");
    Play(R"(
        back
        run 0.1
        see no text Swift
        tap Resume
    )");
    EXPECT_EQ(Time::GetScale(), 2);

    Play(R"(
        run 1
        open option
        run 1
        tap _btnSurrender
        tap OK
    )");
    EXPECT_EQ(UntilMapIsOver(), BattleFinishType::Lose);
    EXPECT_GT(Time::GetScale(), 0);
}

// Nothing could be tapped behind the story, and it would never go on.
TEST_F(MissionsInBattleTest, EveryPauseEndsWhereAStoryBegins) {
    Enter();
    isImpatient = false;
    Begin(1);
    const Ref<StoryMgr> stories = StoryMgr::Instance();
    for (const std::string pause : {"open option", "tap Pause", "tap Pause\nrun 0.3\ntap View"}) {
        SCOPED_TRACE(pause);
        Play("run 1\n" + pause + "\nrun 1");
        EXPECT_EQ(Time::GetScale(), 0);
        stories->StartRoutine(stories->LoadStoryDialog(GameDB::Instance()->GetStory(2001), nullptr, stage(),
                                                       CineType::None, 0, true, 0));
        Play(R"(
            wait text "These walls"
            tap Skip
            wait no window Story_Dialog
            run 1
        )");
        EXPECT_GT(Time::GetScale(), 0);
    }
}

TEST_F(MissionsInBattleTest, ABossSpeaksWhileTheBattleWaits) {
    Enter();
    *DataStorage::GameOption::_Skip_seen_cinie = isImpatient = false;
    Begin(3);
    Until([] { return !StoryMgr::Instance()->EndDialog; });
    Play("wait text \"I was hungry\"");
    EXPECT_FALSE(stage()->IsPlaying());
    Look("story-battle");
    Play("tap Skip");
    EXPECT_TRUE(stage()->IsPlaying());
}

// His story hides the pause, and needs the clock.
TEST_F(MissionsInBattleTest, ABossAlsoSpeaksToWhoPausesAsHeEnters) {
    showsResults = true;
    Enter();
    *DataStorage::GameOption::_Skip_seen_cinie = isImpatient = false;
    Begin(3);
    Until([] {
        const Ref<Actor> boss = stage()->GetBossActor(ActorType::Enemy);
        if (!boss && stage()->IsPlaying()) Kill(ActorType::Enemy);
        return boss && stage()->IsBossEntering();
    });
    Play(R"(
        tap rightTopRect/Pause
        wait text Paused
        tap SkipEntrance
        wait text "I was hungry"
        tap Skip
        wait no window Story_Dialog
        run 1
        tap Resume
        run 1
    )");
    EXPECT_GT(Time::GetScale(), 0);
    EXPECT_TRUE(stage()->IsPlaying());
}

// The account has cleared the map, and the device has told no story yet.
TEST_F(MissionsInBattleTest, WhoComesWithANewDeviceHearsNoOldStories) {
    showsResults = true;
    Enter();
    isImpatient = false;
    Begin(3);
    Until([] {
        if (stage()->IsPlaying()) Kill(ActorType::Enemy);
        EXPECT_TRUE(StoryMgr::Instance()->EndDialog);
        return UIMgr::Instance()->IsActiveWindow(WindowType::winReward);
    });
}

TEST_F(MissionsInBattleTest, NoPopupComesWhileABattleLoads) {
    Enter();
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(1);
    BattleDataMgr::Instance()->SetBattleHandle(map, map->ParentID);
    handle().TryStartBattle(false, false);
    Until([] { return LoadTaskMgr::Instance()->IsLoading; });
    MissionMgr::Instance()->_curGuideMission->_state = MissionState::Complete;
    EXPECT_TRUE(MissionMgr::Instance()->AddCompletedMissionsToAutoPopup(true));
    Until([] {
        EXPECT_FALSE(UIMgr::Instance()->IsOpenSubWindowList(SubWindowType::guideMissionClear));
        return stage() && stage()->IsPlaying();
    });
}

TEST_F(MissionsInBattleTest, WhoGoesOnWithABattleHearsOfAFinishedMissionAfterwards) {
    Enter();
    Begin(2);
    ComeBack();
    MissionMgr::Instance()->_curGuideMission->_state = MissionState::Complete;
    Play("tap GoOn");
    Until([] { return stage() && stage()->IsPlaying(); });
    handle().TrySurrenderBattle();
    UntilMapIsOver();
    handle().TryGotoLobby(WindowType::none, SubWindowType::none);
    Play("wait window SubWindow_GuideMissionClear");
}

TEST_F(MissionsInBattleTest, AVictoryWaitsForTheReviewUntilThatHasBeenAnswered) {
    showsResults = true;
    Enter();
    DataStorage::PlayInfo::SaveReview(false);
    const auto isAsked = [&] {
        Begin(1);
        const Ref<UIMgr> windows = UIMgr::Instance();
        Until([&] {
            if (stage()->IsPlaying()) Kill(ActorType::Enemy);
            return windows->IsActiveSubWindow(SubWindowType::gamereview) ||
                   windows->IsActiveWindow(WindowType::winReward);
        });
        return windows->IsActiveSubWindow(SubWindowType::gamereview);
    };
    for (const std::string answer : {"tap Later", "back", "tap Review"}) {
        ASSERT_TRUE(isAsked()) << answer;
        Play("run 10\nsee no window subWindowSectorResult\nsee no window RewardWindow");
        Look("review");
        Play(answer + "\nwait window RewardWindow");
        EXPECT_EQ(Device::OpenedPages().size(), answer == "tap Review" ? 1u : 0u);
        ComeBack();
    }
    EXPECT_FALSE(isAsked());
}

TEST_F(MissionsInBattleTest, EveryMomentOfABattleReachesTheMissions) {
    using enum GDE_MissionType;
    constexpr int32_t sparing = 1003, slayer = 1004;
    Enter();
    const auto rewrite = [](int32_t id, GDE_MissionType type, int32_t param) {
        auto& row = const_cast<GDS_Achieve&>(*GameDB::Instance()->FindAchieveToID(id));
        row.MissionType = type;
        row.MissionParam = param;
    };
    const auto rewriteTrophies = [&] {
        rewrite(sparing, UseSkillBelow, 900), rewrite(slayer, KillAllMonster, 1);
    };
    const auto guide = [](GDE_MissionType type) {
        const DataRef<GDS_GuideMission> row(
            &MakePermanent<GDS_GuideMission>(GDS_GuideMission{.MissionType = type, .MissionCount = 100000}));
        const Shared<MissionData> step = MakeShared<GuideMissionData>(row);
        step->_state = MissionState::InProgress;
        return MissionMgr::Instance()->_curGuideMission = step;
    };

    // What a trophy has counted outlasts the end of the game.
    rewriteTrophies();
    Begin(2);
    Until([] { return stage()->IsEndedSector(); });
    const int32_t skills = Achieve(sparing)->_count;
    EXPECT_GT(skills, 0);
    UntilSectorPlays(1);
    ComeBack();
    rewriteTrophies();
    const Shared<MissionData> kills = guide(GDE_MissionType::Kill);
    BeginSelected(true);
    EXPECT_GE(Achieve(sparing)->_count, skills);
    EXPECT_EQ(kills->_count, 0);
    ASSERT_EQ(UntilMapIsOver(), BattleFinishType::Win);
    EXPECT_EQ(kills->_count, stage()->GetNumAllMonsters());
    for (const int32_t id : {sparing, slayer})
        EXPECT_TRUE(Achieve(id) && Achieve(id)->IsCanReqReward()) << id;

    const Shared<MissionData> itemExp = guide(GainEquipExp);
    Win(1);
    EXPECT_GT(itemExp->_count, 0);

    // A defeat is a try, and leaves no trophy behind.
    OpenAllMaps();
    const Shared<MissionData> tries = guide(Map_Treasure_Try);
    for (const int32_t mapID : {3, 1501}) {
        Begin(mapID);
        const int32_t trophy = stage()->map()->AchievementID1;
        EXPECT_TRUE(Achieve(trophy));
        handle().TrySurrenderBattle();
        UntilMapIsOver();
        EXPECT_FALSE(Achieve(trophy));
    }
    EXPECT_EQ(tries->_count, 1);
}

TEST_F(MissionsInBattleTest, ARowClaimsItsMissionAndADailyOneIsChanged) {
    Enter();
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    const Shared<MissionData> done = missions->_dailyMissions.at(0), unloved = missions->_dailyMissions.at(1);
    Holdings(player(), rules).missions().Count(done->GetMissionType(), done->GetMissionCount());
    missions->AddMissionCount(done->GetMissionType(), 0, done->GetMissionCount());
    const auto row = UIMgr::Instance()->GetObject()->AddComponent<MissionItem>();
    row->Init(done);
    row->OnClickRecvReward();
    EXPECT_FALSE(NoticeMgr::Instance()->isCompleteMissionType(NoticeType::MissionClear));
    Play("wait window SubWindow_Reward\nrun 1\ntap _confirmButton");
    EXPECT_FALSE(missions->GetDailyMissionData(done->GetID()));

    const size_t count = missions->_dailyMissions.size();
    missions->SetChangeMissionData(unloved);
    missions->RequestChangeMission();
    UntilAnswered();
    EXPECT_FALSE(missions->GetDailyMissionData(unloved->GetID()));
    EXPECT_EQ(missions->_dailyMissions.size(), count);
    EXPECT_EQ(missions->_availableNumReset, GameDB::MaxResetMission - 1);
}

TEST_F(MissionsInBattleTest, ANoticeLeadsOutOfABattleToItsWindowAndTheLobbyAsksBeforeQuitting) {
    Enter();
    Win(1);
    NoticeMgr::Instance()->DoShortCut(NoticeMgr::Instance()->AddNotice(NoticeType::UnlockDailyDungeon, 0, 0));
    Until([] { return !stage() && UIMgr::Instance()->IsActiveWindow(WindowType::selectBattle); }, 30);
    Play(R"(
        run 3
        back
        run 1
        back
        tap Stay
        run 1
        see no window SubWindow_GameQuit
        back
        run 1
    )");
    EXPECT_FALSE(Engine::IsQuitting());
    Play("tap Page/Quit");
    EXPECT_TRUE(Engine::IsQuitting());
}

}  // namespace
