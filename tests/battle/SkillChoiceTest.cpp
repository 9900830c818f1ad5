/*
 * Checks which skill a unit picks, what using it costs, and when passive skills answer. Most tests
 * set up a unit's mode, energy, health or table rows and ask for its choice without running the
 * battle; others let the battle run and record the skills that were really fired. Both are needed,
 * because choosing has no cost, while firing spends energy, cooldowns and the rules of a monster.
 * Rows are shared by all units, so a change to one reaches every unit that uses it.
 */
#include "Rigging.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/states/skills/ActorAI.h"

namespace {

using Proc = GDE_PassiveProcType;

struct SkillChoiceTest : RiggedField {
    // Selects anew on every call and returns the id of the result, or 0 if nothing can be used.
    // Nothing is fired, so it can be asked repeatedly on one unit.
    static int32_t Choice(const Ref<Actor>& unit) {
        unit->actorSkill().SelectSkill();
        const Shared<SkillInfo> skill = unit->actorSkill().AbleAutoSkill();
        return skill ? skill->Script->ID : 0;
    }
    static void SetHealth(const Ref<Actor>& unit, int32_t percent) {
        // Multiplying before dividing keeps the whole-number result close: 41 percent of 250 gives
        // 102, while dividing first would give 82.
        unit->actorStatus().SetCurHP(unit->actorStatus().GetMaxHP() * percent / 100, true, nullptr);
    }
    // The handler and the test share one list, which grows while the battle runs. Only skills
    // fired after this call are in it.
    Shared<std::vector<int32_t>> RecordUses(const Ref<Actor>& unit) {
        const auto uses = MakeShared<std::vector<int32_t>>();
        unit->eventHandle().eventFireSkill.Add(
            Bind(uses, [uses](const Ref<Actor>&, const Shared<SkillInfo>& skill) {
                uses->push_back(skill->Script->ID);
            }));
        return uses;
    }
};

TEST_F(SkillChoiceTest, AHeroChoosesByModeReservationAndEnergy) {
    const Ref<Actor> mark = AddHero(1, {0, 0, 0});
    AddDummy({2, 0, 0});
    ActorSkill& skills = mark->actorSkill();
    const struct {
        bool isAuto;
        int32_t reserved;
        float energy;
        int32_t choice;
        const char* why;
    } cases[] = {{false, 0, 100, 1001, "by hand he only attacks"},
                 {false, 1013, 100, 1013, "what the player asked for"},
                 {false, 1013, 99, 1001, "too little energy"},
                 {true, 0, 100, 1011, "the first active skill that is ready"},
                 {true, 0, 19, 1001, "none can be paid"},
                 {true, 1013, 50, 1011, "a waiting ultimate skill does not hold him back"},
                 {true, 1031, 20, 1001, "a waiting active skill does"},
                 {true, 1012, 100, 1012, "a rush that was asked for, also at who stands near"}};
    // One hero goes through all the cases, so mode, reservation and energy are set each time, and
    // a case without a reservation has to clear the one before it. The ultimate 1013 can be paid
    // with 100 but not with 99; yet at 50 it does not keep him from 1011, whereas a waiting 1031
    // leaves him with his attack.
    for (const auto& c : cases) {
        skills._isAuto = c.isAuto;
        skills.SetReserveSkill(c.reserved ? Teach(mark, c.reserved) : nullptr);
        skills.SetSkillEnergy(c.energy);
        EXPECT_EQ(Choice(mark), c.choice) << c.why;
    }

    skills.SetReserveSkill(Teach(mark, 1013));
    const Shared<SkillInfo> automatic = Teach(mark, 5012);
    EXPECT_EQ(Choice(mark), 5012) << "an automatic skill comes before all";
    // With the automatic skill cooling, the choice falls back to the reservation, and once that is
    // cleared, to the first active skill.
    automatic->SetCool(1);
    EXPECT_EQ(Choice(mark), 1013);
    skills.SetReserveSkill(nullptr);
    EXPECT_EQ(Choice(mark), 1011);
    // The same rush was chosen at the same distance in the last case above, where it was reserved.
    EXPECT_FALSE(skills.SelectSkill(1012, false, false)) << "by himself he does not rush at who stands near";
    for (const auto condition : {GDE_ConditionType::CC_Silence, GDE_ConditionType::CC_Charm}) {
        Afflict(mark, condition, 1);
        EXPECT_EQ(Choice(mark), 1001) << EnumName(condition);
        // Without this the second condition would be judged while the first still holds. Energy is
        // still 100 here, so only the condition can keep him from his active skills.
        mark->actorAffect().RemoveAffectAll();
    }
}

TEST_F(SkillChoiceTest, NobodyBuffsBeforeTheFightOrHealsTheUnhurtByHimself) {
    const Ref<Actor> lion = AddHero(2, {0, 0, 0});
    const Ref<Actor> enemy = AddDummy({2, 0, 0});
    lion->actorSkill()._isAuto = true;
    EXPECT_EQ(Choice(lion), 2001);
    lion->actorSkill().SetReserveSkill(Teach(lion, 2012));
    EXPECT_EQ(Choice(lion), 2012) << "unless he is asked to";
    lion->actorSkill().SetReserveSkill(nullptr);
    // An enemy in the middle of a skill is what makes the fight count as begun; the buff 2012 is
    // then chosen without being asked for.
    enemy->curState = ActorStateType::Skill;
    EXPECT_EQ(Choice(lion), 2012);
    // Once he is hurt, the heal 2011 goes before the buff.
    SetHealth(lion, 90);
    EXPECT_EQ(Choice(lion), 2011);
    SetHealth(lion, 100);
    lion->actorSkill().SetReserveSkill(Teach(lion, 2011));
    EXPECT_EQ(Choice(lion), 2011) << "unless he is asked to";
}

TEST_F(SkillChoiceTest, ASkillCostsEnergyStacksAndTime) {
    GDS_Skill& row = SkillRow(1011);
    row.AddDamageType = GDE_AddDamageType::ConsumeEnergy;
    row.EnergyCost = 0;
    // The skill needs at least 3 stacks of affect 308 but uses up no more than 2. It has no price
    // of its own and takes all the energy there is.
    row.ReqAffectID = 308;
    row.ConsumeReqAffect = true;
    row.MinAffectStack = 3;
    row.MaxAffectStack = 2;
    const Ref<Actor> mark = AddHero(1, {0, 0, 0});
    mark->actorAbility().IncAbility(AbilityFromType::Affect_Self, GDE_AbilityType::RatioCooltimeReduction,
                                    25);
    ActorSkill& skills = mark->actorSkill();
    const Shared<SkillInfo> skill = Teach(mark, 1011);
    skills.SetSkillEnergy(37.8f);

    for (int32_t i = 0; i < 2; ++i) Afflict(mark, 308);
    // Two stacks are one too few. The refusal must not start the cooldown, or the valid attempt
    // below would be turned down as well.
    EXPECT_FALSE(skills.StartSkillFire(skill));
    EXPECT_FALSE(skill->isCool);
    for (int32_t i = 0; i < 3; ++i) Afflict(mark, 308);
    ASSERT_TRUE(skills.StartSkillFire(skill));
    // The energy used is counted in whole points, 37 of 37.8, yet nothing is left over. Of the
    // five stacks two are used, which leaves three.
    EXPECT_EQ(skill->_usedSkillEnergy, 37);
    EXPECT_EQ(skills.GetCurSkillEnergy(), 0);
    EXPECT_EQ(skill->_usedAffectStack, 2);
    EXPECT_EQ(mark->actorAffect().GetAffect(308)->stack(), 3);

    const float coolTime = skill->GetRemainedCoolTime();
    EXPECT_LE(coolTime, row.Cooltime * 0.75f);
    // A second has 25 steps. This stops just short of the end, for 6 seconds after 149 steps, and
    // the three steps below lead past it.
    RunSteps(static_cast<int32_t>(coolTime * 25) - 1);
    EXPECT_TRUE(skill->isCool);
    RunSteps(3);
    EXPECT_FALSE(skill->isCool);
    // When the cooldown is over, the remaining time reads as the full length again and not as
    // zero.
    EXPECT_EQ(skill->GetRemainedCoolTime(), coolTime);
}

TEST_F(SkillChoiceTest, TheComboRunsThroughThreeAttacksAndANewLifeBeginsItAnew) {
    Ref<Actor> mark = AddHero(1, {0, 0, 0});
    // By hand he uses nothing but his attacks, so the record shows the combo alone. Five uses are
    // enough to see it begin again after the third.
    mark->actorSkill()._isAuto = false;
    AddDummy({2, 0, 0});
    const auto uses = RecordUses(mark);
    ASSERT_TRUE(RunUntil([&] { return uses->size() == 5; }));
    EXPECT_THAT(*uses, testing::ElementsAre(1001, 1002, 1003, 1001, 1002));

    const Actor* body = mark.Get();
    stage->RemoveActor(mark);
    mark = AddHero(1, {0, 0, 0});
    // The new hero must have the very body of the old one; otherwise the check below would say
    // nothing about what a former life leaves behind.
    ASSERT_EQ(mark.Get(), body);
    EXPECT_TRUE(mark->actorSkill().IsAttackSkillIndexReset());
}

// The raider has the attack 5011 and, by rule 50102, the skill 5012.
TEST_F(SkillChoiceTest, AMonstersRuleHoldsByConditionLevelAndPhase) {
    using When = GDE_AIConditionType;
    using Do = GDE_AIActionType;
    // With a maximum of 100, the 50 energy set below reads the same as an amount and as a
    // percentage.
    ActorRow(5010).MaxResource = 100;
    const GDS_Actor_AI plain = RuleRow(50102);
    // Each case is one form of rule 50102 with the skill expected from it: 5012 if the rule holds,
    // else the attack 5011. Health of 40 percent is below 41 but not below 39, and 50 energy
    // satisfies 50 but not 51. With the skill cooling, RegisterSkill has to wait for it, while
    // UseSkill fires it all the same.
    const struct {
        When condition;
        int32_t param;
        Do action;
        int32_t level;
        bool onlyThisLevel;
        int32_t phase;
        bool isCooling;
        int32_t choice;
    } cases[] = {// It has 40 % of its health and 50 energy, at level 2 in phase 1.
                 {When::None, 0, Do::RegisterSkill, 1, false, 0, false, 5012},
                 {When::None, 0, Do::RegisterSkill, 1, false, 0, true, 5011},
                 {When::None, 0, Do::UseSkill, 1, false, 0, true, 5012},
                 {When::BelowHP, 41, Do::UseSkill, 1, false, 0, false, 5012},
                 {When::BelowHP, 39, Do::UseSkill, 1, false, 0, false, 5011},
                 {When::OnRageFull, 50, Do::UseSkill, 1, false, 0, false, 5012},
                 {When::OnRageFull, 51, Do::UseSkill, 1, false, 0, false, 5011},
                 {When::SpawnTime, 0, Do::UseSkill, 1, false, 0, false, 5012},
                 {When::SpawnTime, 1, Do::UseSkill, 1, false, 0, false, 5011},
                 {When::Chain, 0, Do::UseSkill, 1, false, 0, false, 5011},
                 {When::OnBreak, 0, Do::PauseSkill, 1, false, 0, false, 5011},
                 {When::None, 0, Do::UseSkill, 3, false, 0, false, 5011},
                 {When::None, 0, Do::UseSkill, 1, true, 0, false, 5011},
                 {When::None, 0, Do::UseSkill, 2, true, 0, false, 5012},
                 {When::None, 0, Do::UseSkill, 1, false, 1, false, 5012},
                 {When::None, 0, Do::UseSkill, 1, false, 2, false, 5011},
                 {When::None, 0, Do::AlarmMsg, 1, false, 0, false, 5011},
                 {When::None, 0, Do::UnregisterSkill, 1, false, 0, false, 5011}};
    AddDummy({0, 0, 0}, ActorType::Player);
    for (const auto& c : cases) {
        // The position of the case in the table is named in a failure; this works because c refers
        // to the element itself.
        SCOPED_TRACE(&c - cases);
        // Starts from the untouched row every time, so nothing of the case before remains. The
        // rule has to be complete before the raider is added, because he gets his skill from it.
        GDS_Actor_AI& rule = RuleRow(50102) = plain;
        rule.AIConditionType = c.condition;
        rule.AIConditionParam = c.param;
        rule.AIActionType = c.action;
        rule.ReqAILevel = c.level;
        rule.OnlyWorkThisLevel = c.onlyThisLevel;
        rule.Phase = c.phase;
        const Ref<Actor> raider =
            Add(ActorType::Enemy, {.actorID = 5010, .actorLevel = 30, .spawnPos = {2, 0, 0}, ._aiLevel = 2});
        SetHealth(raider, 40);
        raider->actorSkill().SetSkillEnergy(50);
        const SkillList& own = raider->actorSkill().GetSkillList(GDE_SkillType::Auto);
        if (c.isCooling) own.at(0)->SetCool(5);

        EXPECT_EQ(Choice(raider), c.choice);
        // The required level is a minimum, unless the rule is for this level only; then 1 does not
        // fit a raider of level 2.
        const bool fitsLevel = c.onlyThisLevel ? c.level == 2 : c.level <= 2;
        // Having the skill and choosing it are separate. Rules that fail by health, energy, time
        // or phase still give it to him; only a level that does not fit or UnregisterSkill leaves
        // the list empty.
        EXPECT_EQ(own.size(), fitsLevel && c.action != Do::UnregisterSkill ? 1u : 0u);
        stage->RemoveActor(raider);
    }
}

TEST_F(SkillChoiceTest, SpawnTimeCountsWholeSeconds) {
    const GDS_Actor_AI rule{.AIConditionType = GDE_AIConditionType::SpawnTime, .AIConditionParam = 30};
    // 323 steps of 0.04 seconds are 12.92 seconds.
    RunSteps(323);
    const Ref<Actor> raider = AddMonster(5010, {0, 0, 0});
    ASSERT_NEAR(raider->_spawnedBattleTime, 12.9f, 0.03f);
    ASSERT_TRUE(RunUntil([&] { return raider->actorSkill()._actorAI->CheckAICondition(rule); }));
    // Both times are cut to whole seconds before they are compared: 42 - 12 is 30, so the rule
    // holds at 42 and not only at 42.92.
    EXPECT_NEAR(stage->GetPlayTime(), 42, 0.001f);
}

TEST_F(SkillChoiceTest, RulesOfOnePriorityTakeTurnsAtRandom) {
    // With equal priority neither rule goes first. Were the draw even, thirty choices would all be
    // alike about once in 500 million runs.
    RuleRow(50101).Priority = RuleRow(50102).Priority;
    AddDummy({0, 0, 0}, ActorType::Player);
    const Ref<Actor> raider = AddMonster(5010, {2, 0, 0});
    std::set<int32_t> choices;
    for (int32_t i = 0; i < 30; ++i) choices.insert(Choice(raider));
    EXPECT_THAT(choices, testing::ElementsAre(5011, 5012));
}

TEST_F(SkillChoiceTest, ABossChangesPhaseAndSpendsARuleOnlyWhenItsSkillBegins) {
    AddDummy({0, 0, 0}, ActorType::Player);
    const Ref<Actor> boss = AddMonster(6010, {4, 0, 0}, 1, ActorFlag::Boss);
    EXPECT_EQ(Choice(boss), 6012);
    SetHealth(boss, 55);
    EXPECT_EQ(Choice(boss), 6013);
    SetHealth(boss, 25);
    EXPECT_EQ(Choice(boss), 6014);
    // Asking twice gives the same skill, so the choice alone does not spend the rule.
    EXPECT_EQ(Choice(boss), 6014);

    const auto uses = RecordUses(boss);
    ASSERT_TRUE(RunUntil([&] { return uses->size() == 5; }));
    // Each skill comes once, and the attack 6011 follows when the rules are spent. 6013 and 6012,
    // which were chosen above but never fired, are still to be had.
    EXPECT_THAT(*uses, testing::ElementsAre(6014, 6015, 6013, 6012, 6011));
}

TEST_F(SkillChoiceTest, AChainedSkillFollowsEvenWhileItCools) {
    AddDummy({0, 0, 0}, ActorType::Player);
    const Ref<Actor> dragon = AddMonster(6020, {4, 0, 0}, 1, ActorFlag::Boss);
    // The cooldown is far longer than the run, so 6022 can come second only because it is chained
    // to 6023.
    Teach(dragon, 6022)->SetCool(100);
    const auto uses = RecordUses(dragon);
    ASSERT_TRUE(RunUntil([&] { return uses->size() == 3; }));
    EXPECT_THAT(*uses, testing::ElementsAre(6023, 6022, 6021));
}

TEST_F(SkillChoiceTest, ASkillMayBeTakenAwayWhileItIsInUse) {
    const Ref<Actor> target = AddDummy({0, 0, 0}, ActorType::Player);
    const Ref<Actor> brute = AddMonster(5050, {2, 0, 0});
    // A certain hit keeps the damage check below from depending on luck.
    SkillRow(5052).SkillHitType = GDE_SkillHitType::MustHit;
    ASSERT_TRUE(RunUntil([&] { return brute->actorSkill().CurUsingSkill() != nullptr; }));
    // Taken away in the middle of its use, the skill still has to run to its end, hurt the target
    // and let the brute return to idle. Afterwards only the attack can be chosen.
    ASSERT_TRUE(brute->actorSkill().UnRegisterSkill(5052));
    ASSERT_TRUE(RunUntil([&] { return brute->curState == ActorStateType::Idle; }));
    EXPECT_LT(target->actorStatus().GetCurHPRatio(), 1);
    EXPECT_EQ(Choice(brute), 5051);
}

TEST_F(SkillChoiceTest, ABreakGivesBackOnlyThePassiveAbilitiesThatItTook) {
    RuleRow(50101) = {.ID = 50101,
                      .AIGroupID = 5010,
                      .AIConditionType = GDE_AIConditionType::OnBreak,
                      .AIActionType = GDE_AIActionType::PauseSkill,
                      .AIActionParam = 8012};
    RuleRow(50102) = RuleRow(50101);  // each of two such rules takes its own share
    // The copy above brought the id of the other rule along, so this row needs its own again.
    RuleRow(50102).ID = 50102;
    const Ref<Actor> raider = AddMonster(5010, {0, 0, 0});
    const auto defense = [&] { return raider->actorAbility().GetAbil(GDE_AbilityType::RatioAlldef); };
    raider->actorAbility().AddPassiveAbility(8012);
    raider->actorAbility().AddPassiveAbility(8012);
    // Two shares of 15 make the 30. Both rules take one when the break begins, which leaves 0.
    ASSERT_EQ(defense(), 30);

    Afflict(raider, GDE_ConditionType::CC_Break, 1);
    EXPECT_EQ(defense(), 0);
    // Three seconds, well past the break of one second.
    RunSteps(75);
    EXPECT_EQ(defense(), 30);

    // Now the unit is already stunned when the break comes. Still exactly what was taken has to
    // return: 30 again, neither less nor an extra share.
    Afflict(raider, GDE_ConditionType::CC_Stun, 2);
    Afflict(raider, GDE_ConditionType::CC_Break, 1);
    ASSERT_TRUE(raider->actorAffect().HasConditionByConditionType(GDE_ConditionType::CC_Break));
    RunSteps(75);
    EXPECT_EQ(defense(), 30);
}

TEST_F(SkillChoiceTest, PassiveSkillsFireOnTheirOwnTerms) {
    const Ref<Actor> unit = AddDummy({0, 0, 0});
    ActorSkill& skills = unit->actorSkill();
    int32_t lastID = 0;
    // Every call makes a row with an id of its own, so several skills of one type can be learnt
    // side by side. The change is applied before the skill is taught.
    const auto teach = [&](
                           Proc type, const std::function<void(GDS_Skill&)>& change = [](GDS_Skill&) {}) {
        GDS_Skill row = ProcRow(++lastID, type);
        change(row);
        return Teach(unit, row);
    };

    const SkillList struck{teach(Proc::Struck), teach(Proc::Struck)};
    // Either of the two flags alone is enough to hold the skill back.
    EXPECT_FALSE(skills.FirePassiveProcSkill(Proc::Struck, nullptr, true, false));
    EXPECT_FALSE(skills.FirePassiveProcSkill(Proc::Struck, nullptr, false, true));
    EXPECT_TRUE(skills.FirePassiveProcSkill(Proc::Struck));
    // For Struck every fitting skill fires, so the last one is left as the one in use.
    // StruckDamageBlock below stops at its first.
    EXPECT_EQ(skills.usingPassiveSkill, struck[1]);
    const SkillList blocks{teach(Proc::StruckDamageBlock), teach(Proc::StruckDamageBlock)};
    EXPECT_TRUE(skills.FirePassiveProcSkill(Proc::StruckDamageBlock));
    EXPECT_EQ(skills.usingPassiveSkill, blocks[0]);

    teach(Proc::Kill, [](GDS_Skill& row) { row.ProcRate = 0; });
    EXPECT_FALSE(skills.FirePassiveProcSkill(Proc::Kill));
    teach(Proc::SkillHit, [](GDS_Skill& row) { row.PassiveProcReqSkillID = 7; });
    EXPECT_FALSE(skills.FirePassiveProcSkill(Proc::SkillHit, nullptr, false, false, 8));
    EXPECT_TRUE(skills.FirePassiveProcSkill(Proc::SkillHit, nullptr, false, false, 7));
    teach(Proc::Attack, [](GDS_Skill& row) { row.Cooltime = 5; });
    teach(Proc::UseAttack, [](GDS_Skill& row) { row.AffectSkillID1 = 302; });
    // The second attempt fails for different reasons: the Attack skill is cooling, while the unit
    // already has the affect 302 of the other, which may not be overwritten.
    for (const Proc once : {Proc::Attack, Proc::UseAttack}) {
        EXPECT_TRUE(skills.FirePassiveProcSkill(once));
        EXPECT_FALSE(skills.FirePassiveProcSkill(once));
    }

    // Rounds up to the smallest whole damage that reaches a quarter. Of 1001 health that is 251,
    // since 250 is still under 25 percent.
    const int32_t quarter = (unit->actorStatus().GetMaxHP() + 3) / 4;
    teach(Proc::DmgBlockAbove, [](GDS_Skill& row) { row.SkillParam2 = 25; });
    EXPECT_FALSE(skills.FirePassiveProcSkill(Proc::DmgBlockAbove, nullptr, false, false, 0, quarter - 1));
    EXPECT_TRUE(skills.FirePassiveProcSkill(Proc::DmgBlockAbove, nullptr, false, false, 0, quarter));
    teach(Proc::UnderHP, [](GDS_Skill& row) { row.SkillParam2 = 30; });
    SetHealth(unit, 31);
    EXPECT_FALSE(skills.FirePassiveProcSkill(Proc::UnderHP));
    SetHealth(unit, 29);
    EXPECT_TRUE(skills.FirePassiveProcSkill(Proc::UnderHP));

    const Shared<SkillInfo> stay = teach(Proc::Stay, [](GDS_Skill& row) { row.SkillParam1 = 2; });
    ASSERT_TRUE(RunUntil([&] { return skills.usingPassiveSkill == stay; }));
    // No steps ran before this wait, so the play time is also the time the unit has stood still.
    // The tolerance is little more than one step.
    EXPECT_NEAR(stage->GetPlayTime(), 2, 0.05f);
}

TEST_F(SkillChoiceTest, TwoUnitsThatAnswerAWeaknessWithOneDoNotGoOnForEver) {
    const ActorRefs pair{AddDummy({0, 0, 0}), AddDummy({2, 0, 0}, ActorType::Player)};
    // Being given affect 307 counts as a bad condition itself, so each answer calls for another
    // from the other side.
    GDS_Skill revenge = ProcRow(1, Proc::BadCondition, 307);
    revenge.TargetType = GDE_TargetType::Enemy;
    revenge.TargetPriorityType = GDE_TargetPriorityType::Distance;
    revenge.SkillRange = 5;
    // Lets the skill fire again at a unit that already carries the affect, which the second round
    // depends on.
    revenge.OverWriteAffect = true;
    for (const Ref<Actor>& unit : pair) Teach(unit, revenge);

    for (int32_t round = 1; round <= 2; ++round) {
        EXPECT_TRUE(pair[0]->actorSkill().FirePassiveProcSkill(Proc::BadCondition));
        // One call makes the first unit answer, then the second, and ends there. Each round
        // therefore adds exactly one stack to both.
        for (const Ref<Actor>& unit : pair) EXPECT_EQ(unit->actorAffect().GetAffect(307)->stack(), round);
    }
}

}  // namespace
