#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/Dummies.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorModel.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/AttackResultInfo.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/hud/ActorinfluanceContainer.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/GameDB.h"
#include "roster/heroes/ActorSkillData.h"

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using enum Dummies::Kind;

namespace {

void NextRollIs(int32_t roll) {
    uint64_t seed = 0;
    do RandomizerBattle::Init(++seed);
    while (RandomizerBattle::Rand_10k() != roll);
    RandomizerBattle::Init(seed);
}

int32_t DrawsOf(const std::function<void()>& work) {
    RandomizerBattle::Init(7);
    work();
    const int32_t next = RandomizerBattle::Rand(0, 1'000'000'000);
    RandomizerBattle::Init(7);
    int32_t draws = 0;
    while (RandomizerBattle::Rand(0, 1'000'000'000) != next) ++draws;
    return draws;
}

}  // namespace

TEST(AttackTest, TheCriticalBandLiesRightAboveTheDodgeBand) {
    Dummies field("");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe(nimble);
    attacker->actorAbility().IncAbility(AbilityFromType::Affect_Self, GDE_AbilityType::RatioCritRate, 10);
    ActorLastStat snapshot;
    ASSERT_TRUE(snapshot.Init(attacker));

    const struct {
        int32_t roll;
        bool mustHit, mustCritical, mustAvoid;
        HitType type;
    } cases[] = {
        {6000, false, false, false, HitType::Dodge},    {6001, false, false, false, HitType::Critical},
        {7000, false, false, false, HitType::Critical}, {7001, false, false, false, HitType::Normal},
        {6000, true, true, false, HitType::Normal},     {6000, false, true, false, HitType::Dodge},
        {7001, false, true, false, HitType::Critical},  {9000, false, false, true, HitType::Dodge},
        {9000, true, false, true, HitType::Normal},
    };
    for (const auto& c : cases) {
        NextRollIs(c.roll);
        EXPECT_EQ(GameCalculation::GetHitType(&snapshot, &victim->actorStatus(), c.mustHit, c.mustCritical,
                                              c.mustAvoid),
                  c.type)
            << "case " << &c - cases;
    }
}

TEST(AttackTest, DamageFollowsPowerBonusesAndReductions) {
    Dummies field(R"(
        1 | SkillPower = 1.2
        2 | SkillPower = 1 | SkillHitType = MustCritical
        3 | SkillPower = 1 | DamageType = Magic
        4 | SkillPower = 1 | DamageType = Magic | SkillHitType = IgnoreDefense
        5 | SkillPower = 0.25 | MultiFireCount = 2
        6 | SkillPower = 0.001
        7 | SkillPower = 1 | AddDamageType = TargetLostHP | SkillParam2 = 50
        8 | SkillPower = 1 | AddDamageType = CC | SkillParam2 = 50
        9 | SkillPower = 1 | SkillResultType = Heal
        10 | SkillPower = 1 | SkillResultType = ConsumeStackDmg | SkillParam1 = 5 | SkillParam2 = 25 | SkillParam3 = 100
        11 | SkillPower = 1 | AddDamageType = Distance | SkillParam2 = 10)",
                  R"(
        1 | Buff    | Buff_Dmg          | AbilityType1 = RatioPDmg | Ability1 = 20 | AbilityType2 = RatioMeleeDmg | Ability2 = 5
        2 | Buff    | Buff_DmgReduction | AbilityType1 = RatioDmgReduction | Ability1 = 50 | AbilityType2 = RatioPDmgReduction | Ability2 = 20
        3 | Buff    | Buff_PerfectAvd
        4 | CC_Stun | CC_Stun
        5 | Debuff  | Debuff_Mark
        6 | Buff    | Proc_Attack_Dmg   | SkillPower = 0.5 | AffectConditionParam = 100
        7 | Buff    | Buff_DmgReduction | AbilityType1 = RatioDmgReduction | Ability1 = 100)");
    const struct {
        int32_t skill;
        Dummies::Kind victim;
        int32_t onAttacker, onVictim, damage;
    } cases[] = {
        {1, plain, 0, 0, 120},  {2, plain, 0, 0, 150},  {3, armoured, 0, 0, 50}, {4, armoured, 0, 0, 100},
        {5, plain, 0, 0, 12},  // 12.5 goes to the even neighbour
        {6, plain, 0, 0, 1},    {7, plain, 0, 0, 120},  {8, plain, 0, 0, 100},   {8, plain, 0, 4, 150},
        {9, plain, 0, 0, -100}, {10, plain, 0, 5, 125}, {11, plain, 0, 0, 120},  {1, plain, 1, 0, 150},
        {1, plain, 0, 2, 48},   {1, plain, 0, 3, 36},   {1, plain, 6, 0, 180},   {1, plain, 0, 7, 0},
    };
    for (const auto& c : cases) {
        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), victim = field.Foe(c.victim);
        field.SetHP(victim, 600);
        field.Give(attacker, c.onAttacker, attacker);
        field.Give(attacker, c.onVictim, victim);
        field.Fire(attacker, c.skill, {victim});
        EXPECT_EQ(600 - field.HP(victim), c.damage) << "case " << &c - cases;
    }
}

TEST(AttackTest, EachKindOfAddedDamageCountsItsOwnThing) {
    Dummies field(R"(
        1  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = TargetCurHP
        2  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = SelfCurHP
        3  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = SelfLostHP
        4  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = Berserk
        5  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = Bleed | SkillParam3 = 2
        6  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = BadCondition
        7  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = ConsumeEnergy
        8  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = Light
        9  | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = Medium
        10 | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = Heavy
        11 | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = Stack
        12 | SkillPower = 1 | SkillParam2 = 50 | AddDamageType = None)",
                  R"(
        1 | Buff    | Buff_Berserk
        2 | DoT     | DoT_Bleed  | IsSeperate = true
        3 | DoT     | DoT_Poison
        4 | CC_Stun | CC_Stun
        5 | Buff    | Buff_Dmg | AbilityType1 = RatioPoisonDmg | Ability1 = 1 | AbilityType2 = RatioCCDmg | Ability2 = 2 | AbilityType3 = RatioBadConditionDmg | Ability3 = 4
        6 | Buff    | Buff_Dmg | AbilityType1 = RatioHeavyDmg | Ability1 = 1 | AbilityType2 = RatioSkillDmg | Ability2 = 2 | AbilityType3 = RatioRangedDmg | Ability3 = 4)");
    field.usedEnergy = 3;
    const struct {
        int32_t skill;
        Dummies::Kind victim;
        int32_t onAttacker;
        std::vector<int32_t> onVictim;
        int32_t damage;
    } cases[] = {
        {1, plain, 0, {}, 130},   {2, plain, 0, {}, 110},        {3, plain, 0, {}, 140},
        {4, plain, 0, {1}, 100},  {4, plain, 1, {}, 150},        {5, plain, 0, {3}, 100},
        {5, plain, 0, {2}, 150},  {5, plain, 0, {2, 2, 2}, 200}, {6, plain, 0, {1}, 100},
        {6, plain, 0, {3}, 150},  {7, plain, 0, {}, 250},        {8, tenacious, 0, {}, 150},
        {8, giant, 0, {}, 100},   {9, armoured, 0, {}, 150},     {10, giant, 0, {}, 150},
        {11, plain, 0, {}, 100},  {12, plain, 5, {}, 100},       {12, plain, 5, {3}, 105},
        {12, plain, 5, {4}, 106}, {12, plain, 6, {}, 102},       {12, giant, 6, {}, 103},
    };
    for (const auto& c : cases) {
        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), victim = field.Foe(c.victim);
        field.SetHP(attacker, 200);
        field.SetHP(victim, 600);
        field.Give(attacker, c.onAttacker, attacker);
        for (const int32_t affect : c.onVictim) field.Give(attacker, affect, victim);
        field.Fire(attacker, c.skill, {victim});
        EXPECT_EQ(600 - field.HP(victim), c.damage) << "case " << &c - cases;
    }
}

