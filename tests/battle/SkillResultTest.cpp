#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/Dummies.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using enum Dummies::Kind;

TEST(SkillResultTest, HealthChangesHands) {
    Dummies field(R"(
        1 | SkillResultType = LifeSteal | SkillPower = 1 | SkillParam1 = 50
        2 | SkillResultType = LifeStealHealOther | SkillPower = 1 | SkillParam1 = 50
        3 | SkillResultType = HealByMaxHP | SkillParam1 = 10
        4 | SkillResultType = HealByMyMaxHP | SkillParam1 = 10
        5 | SkillResultType = LifeStealByMaxHP | SkillParam1 = 10
        6 | SkillResultType = SelfHealByMaxHP | SkillParam1 = 10
        7 | SkillResultType = Kill
        8 | SkillResultType = Suicide
        9 | SkillResultType = Kill | SkillResultProcType = LastHit
        10 | SkillResultType = LifeSteal | SkillPower = 20 | SkillParam1 = 50)",
                  "1 | Buff | Buff_MaxHP | AbilityType1 = RatioHP | Ability1 = 100");
    const std::vector<int32_t> expected[] = {
        // attacker, his weak mate, victim; before: 500, 100, 500 of 2,000
        {550, 100, 400}, {500, 150, 400}, {500, 100, 700}, {500, 100, 600}, {700, 100, 500},
        {600, 100, 500}, {500, 100, 0},   {0, 100, 500},   {500, 100, 500}, {500, 100, 0}};
    for (int32_t skill = 1; skill <= std::ssize(expected); ++skill) {
        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), mate = field.Friend(plain, {0, 0, 3}),
                         victim = field.Foe();
        field.Give(victim, 1, victim);
        field.SetHP(attacker, 500);
        field.SetHP(mate, 100);
        field.SetHP(victim, 500);
        field.Fire(attacker, skill, {victim}, "", true, false);
        EXPECT_EQ((std::vector{field.HP(attacker), field.HP(mate), field.HP(victim)}), expected[skill - 1])
            << skill;
    }
}

TEST(SkillResultTest, DispelsTakeTheNewestOfTheirKind) {
    Dummies field(R"(
        1 | SkillResultType = Dispell | SkillParam1 = 1
        2 | SkillResultType = Dispell
        3 | SkillResultType = Dispell | TargetType = Friend | SkillParam1 = 1
        4 | SkillResultType = DispellNHeal | TargetType = Friend | SkillParam1 = 5 | SkillParam2 = 5
        5 | SkillResultType = DispellAll
        6 | SkillResultType = DispellAll | SkillParam1 = 9)",
                  R"(
        1 | Buff   | Buff_Atk
        2 | Debuff | Debuff_Atk
        3 | Buff   | Buff_Haste
        4 | Debuff | Debuff_Haste
        5 | Buff   | Buff_Hit | CanNotDispell = true)");
    const std::vector<int32_t> left[] = {{1, 2, 4, 5}, {2, 4, 5}, {1, 2, 3, 5}, {1, 3, 5}, {5}, {5}};
    for (int32_t skill = 1; skill <= std::ssize(left); ++skill) {
        field.NewFight(1);
        const Ref<Actor> caster = field.Friend(), victim = field.Foe();
        field.SetHP(victim, 500);
        for (int32_t affect = 1; affect <= 5; ++affect) field.Give(caster, affect, victim);
        field.Fire(caster, skill, {victim});
        EXPECT_EQ(field.AffectsOf(victim), left[skill - 1]) << skill;
        EXPECT_EQ(field.HP(victim), skill == 4 ? 600 : 500) << skill;
    }
}

TEST(SkillResultTest, StolenBuffsServeTheThief) {
    Dummies field(R"(
        1 | SelfAffectSkillID = 1 | AffectSkillID1 = 3
        2 | AffectSkillID1 = 2
        3 | SkillResultType = GoodConditionSteal | SkillParam1 = 1.2)",
                  R"(
        1 | Buff   | Buff_Atk | AbilityType1 = RatioAtk | Ability1 = 50
        2 | Buff   | Buff_Haste
        3 | Debuff | Debuff_Mark)");
    const Ref<Actor> thief = field.Friend(), victim = field.Foe();
    field.Fire(victim, 1, {victim});
    field.Fire(victim, 2, {victim});
    field.Fire(thief, 3, {victim});
    field.Wait(1);
    EXPECT_THAT(field.AffectsOf(victim), ElementsAre(3));
    EXPECT_THAT(field.AffectsOf(thief), ElementsAre(2, 1));
    EXPECT_FLOAT_EQ(victim->actorStatus().GetAttackPower(), 100);
    EXPECT_FLOAT_EQ(thief->actorStatus().GetAttackPower(), 150);
}

