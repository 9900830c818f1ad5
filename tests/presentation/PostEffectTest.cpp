#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/Window.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Log.h"
#include "engine/space/Shader.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/effects/PostEffect_Fade.h"
#include "presentation/effects/ScreenPostEffectController.h"
#include "support/GameData.h"

namespace {

struct PostEffectTest : ::testing::Test {
    static Ref<Camera> AddCamera() { return SceneObject::Create("eye")->AddComponent<Camera>(); }
    TestWorld world;
};

TEST_F(PostEffectTest, EachCameraCountsAnEffectOnce) {
    using enum PostEffectFlag;
    const auto count = &ScreenPostEffectController::GetUsingPostEffectCount;
    ScreenPostEffectController first, second;
    EXPECT_FALSE(first.LoadPostEffect<PostEffect_Fade>());
    first.Init(AddCamera());
    const Ref<PostEffect_Fade> fade = first.LoadPostEffect<PostEffect_Fade>();
    EXPECT_EQ(first.LoadPostEffect<PostEffect_Fade>(), fade);

    for (ScreenPostEffectController* each : {&first, &first, &second})
        each->SetPostEffect(Fade, nullptr, true);
    first.RemovePostEffectFlag(Blur);
    EXPECT_EQ(count(Fade), 2);
    EXPECT_EQ(count(Blur), 0);
    for (int i = 0; i < 2; ++i) first.SetPostEffect(Fade, fade, false);
    EXPECT_EQ(count(Fade), 1);
    EXPECT_FALSE(fade->IsEnabled() || first.IsUsingPostEffect_CurCamera());
    EXPECT_TRUE(second.IsUsingPostEffect_CurCamera(Fade | Bloom));

    first.SetPostEffect(Blur | Bloom, fade, true);
    EXPECT_TRUE(fade->IsEnabled());
    EXPECT_EQ(count(Blur | Bloom), 1);
    EXPECT_EQ(count(Bloom), 0);
}

TEST_F(PostEffectTest, ACamerasOwnProfileFollowsItsSwitchesAndLeavesTheSharedOneAlone) {
    ASSERT_TRUE(Resources::SetRoot(GameDataFolder() + "/resources.pak"));
    const Ref<PostProcessingProfile> shared = Resources::Load<PostProcessingProfile>("Shader/Battle");
    const Ref<SceneObject> eye = AddCamera()->GetObject();
    const Ref<PostProcessing> stack = eye->AddComponent<PostProcessing>();
    stack->profile = shared;
    const Ref<Custom_PostProcessingProfile> own = eye->AddComponent<Custom_PostProcessingProfile>();
    EXPECT_TRUE(own->enableVignette && own->enableBloom && !own->enableMotionBlur);

    own->enableVignette = false;
    own->_vignette.intensity = 0.9f;
    own->enableMotionBlur = own->enableDepthOfField = true;
    own->_depthOfField.focusDistance = 3;
    Testing::RunFrame();
    const PostProcessingProfile& shown = *stack->profile;
    EXPECT_TRUE(!shown.vignette.enabled && shown.motionBlur.enabled && shown.depthOfField.enabled);
    EXPECT_EQ(shown.vignette.intensity, shared->vignette.intensity);
    EXPECT_EQ(shown.depthOfField.focusDistance, 3);
    EXPECT_TRUE(shared->vignette.enabled && !shared->motionBlur.enabled);
}

TEST_F(PostEffectTest, TheFadeTintsThePictureAndAllPassShadersBuild) {
    ASSERT_TRUE(Resources::SetRoot(GameDataFolder() + "/resources.pak"));
    ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    const Ref<Camera> camera = AddCamera();
    camera->background = Color::blue;
    const Ref<PostEffect_Fade> fade = camera->GetObject()->AddComponent<PostEffect_Fade>();
    fade->fadeColor = Color::red;
    fade->intensity = 0.2f;
    const LogRecorder log;
    for (const std::string name : {"ShockWave", "Distortion", "FadeCameraShader", "K2_Fade"}) {
        fade->SetEnabled(false);
        fade->shader = Resources::Load<Shader>("Shader/" + name);
        fade->SetEnabled(true);
        Window::TakePicture();
    }
    EXPECT_EQ(log.Count(LogLevel::Error), 0u);
    EXPECT_EQ(Window::TakePicture().At(5, 5), (std::array<uint8_t, 4>{51, 0, 204, 255}));

    fade->shader = nullptr;
    Testing::RunFrame();
    EXPECT_FALSE(fade->IsEnabled());
}

}  // namespace