TEST(AttackTest, AnAnswerMayBeAShareOfTheDamageThatCausedIt) {
    Dummies field(R"(
        1  | SkillPower = 4
        91 | SkillType = PassiveProc | PassiveProcType = DmgBlockAbove | SkillParam2 = 10 | TargetPriorityType = PrevTarget | SkillPower = 1 | AddDamageType = PrevDmgPercent | SkillParam3 = 30)");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe(scripted);
    field.Fire(attacker, 1, {victim});
    EXPECT_EQ(field.HP(victim), 1000);
    EXPECT_EQ(field.HP(attacker), 880);
}

TEST(AttackTest, AReflectedHitMeetsTheShieldOfItsAttacker) {
    Dummies field("", "1 | Shield | Shield_All | SkillPower = 0.3");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
    field.Give(attacker, 1, attacker);
    const auto attack = MakeShared<AttackInfoSkill>();
    ASSERT_TRUE(attack->attackerInfo.Init(attacker));
    AttackResultInfo hit;
    hit.Init(attack, victim, false, nullptr);
    for (const int32_t health : {1000, 900}) {
        AttackProcessor::Execute_ReflectionDamage(hit, 200);
        EXPECT_EQ(field.HP(attacker), health);
    }
    EXPECT_EQ(field.HP(victim), 1000);
}

