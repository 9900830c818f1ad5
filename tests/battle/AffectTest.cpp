#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/Dummies.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/affects/AffectBone.h"
#include "battle/flow/BattleHandle.h"
#include "battle/hud/BattleSkillInterrupt.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/GameDB.h"
#include "engine/space/Material.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"
#include "ui/windows/UIMgr.h"

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using enum Dummies::Kind;

TEST(AffectTest, TenacityShortensEveryStack) {
    Dummies field("", R"(
        1 | Debuff | Debuff_Atk | MaxStack = 3 | AbilityType1 = RatioAtk | Ability1 = -10
        2 | Buff   | Buff_Haste
        3 | Debuff | Debuff_Hit | Duration = 0.7)");
    const Ref<Actor> caster = field.Friend(), victim = field.Foe(tenacious),
                     rock = field.Foe(unyielding, {6, 0, 0});
    const Shared<Affect> affect = field.Give(caster, 1, victim);
    EXPECT_FLOAT_EQ(affect->remainDurationTime(), 3);
    EXPECT_EQ(field.Give(caster, 2, victim)->remainDurationTime(), 4);
    for (int32_t i = 0; i < 3; ++i) EXPECT_EQ(field.Give(caster, 1, victim), affect);
    EXPECT_FLOAT_EQ(affect->remainDurationTime(), 3);
    EXPECT_EQ(affect->stack(), 3);
    EXPECT_FLOAT_EQ(victim->actorStatus().GetAttackPower(), 70);
    field.Wait(4.1f);
    EXPECT_FLOAT_EQ(victim->actorStatus().GetAttackPower(), 100);
    EXPECT_FALSE(victim->actorAffect().HasConditionByConditionType(GDE_ConditionType::Debuff_Atk));

    EXPECT_FALSE(field.Give(caster, 1, rock));
    EXPECT_FALSE(field.Give(caster, 3, rock));
    EXPECT_EQ(SelfPoolObjectMgr::Instance()->useCount(), 0);
}

TEST(AffectTest, StunsWearOffUntilTheFourthIsRefused) {
    Dummies field("", "1 | CC_Stun | CC_Stun");
    const Ref<Actor> caster = field.Friend(), boss = field.Foe(sturdy);
    const auto stun = [&] {
        const Shared<Affect> affect = field.Give(caster, 1, boss);
        return affect ? affect->remainDurationTime() : 0;
    };
    EXPECT_EQ(stun(), 4);
    EXPECT_EQ(boss->curState, ActorStateType::Mesmerization);
    EXPECT_EQ(stun(), 0);  // it would end before the one that runs
    EXPECT_EQ(boss->actorAffect().GetAffect(1)->remainDurationTime(), 4);
    field.Wait(GameDB::CC_Diminishing_ResetTime + 0.1f);
    EXPECT_EQ(boss->curState, ActorStateType::Idle);
    for (const float seconds : {4, 2, 1, 0}) {
        EXPECT_EQ(stun(), seconds);
        field.Wait(seconds + 0.1f);
    }
    field.Wait(GameDB::CC_Diminishing_ResetTime + 0.1f);
    EXPECT_EQ(stun(), 0);
}

TEST(AffectTest, WhatStaysWhenAffectsMeet) {
    Dummies field("", R"(
        1  | Debuff     | Debuff_Atk
        2  | Debuff     | Debuff_Atk | Duration = 6
        3  | Debuff     | Debuff_Atk | IsSeperate = true
        4  | Buff       | Buff_ImmuneDebuff
        5  | CC_Stun    | CC_Freezing
        6  | Debuff     | Debuff_Frostbite
        7  | CC_Control | CC_Root
        8  | CC_Break   | CC_Break
        9  | Buff       | Buff_Atk)");
    const struct {
        Dummies::Kind kind;
        std::vector<int32_t> given, left;
    } cases[] = {
        {plain, {1, 2}, {2}},       {plain, {2, 1}, {2}}, {plain, {1, 1}, {1}}, {plain, {3, 2, 3}, {3, 2, 3}},
        {plain, {4, 1, 9}, {4, 9}}, {plain, {5, 6}, {5}}, {plain, {7}, {7}},    {sturdy, {7}, {}},
        {sturdy, {4, 8}, {4, 8}},
    };
    for (const auto& c : cases) {
        field.NewFight(1);
        const Ref<Actor> caster = field.Friend(), victim = field.Foe(c.kind);
        for (const int32_t id : c.given) field.Give(caster, id, victim);
        EXPECT_EQ(field.AffectsOf(victim), c.left) << "case " << &c - cases;
    }
}

