#include "BattleRun.h"

#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleData_Control.h"

namespace {

using enum BattleFinishType;

// Whether the sample world's monsters are a match for its heroes, who fight by themselves and without
// ultimates.
struct BalanceTest : BattleRun {
    struct Course {
        BattleFinishType result = None;
        float seconds = 0;
        float lowestHealth = 1;  // of any hero, at any time
    };

    Course Watch() {
        Course course;
        Until([&] {
            for (const Ref<Actor>& hero : stage()->GetActorList(ActorType::Player))
                if (hero != stage()->GetAlly())
                    course.lowestHealth = std::min(course.lowestHealth, hero->actorStatus().GetCurHPRatio());
            course.seconds = stage()->GetPlayTime();
            course.result = stage()->IsEndedSector() ? stage()->sectorFinishType() : None;
            return course.result == Win ? stage()->IsLastSector() : course.result != None;
        });
        return course;
    }

    // Floors of the tower are below 0.
    Course Fight(int32_t place) {
        BattleDataMgr::Instance()->nextSeed = 1;
        place > 0 ? Begin(place) : BeginFloor(-place);
        const Course course = Watch();
        if (course.result != Win) handle().TryFinishBattle(Lose);
        UntilMapIsOver();
        return course;
    }
};

}  // namespace

TEST_F(BalanceTest, ANewPlayerWinsHisFirstBattlesWithWoundsButNotTheSecondChapter) {
    const auto expectFair = [](const char* name, const Course& course, float mostHealth = 0.8f) {
        SCOPED_TRACE(name);
        EXPECT_EQ(course.result, Win);
        EXPECT_GT(course.seconds, 35);
        EXPECT_LT(course.seconds, 90);
        EXPECT_LT(course.lowestHealth, mostHealth);
    };
    rules.newAccounts = NewAccount::Fresh;
    SignInAsGuest();
    Errors();  // of the start-up
    BattleDataMgr::Instance()->nextSeed = 2;
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Auto);
    Play("wait text Skip");
    LeaveOutLessons();
    Play("tap Skip\ntap Yes");
    Until([] { return stage() && stage()->IsPlaying(); });
    expectFair("the prologue", Watch(), 0.85f);  // its last blow comes before the boss is spent
    Play(R"(
        wait window CreateNickNameWindow
        tap Name
        type Brynhild
        tap Create
    )");
    EnterAgain();
    ComeBack();

    expectFair("map 1", Fight(1));
    expectFair("map 2", Fight(2));
    EXPECT_TRUE(Fight(3).result != Win || Fight(4).result != Win || Fight(5).result != Win);
}

TEST_F(BalanceTest, ThePreparedPlayerWinsWhatIsMeantForHisLevel) {
    Enter();
    for (const int32_t place : {3, 311, 321, 331, -1, -2, -3}) EXPECT_EQ(Fight(place).result, Win) << place;
}