TEST(AttackTest, TheDrawsOfAHitComeInTheirOrder) {
    Dummies field("1 | SkillPower = 2 | AffectSkillID1 = 3 | AffectProb1 = 50 | SkillResultType = "
                  "ConsumeStackDmg | SkillParam1 = 2 | SkillParam3 = 50",
                  R"(
        1 | Buff   | Proc_Attack_Dmg | SkillPower = 0.5 | AffectConditionParam = 50
        2 | Debuff | Debuff_Mark
        3 | Debuff | Debuff_Hit)");
    GameDB::RandomDamageRange = 20;
    for (uint64_t seed = 1; seed <= 20; ++seed) {
        RandomizerBattle::Init(seed);
        RandomizerBattle::Rand_10k();
        const bool hasExtra = RandomizerBattle::Rand_Percentage() <= 50;
        std::vector<int32_t> affects;
        if (RandomizerBattle::Rand_Percentage() > 50) affects.push_back(2);
        int32_t damage = 200 + 2 * RandomizerBattle::Rand(-20, 20);
        if (hasExtra) damage += 100 + RandomizerBattle::Rand(-20, 20);
        if (RandomizerBattle::FRand_Percentage() <= 50) affects.push_back(3);

        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
        field.Give(attacker, 1, attacker);
        field.Give(attacker, 2, victim);
        RandomizerBattle::Init(seed);
        field.Fire(attacker, 1, {victim});
        EXPECT_EQ(1000 - field.HP(victim), damage) << "seed " << seed;
        EXPECT_EQ(field.AffectsOf(victim), affects) << "seed " << seed;
    }
}

TEST(AttackTest, EachHitDrawsWhatItMust) {
    Dummies field(R"(
        1 | SkillPower = 1 | AffectProcType2 = HitCritical | AffectProcType3 = HitCritical
        2 | SkillPower = 1 | AffectProcType2 = HitCritical | AffectProcType3 = HitCritical | SkillResultType = Heal
        3 | SkillPower = 1 | AffectProb1 = 50)");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
    const auto drawsOf = [&](int32_t skill) {
        return DrawsOf([&] { field.Fire(attacker, skill, {victim}); });
    };
    EXPECT_EQ(drawsOf(1), 1);  // the hit type; a spread of nothing and a certain affect draw nothing
    GameDB::RandomDamageRange = 5;
    EXPECT_EQ(drawsOf(1), 2);
    EXPECT_EQ(drawsOf(2), 0);
    EXPECT_EQ(drawsOf(3), 4);  // and two chances below 100, one of them of an empty slot
}

TEST(AttackTest, ShieldsAbsorbOrTurnHitsAside) {
    Dummies field(R"(
        1 | SkillPower = 1.2
        2 | SkillPower = 5
        3 | SkillPower = 1 | DamageType = Magic
        4 | SkillPower = 1 | AffectSkillID1 = 9
        5 | SkillPower = 1 | SkillResultType = Dispell
        6 | DamageType = None | AffectSkillID1 = 9)",
                  R"(
        1 | Shield | Shield_All          | SkillPower = 0.3
        2 | Shield | Shield_All_HitCount | AffectConditionParam = 2
        3 | Shield | Shield_Physic       | AffectConditionParam = -1
        9 | Debuff | Debuff_Mark)");
    const struct {
        int32_t shield;
        std::vector<int32_t> hits;
        int32_t hp, energy;
        std::vector<int32_t> affects;
    } cases[] = {
        {1, {1}, 1000, 180, {1}},  {1, {2}, 800, 0, {}},       {1, {4}, 1000, 200, {1, 9}},
        {2, {2, 4}, 1000, 0, {}},  {2, {2, 2, 1}, 880, 0, {}}, {3, {2}, 1000, 1, {3}},
        {3, {3}, 901, 0, {3}},     {3, {5}, 1000, 0, {}},      {2, {5}, 1000, 1, {2}},
        {2, {6}, 1000, 2, {2, 9}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
        field.Give(victim, c.shield, victim);
        for (const int32_t skill : c.hits) field.Fire(attacker, skill, {victim});
        EXPECT_EQ(field.HP(victim), c.hp);
        EXPECT_EQ(victim->actorAffect().ShieldEnergy(), c.energy);
        EXPECT_EQ(field.AffectsOf(victim), c.affects);
    }
}

