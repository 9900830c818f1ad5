/*
 * Follows projectiles from the shot to the hit and back to their pool. A test fires a skill along
 * a named flight design, changes the field while the shot is in the air, and reads the result from
 * the health of the units and from the manager's list of flying projectiles. Units begin with 1000
 * health and a hit of power 1 takes 100, so the expected numbers tell how many hits landed. Time
 * has to be run explicitly, since a projectile only moves and strikes while steps pass.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/Dummies.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorMove.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/projectiles/ProjectileMgr.h"
#include "battle/combat/projectiles/ProjectileObject.h"
#include "battle/flow/BattleHandle.h"
#include "core/managers/GameMgr.h"
#include "engine/world/Transform.h"

using ::testing::ElementsAre;
using ::testing::FloatNear;
using ::testing::IsEmpty;
using enum Dummies::Kind;

namespace {

struct ProjectileTest : ::testing::Test, Dummies {
    // Skill 1 is the plain shot, which a piercing design may carry through two units. Skill 2 also
    // hurts within 4 of the place where it lands. Skill 91 is the passive answer of a unit that
    // was struck, with half the power.
    ProjectileTest()
        : Dummies(R"(
            1  | SkillFireType = Projectile | SkillPower = 1 | ProjectileMaxPenetration = 2
            2  | SkillFireType = Projectile | SkillPower = 1 | SplashRange = 4
            91 | SkillFireType = Projectile | SkillPower = 0.5 | SkillType = PassiveProc | PassiveProcType = Struck | TargetPriorityType = PrevTarget)") {
    }

    static const std::vector<Ref<ProjectileObject>>& Flying() {
        return ProjectileMgr::Instance()->projectileList();
    }
    // False means that something was still flying at the limit, so tests expect true to show that
    // no projectile is left hanging.
    bool RunOut() {
        return RunUntil([] { return Flying().empty(); }, 5);
    }
};

}  // namespace

TEST_F(ProjectileTest, OnlyAStraightShotFindsATargetThatHasMoved) {
    const struct {
        const char* name;
        bool follows, isHigh;
    } flights[] = {{"arrow", true, false},
                   {"ice_ball", false, true},
                   {"fire_ball", false, true},
                   {"arrow_rain", false, true}};
    for (const auto& flight : flights) {
        for (const bool moves : {false, true}) {
            SCOPED_TRACE(flight.name);
            NewFight(1);
            const Ref<Actor> shooter = Friend(), target = Foe(plain, {8, 0, 0});
            Fire(shooter, 1, {target}, flight.name);
            ASSERT_EQ(Flying().size(), 1u);
            // The target steps 3 to the side after the shot has left, so a flight that aims at a
            // place and not at the unit misses it.
            if (moves) target->actorMove().SetActorWorldPos({8, 0, 3}, true);
            float height = 0;
            // The reference keeps the shot readable after the list has let go of it. Nobody may
            // lose health before it leaves the FLY state.
            for (const Ref<ProjectileObject> shot = Flying().front(); shot->curState == PROJECTILE_STATE::FLY;
                 RunSteps(1)) {
                ASSERT_EQ(HP(target), 1000);
                height = std::max(height, shot->GetTransform().GetPosition().y);
            }
            Wait(1);
            EXPECT_TRUE(RunOut());
            EXPECT_EQ(height > 3, flight.isHigh);
            // The condition groups as (not moved or follows), then 900, else 1000. An ice_ball at
            // a moved target therefore leaves 1000, and an arrow 900.
            EXPECT_EQ(HP(target), !moves || flight.follows ? 900 : 1000);
        }
    }
    const Ref<Actor> target = Foe(plain, {8, 0, 0});
    // The ball lands where the target stood, 3 away from him, which is within the splash range of
    // 4.
    Fire(Friend(), 2, {target}, "ice_ball");  // whose splash reaches him
    target->actorMove().SetActorWorldPos({8, 0, 3}, true);
    EXPECT_TRUE(RunOut());
    EXPECT_EQ(HP(target), 900);
    EXPECT_EQ(SelfPoolObjectMgr::Instance()->useCount(), 0);
}

TEST_F(ProjectileTest, DuringItsFireDelayItStaysAndKeepsAiming) {
    const Ref<Actor> shooter = Friend(), target = Foe(plain, {8, 0, 0});
    fireDelay = 1;
    Fire(shooter, 1, {target}, "ice_ball");
    Wait(0.5f);
    // The target moves after half of the delay. An ice_ball in flight would miss him, as the test
    // above shows, so the hit proves that the aim is taken only when the delay ends.
    target->actorMove().SetActorWorldPos({8, 0, 3}, true);
    Wait(0.4f);
    // At 0.9 of 1 second the ball must still be near its shooter at the origin.
    EXPECT_LT(Flying().front()->GetTransform().GetPosition().x, 2);
    EXPECT_TRUE(RunOut());
    EXPECT_EQ(HP(target), 900);
}

TEST_F(ProjectileTest, CopiesFollowEvenlyAndHurtNobody) {
    const Ref<Actor> shooter = Friend(), target = Foe();
    Fire(shooter, 1, {target}, "arrow_rain");
    std::vector<float> times;
    Ref<ProjectileObject> newest = Flying().back();
    for (int32_t frame = 1; frame <= 200; ++frame) {
        // Frames of a hundredth of a second are used because a battle step of 0.04 would be too
        // coarse for the tolerance of 0.015.
        Testing::RunFrame(0.01f);
        // A new projectile is noticed by a change at the end of the list. The empty list has to be
        // ruled out first, since back() must not be called on it.
        if (Flying().empty() || Flying().back() == newest) continue;
        newest = Flying().back();
        times.push_back(static_cast<float>(frame) * 0.01f);
    }
    EXPECT_THAT(times,
                ElementsAre(FloatNear(0.2f, 0.015f), FloatNear(0.4f, 0.015f), FloatNear(0.6f, 0.015f)));
    // Four projectiles flew, the first and its three copies, yet only one hit of 100 was dealt.
    EXPECT_EQ(HP(target), 900);
}

TEST_F(ProjectileTest, APiercingShotHitsUpToItsCountAlongItsLine) {
    for (const Vector3& way : {Vector3::right, Vector3::left, Vector3::forward}) {
        NewFight(1);
        // Builds a place from a distance along the shot and one across it. For left, at(12, 1.5)
        // is {-12, 0, -1.5}, so the same formation is turned into each direction.
        const auto at = [&](float ahead, float beside) {
            return way * ahead + Vector3(way.z, 0, way.x) * beside;
        };
        const Ref<Actor> shooter = Friend(), behind = Foe(plain, at(-2, 0)), target = Foe(plain, at(4, 0)),
                         beside = Foe(plain, at(8, 3)), second = Foe(plain, at(12, 1.5f)),
                         third = Foe(plain, at(14, 0));
        Fire(shooter, 1, {target}, "arrow_piercing");
        RunSteps(2);
        // The shot is under way by now and must finish its line without its shooter.
        stage->RemoveActor(shooter);
        EXPECT_TRUE(RunOut());
        // The one behind the shooter and the one 3 beside the line are missed. The target and the
        // unit 1.5 beside the line use up the two hits, so the last one is spared although it
        // stands right on the line.
        EXPECT_THAT((std::vector{HP(behind), HP(target), HP(beside), HP(second), HP(third)}),
                    ElementsAre(1000, 900, 1000, 900, 1000));
    }
}

TEST_F(ProjectileTest, APiercingShotFliesLevelAndForwardsHoweverNearOrTallItsTarget) {
    // The first entry is written out as a pair so that the type of the whole list can be deduced;
    // the braces after it could not give it.
    for (const auto& [kind, distance] : {std::pair(plain, 0.1f), {plain, -0.1f}, {giant, 1.5f}}) {
        SCOPED_TRACE(distance);
        NewFight(1);
        const Ref<Actor> shooter = Friend(), target = Foe(kind, {9, 0, 0}), behind = Foe(plain, {9, 0, 6});
        // Both foes are set down directly through their transforms, so the target ends up almost
        // on top of the shooter, or reaches over him in the case of the giant.
        target->GetTransform().SetPosition({distance, 0, 0});
        behind->GetTransform().SetPosition({distance > 0 ? -0.5f : 0.5f, 0, 6});
        shooter->RotationToActor(target);
        Fire(shooter, 1, {target}, "arrow_piercing");
        const Ref<ProjectileObject> shot = Flying().at(0);
        // The direction must be exactly sideways, without any part up or down, even at a distance
        // of 0.1 or towards a tall body.
        EXPECT_EQ(shot->GetDirection(), distance > 0 ? Vector3::right : Vector3::left);
        RunSteps(1);
        EXPECT_THAT((std::vector{HP(target), HP(behind)}), ElementsAre(900, 1000));
    }
}

TEST_F(ProjectileTest, ALeapingShotKeepsItsOwnRouteAndSkipsWhoIsGone) {
    const Ref<Actor> shooter = Friend();
    const Ref<Actor> a = Foe(), gone = Foe(plain, {6, 0, 2}), c = Foe(plain, {9, 0, 0}),
                     other = Foe(plain, {3, 0, -4});
    Fire(shooter, 1, {a, gone, c}, "arrow_ricochet");
    Fire(shooter, 1, {other}, "arrow_ricochet");
    EXPECT_EQ(Flying().size(), 2u);
    // The unit leaves after the route was made, so the shot has to pass over an entry that is no
    // longer there and go on to the next.
    stage->RemoveActor(gone);
    EXPECT_TRUE(RunOut());
    // At 100 a hit, the first target and the lone one are struck twice and the last of the route
    // once.
    EXPECT_THAT((std::vector{HP(a), HP(c), HP(other)}), ElementsAre(800, 900, 800));
}

TEST_F(ProjectileTest, AShotOutlivesBothUnitsAndNeverMeetsTheirSuccessors) {
    const Ref<Actor> shooter = Friend(), stays = Foe(plain, {8, 0, 2}), leaves = Foe(plain, {8, 0, -2});
    Fire(shooter, 1, {stays, leaves}, "arrow");
    stage->RemoveActor(shooter);
    stage->RemoveActor(leaves);
    // Removed units can be used again for new ones, so this foe may even be the same object as the
    // one that left. It also stands on the same spot, and the arrow meant for its predecessor must
    // still not hurt it.
    const Ref<Actor> successor = Foe(plain, {8, 0, -2});
    EXPECT_TRUE(RunOut());
    EXPECT_EQ(HP(stays), 900);
    EXPECT_EQ(HP(successor), 1000);
}

TEST_F(ProjectileTest, ItWaitsWithItsShooter) {
    const Ref<Actor> shooter = Friend(), target = Foe(plain, {8, 0, 0});
    Fire(shooter, 1, {target}, "arrow");
    shooter->PauseInc(target);
    // Far longer than the flight would take, so unchanged health shows that the arrow stands still
    // while its shooter is paused.
    Wait(12);
    EXPECT_EQ(HP(target), 1000);
    shooter->PauseDec(target);
    EXPECT_TRUE(RunOut());
    EXPECT_EQ(HP(target), 900);

    const Ref<Actor> other = Friend(plain, {0, 0, 3});  // gets the same arrow from the pool
    Fire(other, 1, {target}, "arrow");
    // The pause of the first shooter must not reach an arrow that now belongs to another.
    shooter->PauseInc(target);
    EXPECT_TRUE(RunOut());
}

TEST_F(ProjectileTest, ABigUnitIsHitOnItsSkin) {
    const Ref<Actor> shooter = Friend(), target = Foe(giant, {12, 0, 0});
    ASSERT_GE(target->GetRadius(), 2);
    Fire(shooter, 1, {target}, "arrow");
    const Ref<ProjectileObject> shot = Flying().front();
    ASSERT_TRUE(RunUntil([&] { return HP(target) < 1000; }, 2));
    // The giant's centre is at 12 and its radius at least 2, so a shot that ends at the skin has
    // not come as far as 11.
    EXPECT_LT(shot->_CurrentPos.x, 11);
}

TEST_F(ProjectileTest, ACurveToItsOwnStartHasArrived) {
    ProjectileData design;
    design.eFlyType = PROJECTILE_FLY_TYPE::BEZIER_CURVE;
    // Equal bones, and a shooter who aims at himself, make the start and the end of the curve the
    // same point, a length of zero.
    design.eShooterBoneType = design.eVictimBoneType;
    ProjectileIntegratedDataLoader::AddProjData("fire_ball", design);
    const Ref<Actor> shooter = Friend();
    Fire(shooter, 1, {shooter}, "fire_ball");
    RunSteps(1);
    EXPECT_EQ(Flying().front()->curState, PROJECTILE_STATE::REMOVE);
    // The comparison also fails for a position that is not a number, which a division by that
    // length would give.
    EXPECT_LT(Flying().front()->GetTransform().GetPosition().Length(), 3);
}

TEST_F(ProjectileTest, TheEndOfABattleTakesAllBackEvenFromWithinAHit) {
    const Ref<Actor> shooter = Friend(), near = Foe(), far = Foe(plain, {20, 0, 0});
    // Ends the battle from inside the damage call, while the manager is still busy with the hit.
    // All shots have to go, the one on its way to the far target included.
    near->eventHandle().eventChangedHP.Add(Bind(near, [](const Ref<Actor>&, int32_t, int32_t, bool) {
        BattleHandle::eventFinishBattle.Raise(BattleFinishType::None, true);
    }));
    Fire(shooter, 1, {near, far}, "arrow");
    ASSERT_TRUE(RunUntil([&] { return HP(near) < 1000; }, 1));
    EXPECT_THAT(Flying(), IsEmpty());

    Fire(shooter, 1, {far}, "arrow_rain");
    GameMgr::eventChangeSceneBegin.Raise();
    EXPECT_THAT(Flying(), IsEmpty());
    // The first copy would be due after 0.2 seconds.
    Wait(0.3f);
    EXPECT_THAT(Flying(), IsEmpty());  // no copy comes after
    EXPECT_EQ(HP(far), 1000);
}

TEST_F(ProjectileTest, APassiveSkillShootsToo) {
    const Ref<Actor> attacker = Friend(), archer = Foe(scripted, {8, 0, 0});
    Fire(attacker, 1, {archer}, "arrow");
    ASSERT_TRUE(RunUntil([&] { return HP(archer) < 1000; }, 1));
    // The answer is already in the air when the archer's loss of health is seen, but it has hurt
    // nobody yet. On arrival it takes 50, half of a normal hit.
    EXPECT_TRUE(ProjectileMgr::Instance()->IsHaveProjectile(archer));
    EXPECT_EQ(HP(attacker), 1000);
    EXPECT_TRUE(RunOut());
    EXPECT_EQ(HP(attacker), 950);
}

TEST_F(ProjectileTest, WhatCannotBeFiredHitsAtOnce) {
    const Ref<Actor> shooter = Friend(), target = Foe();
    // An unknown name, a name with a path in it and data cut down to 40 bytes all lead to the same
    // end: no projectile, and the damage is dealt at once. Three hits leave 700.
    for (const char* name : {"nothing", "../projectiles/arrow"}) Fire(shooter, 1, {target}, name);
    sample.projectiles["holy_ball.bytes"].resize(40);
    Fire(shooter, 1, {target}, "holy_ball");
    EXPECT_THAT(Flying(), IsEmpty());
    EXPECT_EQ(HP(target), 700);
    EXPECT_TRUE(log.Contains(" projectile_name:../projectiles/arrow"));
    log.lines.clear();
}

TEST_F(ProjectileTest, GuidesFlyFromTheLivingAndHurtNobody) {
    const Ref<Actor> living = Friend(), dead = Friend(plain, {0, 0, 3}), target = Foe();
    // Of the two who should send a guide, only the living one does, hence one projectile and not
    // two.
    SetHP(dead, 0);
    ProjectileMgr::Instance()->FireTargetGuideProj(target, {living, dead});
    EXPECT_EQ(Flying().size(), 1u);
    EXPECT_TRUE(RunOut());
    EXPECT_EQ(HP(target), 1000);
    EXPECT_EQ(Errors(), "--tavi : check remove code : called AttackInfoNormal Init\n");
    log.lines.clear();
}
