#include <gtest/gtest.h>
#include <stdlib.h>

#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/effects/UltimateSkillActionMgr.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/storage/GameOption.h"
#include "data/sync/ActorAnimSync.h"
#include "engine/Window.h"
#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/space/Shader.h"
#include "engine/world/Transform.h"
#include "support/Asked.h"
#include "support/BattleField.h"

namespace {

// What happens to a unit must be seen on the screen.
struct LooksTest : ::testing::Test, BattleField {
    LooksTest() {
        EXPECT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
        Device::Get().screenWidth = 1280;
        Device::Get().screenHeight = 720;
        camera = SceneObject::Create("Eye")->AddComponent<Camera>();
        camera->GetObject()->tag = "MainCamera";
        camera->fieldOfView = 30;
        camera->background = {0.53f, 0.72f, 0.7f, 1};
        camera->GetTransform().SetPosition({0, 4, -8.5f});
        camera->GetTransform().LookAt({0, 1, 0});
        const Ref<Light> sun = SceneObject::Create("Sun")->AddComponent<Light>();
        sun->GetTransform().SetAngles({48, -25, 0});
        sun->intensity = 0.62f;
        sun->castsShadows = true;
        const Ref<MeshRenderer> ground = SceneObject::Create("Ground")->AddComponent<MeshRenderer>();
        ground->mesh = Mesh::CreateBox({80, 0.02f, 80}, {0.42f, 0.55f, 0.3f, 1});
        ground->SetMaterial(Material::Create(Shader::Create("ground")));
        stage->PauseBattle(true);
    }

    static Ref<Actor> Turned(const Ref<Actor>& unit) {
        unit->GetTransform().SetAngles({0, 160, 0});
        return unit;
    }

    // The share of the pixels around a unit's body that differ clearly.
    float Change(const Ref<Actor>& unit, const Picture& before, const Picture& after) const {
        const Vector3 middle = camera->WorldToScreenPoint(unit->position() + Vector3::up);
        int32_t changed = 0;
        for (int32_t y = -80; y < 80; ++y)
            for (int32_t x = -30; x < 30; ++x) {
                const int32_t column = static_cast<int32_t>(middle.x) + x,
                              row = 720 - static_cast<int32_t>(middle.y) + y;
                const auto a = before.At(column, row), b = after.At(column, row);
                changed += std::abs(a[0] - b[0]) + std::abs(a[1] - b[1]) + std::abs(a[2] - b[2]) > 45;
            }
        return static_cast<float>(changed) / (160 * 60);
    }

    Ref<Camera> camera;
};

TEST_F(LooksTest, StruckFrozenPetrifiedAndBurningUnitsCanBeToldApart) {
    *DataStorage::GameOption::_monsterRealTimeShadow = false;
    const Ref<Actor> struck = Turned(AddHero(1, {-3, 0, 0})), frozen = Turned(AddHero(2, {-1, 0, 0})),
                     petrified = Turned(AddHero(3, {1, 0, 0})), burning = Turned(AddMonster(5010, {3, 0, 0}));
    struck->actorModel().modelController()->InitActorPosColor(struck->GetObject(), TargetMark::MainPlayer);
    burning->actorModel().modelController()->InitActorPosColor(burning->GetObject(), TargetMark::MainTarget);
    RunSteps(12);
    const Picture before = TakePicture("units_plain");

    stage->ResumeBattle();
    const auto attack = MakeShared<AttackInfoSkill>();
    const std::vector<int32_t> noUpgrades;
    const auto skill = burning->actorSkill().GetAttackSkill(0)->_equipSkillData;
    ASSERT_TRUE(attack->Init(AttackSource::Once(burning), {frozen, petrified}, skill, false));
    ASSERT_TRUE(petrified->actorAffect().AddAffect(attack, false, skill, 211, noUpgrades, 1));
    ASSERT_TRUE(frozen->actorAffect().AddAffect(attack, false, skill, 212, noUpgrades, 1));
    stage->PauseBattle(true);
    burning->actorModel().ApplyMaterial_Die();
    RunSteps(12);
    struck->actorModel().ApplyMaterial_Struck(0.3f);
    RunSteps(3);
    const Picture after = TakePicture("units_struck_frozen_petrified_burning");
    for (const Ref<Actor>& unit : {struck, frozen, petrified, burning})
        EXPECT_GT(Change(unit, before, after), 0.25f) << unit->GetObject()->name;
    EXPECT_TRUE(frozen->actorAnimation().IsPause() && petrified->actorAnimation().IsPause());
    EXPECT_EQ(Errors(), "");
}

TEST_F(LooksTest, ABossIsInTheViewOfHisOwnCameraWhileHeRoars) {
    const Ref<Actor> boss = AddMonster(6010, {}, 1, ActorFlag::Boss);
    const Ref<ActorModelController> model = boss->actorModel().modelController();
    camera->fieldOfView = 46;
    boss->actorAnimation().PlayAnimation(ANIM_STATE::READY, 1,
                                         ActorAnimSync::GetAnimSyncID(ANIM_STATE::READY, 0), 0, 1, 0);
    for (int32_t moment = 1; moment <= 3; ++moment) {
        for (int32_t step = 0; step < 18; ++step) boss->actorAnimation().Update(0.04f);
        ASSERT_TRUE(boss->eventHandle().IsRunningCamBoneAni());
        const Transform& rider = model->GetBone("CAM")->GetChild(0)->GetTransform();
        camera->GetTransform().SetPosition(rider.GetPosition());
        camera->GetTransform().SetRotation(rider.GetRotation());
        TakePicture("boss_ready_" + std::to_string(moment));
        const Vector3 head = camera->WorldToViewportPoint(
            model->GetBone(BONE_TYPE::Bip001_Head)->GetTransform().GetPosition());
        EXPECT_TRUE(head.z > 0 && std::abs(head.x - 0.5f) < 0.2f && head.y > 0.4f && head.y < 0.9f) << moment;
    }
    for (int32_t step = 0; step < 6; ++step) boss->actorAnimation().Update(0.04f);
    EXPECT_FALSE(boss->eventHandle().IsRunningCamBoneAni());
}

TEST_F(LooksTest, ACutInShowsItsHeroInPlaceOfTheField) {
    const Ref<Actor> hero = Turned(AddHero(1, {}));
    const Picture field = TakePicture("cutin_before");
    ASSERT_TRUE(UltimateSkillActionMgr::Instance()->CreateUltimateSkillAction(hero, "cutin_mark"));
    for (int32_t moment = 1; moment <= 3; ++moment) {
        RunSteps(7);
        const Picture cutIn = TakePicture("cutin_" + std::to_string(moment));
        EXPECT_NE(cutIn.At(20, 700), field.At(20, 700));
        EXPECT_NE(cutIn.At(640, 400), cutIn.At(20, 400));
    }
    RunSteps(8);
    EXPECT_EQ(TakePicture("cutin_after").At(20, 700), field.At(20, 700));
    EXPECT_EQ(Errors(), "");
}

}  // namespace