TEST(AttackTest, WhoIsHit) {
    Dummies field(R"(
        1 | SkillPower = 1.2 | SplashRange = 3 | AreaEffectMaxTarget = 5 | DivideDamageByTarget = true
        2 | SkillPower = 1 | SplashRange = 3 | AreaEffectMaxTarget = 5 | TargetType = ExceptSplashMain
        3 | SkillPower = 1 | TargetType = ExceptMainEnemy
        4 | SkillPower = 1)",
                  "1 | Buff | Buff_Protect");
    const Ref<Actor> attacker = field.Friend();
    const Ref<Actor> a = field.Foe(), b = field.Foe(plain, {3, 0, 2}), far = field.Foe(plain, {12, 0, 0});
    const auto health = [&] { return std::vector{field.HP(a), field.HP(b), field.HP(far)}; };
    field.Fire(attacker, 1, {a});
    EXPECT_THAT(health(), ElementsAre(940, 940, 1000));
    field.Fire(attacker, 2, {a});
    EXPECT_THAT(health(), ElementsAre(940, 840, 1000));
    field.Fire(attacker, 3, {a, far});
    EXPECT_THAT(health(), ElementsAre(940, 840, 900));

    field.Give(far, 1, a);
    field.Fire(attacker, 4, {a});
    EXPECT_THAT(health(), ElementsAre(940, 840, 800));
    field.stage->RemoveActor(Ref(far));
    field.Fire(attacker, 4, {a});
    EXPECT_EQ(field.HP(a), 840);
}

TEST(AttackTest, TheCharmedStrikeTheirFriendsButNeverThemselves) {
    Dummies field(
        R"(
        1 | SkillPower = 1 | SplashRange = 3 | AreaEffectMaxTarget = 3)",
        "1 | CC_Control | CC_Charm\n2 | Buff | Buff_Protect\n3 | Buff | DoT_Area_Stack | SkillPower = 1 | "
        "AffectConditionParam2 = 9");
    const Ref<Actor> charmed = field.Friend(), a = field.Friend(plain, {1, 0, 0}),
                     b = field.Friend(plain, {2, 0, 0});
    field.Give(field.Foe(), 1, charmed);
    field.Fire(charmed, 1, {a});
    field.Give(charmed, 2, a);  // he would take the blow for this one
    field.Fire(charmed, 1, {a});
    field.Give(charmed, 3, charmed);
    field.Wait(1.1f);
    EXPECT_EQ(field.HP(charmed), 1000);
    for (const Ref<Actor>& mate : {a, b}) EXPECT_EQ(field.HP(mate), 700);
}

TEST(AttackTest, AHitWakesBreaksAndIsAnswered) {
    Dummies field(R"(
        1  | SkillPower = 1 | BreakPower = 60 | GainEnergy = 30
        2  | SkillPower = 4
        91 | SkillType = PassiveProc | PassiveProcType = Struck | TargetPriorityType = PrevTarget | SkillPower = 0.5
        92 | SkillType = PassiveProc | PassiveProcType = DmgBlockAbove | SkillParam2 = 40 | TargetType = Self)",
                  "1 | CC_Stun | CC_Sleep");
    const Ref<Actor> attacker = field.Friend(scripted), boss = field.Foe(sturdy),
                     thorny = field.Foe(scripted, {6, 0, 0});
    field.Give(attacker, 1, boss);
    field.Fire(attacker, 1, {boss});
    EXPECT_THAT(field.AffectsOf(boss), IsEmpty());
    EXPECT_EQ(attacker->actorSkill().GetCurSkillEnergy(), 30);
    field.Fire(attacker, 1, {boss});
    ASSERT_THAT(field.AffectsOf(boss), ElementsAre(206));
    EXPECT_EQ(boss->actorAffect().GetAffect(206)->remainDurationTime(), 2);

    field.Fire(attacker, 1, {thorny});  // the answer is not answered in turn
    EXPECT_EQ(field.HP(attacker), 950);
    field.Fire(attacker, 2, {thorny});
    EXPECT_EQ(field.HP(thorny), 900);
    EXPECT_EQ(field.HP(attacker), 950);
}