TEST(AffectTest, AnAffectTakesBackExactlyWhatItGave) {
    Dummies field("", "1 | Buff | None | AbilityType1 = RatioCritDmg | Ability1 = 12.5");
    const Ref<Actor> unit = field.Foe();
    for (int32_t i = 0; i < 20; ++i) {
        field.Give(unit, 1, unit);
        EXPECT_EQ(unit->actorAbility().GetAbil(GDE_AbilityType::RatioCritDmg), 12);
        unit->actorAffect().RemoveAffectAll();
        EXPECT_EQ(unit->actorAbility().GetAbil(GDE_AbilityType::RatioCritDmg), 0);
    }
}

TEST(AffectTest, AShieldInheritsOnlyWhatItCountsItself) {
    Dummies field("", R"(
        1 | Shield | Shield_All          | SkillPower = 5
        2 | Shield | Shield_All          | SkillPower = 0.1239 | IsSeperate = true
        3 | Shield | Shield_All_HitCount | AffectConditionParam = 3 | IsSeperate = true
        4 | Shield | Shield_Magic        | SkillPower = 1.239
        5 | Shield | Shield_All          | SkillPower = 0.1 | MaxStack = 2)");
    const std::pair<std::vector<int32_t>, int32_t> cases[] = {{{1, 2}, 5123}, {{1, 3}, 3},   {{3, 2}, 123},
                                                              {{3, 3}, 6},    {{1, 4}, 124}, {{5, 5}, 300}};
    for (const auto& [given, energy] : cases) {
        field.NewFight(1);
        const Ref<Actor> unit = field.Foe();
        for (const int32_t id : given) field.Give(unit, id, unit);
        EXPECT_EQ(unit->actorAffect().ShieldEnergy(), energy);
        EXPECT_THAT(field.AffectsOf(unit), ElementsAre(given.back()));
    }
}

TEST(AffectTest, TicksGoOnWhenTheCasterHasGone) {
    Dummies field("", R"(
        1 | DoT         | DoT_Poison     | SkillPower = 0.5 | OnWorkAffectID = 308 | OnWorkAffectProb = 100
        2 | Heal        | None           | SkillPower = 0.3
        3 | Buff        | HealByMaxHP    | SkillPower = 0.05
        4 | TimeBomb    | DoT_TimeBomb   | SkillPower = 2
        5 | TimeBomb    | DoT_TimeBomb   | SkillPower = 2 | Duration = 0
        6 | Buff        | DoT_Area_Stack | SkillPower = 0.1 | AffectConditionParam2 = 3
        7 | Heal_Energy | Heal_Energy    | SkillPower = 5)");
    const struct {
        int32_t affect, early, late, near;  // health after 1.5 and 6 seconds, and that of an enemy beside it
        float energy = 0;
    } cases[] = {{1, 450, 300, 1000}, {2, 530, 620, 1000}, {3, 550, 700, 1000},    {4, 500, 300, 1000},
                 {5, 300, 300, 1000}, {6, 500, 500, 960},  {7, 500, 500, 1000, 20}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.affect);
        field.NewFight(1);
        const Ref<Actor> caster = field.Friend(), carrier = field.Foe(),
                         near = field.Friend(plain, {3, 0, 2});
        field.SetHP(carrier, 500);
        field.Give(caster, c.affect, carrier);
        field.stage->RemoveActor(caster);
        field.Wait(1.5f);
        EXPECT_EQ(field.HP(carrier), c.early);
        field.Wait(4.5f);
        EXPECT_EQ(field.HP(carrier), c.late);
        EXPECT_EQ(field.HP(near), c.near);
        EXPECT_EQ(carrier->actorSkill().GetCurSkillEnergy(), c.energy);
        EXPECT_THAT(carrier->actorAffect().affectList(), IsEmpty());
    }
}

