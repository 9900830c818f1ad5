#include "BattleRun.h"
#include "data/MissionTables.h"
#include "engine/Format.h"
#include "engine/Time.h"
#include "game/Holdings.h"
#include "meta/AutoPopupMgr.h"
#include "meta/MissionData.h"
#include "meta/MissionMgr.h"
#include "meta/NoticeMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "net/account/storage/GameOption.h"
#include "net/account/storage/PlayInfo.h"
#include "net/account/storage/Sound.h"
#include "presentation/SoundMgr.h"
#include "story/StoryMgr.h"
#include "ui/UIMgr.h"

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
    void Picture(const std::string& name) {
        if (const char* const folder = getenv("PICTURES")) {
            pilot.pictures = folder;
            Play("picture " + name);
        }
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
    EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), account().gold);
    EXPECT_EQ(AccountMgr::Instance()->accountExp(), account().exp);
    Errors();

    // Without its window the attendance counts as shown.
    AccountMgr::Instance()->IsTodayAttendance = true;
    EXPECT_EQ(AutoPopupMgr::Instance()->InitPrevTutorial(),
              UIMgr::Instance()->CanOpenSubWindow(SubWindowType::attendance));
    Play("run 1");
    EXPECT_FALSE(AccountMgr::Instance()->IsTodayAttendance);
}

TEST_F(MissionsInBattleTest, ThePauseHoldsTheClockAndSetsTheSound) {
    using DataStorage::Sound;
    Enter();
    Begin(1);
    Play("run 2");
    Time::SetScale(2);
    Play("open option\nrun 1\nsee text \"Forest Edge\"\nsee text Normal");
    EXPECT_EQ(Time::GetScale(), 0);
    Play("tap Effects/Volume\ntap _effectMuteToggle");
    EXPECT_EQ(SoundMgr::Instance()->volume_Game_Effect, 0);
    Picture("pause");
    Play("tap _effectMuteToggle\ntap fpsTab/Middle\ntap qualityTab/Middle\ntap _CameraShake");
    EXPECT_NEAR(SoundMgr::Instance()->volume_Game_Effect, 0.5f, 0.01f);
    EXPECT_NEAR(Sound::LoadGameEffectVolume(), 0.5f, 0.01f);
    EXPECT_EQ(DataStorage::GameOption::LoadFrameRate(), 30);
    EXPECT_FALSE(*DataStorage::GameOption::_monsterRealTimeShadow ||
                 DataStorage::GameOption::LoadCameraShake());

    Play("tap _trophyButtonObj\nsee text \"Win within 120 seconds.\"");
    Picture("pause-trophies");
    Play("back\nrun 0.1\nsee no text Swift\ntap Resume");
    EXPECT_EQ(Time::GetScale(), 2);

    Play("run 1\nopen option\nrun 1\ntap _btnSurrender\ntap OK");
    EXPECT_EQ(UntilMapIsOver(), BattleFinishType::Lose);
    EXPECT_GT(Time::GetScale(), 0);
}

TEST_F(MissionsInBattleTest, ABossSpeaksWhileTheBattleWaitsAndTheReviewIsAnswered) {
    Enter();
    *DataStorage::GameOption::_Skip_seen_cinie = isImpatient = false;
    Begin(3);
    Until([] { return !StoryMgr::Instance()->EndDialog; });
    Play("wait text \"I was hungry\"");
    EXPECT_FALSE(stage()->IsPlaying());
    Picture("story-battle");
    Play("tap Skip");
    EXPECT_TRUE(stage()->IsPlaying());

    AccountMgr::Instance()->Show_Review();
    Play("run 3\ntap Never");
    EXPECT_TRUE(DataStorage::PlayInfo::LoadReview() && AccountMgr::Instance()->IsReviewPopupOpen);
}

}  // namespace
