#include <gmock/gmock.h>

#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEffect.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"
#include "support/BattleField.h"

namespace {

constexpr int32_t raider = 5010, guard = 5040, ogre = 6010;

struct ActorTest : ::testing::Test, BattleField {
    void TearDown() override { EXPECT_EQ(Errors(), ""); }

    static void Kill(const Ref<Actor>& unit) { unit->actorStatus().SetCurHP(0, false, nullptr); }
    static void Grant(const Ref<Actor>& unit, GDE_AbilityType type, float value) {
        unit->actorAbility().IncAbility(AbilityFromType::InField, type, value);
    }
    static Shared<ActorSkillData> SkillWith(const std::function<void(ProgramSkillScript&)>& change) {
        ProgramSkillScript& row = MakePermanent<ProgramSkillScript>(*GameDB::Instance()->FindSkill(1011));
        change(row);
        return MakeShared<ActorSkillData>(DataRef<ProgramSkillScript>(&row), 1);
    }
};

TEST_F(ActorTest, HealthRisesWithTheMaximumAndIsOnlyCutByIt) {
    const Ref<Actor> unit = AddMonster(raider, {});
    ActorStatus& status = unit->actorStatus();
    const float percentPerPoint = 100.0f / status.GetMaxHP();
    const auto setMaximum = [&](int32_t wanted) {
        Grant(unit, GDE_AbilityType::RatioHP, (wanted - status.GetMaxHP()) * percentPerPoint);
        ASSERT_EQ(status.GetMaxHP(), wanted);
    };
    setMaximum(1000);
    status.SetCurHP(500, false, nullptr);
    setMaximum(1500);
    EXPECT_EQ(status.GetCurHP(), 750);
    setMaximum(400);
    EXPECT_EQ(status.GetCurHP(), 400);
}

TEST_F(ActorTest, AGaugeBreaksOnceAndFillsWithTheBreak) {
    const Ref<Actor> boss = AddMonster(ogre, {});
    ActorStatus& status = boss->actorStatus();
    const auto isBroken = [&] {
        return boss->actorAffect().HasConditionByConditionType(GDE_ConditionType::CC_Break);
    };
    status.DecBreakTrigger(status.GetMaxBreak() - 20);
    EXPECT_FALSE(isBroken());
    status.DecBreakTrigger(30);
    EXPECT_EQ(status.GetCurBreak(), 0);
    ASSERT_TRUE(isBroken());
    const size_t affects = boss->actorAffect().affectList().size();
    status.DecBreakTrigger(10);
    EXPECT_EQ(status.GetCurBreak(), -10);
    EXPECT_EQ(boss->actorAffect().affectList().size(), affects);

    EXPECT_TRUE(RunUntil([&] { return status.GetBreakRatio() == 1; }));
    EXPECT_TRUE(isBroken());
    EXPECT_EQ(AddMonster(raider, {3, 0, 0})->actorStatus().GetBreakRatio(), 0);
}

TEST_F(ActorTest, OnlyRangesFromTwoUpGrow) {
    const Ref<Actor> unit = AddMonster(raider, {});
    Grant(unit, GDE_AbilityType::AddSkillRange, 50);
    for (const auto& [own, grown] : {std::pair{1.9f, 1.9f}, {2.0f, 3.0f}}) {
        const auto skill = SkillWith([range = own](ProgramSkillScript& row) { row.SkillRange = range; });
        EXPECT_FLOAT_EQ(unit->GetSkillRange(skill, false, false), grown);
    }
}

TEST_F(ActorTest, HasteShortensTheWaitForTheNextAttack) {
    const Ref<Actor> unit = AddMonster(raider, {});
    Grant(unit, GDE_AbilityType::RatioHaste, 100);
    unit->_remainedNextNormalAttack = 2;
    RunSteps(24);
    EXPECT_GT(unit->_remainedNextNormalAttack, 0);
    RunSteps(1);
    EXPECT_NEAR(unit->_remainedNextNormalAttack, 0, 1e-5);
}

TEST_F(ActorTest, ADeathIsToldBeforeTheStateAndTheHealth) {
    const Ref<Actor> hero = AddHero(1, {}), monster = AddMonster(raider, {5, 0, 0});
    hero->SetActionTarget(monster);
    hero->SetForceTarget(monster);
    std::string told;
    ActorEventHandle& events = monster->eventHandle();
    events.eventChangedHP.Add(
        Bind(stage, [&](const Ref<Actor>&, int32_t, int32_t, bool) { told += "health"; }));
    events.eventChangedActorState.Add(Bind(stage, [&](ActorStateType) { told += "state "; }));
    events.eventDie.Add(Bind(stage, [&](const Ref<Actor>&) { told += "death "; }));
    Kill(monster);
    EXPECT_EQ(told, "death state health");
    EXPECT_FALSE(hero->GetCurTarget(true));
    events.eventChangedActorState.Clear();
}

TEST_F(ActorTest, AUnitIsPausedUntilEverySourceLetsGo) {
    const Ref<Actor> unit = AddMonster(raider, {}), first = AddMonster(raider, {3, 0, 0}),
                     second = AddMonster(raider, {6, 0, 0});
    unit->PauseInc(first);
    unit->PauseInc(first);
    unit->PauseInc(second);
    unit->PauseDec(first);
    EXPECT_TRUE(unit->isPause());
    unit->PauseDec(second);
    EXPECT_FALSE(unit->isPause());
}

TEST_F(ActorTest, APushIsFastAtFirstAndEndsOnTime) {
    const Ref<Actor> unit = AddMonster(raider, {});
    RunSteps(2);
    unit->actorMove().KnockBack({3, 0, 0}, false, 0.4f);
    RunSteps(5);
    EXPECT_NEAR(unit->position().x, 3 * 0.866f, 0.05f);
    EXPECT_EQ(unit->actorMove().GetMoveSpeed(), 0);
    RunSteps(7);
    EXPECT_NEAR(unit->position().x, 3, 0.05f);
    EXPECT_FALSE(unit->actorMove().isMoving());
}

TEST_F(ActorTest, ATeleportEndsAPush) {
    const Ref<Actor> unit = AddMonster(raider, {});
    RunSteps(2);
    unit->actorMove().KnockBack({3, 0, 0}, false, 0.4f);
    RunSteps(3);
    unit->actorMove().SetActorWorldPos({-6, 0, 0}, true);
    RunSteps(10);
    EXPECT_NEAR(unit->position().x, -6, 0.05f);
}

TEST_F(ActorTest, AHeroIsPushedInTheMiddleOfHisRun) {
    const Ref<Actor> hero = AddHero(1, {-8, 0, 0}), monster = AddMonster(raider, {8, 0, 0});
    monster->PauseInc(hero);
    ASSERT_TRUE(RunUntil([&] { return hero->position().x > -7; }));
    hero->actorMove().KnockBack({0, 0, 2}, false, 0.4f);
    RunSteps(11);
    EXPECT_NEAR(hero->position().z, 2, 0.1f);
}

TEST_F(ActorTest, ASkillGuideTakesTheShapeAndReachOfTheSkillInUse) {
    const Ref<Actor> unit = AddMonster(raider, {});
    AddHero(1, {-1, 0, 0});
    ASSERT_TRUE(RunUntil([&] { return unit->actorSkill().CurUsingSkill() != nullptr; }));
    auto& row = const_cast<ProgramSkillScript&>(*unit->actorSkill().CurUsingSkill()->Script);
    row.SkillRange = 4;
    row.AreaEffectRange = 2;
    const float reach = 4 + unit->GetRadius();
    for (const auto& [area, name, scale] :
         {std::tuple(GDE_AreaEffectType::Circle, "zSkillGuide_Circle", Vector3(2 * reach, 1, 2 * reach)),
          std::tuple(GDE_AreaEffectType::Line, "zSkillGuide_Line", Vector3(2, 1, reach))}) {
        row.AreaEffectType = area;
        unit->actorEffect().OnFireEffect({.sEffectName = "any", ._isSkillGuide = true});
        const Ref<SceneObject> guide = FXEffectMgr::EffectContainerTR()->GetChildren().back();
        EXPECT_THAT(guide->name, testing::StartsWith(name));
        EXPECT_EQ(guide->GetTransform().GetLocalScale(), scale);
    }
}

TEST_F(ActorTest, AUnitWalksAroundAnotherHitsDiesAndItsObjectLivesAgainWithNothingLeft) {
    const Ref<Actor> hero = AddHero(1, {-6, 0, 0});
    const Ref<Actor> inTheWay = AddMonster(guard, {-2, 0, 0}), monster = AddMonster(raider, {3, 0, 0});
    for (const Ref<Actor>& unit : {inTheWay, monster}) {
        unit->actorMove().Stop();
        unit->PauseInc(hero);
    }
    hero->SetForceTarget(monster);
    float nearest = 99;
    ASSERT_TRUE(RunUntil([&] {
        nearest = std::min(nearest, Vector3::Distance(hero->position(), inTheWay->position()));
        return monster->actorStatus().GetCurHPRatio() < 1;
    }));
    EXPECT_GT(hero->position().x, -2);
    EXPECT_GT(nearest, 0.15f);

    monster->ClearPauseList();
    monster->SetForceTarget(hero);
    Grant(monster, GDE_AbilityType::RatioAtk, 50);
    const Ref<SceneObject> object = monster->GetObject();
    Kill(monster);
    ASSERT_TRUE(RunUntil([&] { return !monster; }, 10));
    EXPECT_FALSE(object->IsActive());

    Ref<Actor> next;
    for (int32_t i = 0; i < 50 && !next; ++i)
        if (const Ref<Actor> unit = AddMonster(raider, {10, 0, i * 0.3f}); unit->GetObject() == object)
            next = unit;
    ASSERT_TRUE(next);
    EXPECT_FALSE(monster);
    EXPECT_FALSE(next->ForceTarget());
    EXPECT_EQ(next->actorStatus().GetCurHPRatio(), 1);
    EXPECT_EQ(next->actorStatus().DeathCount(), 0);
    EXPECT_EQ(next->actorAbility().GetAbil(GDE_AbilityType::RatioAtk), 0);
    next->SetForceTarget(inTheWay);
    Kill(hero);  // the target of its last life
    EXPECT_EQ(next->ForceTarget(), inTheWay);
}

}  // namespace