// Every whole second of the duration gives its tick, the last one too.
TEST(AffectTest, NoTickIsLostToRounding) {
    std::string rows;
    for (int32_t seconds = 1; seconds <= 12; ++seconds)
        rows += std::to_string(seconds) +
                " | DoT | DoT_Burn | SkillPower = 0.1 | Duration = " + std::to_string(seconds) + "\n";
    Dummies field("", rows);
    for (int32_t seconds = 1; seconds <= 12; ++seconds) {
        field.NewFight(1);
        const Ref<Actor> victim = field.Foe();
        field.Give(field.Friend(), seconds, victim);
        field.Wait(static_cast<float>(seconds) + 1);
        EXPECT_EQ(1000 - field.HP(victim), 10 * seconds);
    }
}

TEST(AffectTest, ALethalTickEndsItsOwnAffectSafely) {
    Dummies field("", R"(
        1 | DoT  | DoT_Bleed | SkillPower = 6 | IsSeperate = true | OnWorkAffectID = 308 | OnWorkAffectProb = 100
        2 | Buff | Buff_Atk  | TriggerAffect = 302)");
    const Ref<Actor> caster = field.Friend(), victim = field.Foe();
    for (const int32_t id : {1, 1, 2, 1}) field.Give(caster, id, victim);
    field.Wait(1.1f);
    EXPECT_TRUE(victim->isDie());
    EXPECT_GT(victim->position().x, 3);  // the tick still knew who had dealt it, and pushed him away
    EXPECT_THAT(victim->actorAffect().affectList(), IsEmpty());
    EXPECT_EQ(SelfPoolObjectMgr::Instance()->useCount(), 0);
}

TEST(AffectTest, AFollowUpStartsWhenItsHolderEndsButNotInTheNextLife) {
    Dummies field("", R"(
        1 | CC_Taunt | CC_Taunt   | Duration = 1 | TriggerAffect = 2
        2 | Debuff   | Debuff_Atk | AbilityType1 = RatioAtk | Ability1 = -50)");
    const Ref<Actor> caster = field.Friend(), victim = field.Foe();
    field.Give(caster, 1, victim);
    EXPECT_EQ(victim->actorAffect().GetTauntTarget(), caster);
    field.Wait(1.1f);
    EXPECT_FALSE(victim->tauntTarget());
    EXPECT_THAT(field.AffectsOf(victim), ElementsAre(2));
    EXPECT_FLOAT_EQ(victim->actorStatus().GetAttackPower(), 50);
    BattleHandle::eventFinishBattle.Raise(BattleFinishType::None, true);
    EXPECT_THAT(victim->actorAffect().affectList(), IsEmpty());

    field.Give(caster, 1, victim);
    field.stage->RemoveActor(victim);
    EXPECT_EQ(SelfPoolObjectMgr::Instance()->useCount(), 0);
    EXPECT_THAT(field.Foe()->actorAffect().affectList(), IsEmpty());
}

TEST(AffectTest, NothingLandsOnAUnitThatDiesWhileRoomIsMade) {
    // The old shield leaves a curse, which its bearer answers with a blow at its caster: himself.
    Dummies field(
        "91 | SkillPower = 50 | SkillType = PassiveProc | PassiveProcType = BadCondition | TargetType = Self",
        R"(
        1 | Shield | Shield_All | SkillPower = 0.1 | TriggerAffect = 2
        2 | Debuff | Debuff_Atk
        3 | Shield | Shield_All | SkillPower = 5
        4 | Shield | Shield_All | SkillPower = 5 | IsSeperate = true)");
    for (const int32_t shield : {3, 4}) {
        SCOPED_TRACE(shield);
        const Ref<Actor> unit = field.Foe(scripted);
        field.Give(unit, 1, unit);
        field.Give(unit, shield, unit);
        ASSERT_TRUE(unit->isDie());
        EXPECT_THAT(unit->actorAffect().affectList(), IsEmpty());
        EXPECT_FALSE(unit->actorAffect().shieldAffect());
        field.stage->RemoveActor(unit);
        EXPECT_EQ(SelfPoolObjectMgr::Instance()->useCount(), 0);
    }
}

