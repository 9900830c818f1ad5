#include "Rigging.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/states/ActorFSM_End.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/ActorFSM_Mes.h"
#include "battle/states/ActorFSM_Move.h"
#include "battle/states/ActorFSM_Rush.h"
#include "battle/states/ActorFSM_Skill.h"
#include "battle/states/ActorFSM_Spawn.h"
#include "battle/states/ActorFSM_Struck.h"
#include "battle/states/Helper_FSMSkill.h"
#include "data/sync/ActorAnimSync.h"
#include "data/tables/SkillTables.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/walk/WalkAgent.h"
#include "engine/world/SceneObject.h"
#include "engine/world/Transform.h"

namespace {

using enum GDE_ConditionType;

template <class State> bool IsIn(const Ref<Actor>& unit) { return unit->CurrentState() == State::Instance(); }

struct StatesTest : RiggedField {
    template <class State> bool Reaches(const Ref<Actor>& unit, float seconds = 10) {
        return RunUntil([&] { return IsIn<State>(unit); }, seconds);
    }
    // The next state in which it spends a step.
    Actor::State* NextState(const Ref<Actor>& unit) {
        Actor::State* const current = unit->CurrentState();
        RunUntil([&] { return unit->CurrentState() != current; }, 10);
        return unit->CurrentState();
    }
    // He wants to use that skill, and can.
    Ref<Actor> AddMarkWith(int32_t skill) {
        const Ref<Actor> mark = AddHero(1, {0, 0, 0});
        mark->actorSkill()._isAuto = false;
        mark->actorSkill().SetSkillEnergy(100);
        if (skill != 0) mark->actorSkill().SetReserveSkill(Teach(mark, skill));
        return mark;
    }
    static std::vector<int32_t> ShotsOfAttacks(const Ref<Actor>& unit) {
        std::vector<int32_t> shots;
        for (const Shared<SkillInfo>& skill :
             unit->actorSkill().HasSkill().GetSkillList(GDE_SkillType::Attack))
            shots.push_back(skill->_equipSkillData->GetMultiFireCount());
        return shots;
    }
    Ref<Actor> AddSleeper(int32_t id, float x, bool hasPresentation = false) {
        const BattleActorData data{.actorID = id,
                                   .actorLevel = 30,
                                   .spawnPos = {x, 0, 0},
                                   ._useIdleReady = true,
                                   ._WakeReadyRadius = 5,
                                   ._playWakeupCine = hasPresentation};
        return BattleStage::CreateActorInField(stage, ActorType::Enemy, data, stage->startActorState(),
                                               id > 6000 ? ActorFlag::Boss : ActorFlag::None);
    }
};

TEST_F(StatesTest, ASkillStrikesAsOftenAsTheClipOfItsUser) {
    const Ref<Actor> mark = AddHero(1, {}), guard = AddDummy({3, 0, 0});
    for (const Shared<SkillInfo>& skill : mark->actorSkill().HasSkill().GetSkillList(GDE_SkillType::Attack))
        Teach(guard, skill->Script);
    EXPECT_EQ(ShotsOfAttacks(mark), (std::vector{1, 1, 2}));
    EXPECT_EQ(ShotsOfAttacks(guard), (std::vector{1, 1, 1}));
}

TEST_F(StatesTest, HeroesShareThePlacesAroundATarget) {
    const Ref<Actor> target = AddDummy({0, 0, 0});
    const ActorRefs heroes{AddHero(1, {-5, 0, 0}), AddHero(2, {-6, 0, 2}), AddHero(3, {-6, 0, 4}),
                           AddDummy({-7, 0, -1}, ActorType::Player)};
    for (const Ref<Actor>& hero : heroes) hero->SetActionTarget(target);
    const float angles[] = {0, 45, 90, -45};
    for (size_t i = 0; i < heroes.size(); ++i) {
        ActorFSM_Move::MoveToActionTargetOrGoal(*heroes[i], true);
        const Vector3 goal = heroes[i]->actorMove().moveGoal();
        EXPECT_NEAR(std::atan2(goal.z, -goal.x) * 180 / 3.14159f, angles[i], 0.1f);
        EXPECT_NEAR(std::hypot(goal.x, goal.z), target->GetRadius() + heroes[i]->GetRadius() + 0.1f, 0.01f);
    }
}

TEST_F(StatesTest, AMonsterWaitsInPlaceBetweenItsAttacks) {
    AddDummy({0, 0, 0}, ActorType::Player);
    const Ref<Actor> raider = AddMonster(5010, {8, 0, 0});
    raider->actorSkill().UnRegisterSkill(5012);
    EXPECT_EQ(NextState(raider), ActorFSM_Move::Instance());
    ASSERT_TRUE(Reaches<ActorFSM_AutoSkill>(raider));
    const float first = stage->GetPlayTime();
    EXPECT_EQ(NextState(raider), ActorFSM_Idle::Instance());
    EXPECT_EQ(NextState(raider), ActorFSM_AutoSkill::Instance());
    EXPECT_NEAR(stage->GetPlayTime() - first, raider->actorScript()->AttackSpeed, 0.05f);
}

TEST_F(StatesTest, AReservedSkillCutsAnAttackShortButNotBeforeItsHit) {
    const Ref<Actor> mark = AddMarkWith(0);
    const Ref<Actor> target = AddDummy({2, 0, 0});
    SkillRow(1001).SkillHitType = GDE_SkillHitType::MustHit;
    ASSERT_TRUE(Reaches<ActorFSM_AutoSkill>(mark));
    mark->actorSkill().SetReserveSkill(Teach(mark, 1013));
    NextState(mark);
    EXPECT_LT(target->actorStatus().GetCurHPRatio(), 1);
    EXPECT_LT(stage->GetPlayTime(), 0.6f) << "the whole clip takes 0.9 s";
    ASSERT_TRUE(Reaches<ActorFSM_AutoSkill>(mark));
    EXPECT_EQ(mark->actorSkill().CurUsingSkill()->Script->ID, 1013);
}

TEST_F(StatesTest, TheLaterHitsOfASkillFindANewTargetInTheSameDirection) {
    GDS_Skill& twoHits = SkillRow(1011);
    twoHits.MaxMultiTarget = 1;
    twoHits.ChangeTargetRadius = 30;
    twoHits.SkillHitType = GDE_SkillHitType::MustHit;
    const Ref<Actor> mark = AddMarkWith(1011);
    const Ref<Actor> first = AddDummy({1.5f, 0, 0}), aside = AddDummy({0, 0, 2}),
                     behind = AddDummy({3, 0, 0.5f});
    first->actorStatus().SetCurHP(1, true, nullptr);
    ASSERT_TRUE(Reaches<ActorFSM_AutoSkill>(mark));
    NextState(mark);
    EXPECT_TRUE(first->isDie());
    EXPECT_EQ(aside->actorStatus().GetCurHPRatio(), 1);
    EXPECT_LT(behind->actorStatus().GetCurHPRatio(), 1);
}

TEST_F(StatesTest, EachHitOfARepeatableSkillDrawsOneTargetInReach) {
    const Ref<Actor> mark = AddMarkWith(0);
    const ActorRefs targets{AddDummy({2, 0, 0}), AddDummy({12, 0, 0}), AddDummy({0, 0, 2})};
    const Shared<ActorSkillData> skill = NewSkill({.SkillRange = 3});
    std::set<Ref<Actor>> drawn;
    for (int32_t i = 0; i < 30; ++i) {
        const ActorRefs hit = Helper_FSMSkill::GetNewOneRepeatableTarget(*mark, targets, skill).value();
        ASSERT_EQ(hit.size(), 1u);
        drawn.insert(hit.front());
    }
    EXPECT_THAT(drawn, testing::UnorderedElementsAre(targets[0], targets[2]));
    EXPECT_FALSE(Helper_FSMSkill::GetNewOneRepeatableTarget(*mark, {targets[1]}, skill));
}

TEST_F(StatesTest, ARushArrivesWithItsFirstHit) {
    for (const float timeOfHit : {0.5f, 0.0f}) {
        NewFight(1);
        const Ref<Actor> mark = AddMarkWith(1012);
        const Ref<Actor> target = AddDummy({12, 0, 0});
        const Shared<SkillInfo> skill = Teach(mark, 1012);
        const auto sync = mark->actorModel().modelController()->GetSync(skill->AnimState, skill->GetSyncID());
        Edit(sync)._eventInfoDic[ANIMEVENT_TYPE::HIT].front().info.timeHit = timeOfHit;

        ASSERT_TRUE(Reaches<ActorFSM_Rush>(mark));
        const float start = stage->GetPlayTime();
        EXPECT_TRUE(std::isfinite(ActorRush::getRushSpeed(*mark)));
        ASSERT_TRUE(RunUntil([&] { return mark->GetDistance(target) < 1.05f; }));
        EXPECT_NEAR(stage->GetPlayTime() - start, timeOfHit, 0.09f);
        ASSERT_TRUE(Reaches<ActorFSM_Idle>(mark, 3));
        EXPECT_EQ(mark->GetNavAgent()->speed, mark->actorMove().GetMoveSpeed());
    }
}

TEST_F(StatesTest, ATappedRushIsUsedOnceAndAtOnceWhereverTheTargetStands) {
    for (const float distance : {1.0f, 3.0f, 4.5f, 12.0f}) {
        for (const bool isRooted : {false, true}) {
            if (isRooted && distance > 5) continue;  // he cannot reach it
            SCOPED_TRACE(testing::Message() << distance << (isRooted ? " rooted" : ""));
            NewFight(1);
            SkillRow(1012).SkillHitType = GDE_SkillHitType::MustHit;
            const Ref<Actor> mark = AddMarkWith(0);
            const Ref<Actor> target = AddDummy({distance, 0, 0});
            if (isRooted) Afflict(mark, 203);
            RunSteps(5);  // he may be attacking already
            const Vector3 place = mark->position();
            const Shared<SkillInfo> rush = Teach(mark, 1012);
            mark->actorSkill().SetReserveSkill(rush);
            ASSERT_TRUE(Reaches<ActorFSM_Rush>(mark, 5));
            EXPECT_EQ(mark->actorSkill().GetReserveSkill(), nullptr);
            NextState(mark);
            EXPECT_TRUE(target->actorAffect().GetAffect(201)) << "it is stunned";
            EXPECT_TRUE(!isRooted || mark->position() == place);
            rush->ReleaseCool();
            mark->actorSkill().SetSkillEnergy(100);
            EXPECT_FALSE(Reaches<ActorFSM_Rush>(mark, 3));
        }
    }
}

TEST_F(StatesTest, AReservedSkillWithoutTargetDoesNotHoldUpTheAttacks) {
    const Ref<Actor> mark = AddMarkWith(0);
    AddDummy({1.5f, 0, 0});
    SkillRow(1011).TargetType = GDE_TargetType::OtherFriend;
    mark->actorSkill().SetReserveSkill(Teach(mark, 1011));
    ASSERT_TRUE(RunUntil([&] { return mark->actorSkill().GetNextAttackSkillIndex() == 2; }, 5));
}

TEST_F(StatesTest, ALeapBackNeverGoesForward) {
    const Ref<Actor> scarlet = AddHero(3, {0, 0, 0});
    scarlet->actorSkill()._isAuto = false;
    const Ref<Actor> target = AddDummy({0, 0, 0});
    for (const float distance : {0.5f, 3.5f, 6.0f, 8.0f}) {
        target->actorMove().SetActorWorldPos(scarlet->position() + Vector3(distance + 1, 0, 0), true);
        const float before = scarlet->GetDistance(target);
        scarlet->actorSkill().SetSkillEnergy(100);
        const Shared<SkillInfo> leap = Teach(scarlet, 3041);
        leap->ReleaseCool();
        scarlet->actorSkill().SetReserveSkill(leap);
        ASSERT_TRUE(RunUntil([&] { return scarlet->actorSkill().CurUsingSkill() == leap; }, 10));
        ASSERT_TRUE(RunUntil([&] { return scarlet->actorSkill().CurUsingSkill() != leap; }, 10));
        EXPECT_GE(scarlet->GetDistance(target), std::min(before, 6.0f)) << distance;
    }
}

TEST_F(StatesTest, ASlowReachesWhoIsOnHisWayAndEndsInTime) {
    GDS_SkillAffect& slow = Edit(GameDB::Instance()->FindSkillAffect(306));
    slow.AbilityType1 = GDE_AbilityType::RatioMoveSpeedReduction;
    slow.Ability1 = 50;
    slow.Duration = 1;
    const Ref<Actor> mark = AddMarkWith(0);
    AddDummy({14, 0, 0});
    ASSERT_TRUE(Reaches<ActorFSM_Move>(mark));
    RunSteps(10);
    const float usual = mark->GetNavAgent()->speed;
    Afflict(mark, 306);
    EXPECT_NEAR(mark->GetNavAgent()->speed, usual / 2, 0.01f);
    RunSteps(27);
    EXPECT_NEAR(mark->GetNavAgent()->speed, usual, 0.01f);
}

TEST_F(StatesTest, APushGoesOnWhateverElseHitsItsVictim) {
    for (const int32_t affect : {103, 201}) {  // poison, stun
        NewFight(1);
        const Ref<Actor> monster = AddMonster(5010, {-8, 0, 0});
        AddDummy({8, 0, 0}, ActorType::Player);
        ASSERT_TRUE(RunUntil([&] { return monster->position().x > -7; }));
        monster->actorMove().KnockBack({0, 0, 2}, false, 0.4f);
        RunSteps(2);
        Afflict(monster, affect);
        RunSteps(10);
        EXPECT_NEAR(monster->position().z, 2, 0.1f) << affect;
    }
}

TEST_F(StatesTest, ARushOfNoLengthFollowsATargetThatStepsAway) {
    const Ref<Actor> mark = AddMarkWith(0);
    const Ref<Actor> target = AddDummy({12, 0, 0});
    ASSERT_TRUE(mark->actorSkill().SelectSkill(1012, false, false));
    target->actorMove().SetActorWorldPos({1, 0, 0}, true);
    mark->ChangeState(ActorFSM_Rush::Instance());
    target->actorMove().SetActorWorldPos({5, 0, 0}, true);
    EXPECT_TRUE(Reaches<ActorFSM_Idle>(mark, 3));
    EXPECT_LT(mark->GetDistance(target), 1.2f);
}

TEST_F(StatesTest, WhatThePlayerTapsComesBeforeTheRushThatHeIsWalkingUpFor) {
    const Ref<Actor> mark = AddMarkWith(0);
    const Ref<Actor> target = AddDummy({14, 0, 0});
    ActorSkill& skills = mark->actorSkill();
    Teach(mark, 1011)->SetCool(30);
    skills._isAuto = true;
    skills.SetSkillEnergy(100);
    ASSERT_TRUE(Reaches<ActorFSM_Move>(mark));
    ASSERT_EQ(skills.AbleAutoSkill()->Script->ID, 1012);
    RunSteps(2);
    target->actorMove().SetActorWorldPos({3, 0, 0}, true);
    skills.SetReserveSkill(Teach(mark, 1013));
    ASSERT_TRUE(RunUntil([&] { return skills.CurUsingSkill() != nullptr; }));
    EXPECT_EQ(skills.CurUsingSkill()->Script->ID, 1013);
}

TEST_F(StatesTest, WhoHasArrivedWithHisRushIsPushedLikeAnybody) {
    const Ref<Actor> mark = AddMarkWith(0);
    AddDummy({12, 0, 0});
    ASSERT_TRUE(mark->actorSkill().SelectSkill(1012, false, false));
    mark->ChangeState(ActorFSM_Rush::Instance());
    ASSERT_TRUE(RunUntil([&] { return !mark->actorMove().isMoving(); }, 2));
    ASSERT_TRUE(IsIn<ActorFSM_Rush>(mark));
    mark->actorMove().KnockBack({0, 0, 2}, false, 0.2f);
    RunSteps(6);
    EXPECT_NEAR(mark->position().z, 2, 0.1f);
}

TEST_F(StatesTest, ALoopingRushRunsAtTheSpeedOfItsSkill) {
    SkillRow(1012).SkillResultType = GDE_SkillResultType::RushLoop;
    SkillRow(1012).SkillParam1 = 10;
    SkillRow(1012).SkillRange = 6;
    const Ref<Actor> mark = AddMarkWith(1012);
    const Ref<Actor> target = AddDummy({6, 0, 0});
    const Shared<SkillInfo> proc = Teach(mark, ProcRow(1, GDE_PassiveProcType::LoopStart));
    const float length = mark->GetDistance(target) - 1;
    ASSERT_TRUE(Reaches<ActorFSM_RushLoop>(mark));
    const float start = stage->GetPlayTime();
    EXPECT_EQ(mark->actorSkill().usingPassiveSkill, proc);
    EXPECT_EQ(NextState(mark), ActorFSM_Idle::Instance());
    EXPECT_NEAR(stage->GetPlayTime() - start, length / 10, 0.1f);
}

TEST_F(StatesTest, AStampedeHurtsNobodyBeforeItArrives) {
    const Ref<Actor> reaver = AddMonster(5140, {0, 0, 0});
    const Ref<Actor> near = AddDummy({3, 0, 3}, ActorType::Player),
                     far = AddDummy({9, 0, 0}, ActorType::Player);
    const auto health = [&] { return near->actorStatus().GetCurHP() + far->actorStatus().GetCurHP(); };
    ASSERT_TRUE(Reaches<ActorFSM_RushLoop>(reaver));
    const int32_t before = health();
    EXPECT_EQ(NextState(reaver), ActorFSM_Idle::Instance());
    EXPECT_LT(reaver->GetDistance(far), 1.2f);
    EXPECT_EQ(health(), before);
}

TEST_F(StatesTest, WhoIsStruckInHisStampedeIsOnlyMovedByAPush) {
    for (const float push : {0.0f, 2.0f}) {
        NewFight(1);
        const Ref<Actor> reaver = AddMonster(5140, {0, 0, 0});
        AddDummy({14, 0, 0}, ActorType::Player);
        ASSERT_TRUE(Reaches<ActorFSM_RushLoop>(reaver));
        ASSERT_TRUE(RunUntil([&] { return reaver->actorMove().isMoving(); }));
        const float place = reaver->position().x;
        if (push > 0) reaver->actorMove().KnockBack({-push, 0, 0}, false, 0.2f);
        reaver->ChangeState(ActorFSM_Struck::Instance());
        RunSteps(8);
        EXPECT_NEAR(reaver->position().x, place - push, 0.5f);
    }
}

TEST_F(StatesTest, ARushWithoutTargetOrSkillEndsInIdle) {
    const Ref<Actor> mark = AddMarkWith(0);
    for (Actor::State* rush :
         std::vector<Actor::State*>{ActorFSM_Rush::Instance(), ActorFSM_RushLoop::Instance()}) {
        mark->actorSkill().HasSkill().SetAbleSkill(Teach(mark, 1012));
        mark->ChangeState(rush);
        EXPECT_TRUE(IsIn<ActorFSM_Idle>(mark));
        EXPECT_EQ(mark->actorSkill().GetCurSkillEnergy(), 100);
    }
    AddDummy({12, 0, 0});
    ASSERT_TRUE(mark->actorSkill().SelectSkill(1012, false, false));
    SkillRow(1012).ReqAffectID = 308;
    SkillRow(1012).MinAffectStack = 1;
    mark->ChangeState(ActorFSM_RushLoop::Instance());
    EXPECT_TRUE(IsIn<ActorFSM_Idle>(mark));
}

TEST_F(StatesTest, AStunInAnswerToASkillIsNotOverrunByThatSkill) {
    for (const int32_t skill : {1011, 1012}) {
        for (const auto moment : {GDE_PassiveProcType::UseAttack, GDE_PassiveProcType::Attack}) {
            NewFight(1);
            SkillRow(skill).SkillHitType = GDE_SkillHitType::MustHit;
            const Ref<Actor> mark = AddMarkWith(skill);
            AddDummy({9, 0, 0});
            Teach(mark, ProcRow(1, moment, 201));
            ASSERT_TRUE(Reaches<ActorFSM_Mes_Stun>(mark)) << skill << EnumName(moment);
            RunSteps(10);
            EXPECT_TRUE(IsIn<ActorFSM_Mes_Stun>(mark));
            EXPECT_EQ(mark->actorAnimation().GetCurAnimState(), ANIM_STATE::STUN);
        }
    }
}

TEST_F(StatesTest, APackSleepsUntilOneOfItWakesButItsBossSleepsOn) {
    const Ref<Actor> intruder = AddDummy({-10, 0, 0}, ActorType::Player);
    const Ref<Actor> near = AddSleeper(5010, 0), far = AddSleeper(5020, 10), boss = AddSleeper(6010, 15);
    RunSteps(9);
    EXPECT_TRUE(IsIn<ActorFSM_Spawn_Ready>(near));
    RunSteps(1);
    EXPECT_TRUE(IsIn<ActorFSM_Battle_Idle_Ready>(near));
    RunSteps(50);
    EXPECT_TRUE(IsIn<ActorFSM_Battle_Idle_Ready>(near));

    intruder->actorMove().SetActorWorldPos({-4.9f, 0, 0}, true);
    RunSteps(1);
    EXPECT_TRUE(IsIn<ActorFSM_Idle>(near));
    EXPECT_FALSE(IsIn<ActorFSM_Battle_Idle_Ready>(far));
    EXPECT_TRUE(IsIn<ActorFSM_Battle_Idle_Ready>(boss));
}

TEST_F(StatesTest, EveryBossHoldsTheBattleForItsOwnWaking) {
    AddDummy({0, 0, 0}, ActorType::Player);
    const Ref<Actor> first = AddSleeper(6010, 4, true);
    ASSERT_TRUE(Reaches<ActorFSM_Battle_Ready>(first));
    EXPECT_FALSE(stage->IsPlaying());
    EXPECT_EQ(NextState(first), ActorFSM_Idle::Instance());
    EXPECT_TRUE(stage->IsPlaying());
    stage->RemoveActor(first);

    // This one is woken in a pause, and must wait for its end.
    const Ref<Actor> second = AddSleeper(6020, 15, true);
    ASSERT_TRUE(Reaches<ActorFSM_Battle_Idle_Ready>(second));
    stage->PauseBattle(false);
    second->ChangeState(ActorFSM_Battle_Ready::Instance());
    RunSteps(5);
    stage->ResumeBattle();
    RunSteps(1);
    EXPECT_EQ(second->actorAnimation().GetCurAnimState(), ANIM_STATE::READY);
    EXPECT_EQ(NextState(second), ActorFSM_Idle::Instance());

    const Ref<Actor> withoutClip = AddSleeper(6010, -4);
    ASSERT_TRUE(Reaches<ActorFSM_Battle_Idle_Ready>(withoutClip));
    EXPECT_EQ(NextState(withoutClip), ActorFSM_Idle::Instance());
    EXPECT_TRUE(stage->IsPlaying());
}

TEST_F(StatesTest, WhoIsStunnedInHisSleepWakesFullyAndABossEntersAfterwards) {
    AddDummy({-20, 0, 0}, ActorType::Player);
    ActorRow(6010).ImmuneStun = ActorRow(6010).ImmuneControl = GDE_SkillImmuneType{};
    const Ref<Actor> killed = AddSleeper(5010, -4), first = AddSleeper(5010, 0), mate = AddSleeper(5020, 10),
                     boss = AddSleeper(6010, 15, true);
    ASSERT_TRUE(Reaches<ActorFSM_Battle_Idle_Ready>(boss));
    killed->actorStatus().SetCurHP(0, true, nullptr);
    EXPECT_TRUE(IsIn<ActorFSM_Battle_Idle_Ready>(mate));

    Afflict(first, CC_Stun, 1);
    EXPECT_TRUE(IsIn<ActorFSM_Mes_Stun>(first));
    EXPECT_TRUE(first->hpBarUI->GetObject()->IsActiveSelf());
    EXPECT_TRUE(IsIn<ActorFSM_Idle>(mate));

    Afflict(boss, CC_Stun, 1);
    ASSERT_TRUE(IsIn<ActorFSM_Mes_Stun>(boss));
    EXPECT_EQ(NextState(boss), ActorFSM_Battle_Ready::Instance());
    stage->ResumeBattle();  // as a lesson would
    EXPECT_FALSE(stage->IsPlaying());
    EXPECT_EQ(NextState(boss), ActorFSM_Idle::Instance());
    EXPECT_TRUE(stage->IsPlaying() && stage->IsBossFighting());
}

TEST_F(StatesTest, ANewShapeEndsTheClipThatIsWaitedForAndTakesTheMarkAndColourAlong) {
    constexpr int32_t toad = 210, stone = 211;
    for (const GDE_ConditionType condition : {CC_KnockDown, CC_Break}) {
        const Ref<Actor> unit = AddDummy({0, 0, 0});
        stage->setSelectedTarget(unit, false, false);
        Afflict(unit, condition, 2);
        ASSERT_TRUE(condition == CC_Break ? Reaches<ActorFSM_Mes_BreakEnd>(unit)
                                          : Reaches<ActorFSM_Mes_KnockDownUp>(unit));
        Afflict(unit, toad);
        EXPECT_EQ(NextState(unit), ActorFSM_Mes_Polymorph::Instance());
        EXPECT_EQ(unit->actorModel().modelController()->GetTargetMark(), TargetMark::MainTarget);
        EXPECT_EQ(NextState(unit), ActorFSM_Idle::Instance());
        EXPECT_EQ(unit->actorModel().modelController()->GetTargetMark(), TargetMark::MainTarget);
        stage->RemoveActor(unit);
    }

    const Ref<Actor> statue = AddDummy({0, 0, 0});
    const auto color = [&] {
        return statue->actorModel().modelController()->GetModelMaterials().at(0)->GetColor("_Color");
    };
    const Color plain = color();
    Afflict(statue, stone);
    const Color grey = color();
    ASSERT_NE(grey, plain);
    Afflict(statue, toad);
    EXPECT_EQ(color(), grey);
}

TEST_F(StatesTest, CrowdControlShowsOneConditionAfterTheOtherByStrength) {
    const Ref<Actor> unit = AddDummy({0, 0, 0});
    Afflict(unit, CC_Airborne, 0.5f);
    float seconds = 8;
    for (const auto condition : {CC_Freezing, CC_Polymorph, CC_Sleep}) Afflict(unit, condition, seconds--);
    Afflict(unit, CC_Stun, 3);
    Afflict(unit, CC_KnockDown, 2);
    Afflict(unit, CC_Stone, 1);
    EXPECT_TRUE(IsIn<ActorFSM_Mes_Airborn>(unit)) << "the others wait for their turn";

    EXPECT_EQ(NextState(unit), ActorFSM_Mes_Stone::Instance());
    EXPECT_TRUE(unit->actorAnimation().IsPause());
    EXPECT_EQ(NextState(unit), ActorFSM_Mes_KnockDown::Instance());
    EXPECT_FALSE(unit->actorAnimation().IsPause());
    EXPECT_EQ(NextState(unit), ActorFSM_Mes_KnockDownUp::Instance());
    EXPECT_NEAR(stage->GetPlayTime(), 3, 0.1f) << "it stays down while it is stunned";
    EXPECT_EQ(NextState(unit), ActorFSM_Mes_Sleep::Instance());
    EXPECT_EQ(NextState(unit), ActorFSM_Mes_Polymorph::Instance());
    EXPECT_EQ(NextState(unit), ActorFSM_Freezing::Instance());
    EXPECT_EQ(NextState(unit), ActorFSM_Idle::Instance());
    EXPECT_FALSE(unit->actorAnimation().IsPause());
}

TEST_F(StatesTest, AUnitStruckInAPauseGoesBackToItsCrowdControl) {
    const Ref<Actor> unit = AddDummy({0, 0, 0}), caster = AddDummy({5, 0, 0});
    Afflict(unit, CC_Stun, 2);
    unit->PauseInc(caster);
    unit->ChangeState(ActorFSM_PauseStruck::Instance());
    EXPECT_EQ(NextState(unit), ActorFSM_PauseIdle::Instance()) << "it flinches during the pause";
    unit->PauseDec(caster);
    EXPECT_EQ(NextState(unit), ActorFSM_Mes_Stun::Instance());
}

TEST_F(StatesTest, TheLookOfABreakEndsOnEveryWayOut) {
    // A model refuses its angry look while it wears that of a break.
    const auto looksBroken = [](const Ref<Actor>& unit) {
        return !unit->actorModel().modelController()->ApplyAngryMats();
    };
    const auto broken = [&](float seconds) {
        const Ref<Actor> unit = AddDummy({0, 0, 0});
        Afflict(unit, CC_Break, seconds);
        EXPECT_TRUE(looksBroken(unit));
        return unit;
    };

    const Ref<Actor> whole = broken(2);
    EXPECT_EQ(NextState(whole), ActorFSM_Mes_BreakLoop::Instance());
    EXPECT_TRUE(looksBroken(whole));
    EXPECT_EQ(NextState(whole), ActorFSM_Mes_BreakEnd::Instance());
    EXPECT_TRUE(looksBroken(whole));
    EXPECT_EQ(NextState(whole), ActorFSM_Idle::Instance());
    EXPECT_FALSE(looksBroken(whole));

    const Ref<Actor> brief = broken(0.2f);
    EXPECT_EQ(NextState(brief), ActorFSM_Idle::Instance());
    EXPECT_FALSE(looksBroken(brief));

    const Ref<Actor> killed = broken(5);
    ASSERT_TRUE(Reaches<ActorFSM_Mes_BreakLoop>(killed));
    killed->actorStatus().SetCurHP(0, true, nullptr);
    EXPECT_FALSE(looksBroken(killed));
}

TEST_F(StatesTest, TheFallenBurnOrStayOrRiseAndTheLastMarksTheReward) {
    const Ref<Actor> burning = AddDummy({1, 0, 0}), staying = AddDummy({4, 0, 0});
    const Ref<Actor> rising = AddDummy({-4, 0, 0}, ActorType::Player);
    staying->_bPlayDeathAni = false;
    rising->actorStatus().reviveHpRegenPercent = 1;
    rising->ChangeState(ActorFSM_Revive::Instance());
    burning->ChangeState(ActorFSM_Die::Instance());
    EXPECT_EQ(stage->rewardObjectStartPos.x, 0);
    staying->ChangeState(ActorFSM_Die::Instance());
    EXPECT_EQ(stage->rewardObjectStartPos.x, 4);

    RunSteps(125);
    EXPECT_FALSE(burning);
    EXPECT_TRUE(IsIn<ActorFSM_Die>(staying));
    EXPECT_TRUE(IsIn<ActorFSM_Idle>(rising));
    EXPECT_EQ(rising->actorStatus().GetCurHPRatio(), 1);
}

TEST_F(StatesTest, AVictorPosesForTheCameraAndThenStandsStill) {
    const Ref<Actor> mark = AddMarkWith(0);
    const Ref<Camera> camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->GetObject()->tag = "MainCamera";
    camera->GetTransform().SetPosition({0, 6, -8});
    mark->ChangeState(ActorFSM_Victory::Instance());
    ASSERT_TRUE(RunUntil([&] { return mark->actorAnimation().GetCurAnimState() == ANIM_STATE::IDLE; }, 5));

    camera->GetTransform().SetPosition({8, 6, 0});
    RunSteps(25);
    EXPECT_TRUE(IsIn<ActorFSM_Victory>(mark));
    EXPECT_LT(Vector3::Angle(mark->actorTransform().GetForward(), Vector3::back), 2);
}

}  // namespace
