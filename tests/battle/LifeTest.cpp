#include <gmock/gmock.h>

#include "battle/Dummies.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleMissions.h"
#include "battle/states/ActorFSM_End.h"

// What units grant each other while they live, and the ways around a first death.

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum Dummies::Kind;

const std::string blessing =
    "91 | SkillType = Passive | TargetType = Friend | PassiveAbilityType1 = RatioHP | PassiveAbility1 = 10";

float Blessing(const Ref<Actor>& unit) { return unit->actorAbility().GetAbil(GDE_AbilityType::RatioHP); }

TEST(LifeTest, APassiveSkillReachesTheSideThatItNames) {
    struct Case {
        std::string target;
        float friends, foes;
    };
    for (const Case& each : {Case{"Friend", 10, 0}, {"Enemy", 0, 10}, {"All", 10, 10}, {"Self", 0, 0}}) {
        SCOPED_TRACE(each.target);
        Dummies field("91 | SkillType = Passive | PassiveAbilityType1 = RatioHP | PassiveAbility1 = 10 | "
                      "TargetType = " +
                      each.target);
        const Ref<Actor> earlier = field.Friend(), foe = field.Foe();
        field.Friend(scripted, {0, 0, 3});
        const Ref<Actor> later = field.Friend(plain, {0, 0, 6});
        EXPECT_EQ(Blessing(earlier), each.friends);
        EXPECT_EQ(Blessing(later), each.friends);
        EXPECT_EQ(Blessing(foe), each.foes);
        EXPECT_EQ(field.HP(earlier), 1000 + 10 * each.friends);
    }
}

TEST(LifeTest, TotalsThatAreBuiltAnewKeepWhatWillBeTakenAway) {
    Dummies field(blessing, "1 | Buff | None | AbilityType1 = RatioHP | Ability1 = 5");
    const Ref<Actor> earlier = field.Friend(), granter = field.Friend(scripted, {0, 0, 3}),
                     later = field.Friend(plain, {0, 0, 6});
    field.Give(later, 1, earlier);
    field.Give(later, 1, earlier);
    EXPECT_EQ(Blessing(earlier), 15);
    earlier->actorAbility().InitAbility(0);
    EXPECT_EQ(Blessing(earlier), 15);

    field.SetHP(granter, 0);
    field.Wait(4.2f);
    for (const Ref<Actor>& unit : {earlier, later}) {
        EXPECT_EQ(Blessing(unit), 0);
        EXPECT_EQ(field.HP(unit), 1000);
    }
}

TEST(LifeTest, WhatWasGrantedToOneLifeIsNotTakenFromTheNext) {
    Dummies field(blessing);
    const Ref<Actor> first = field.Friend(), granter = field.Friend(scripted, {0, 0, 3});
    const Ref<SceneObject> object = first->GetObject();
    field.stage->RemoveActor(first);
    const Ref<Actor> next = field.Foe();
    ASSERT_EQ(next->GetObject(), object);
    EXPECT_EQ(Blessing(next), 0);
    field.SetHP(granter, 0);
    EXPECT_EQ(Blessing(next), 0);
}

TEST(LifeTest, WhoTakesThePlaceOfAGranterGrantsOnceMoreButNotTwice) {
    Dummies field(blessing);
    const Ref<Actor> mate = field.Friend();
    field.stage->RemoveActor(field.Friend(scripted, {0, 0, 3}));
    field.Friend(scripted, {0, 0, 3});
    EXPECT_EQ(Blessing(mate), 10);
}

TEST(LifeTest, ARevivePassiveSavesOnceAndWithSomeHealth) {
    for (const auto& [percent, health] : {std::pair("30", 300), {"0", 1}, {"250", 1000}}) {
        SCOPED_TRACE(percent);
        Dummies field(
            std::string("91 | SkillType = PassiveProc | PassiveProcType = Revive | SkillParam1 = ") +
            percent);
        const Ref<Actor> unit = field.Foe(scripted);
        std::vector<int32_t> told;
        unit->eventHandle().eventChangedHP.Add(
            Bind(field.stage, [&](const Ref<Actor>&, int32_t hp, int32_t, bool) { told.push_back(hp); }));
        field.SetHP(unit, 0);
        EXPECT_THAT(told, ElementsAre(health, health));
        EXPECT_EQ(unit->curState, ActorStateType::Idle);
        EXPECT_EQ(unit->actorStatus().DeathCount(), 1);
        EXPECT_EQ(field.log.Contains("[Revive] maxHP(1000)"), health == 1);
        field.SetHP(unit, 0);
        EXPECT_TRUE(unit->isDie());
    }
}

