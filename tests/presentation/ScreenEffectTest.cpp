#include <set>

#include <gtest/gtest.h>

#include "battle/actor/ActorMove.h"
#include "core/managers/GameMgr.h"
#include "core/storage/GameOption.h"
#include "data/sync/AnimEvent.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/assets/Resources.h"
#include "engine/math/Curve.h"
#include "engine/space/Camera.h"
#include "engine/space/Lighting.h"
#include "engine/space/Material.h"
#include "engine/ui/RectTransform.h"
#include "presentation/cameras/MasterCamera.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/cameras/VirtualCamera.h"
#include "presentation/effects/CameraEffects.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/effects/FadeCamera.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/effects/PictureEffects.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/scenery/EnvScrollCamera.h"

using enum ScreenEffectType;

namespace {

struct ScreenEffectTest : ::testing::Test {
    ScreenEffectTest() {
        EXPECT_FALSE(ScreenEffectMgr::IsUsableEffect(Zoom));
        const Ref<SceneObject> eye = SceneObject::Create("Eye");
        eye->tag = "MainCamera";
        eye->GetTransform().SetPosition(home);
        camera = eye->AddComponent<Camera>();
        camera->fieldOfView = 40;
        Lighting::SetAmbientColor(Color::gray);
        effects = ScreenEffectMgr::Instance();
        effects->Initialize();
        effects->SetDefaultCameraValue(camera);
        effects->SetDefaultAmbientValue(1, Color::gray);
        Testing::RunFrame();
    }

    static void Wait(float seconds) { Testing::RunSeconds(seconds); }
    Vector3 Eye() const { return camera->GetTransform().GetPosition(); }