TEST(SkillResultTest, StacksAndGaugesAreSpent) {
    Dummies field(R"(
        1 | SkillResultType = ConsumeStackBreakPower | SkillPower = 1 | SkillParam1 = 1 | SkillParam3 = 10
        2 | SkillResultType = ConsumeStackAffect | AffectSkillID1 = 2 | SkillParam1 = 1 | SkillParam3 = 2
        3 | SkillResultType = ReduceBreak | SkillParam1 = 25
        4 | SkillResultType = EnergyRegen | SkillParam1 = 7
        5 | SkillResultType = GainEnergy | SkillParam1 = 9)",
                  R"(
        1 | Debuff | Debuff_Mark | MaxStack = 5
        2 | Debuff | Debuff_Atk  | MaxStack = 9 | AbilityType1 = RatioAtk | Ability1 = -10)");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe(sturdy);
    for (int32_t i = 0; i < 4; ++i) field.Give(attacker, 1, victim);
    field.Fire(attacker, 1, {victim});
    EXPECT_FLOAT_EQ(victim->actorStatus().GetCurBreak(), 60);
    EXPECT_THAT(field.AffectsOf(victim), IsEmpty());

    for (int32_t i = 0; i < 3; ++i) field.Give(attacker, 1, victim);
    for (const int32_t skill : {2, 3, 4, 5}) field.Fire(attacker, skill, {victim});
    ASSERT_THAT(field.AffectsOf(victim), ElementsAre(2));
    EXPECT_EQ(victim->actorAffect().GetAffect(2)->stack(), 7);
    EXPECT_FLOAT_EQ(victim->actorStatus().GetAttackPower(), 30);
    EXPECT_FLOAT_EQ(victim->actorStatus().GetCurBreak(), 35);
    EXPECT_EQ(victim->actorSkill().GetCurSkillEnergy(), 7);
    EXPECT_EQ(attacker->actorSkill().GetCurSkillEnergy(), 9);
}

TEST(SkillResultTest, SkillsCoolFasterOrAreLost) {
    Dummies field(R"(
        1  | SkillResultType = ReduceSkillCooltime | SkillParam1 = 3 | SkillParam3 = 91
        2  | SkillResultType = AddSkillCooltime | SkillParam1 = 2
        3  | SkillResultType = UnregisterSkillNSuicide | SkillParam1 = 92
        91 | SkillType = PassiveProc | PassiveProcType = SkillHit | TargetType = Self | Cooltime = 10
        92 | SkillType = PassiveProc | PassiveProcType = Death | SkillPower = 1)");
    const Ref<Actor> user = field.Friend(scripted), other = field.Foe();
    const Shared<SkillInfo> cooling = user->actorSkill().GetSkillList(GDE_SkillType::PassiveProc).front();
    field.Fire(user, 1, {other});
    EXPECT_FLOAT_EQ(cooling->GetRemainedCoolTime(), 7);
    field.Fire(other, 2, {user});
    EXPECT_FLOAT_EQ(cooling->GetRemainedCoolTime(), 5);
    field.Fire(user, 3, {other});
    EXPECT_TRUE(user->isDie());
    EXPECT_EQ(field.HP(other), 1000);  // his last blow went first
}

TEST(SkillResultTest, UnitsArePushedUnlessTheyResist) {
    Dummies field(R"(
        1 | SkillResultType = KnockBack | SkillParam1 = 2
        2 | SkillResultType = Pull | SkillParam1 = 2 | SkillParam3 = 0.3
        3 | SkillResultType = KnockBack | SkillParam1 = 2 | AffectSkillID1 = 1
        4 | SkillResultType = Teleport | StringParam = 2,180
        5 | SkillResultType = Teleport
        6 | SkillResultType = RushKnockBackAlone | SkillParam1 = 2 | SkillParam3 = 0.3)",
                  "1 | CC_Stun | CC_Stun");
    const struct {
        int32_t skill;
        Dummies::Kind kind;
        bool isFirst, isLast;
        float attackerX, victimX;
    } cases[] = {
        {1, plain, false, true, 0, 7}, {1, plain, true, false, 0, 5}, {1, sturdy, true, true, 0, 5},
        {2, plain, true, false, 0, 3}, {2, plain, false, true, 0, 5}, {3, unyielding, true, true, 0, 5},
        {4, plain, true, true, -2, 5}, {5, plain, true, true, 0, 5},  {6, plain, true, true, 2, 5},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), victim = field.Foe(c.kind, {5, 0, 0});
        field.Wait(0.5f);
        field.Fire(attacker, c.skill, {victim}, "", c.isFirst, c.isLast);
        field.Wait(1.5f);
        EXPECT_NEAR(attacker->position().x, c.attackerX, 0.25f);
        EXPECT_NEAR(victim->position().x, c.victimX, 0.25f);
    }
}

