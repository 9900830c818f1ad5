#include <gtest/gtest.h>

#include "battle/flow/stages/BattleStage.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/BoneCam.h"
#include "presentation/cameras/SmoothFollow.h"
#include "ui/TouchEvent.h"

namespace {

struct Listener : Component {
    void OnEnded(ANIM_STATE state) { ended.push_back(state); }
    std::vector<ANIM_STATE> ended;
};

struct FollowCameraTest : ::testing::Test {
    FollowCameraTest() {
        const Ref<SceneObject> stage = SceneObject::Create("Stage"), eye = SceneObject::Create("Eye", stage);
        stage->AddComponent<BattleStage>();
        sun = SceneObject::Create("Sun", stage)->AddComponent<Light>();
        eye->tag = "MainCamera";
        eye->GetTransform().SetAngles({33, 0, 0});
        camera = eye->AddComponent<Camera>();
        camera->fieldOfView = 40;
        follow = eye->AddComponent<SmoothFollow>();
        follow->offsetPosition = Vector3::zero;
        hero = &SceneObject::Create("Hero")->GetTransform();
        hero->SetPosition({30, 0, 0});
        follow->SetTarget(hero);
        SmoothFollow::eventOnAfterBoneCam.Add(Bind<&Listener::OnEnded>(listener.Get()));
        Testing::RunFrame();
    }

    Transform& Eye() const { return camera->GetTransform(); }
    float Distance() const { return Vector3::Distance(Eye().GetPosition(), hero->GetPosition()); }
    static Ref<BoneCam> Bone(const Vector3& at, ANIM_STATE state) {
        const Ref<BoneCam> bone = SceneObject::Create("Bone")->AddComponent<BoneCam>();
        bone->GetTransform().SetPosition(at);
        bone->GetTransform().SetAngles({0, 90, 0});
        bone->RegistBoneCam(state);
        return bone;
    }