    TestWorld world;
    const Vector3 home{0, 5, -10};
    Ref<Camera> camera;
    Ref<ScreenEffectMgr> effects;
};

TEST_F(ScreenEffectTest, EachKindGoesInHoldsAndComesBackWhetherStoppedOrCleared) {
    const Ref<SceneObject> boss = SceneObject::Create("Boss");
    const auto opacity = [&] {
        const Ref<FadeCamera> fade = camera->GetComponent<FadeCamera>();
        return fade && fade->IsEnabled() ? fade->getOpacity() : 1;
    };
    const struct {
        ScreenEffectType type;
        std::function<void()> start;
        std::function<float()> read;
        float full;
    } kinds[] = {
        {Move,
         [&] {
             effects->ApplyEffect_Move({3, 0, 0}, 0.2f, 0.2f, -1, nullptr);
         },
         [&] { return Eye().x; }, 3},
        {Zoom, [&] { effects->ApplyEffect_Zoom(10, 0.2f, 0.2f, -1, nullptr, false, nullptr); },
         [&] { return camera->fieldOfView; }, 30},
        {DarkChange, [&] { effects->ApplyEffect_DarkChange(0.2f, 0.2f, 0.2f, -1, nullptr); },
         [] { return Lighting::GetAmbientIntensity() + Lighting::GetAmbientColor().r; }, 0.3f},
        {ColorChange, [&] { effects->ApplyEffect_ColorChange(Color::red, 0.2f, 0.2f, -1); },
         [] { return Lighting::GetAmbientColor().r; }, 1},
        {SpeedChange, [&] { effects->ApplyEffect_SpeedChange(0.01f, 0.2f, 0.2f, -1, nullptr); },
         &Time::GetScale, 0.1f},
        {LookAtTarget,
         [&] {
             effects->ApplyEffect_LookAtTarget({0, 2, -2}, boss, 0.2f, 0.2f, -1);
         },
         [&] { return camera->GetTransform().GetForward().y + Eye().y + *EnvScrollCamera::isPause; },
         3 - std::sqrt(0.5f)},
        {FadeOutIn,
         [&] {
             effects->ApplyEffect_FadeOutIn({1, 0, 0, 0.25f}, 0, 0.2f, 0.2f, -1, nullptr);
         },
         opacity, 0.25f},
    };
    for (const auto& kind : kinds) {
        for (const bool isCleared : {false, true}) {
            SCOPED_TRACE(std::string(EnumName(kind.type)) + (isCleared ? ", cleared" : ""));
            const float rest = kind.read();
            kind.start();
            Wait(0.1f);
            EXPECT_NE(kind.read(), rest);
            EXPECT_GT(std::fabs(kind.read() - kind.full), 0.01f);
            Wait(2);
            EXPECT_NEAR(kind.read(), kind.full, 1e-3);
            EXPECT_FALSE(effects->IsUsableEffect(kind.type));

            if (isCleared) effects->ForceStopEffect();
            EXPECT_FALSE(effects->IsUsableEffect(kind.type));
            effects->StopEffect();
            EXPECT_TRUE(effects->IsUsableEffect(kind.type));
            EXPECT_EQ(effects->IsProcessing(kind.type), !isCleared);
            if (!isCleared) Wait(0.3f);
            EXPECT_NEAR(kind.read(), rest, 1e-3);
            EXPECT_FALSE(effects->IsProcessing(kind.type));
        }
    }
}

TEST_F(ScreenEffectTest, ATimedEffectRefusesAnotherUntilItIsUndone) {
    effects->ApplyEffect_DarkChange(0.5f, 0, 1, 0.5f, nullptr);
    EXPECT_FLOAT_EQ(Lighting::GetAmbientIntensity(), 0.5f);
    EXPECT_FALSE(effects->UndoInfiniteScreenEffect(nullptr, DarkChange));
    Wait(1);
    effects->ApplyEffect_DarkChange(0, 0, 0, -1, nullptr);
    EXPECT_NEAR(Lighting::GetAmbientIntensity(), 0.75f, 0.02f);
    Wait(0.6f);
    effects->ApplyEffect_DarkChange(0, 0, 0, -1, nullptr);
    EXPECT_EQ(Lighting::GetAmbientIntensity(), 0);
    EXPECT_TRUE(effects->UndoInfiniteScreenEffect(nullptr, DarkChange));
}

TEST_F(ScreenEffectTest, SlowMotionCountsRealTimeAndNeverEndsAPause) {
    Time::SetScale(0);
    effects->ApplyEffect_SpeedChange(0.5f, 0.1f, 0, 2, nullptr);
    Wait(1);
    EXPECT_EQ(Time::GetScale(), 0);
    Time::SetScale(1);
    Wait(0.04f);
    EXPECT_GT(Time::GetScale(), 0.5f);
    Wait(1);
    Time::SetScale(0);
    Wait(5);
    Time::SetScale(0.5f);
    Wait(1);
    EXPECT_EQ(Time::GetScale(), 0.5f);
    Wait(0.2f);
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_FALSE(effects->IsWorkingScreenEffect_SpeedChange());
}

TEST_F(ScreenEffectTest, AnOverridingZoomCountsFromBeforeTheFirstAndAClearTakesItBack) {
    const Ref<SmoothFollow> follow = camera->GetObject()->AddComponent<SmoothFollow>();
    effects->ApplyEffect_Zoom(0, 0, 0, -1, nullptr, false, nullptr);
    EXPECT_FALSE(effects->IsProcessing_CameraEffect());
    effects->ApplyEffect_Zoom(10, 1, 0, -1, nullptr, true, nullptr);
    Wait(0.5f);
    EXPECT_NEAR(follow->offsetFOV, -10 * (1 - std::sqrt(0.75f)), 0.01f);
    effects->ApplyEffect_Zoom(5, 0.1f, 0.1f, -1, nullptr, false, nullptr);
    effects->ApplyEffect_Zoom(20, 0, 0, -1, nullptr, false, nullptr);
    Wait(0.2f);
    EXPECT_FLOAT_EQ(follow->offsetFOV, -5);
    effects->ForceStopEffect(Zoom);
    EXPECT_EQ(follow->offsetFOV, 0);

    effects->StopEffect_Zoom();
    const Ref<VirtualCamera> lens = SceneObject::Create("Lens")->AddComponent<VirtualCamera>();
    effects->ApplyEffect_Zoom(6, 0, 0, -1, lens, false, nullptr);
    Wait(0.1f);
    EXPECT_FLOAT_EQ(camera->fieldOfView, 40);
    EXPECT_FLOAT_EQ(lens->fieldOfView, 40);
    EXPECT_EQ(follow->offsetFOV, 0);
}

TEST_F(ScreenEffectTest, AShakeVisitsTheCornersDiesAwayAndLeavesNoOffset) {
    const Ref<SmoothFollow> follow = camera->GetObject()->AddComponent<SmoothFollow>();
    effects->ApplyEffect_Shake(80, 10, 0.5f, 0.5f);
    std::set<std::pair<float, float>> corners;
    for (int i = 0; i < 24; ++i, Testing::RunFrame())
        corners.emplace(follow->GetShakeOffset().x, follow->GetShakeOffset().y);
    EXPECT_EQ(corners, (decltype(corners){{-0.2f, -0.2f}, {-0.2f, 0.2f}, {0.2f, -0.2f}, {0.2f, 0.2f}}));
    Wait(0.3f);
    EXPECT_NEAR(std::fabs(follow->GetShakeOffset().x), 0.012f, 0.01f);
    Wait(0.3f);
    EXPECT_EQ(follow->GetShakeOffset(), Vector3::zero);

    effects->ApplyEffect_Shake(80, 10, 0.5f, 0.5f);
    effects->ForceStopEffect();
    EXPECT_EQ(follow->GetShakeOffset(), Vector3::zero);
    *DataStorage::GameOption::_Camera_shake = false;
    effects->ApplyEffect_Shake(80, 10, 0.5f, 0.5f);
    EXPECT_FALSE(effects->IsProcessing(Shake));
}

TEST_F(ScreenEffectTest, AShakenRectangleComesToRestAtItsAnchor) {
    const Ref<SceneObject> box = SceneObject::CreateRectangle("Box");
    box->GetRect().SetAnchoredPosition({100, 50});
    effects->ApplyEffect_ObjectShake(box, 8, 0.2f, 0.1f);
    EXPECT_NEAR(box->GetRect().GetAnchoredPosition().Length(), 4, 4);
    EXPECT_NE(box->GetRect().GetAnchoredPosition(), Vector2());
    Wait(0.4f);
    EXPECT_EQ(box->GetRect().GetAnchoredPosition(), Vector2());

    effects->ApplyEffect_ObjectShake(box, 8, 0.2f, 0.1f);
    effects->ForceStopEffect();
    EXPECT_EQ(box->GetRect().GetAnchoredPosition(), Vector2());
}

TEST_F(ScreenEffectTest, ALookSilencesAMoveAndOutlivesItsTarget) {
    const Ref<SceneObject> boss = SceneObject::Create("Boss");
    effects->ApplyEffect_LookAtTarget({0, 2, -2}, boss, 0.2f, 0.2f, 0.1f);
    effects->ApplyEffect_Move({9, 9, 9}, 0.2f, 0.2f, 0, nullptr);
    Wait(0.1f);
    EXPECT_FALSE(effects->IsProcessing(Move));
    DestroyNow(boss);
    Wait(0.6f);
    EXPECT_EQ(Eye(), home);
    EXPECT_FALSE(effects->IsProcessing_CameraEffect() || *EnvScrollCamera::isPause);
}

TEST_F(ScreenEffectTest, AFadeEventUnpacksItsColourAndDrawsThePictureThroughIt) {
    ASSERT_TRUE(Resources::SetRoot("content/resources"));
    AnimEvent event;
    event.info._screenEffectActive = true;
    event.info._iParam1 = static_cast<int32_t>(0x80ff0000);
    event.info._scfx_time_execute_trans = 0;
    Helper_ScreenEffect::Apply_ScreenFadeOutIn(&event, nullptr);
    Ref<Material> drawn;
    Pictures::RunPasses(*camera, Pictures::Borrow(4, 4), Pictures::Borrow(4, 4),
                        [&](const PictureStep& step) { drawn = step.material; });
    ASSERT_TRUE(drawn);
    EXPECT_EQ(drawn->GetColor(), (Color{1, 0, 0, 128.0f / 255}));
    EXPECT_FLOAT_EQ(drawn->GetFloat("_opacity"), 128.0f / 255);
    Helper_ScreenEffect::Apply_ScreenFadeOutIn(nullptr, nullptr);
    Wait(0.3f);
    EXPECT_TRUE(Pictures::PassesOf(*camera).empty());
}

TEST_F(ScreenEffectTest, TheRampsOfThePictureFollowTimeOrACurve) {
    effects->ChangeVignette(1, 1, {});  // no post-processing yet
    const Ref<PostProcessing> stack = camera->GetObject()->AddComponent<PostProcessing>();
    stack->profile = Ref<PostProcessingProfile>(new PostProcessingProfile());
    stack->profile->vignette.intensity = 0.3f;
    stack->profile->chromaticAberration.enabled = true;
    const Ref<Custom_PostProcessingProfile> profile = Helper_ScreenEffect::GetCustomPP();
    effects->ChangeVignette(0.4f, 0, {});
    effects->ChangeVignette(0.9f, 0.005f, {});
    EXPECT_EQ(profile->_vignette.intensity, 0.4f);
    effects->ChangeVignette(0, 0.5f, {});
    effects->ChangeChromaticAberration(1, 0.5f, Curve::Linear(0, 5, 1, 7));
    Wait(0.24f);
    EXPECT_NEAR(profile->_vignette.intensity, 0.2f, 0.01f);
    Wait(0.4f);
    EXPECT_FLOAT_EQ(profile->_chromaticAberration.intensity, 7);

    effects->ChangeVignette(1, 1, {});
    Wait(0.5f);
    effects->ClearCamPostProcess();
    Wait(0.1f);
    EXPECT_EQ(profile->_vignette.intensity, 0.3f);
    // What the options have switched off or on stays so.
    EXPECT_FALSE(stack->profile->vignette.enabled);
    EXPECT_TRUE(stack->profile->chromaticAberration.enabled);
}

TEST_F(ScreenEffectTest, AClipSwitchesTheMotionBlurAlsoOfACameraWithItsOwnProfile) {
    const Ref<PostProcessing> stack = camera->GetObject()->AddComponent<PostProcessing>();
    Helper_ScreenEffect::GetCustomPP()->UpdateCurSettings();
    AnimEvent event;
    for (const bool isOn : {true, false}) {
        event.info.isActiveMotionBlur = isOn;
        Helper_ScreenEffect::Apply_MotionBlur(&event);
        Wait(0.1f);
        EXPECT_EQ(stack->profile->motionBlur.enabled, isOn);
    }
}

TEST_F(ScreenEffectTest, TheHeroesSpeedRampsAlikeAtAnyFrameRate) {
    std::vector<float> reached;
    for (const int frames : {2, 20}) {
        effects->SetPlayerMoveSpeedFactor(1);
        effects->ChangePlayerMoveSpeed(2, 1, {});
        Testing::RunFrames(frames, 0.4f / frames);
        reached.push_back(*ActorMove::_moveSpeedMultiply);
    }
    EXPECT_NEAR(reached[0], 1.44f, 1e-4);
    EXPECT_EQ(reached[0], reached[1]);
}

TEST_F(ScreenEffectTest, TheNextSceneInheritsNothing) {
    effects->ApplyEffect_DarkChange(0, 0, 0, -1, nullptr);
    effects->ApplyEffect_SpeedChange(50, 0, 0, -1, nullptr);
    effects->ChangePlayerMoveSpeed(2, 5, {});
    EXPECT_EQ(Time::GetScale(), 10);
    GameMgr::eventChangeSceneBegin.Raise();
    Wait(0.2f);
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_EQ(Lighting::GetAmbientIntensity(), 1);
    EXPECT_EQ(*ActorMove::_moveSpeedMultiply, 1);
    EXPECT_TRUE(effects->IsUsableEffect(DarkChange) && effects->IsUsableEffect(SpeedChange));
}

TEST_F(ScreenEffectTest, TheMasterCameraEndsEffectsOnlyOnItsWayThere) {
    const Ref<MasterCamera> master = SceneObject::Create("Master")->AddComponent<MasterCamera>();
    master->_mainCam = camera;
    master->_MasterCam = master->GetObject()->AddComponent<Camera>();
    master->SetUndoMasterCamValue(home, Quaternion::identity, 40);
    Wait(0.1f);
    EXPECT_EQ(Eye(), home);
    for (const bool back : {false, true}) {
        effects->StopEffect();
        effects->ApplyEffect_DarkChange(0, 0, 0, -1, nullptr);
        master->StartMasterCam(back);
        EXPECT_EQ(effects->IsProcessing(DarkChange), back);
        Wait(0.4f);
        EXPECT_EQ(Eye(), back ? home : Vector3::zero);
        EXPECT_EQ(camera->fieldOfView, back ? 40 : 60);
        EXPECT_FALSE(master->IsEnabled());
    }
}

}  // namespace
