#include <gtest/gtest.h>

#include "battle/actor/ActorMove.h"
#include "data/sync/AnimEvent.h"
#include "data/sync/ProjectileData.h"
#include "engine/space/BoxCollider.h"
#include "engine/space/Camera.h"
#include "engine/space/Lighting.h"
#include "engine/walk/WalkAgent.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/CenterCamera.h"
#include "presentation/cameras/Followers.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/cameras/SmoothFollowEvent.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "support/BattleField.h"

using enum ScreenEffectType;

namespace {

// Nobody moves by himself: the battle is paused.
struct BattleCameraTest : ::testing::Test, BattleField {
    BattleCameraTest() {
        const Ref<SceneObject> eye = SceneObject::Create("Eye", stage->GetObject());
        eye->tag = "MainCamera";
        camera = eye->AddComponent<Camera>();
        follow = eye->AddComponent<SmoothFollow>();
        follow->offsetPosition = Vector3::zero;
        follow->isRotationDamping = false;
        stage->SetMainPlayer(warrior, false, false, false);
        stage->PauseBattle(true);
        RunSteps(2);
    }
    void TearDown() override { EXPECT_EQ(Errors(), ""); }

    Vector3 Eye() const { return camera->GetTransform().GetPosition(); }
    void MoveTo(const Ref<Actor>& unit, const Vector3& place) {
        unit->actorMove().SetActorWorldPos(place, true);
        RunSteps(2);
    }
    static Ref<SmoothFollowEvent> Zone(const Vector3& at) {
        const Ref<SceneObject> zone = SceneObject::Create("Zone");
        zone->GetTransform().SetPosition(at);
        zone->AddComponent<BoxCollider>();
        return zone->AddComponent<SmoothFollowEvent>();
    }