TEST(AttackTest, APassiveAttackInsideAnotherLeavesItsVictimsAlone) {
    Dummies field(R"(
        1  | SkillPower = 0.1
        91 | SkillType = PassiveProc | PassiveProcType = NormalHit
        92 | SkillType = PassiveProc | PassiveProcType = SkillHit | TargetPriorityType = PrevTarget | SkillPower = 1 | SplashRange = 5 | AreaEffectMaxTarget = 5
        93 | SkillType = PassiveProc | PassiveProcType = Death | TargetPriorityType = PrevTarget | SkillPower = 1 | SplashRange = 5 | AreaEffectMaxTarget = 5)");
    const Ref<Actor> attacker = field.Friend(scripted), mate = field.Friend(plain, {0, 0, 2});
    const Ref<Actor> dying = field.Foe(scripted), second = field.Foe(plain, {3, 0, 2}),
                     third = field.Foe(plain, {5, 0, 0});
    field.SetHP(dying, 50);
    field.Fire(attacker, 1, {dying});
    EXPECT_TRUE(dying->isDie());
    for (const Ref<Actor>& unit : {attacker, mate, second, third}) EXPECT_EQ(field.HP(unit), 900);
    EXPECT_EQ(SelfPoolObjectMgr::Instance()->useCount(), 0);
}

TEST(AttackTest, HelpFromAFriendIsNoBlow) {
    Dummies field(R"(
        1  | SkillPower = 1 | TargetType = Friend | SkillFireType = InstantRange | SkillResultType = Heal
        2  | DamageType = None | TargetType = Friend | AffectSkillID1 = 1
        3  | SkillPower = 1
        91 | SkillType = PassiveProc | PassiveProcType = StruckDamageBlock | TargetType = Self | Cooltime = 9
        92 | SkillType = PassiveProc | PassiveProcType = DmgBlockAbove | SkillParam2 = 5 | TargetType = Self | Cooltime = 9
        93 | SkillType = PassiveProc | PassiveProcType = StruckRangedBlock | TargetType = Self)",
                  R"(
        1 | Buff | Buff_Atk
        2 | Buff | Buff_PerfectAvd | AffectCountType = Struck | AffectCount = 1)");
    const Ref<Actor> healer = field.Friend(), friendOfHis = field.Friend(scripted, {0, 0, 3}),
                     foe = field.Foe();
    field.SetHP(friendOfHis, 500);
    field.Give(healer, 2, friendOfHis);
    for (const int32_t skill : {1, 1, 2}) field.Fire(healer, skill, {friendOfHis});
    EXPECT_EQ(field.HP(friendOfHis), 700);
    EXPECT_EQ(friendOfHis->actorModel().GetStruckEffectTime(), 0);
    EXPECT_THAT(field.AffectsOf(friendOfHis), ElementsAre(2, 1));

    for (int32_t blow = 0; blow < 3; ++blow) {
        field.Fire(foe, 3, {friendOfHis});
        field.RunSteps(1);
    }
    EXPECT_EQ(field.HP(friendOfHis), 670);  // both blocks and the dodge were still his
}

TEST(AttackTest, NothingTakesAVictoryBackWhileTheLastBossOrHeroFalls) {
    Dummies field("1 | SkillPower = 5", "1 | DoT | DoT_Poison | SkillPower = 0.5 | Duration = 9");
    const Ref<Actor> hero = field.Friend(), first = field.AddMonster(plain, {3, 0, 0}, 1, ActorFlag::Boss),
                     last = field.AddMonster(plain, {3, 0, -3}, 1, ActorFlag::Boss),
                     guard = field.Foe(plain, {3, 0, 3});
    hero->actorServerSerial = 1;
    field.Give(guard, 1, hero);
    field.Wait(0.8f);
    field.SetHP(first, 0);
    field.Wait(0.3f);
    EXPECT_EQ(field.HP(hero), 950);
    field.SetHP(last, 0);
    field.Wait(1);
    ASSERT_TRUE(field.stage->IsWaitBossDie());
    EXPECT_EQ(field.HP(hero), 950);

    field.Give(hero, 1, guard);
    field.SetHP(hero, 0);
    field.Wait(1.1f);
    EXPECT_EQ(field.HP(guard), 1000);
}