    TestWorld world;
    Ref<Camera> camera;
    Ref<Light> sun;
    Ref<SmoothFollow> follow;
    Ref<Transform> hero;
    Ref<Listener> listener = SceneObject::Create("Listener")->AddComponent<Listener>();
};

TEST_F(FollowCameraTest, ItStandsBehindItsTargetFromTheFirstPictureOn) {
    const Vector3 behind = hero->GetPosition() - Quaternion::Euler(33, 0, 0) * Vector3(0, 0, 11);
    EXPECT_LT(Vector3::Distance(Eye().GetPosition(), behind), 1e-3);
    EXPECT_EQ(camera->fieldOfView, 40);

    follow->SetOffsetPos(true, {2, 1, 0}, {});
    follow->SetWarp(true);
    follow->SetShakeOffset({0.5f, 0, 0});
    Testing::RunFrame();
    EXPECT_LT(Vector3::Distance(Eye().GetPosition(), behind + Vector3(2.5f, 0, 0) + Eye().GetUp()), 1e-3);

    const Vector3 last = Eye().GetPosition();
    DestroyNow(hero->GetObject());
    Testing::RunFrame();
    EXPECT_LT(Vector3::Distance(Eye().GetPosition(), last), 1e-3);
}

TEST_F(FollowCameraTest, ANewFramingIsEasedInTheShortWayRoundAndInRealTime) {
    Testing::RunSeconds(1);
    Time::SetScale(0.1f);
    follow->offsetRotation = {33, 320, 0};
    follow->offsetDistance = 4;
    follow->isDistanceDamping = true;
    follow->SetRotationDamping(1);
    follow->SetDistanceDamping(1);
    follow->ResetFactor();
    for (const auto& [yaw, distance] : {std::pair(340, 13), std::pair(320, 15)}) {
        Testing::RunFrames(25);
        EXPECT_NEAR(Eye().GetAngles().y, yaw, 0.01);
        EXPECT_NEAR(Distance(), distance, 0.01);
    }
}

TEST_F(FollowCameraTest, ATurnGoesOnFromWhereItIsAndAFingerTiltsItMeanwhile) {
    Testing::RunSeconds(1);
    TouchEvent::Instance()->Initialize();
    const auto turnTo = [&](float yaw) {
        follow->offsetRotation = {33, yaw, 0};
        follow->SetRotationDamping(1);
        follow->ResetFactor();
    };
    turnTo(40);
    Testing::RunFrames(25);
    turnTo(-20);
    Testing::RunFrame();
    EXPECT_NEAR(Eye().GetAngles().y, 20, 0.1);

    Input::PutDown(0, {100, 350});
    Testing::RunFrame();
    Input::PutMove(0, {100, 325});
    Testing::RunFrame();
    EXPECT_NEAR(Eye().GetAngles().x, 38, 0.1);
    turnTo(20);  // with the finger still down
    Testing::RunFrame();
    EXPECT_NEAR(Eye().GetAngles().x, 38, 0.1);
    Input::PutMove(0, {100, 320});
    Testing::RunFrame();
    EXPECT_NEAR(Eye().GetAngles().x, 39, 0.1);
    Input::PutUp(0, {100, 320});
    Testing::RunSeconds(1);
    EXPECT_NEAR(Eye().GetAngles().x, 34, 0.1);
}

TEST_F(FollowCameraTest, AFingerTiltsItWithinItsLimits) {
    Testing::RunSeconds(1);
    TouchEvent::Instance()->Initialize();
    const struct {
        Vector2 way;
        float yawLimit, pitch, yaw;
    } drags[] = {{{4, 5}, 90, 33, 0},
                 {{200, -20}, 0, 37, 0},
                 {{0, -300}, 0, 47, 0},
                 {{100, 300}, 90, 25, 20},
                 {{1800, 0}, 90, 25, 0}};
    for (const auto& drag : drags) {
        follow->SetDragOffset({-drag.yawLimit, 25, 0}, {drag.yawLimit, 47, 0});
        const Vector2 from(100, 350);
        Input::PutDown(0, from);
        Testing::RunFrame();
        Input::PutMove(0, from + drag.way);
        Testing::RunFrame();
        Input::PutUp(0, from + drag.way);
        Testing::RunFrame();
        EXPECT_NEAR(Eye().GetAngles().x, drag.pitch, 0.01);
        EXPECT_NEAR(Math::DeltaAngle(Eye().GetAngles().y, drag.yaw), 0, 0.01);
        EXPECT_NEAR(Distance(), 11 * (1 + std::sin((drag.pitch - 33) * Math::degreesToRadians)), 0.01);
    }
}

TEST_F(FollowCameraTest, ItRidesOnABoneWithTheLightAndBlendsBack) {
    const Vector3 home = Eye().GetPosition(), face(28, 1, 0);
    follow->offsetFOV = 5;
    const Ref<BoneCam> bone = Bone(face, ANIM_STATE::SKILL_1);
    bone->_RollbackPosDuraton = bone->_RollbackRotDuraton = 0.4f;
    Testing::RunFrame();
    EXPECT_EQ(Eye().GetPosition(), face);
    EXPECT_EQ(camera->fieldOfView, 40);
    EXPECT_EQ(sun->GetTransform().GetRotation(), bone->GetTransform().GetRotation());
    EXPECT_EQ(sun->intensity, 1.2f);

    bone->GetObject()->SetActive(false);
    Testing::RunFrames(10);
    EXPECT_EQ(listener->ended, std::vector{ANIM_STATE::SKILL_1});
    EXPECT_NEAR(camera->fieldOfView, 42.5f, 0.01);
    EXPECT_LT(Vector3::Distance(Eye().GetPosition(), (home + face) / 2), 1);
    EXPECT_EQ(sun->GetTransform().GetRotation(), Quaternion::identity);
    EXPECT_EQ(sun->intensity, 1);
    Testing::RunFrames(12);
    EXPECT_LT(Vector3::Distance(Eye().GetPosition(), home), 1e-3);
    EXPECT_EQ(camera->fieldOfView, 45);
}

TEST_F(FollowCameraTest, TheLastBoneCameraDrivesAndEachIsAnnouncedWhenItLeaves) {
    const Ref<BoneCam> boss = Bone({1, 0, 0}, ANIM_STATE::READY),
                       skill = Bone({2, 0, 0}, ANIM_STATE::SKILL_1);
    boss->SetEnableFOV(true);
    boss->RegistBoneCam(ANIM_STATE::READY);
    Testing::RunFrame();
    EXPECT_EQ(Eye().GetPosition().x, 1);
    EXPECT_EQ(camera->fieldOfView, 46);
    EXPECT_EQ(sun->intensity, 1);
    DestroyNow(boss->GetObject());
    Testing::RunFrame();
    EXPECT_EQ(Eye().GetPosition().x, 2);
    skill->UnRegistBoneCam(true);
    EXPECT_NEAR(Distance(), 11, 1e-3);
    EXPECT_FALSE(follow->IsPlayingBoneCam());
    EXPECT_EQ(listener->ended, (std::vector{ANIM_STATE::READY, ANIM_STATE::READY, ANIM_STATE::SKILL_1}));
}

}  // namespace