    Ref<Actor> warrior = AddHero(1, {-8, 0, 0}), ranger = AddHero(3, {-12, 0, 4});
    Ref<Actor> raider = AddMonster(5010, {8, 0, -6}), boss = AddMonster(6010, {12, 0, 0}, 1, ActorFlag::Boss);
    Ref<ScreenEffectMgr> effects = ScreenEffectMgr::Instance();
    Ref<Camera> camera;
    Ref<SmoothFollow> follow;
};

TEST_F(BattleCameraTest, ItFollowsTheMainHeroOrTheBossAndLetsGoOfWhoIsGone) {
    follow->SetOffsetPos(false, {}, {1, -9, 0});
    RunSteps(1);
    EXPECT_NEAR(Eye().x, -8, 1e-3);
    stage->SetMainPlayer(ranger, false, false, false);
    RunSteps(1);
    EXPECT_NEAR(Eye().x, -11, 1e-3);
    EXPECT_NEAR(Eye().y, 2, 1e-3);

    follow->SetBossTargetCamMode(true);
    RunSteps(1);
    EXPECT_NEAR(Eye().x, 12, 1e-3);
    stage->RemoveActor(boss);
    AddMonster(5010, {0, 0, 9});  // on the object that was his
    RunSteps(2);
    EXPECT_NEAR(Eye().x, 12, 1e-3);
}

TEST_F(BattleCameraTest, AZoneIsAppliedOnceAndOnlyByAHero) {
    const Ref<SmoothFollowEvent> first = Zone({0, 0, 0}), second = Zone({0, 0, 6});
    first->offsetFOV = 5;
    first->_usePlayerMoveSpeed = true;
    first->_moveSpeedFactor = 2;
    MoveTo(raider, {0, 0, 0});
    EXPECT_FALSE(follow->_latestFollowEvent);
    MoveTo(raider, {8, 0, -6});

    const float speed = warrior->actorMove().GetMoveSpeed();
    MoveTo(warrior, {0, 0, 0});
    EXPECT_EQ(follow->offsetFOV, 5);
    EXPECT_FLOAT_EQ(warrior->GetNavAgent()->speed, 2 * speed);
    follow->offsetFOV = 1;
    MoveTo(warrior, {-8, 0, 0});
    MoveTo(warrior, {0, 0, 0});
    EXPECT_EQ(follow->offsetFOV, 1);

    MoveTo(ranger, {0, 0, 6});
    EXPECT_EQ(follow->_latestFollowEvent, second);
    first->_alwaysWork = true;
    RunSteps(1);
    EXPECT_EQ(follow->offsetFOV, 5);
}

TEST_F(BattleCameraTest, OnlyTheMainHeroAndBossesShakeTheScreenUnlessTheEventInsists) {
    const struct {
        Ref<Actor> owner;
        float power;
        bool insists, shakes;
    } cases[] = {{warrior, 1, false, true}, {boss, 1, false, true},    {nullptr, 1, false, true},
                 {ranger, 1, false, false}, {raider, 1, false, false}, {ranger, 1, true, true},
                 {warrior, 0, true, false}};
    for (const auto& one : cases) {
        AnimEvent event;
        ProjectileData arrow;
        event.info._scfx_shake_power = arrow.info._scfx_shake_power = one.power;
        event.info._bParam1 = arrow.info._bParam1 = one.insists;
        Helper_ScreenEffect::Apply_ShakeCamera(&event, one.owner);
        EXPECT_EQ(effects->IsProcessing(Shake), one.shakes) << &one - cases;
        effects->ForceStopEffect();
        Helper_ScreenEffect::Apply_ShakeCameraOnProjHit(&arrow, one.owner);
        EXPECT_EQ(effects->IsProcessing(Shake), one.shakes) << &one - cases;
        effects->ForceStopEffect();
    }
}

TEST_F(BattleCameraTest, OnlyItsOwnerEndsAnEffect) {
    AnimEvent start, end;
    start.info._screenEffectActive = true;
    start.info._scfx_time_keep = -1;
    const auto applyAll = [](const AnimEvent& event, const Ref<Actor>& unit) {
        Helper_ScreenEffect::Apply_ScreenDark(&event, unit, nullptr);
        Helper_ScreenEffect::Apply_ScreenFadeOutIn(&event, unit);
        Helper_ScreenEffect::Apply_GameSpeed(&event, unit);
    };
    const auto inForce = [&] {
        return !effects->IsUsableEffect(DarkChange) + !effects->IsUsableEffect(FadeOutIn) +
               !effects->IsUsableEffect(SpeedChange);
    };
    applyAll(start, ranger);
    EXPECT_EQ(inForce(), 0);
    applyAll(start, warrior);
    applyAll(start, boss);
    applyAll(end, boss);
    effects->UndoInfiniteScreenEffect(boss);
    EXPECT_EQ(inForce(), 3);
    EXPECT_EQ(effects->GetDarkenOwner(), warrior);
    applyAll(end, warrior);
    EXPECT_EQ(inForce(), 0);
    applyAll(start, boss);
    effects->UndoInfiniteScreenEffect(boss);
    EXPECT_EQ(inForce(), 0);
    RunSteps(10);
    EXPECT_EQ(Lighting::GetAmbientIntensity(), 1);
}

TEST_F(BattleCameraTest, TheObserverKeepsTheScreenDarkUntilTheLastHeroLetsGo) {
    ScreenEffectObserver& observer = ScreenEffectObserver::Instance();
    for (const Ref<Actor>& unit : {warrior, ranger, boss}) observer.IncDarkChange(unit, 0.5f, 0);
    for (const auto& [unit, intensity] : {std::pair{warrior, 0.5f}, {ranger, 1.0f}}) {
        observer.DecDarkChange(unit);
        RunSteps(10);
        EXPECT_EQ(Lighting::GetAmbientIntensity(), intensity);
    }
}

TEST_F(BattleCameraTest, TheBackgroundEffectTakesTheScenerysPlaceEveryFourthTime) {
    stage->mapObjectInstance = SceneObject::Create("Map");
    EXPECT_FALSE(Helper_ScreenEffect::Apply_BGEffect2("None", boss));
    ASSERT_TRUE(Helper_ScreenEffect::Apply_BGEffect2("None", warrior));
    RunSteps(10);
    effects->ApplyEffect_DarkChange(0.5f, 0, 0, 0, nullptr);
    EXPECT_EQ(Lighting::GetAmbientIntensity(), 0);
    EXPECT_FALSE(stage->mapObjectInstance->IsActive());
    Helper_ScreenEffect::Stop_BGEffect(warrior);
    RunSteps(10);
    EXPECT_EQ(Lighting::GetAmbientIntensity(), 1);
    EXPECT_TRUE(stage->mapObjectInstance->IsActive());
    for (const bool starts : {false, false, false, true})
        EXPECT_EQ(Helper_ScreenEffect::Apply_BGEffect2("None", warrior), starts);
}

TEST_F(BattleCameraTest, TheCentreCameraAndTheFollowerFindTheirUnits) {
    follow->SetEnabled(false);
    const Ref<CenterCamera> centre = camera->GetObject()->AddComponent<CenterCamera>();
    centre->_battleStage = stage;
    centre->_targetCam = camera;
    centre->SetEnable(true, true);
    const Ref<FirstActorFollow> flag = SceneObject::Create("Flag")->AddComponent<FirstActorFollow>();
    flag->_battleStage = stage;
    RunSteps(5);
    EXPECT_NEAR(Eye().x, -8, 1e-3);  // not before the battle plays
    stage->ResumeBattle();
    Testing::RunFrames(2, 0.001f);
    stage->PauseBattle(true);
    RunSteps(75);
    const Vector3 middle = camera->WorldToViewportPoint({0, 0, -1});
    EXPECT_NEAR(middle.x, 0.5f, 0.02f);
    EXPECT_NEAR(middle.y, 0.5f, 0.02f);
    EXPECT_EQ(camera->fieldOfView, 22);
    EXPECT_EQ(flag->GetTransform().GetPosition(), warrior->position());
}

}  // namespace