TEST(AttackTest, WhoFallsByTheAnswerToHisBlowStillMeetsArmour) {
    Dummies field(R"(
        1  | SkillPower = 1 | DamageType = Magic
        91 | SkillType = PassiveProc | PassiveProcType = Struck | TargetPriorityType = PrevTarget | SkillPower = 1)");
    const Ref<Actor> attacker = field.Friend(), thorny = field.Foe(scripted),
                     knight = field.Foe(armoured, {3, 0, 3});
    field.SetHP(attacker, 1);
    field.Fire(attacker, 1, {thorny, knight});
    EXPECT_TRUE(attacker->isDie());
    EXPECT_EQ(field.HP(knight), 950);
}

TEST(AttackTest, AShieldThatADeathBringsIsNotTakenByTheHitBefore) {
    Dummies field(R"(
        1  | SkillPower = 20
        91 | SkillType = PassiveProc | PassiveProcType = Death | TargetType = Self | AffectSkillID1 = 1 | AffectSkillID2 = 2)",
                  R"(
        1 | Buff   | Buff_Immortal
        2 | Shield | Shield_All | SkillPower = 0.3)");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe(scripted);
    field.Fire(attacker, 1, {victim});
    EXPECT_EQ(victim->actorAffect().ShieldEnergy(), 300);
    field.Wait(3.5f);
    EXPECT_FALSE(victim->isDie());
    field.Wait(0.8f);
    EXPECT_TRUE(victim->isDie());
}

TEST(AttackTest, TheNumbersOfAHailOfHitsDoNotPileUp) {
    Dummies field("1 | SkillPower = 0.01");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
    for (int32_t step = 0; step < 200; ++step) {
        field.Fire(attacker, 1, {victim});
        field.RunSteps(1);
    }
    EXPECT_TRUE(victim->acotrInfluenceContainer()->IsThereWaitingInfluence());
    field.Wait(7);
    EXPECT_FALSE(victim->acotrInfluenceContainer()->IsThereWaitingInfluence());
}

TEST(AttackTest, AReusedDescriptorKeepsNothing) {
    Dummies field("");
    const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    const auto skill = MakeShared<ActorSkillData>(GameDB::Instance()->FindProgramSkill(1001), 1);
    const auto load = [&](const std::vector<Ref<Actor>>& targets) {
        return pools->LoadAttackInfoSkill(AttackSource::Once(attacker), targets, skill, true);
    };
    EXPECT_FALSE(load({}));
    const Shared<AttackInfoSkill> first = load({victim, attacker});
    first->_prevDmg = 500;
    first->_stopSkillResult = true;
    pools->UnloadAttackInfoSkill(first);

    ASSERT_EQ(load({victim}), first);
    EXPECT_EQ(first->_prevDmg, 0);
    EXPECT_FALSE(first->_stopSkillResult);
    EXPECT_EQ(first->victimList.size(), 1u);
    pools->ReleaseAll(true);
    EXPECT_TRUE(field.log.Contains("AttackInfoSkill count='1'"));
}

TEST(AttackTest, WhoGetsUpAtOnceIsStillHeldAndNotCountedAsKilled) {
    Dummies field(R"(
        1  | SkillPower = 20
        91 | SkillType = PassiveProc | PassiveProcType = Revive | SkillParam1 = 50
        92 | SkillType = PassiveProc | PassiveProcType = Kill | TargetType = Self | AffectSkillID1 = 302)");
    const Ref<Actor> attacker = field.Friend(scripted), victim = field.Foe(scripted);
    field.Give(attacker, 211, victim);
    field.Fire(attacker, 1, {victim});
    EXPECT_EQ(field.HP(victim), 500);
    EXPECT_EQ(victim->curState, ActorStateType::Mesmerization);
    EXPECT_THAT(field.AffectsOf(attacker), IsEmpty());
    field.Fire(attacker, 1, {victim});
    EXPECT_THAT(field.AffectsOf(attacker), ElementsAre(302));
}