TEST(SkillResultTest, WhoResistsAPushSparesNobodyElse) {
    Dummies field(
        "1 | SkillResultType = KnockBack | SkillParam1 = 2 | AffectSkillID1 = 1 | AffectProb1 = 100",
        "1 | CC_Stun | CC_Stun\n2 | CC_Stun | CC_Stun | Duration = 9");
    const Ref<Actor> attacker = field.Friend(), firm = field.Foe(unyielding, {5, 0, 3}),
                     stunned = field.Foe(plain, {5, 0, 0});
    field.Give(attacker, 2, stunned);  // nothing more is tried on him
    field.Wait(0.5f);
    field.Fire(attacker, 1, {firm, stunned});
    field.Wait(1.5f);
    EXPECT_NEAR(firm->position().x, 5, 0.25f);
    EXPECT_NEAR(stunned->position().x, 7, 0.25f);
}

TEST(SkillResultTest, ARushStopsAtWhoeverStandsFirm) {
    Dummies field(
        "1 | SkillResultType = RushKnockBack | SkillRange = 2 | SkillParam1 = 8 | SkillParam3 = 0.4");
    const Ref<Actor> attacker = field.Friend();
    const Ref<Actor> first = field.Foe(plain, {2, 0, 2}), wall = field.Foe(sturdy, {6, 0, 0}),
                     last = field.Foe(plain, {7, 0, -3});
    field.Wait(0.5f);
    field.Fire(attacker, 1, {first, wall, last});
    field.Wait(1.5f);
    EXPECT_GT(first->position().x, 5);
    EXPECT_NEAR(wall->position().x, 6, 0.1f);
    EXPECT_NEAR(last->position().x, 7, 0.1f);
    EXPECT_NEAR(attacker->position().x, 6 - wall->GetRadius() - attacker->GetRadius() - 2, 0.25f);
}

TEST(SkillResultTest, SummonsStandWhereTheTextSays) {
    Dummies field(
        "1 | SkillResultType = Summon | SkillParam1 = 3 | SkillParam2 = 9010 | SkillParam3 = 2 | StringParam = 2,0,3,90");
    const Ref<Actor> caster = field.Foe(plain, {10, 0, 0});  // looks along -x
    field.Fire(caster, 1, {caster});
    const BattleStage::Actors& side = field.stage->GetActorList(ActorType::Enemy);
    ASSERT_EQ(side.size(), 4u);
    const Vector3 places[] = {{8, 0, 0}, {10, 0, 3}, {8, 0, 0}};
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_LT(Vector3::Distance(side[i + 1]->position(), places[i]), 0.2f) << i;
        EXPECT_EQ(side[i + 1]->actorLevel(), 3);
    }
}

TEST(SkillResultTest, TargetsAreDroppedAndBrokenRowsReported) {
    Dummies field(R"(
        1 | SkillResultType = Kill | SkillResultProcType = None
        2 | SkillResultType = ResetTarget)");
    const Ref<Actor> hero = field.Friend(), monster = field.Foe();
    hero->SetForceTarget(monster);
    field.stage->setSelectedTarget(monster, false, false);
    field.Fire(monster, 2, {monster});
    EXPECT_FALSE(hero->ForceTarget());
    EXPECT_FALSE(field.stage->selectedTarget());
    EXPECT_EQ(monster->actorModel().modelController()->GetTargetMark(), TargetMark::None);

    field.Fire(hero, 1, {monster});
    EXPECT_EQ(field.HP(monster), 1000);
    EXPECT_EQ(field.Errors(), "-- skillResultProcType : None, skillResult : Kill.\n");
    field.log.lines.clear();
}