TEST(AffectTest, ALookHasTheSameSizeAtEveryUse) {
    Dummies field("");
    const Ref<Actor> boss = field.AddMonster(6010, {});
    std::vector<Vector3> sizes;
    for (int32_t use = 0; use < 2; ++use) {
        field.Give(boss, 301, boss);
        sizes.push_back(Scenes::FindComponent<AffectBone>()->GetTransform().GetLocalScale());
        boss->actorAffect().RemoveAffectAll();
        field.RunSteps(1);
    }
    EXPECT_EQ(sizes[0], sizes[1]);
}

TEST(AffectTest, CountedAffectsEndByUseButNotByTheSkillThatGaveThem) {
    Dummies field("1 | SkillPower = 1", R"(
        1 | Buff | Buff_Atk   | Duration = 0 | AffectCountType = UseAttack | AffectCount = 2
        2 | Buff | Buff_Haste | Duration = 0 | AffectCountType = Struck | AffectCount = 1
        3 | Buff | Buff_Dmg   | Duration = 0 | AffectCountType = UseSkillAttack | AffectCount = 1)");
    const Ref<Actor> unit = field.Friend(), foe = field.Foe();
    const auto attackWith = [&](int32_t skillID, int32_t use) {
        unit->actorAffect().ConsumeCountWithAttack(
            MakeShared<ActorSkillData>(GameDB::Instance()->FindProgramSkill(skillID), 1), use);
    };
    const int32_t giving = Helper_Skill::GetCurFiredSkillInstID() + 1;
    for (const int32_t id : {1, 2, 3}) field.Give(unit, id, unit);
    attackWith(1011, giving);
    attackWith(1001, Helper_Skill::IncFiredSkillInstID());
    field.Wait(10);
    EXPECT_THAT(field.AffectsOf(unit), ElementsAre(1, 2, 3));
    field.Fire(foe, 1, {unit});
    EXPECT_THAT(field.AffectsOf(unit), ElementsAre(1, 3));
    attackWith(1011, Helper_Skill::IncFiredSkillInstID());
    EXPECT_THAT(field.AffectsOf(unit), IsEmpty());
}

TEST(AffectTest, ASlotIsTriedAtItsOwnMoment) {
    Dummies field(R"(
        1 | SkillPower = 1 | AffectSkillID1 = 1 | SelfAffectSkillID = 2
        2 | SkillPower = 1 | AffectSkillID1 = 1 | AffectProcType1 = MultiProc
        3 | SkillPower = 1 | AffectSkillID1 = 1 | AffectProcType1 = HitCritical
        4 | SkillPower = 1 | AffectSkillID1 = 1 | AffectProcType1 = HitCritical | SkillHitType = MustCritical
        5 | SkillPower = 1 | AffectSkillID1 = 1 | AffectProb1 = 0)",
                  R"(
        1 | Debuff | Debuff_Mark
        2 | Buff   | Buff_PerfectAvd)");
    const struct {
        int32_t skill;
        bool isFirst, lands;
    } cases[] = {{1, true, true},  {1, false, false}, {2, false, true},
                 {3, true, false}, {4, false, true},  {5, true, false}};
    for (const auto& c : cases) {
        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
        field.Fire(attacker, c.skill, {victim}, "", c.isFirst);
        EXPECT_EQ(!field.AffectsOf(victim).empty(), c.lands) << "case " << &c - cases;
        if (c.skill != 1 || !c.isFirst) continue;
        field.Fire(victim, 2, {attacker});  // who dodges now, and so keeps clear of it
        EXPECT_THAT(field.AffectsOf(attacker), ElementsAre(2));
    }
}