TEST(LifeTest, WhoIsImmortalStandsWithoutHealthUntilThatEnds) {
    Dummies field(R"(
        91 | SkillType = PassiveProc | PassiveProcType = Death | TargetType = Self | AffectSkillID1 = 1
        92 | SkillType = PassiveProc | PassiveProcType = Revive | SkillParam1 = 50)",
                  "1 | Buff | Buff_Immortal\n2 | CC_Stun | CC_Stun | Duration = 9");
    const Ref<Actor> unit = field.Foe(scripted), stunned = field.Foe(scripted, {6, 0, 0});
    field.Give(unit, 2, stunned);
    field.SetHP(unit, 0);
    field.SetHP(stunned, 0);
    field.Wait(2);
    unit->actorStatus().AddDamage(HitType::Heal, 100, InfluenceType::None, nullptr);
    unit->actorStatus().AddDamage(HitType::Normal, 500, InfluenceType::None, nullptr);
    field.Wait(1.8f);
    EXPECT_EQ(field.HP(unit), 0);
    EXPECT_TRUE(unit->IsValidActor(true, true));
    EXPECT_FALSE(unit->IsZombie());
    EXPECT_FALSE(stunned->isDie());
    field.Wait(0.5f);
    EXPECT_TRUE(unit->isDie());
    EXPECT_TRUE(stunned->isDie());
}

// However often it is struck at 0 health, and whatever ends it.
TEST(LifeTest, AKillIsRecordedOnceWithTheLastBlow) {
    Dummies field(R"(
        1  | SkillPower = 20
        2  | SkillPower = 1
        91 | SkillType = PassiveProc | PassiveProcType = Death | TargetType = Self | AffectSkillID1 = 1)",
                  "1 | Buff | Buff_Immortal");
    const Ref<Actor> hero = field.Friend(), undying = field.Foe(scripted), plainFoe = field.Foe(),
                     companion = field.Foe(plain, {6, 0, 0});
    const auto kills = [] {
        std::vector<std::pair<int32_t, int32_t>> found;
        for (const auto& kill : BattleDataMgr::Instance()->missions->killedEnemies)
            found.emplace_back(kill.attackerID, kill.attackSkill);
        return found;
    };
    field.Fire(hero, 1, {undying});
    field.Fire(hero, 1, {undying});
    field.Fire(hero, 2, {undying});
    EXPECT_THAT(kills(), IsEmpty());
    field.Fire(hero, 1, {plainFoe});
    EXPECT_THAT(kills(), ElementsAre(std::pair(plain, 1)));
    field.Wait(4.2f);
    EXPECT_TRUE(undying->isDie());
    companion->ChangeState(ActorFSM_Die::Instance());
    EXPECT_THAT(kills(), ElementsAre(std::pair(plain, 1), std::pair(plain, 2), std::pair(0, 0)));
}

TEST(LifeTest, OnlyLivingFriendsAnswerADeath) {
    Dummies field(R"(
        91 | SkillType = PassiveProc | PassiveProcType = DeathFriend | TargetType = Self | AffectSkillID1 = 1
        92 | SkillType = PassiveProc | PassiveProcType = DeathTotem | TargetType = Self | AffectSkillID1 = 2)",
                  "1 | Buff | None\n2 | Buff | None");
    const Ref<Actor> victim = field.Foe(scripted), mate = field.Foe(scripted, {3, 0, 3}),
                     spent = field.Foe(scripted, {3, 0, 6}), enemy = field.Friend(scripted);
    spent->actorStatus().SetZeroHP();
    field.SetHP(victim, 0);
    EXPECT_THAT(field.AffectsOf(mate), ElementsAre(1));
    for (const Ref<Actor>& other : {victim, spent, enemy}) EXPECT_THAT(field.AffectsOf(other), IsEmpty());
}

TEST(LifeTest, HealthStaysAsItIsInAPauseAndWhileAUnitGetsUp) {
    Dummies field("");
    const Ref<Actor> unit = field.Friend();
    ActorStatus& status = unit->actorStatus();
    field.stage->PauseBattle(false);
    status.AddDamage(HitType::Normal, 400, InfluenceType::None, nullptr);
    EXPECT_EQ(field.HP(unit), 1000);
    field.stage->ResumeBattle();

    status.reviveHpRegenPercent = 0.25f;
    unit->ChangeState(ActorFSM_Revive::Instance());
    status.AddDamage(HitType::Heal, 900, InfluenceType::None, nullptr);
    field.Wait(2.9f);
    EXPECT_EQ(field.HP(unit), 0);
    field.Wait(0.2f);
    EXPECT_EQ(field.HP(unit), 250);
    status.AddDamage(HitType::Heal, INT32_MAX, InfluenceType::None, nullptr);
    EXPECT_EQ(field.HP(unit), 1000);
}

}  // namespace