TEST(AffectTest, OnlyAnInstantStunOnACasterCountsAsAnInterruption) {
    Dummies field(R"(
        1 | SkillPower = 1 | AffectSkillID1 = 1
        2 | SkillPower = 1 | AffectSkillID1 = 2
        3 | SkillPower = 1 | AffectSkillID1 = 1 | SkillFireType = Projectile)",
                  R"(
        1 | CC_Stun | CC_Stun
        2 | Debuff  | Debuff_Mark)");
    const struct {
        int32_t skill;
        bool isCasting;
        size_t banners;
    } cases[] = {{1, false, 0}, {2, true, 0}, {3, true, 0}, {1, true, 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        field.NewFight(1);
        const Ref<Actor> attacker = field.Friend(), victim = field.Foe();
        field.Wait(0.2f);
        if (c.isCasting) victim->curState = ActorStateType::SkillCast;
        field.Fire(attacker, c.skill, {victim}, "arrow");
        ASSERT_TRUE(field.RunUntil([&] { return !field.AffectsOf(victim).empty(); }, 1));
        EXPECT_EQ(
            UIMgr::Instance()->canvasTransform()->GetComponentsInChildren<BattleSkillInterrupt>().size(),
            c.banners);
    }
}

TEST(AffectTest, TimeAlmostStandsForAPausedUnit) {
    Dummies field("", "1 | Buff | Buff_Atk");
    const Ref<Actor> unit = field.Friend();
    const Shared<Affect> affect = field.Give(unit, 1, unit);
    unit->PauseInc(field.Foe());
    field.Wait(5);
    EXPECT_NEAR(affect->remainDurationTime(), 4, 0.0001f);
}

TEST(AffectTest, ALookLastsAsLongAsItsAffect) {
    Dummies field("", R"(
        1 | Buff   | Buff_Berserk | Duration = 20 | ApplyColor = 808080 | ScrollTextureOn = true | AffectConditionParam = 1.5
        2 | Debuff | Debuff_Atk   | Duration = 1 | ApplyColor = FF0000
        3 | Buff   | Buff_Berserk | Duration = 1 | AffectConditionParam = 2 | IsSeperate = true)");
    const Ref<Actor> boss = field.Foe(sturdy);
    const Ref<ActorModelController> model = boss->actorModel().modelController();
    const auto look = [&] {
        const Ref<Material> skin = model->GetModelMaterials().front();
        return std::tuple(skin->name, skin->GetColor(), model->modelscale());
    };
    field.Give(boss, 1, boss);
    field.Wait(1);
    const auto enraged = look();
    EXPECT_EQ(std::get<0>(enraged), "Actor_angry");
    for (const int32_t other : {2, 3, 206}) {
        field.Give(boss, other, boss);
        field.Wait(0.5f);
        EXPECT_NE(look(), enraged) << other;
        field.Wait(4);
        EXPECT_EQ(look(), enraged) << other;
    }
}

TEST(AffectTest, ALookStaysOnItsBoneThroughAChangeOfShape) {
    Dummies field("");
    const Ref<Actor> unit = field.Foe();
    field.Give(unit, 301, unit);
    field.Wait(0.2f);
    const Ref<AffectBone> bubble = Scenes::FindComponent<AffectBone>();
    const float height = bubble->GetTransform().GetPosition().y;
    ASSERT_GT(height, 0.5f);
    field.Give(unit, 210, unit);  // a toad, for three seconds
    field.Wait(1);
    EXPECT_LT(bubble->GetTransform().GetPosition().y, height - 0.2f);
    field.Wait(3);
    EXPECT_TRUE(bubble->GetObject()->IsActive());
    EXPECT_NEAR(bubble->GetTransform().GetPosition().y, height, 0.1f);
}
