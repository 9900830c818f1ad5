#include <chrono>
#include <thread>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/Window.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/render/Rehearsal.h"
#include "engine/render/ScreenPainter.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Lighting.h"
#include "engine/space/LineRenderer.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/space/ParticleSystem.h"
#include "engine/space/PostProcessing.h"
#include "engine/space/Quality.h"
#include "engine/space/Shader.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

// Looks down on the origin, at 20 pixels a unit.
struct WorldPictureTest : ::testing::Test {
    WorldPictureTest() {
        EXPECT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
        Device::Get().screenWidth = Device::Get().screenHeight = 200;
        camera->orthographic = true;
        camera->farClip = 30;
        camera->background = Color::blue;
        camera->GetTransform().SetPosition({0, 10, 0});
        camera->GetTransform().SetAngles({90, 0, 0});
    }

    static Ref<Material> AddBox(ShaderKind kind, const Color& color, const Vector3& position = {},
                                const Vector3& size = {4, 1, 4}) {
        const Ref<MeshRenderer> box = SceneObject::Create("box")->AddComponent<MeshRenderer>();
        box->GetTransform().SetPosition(position);
        box->mesh = Mesh::CreateBox(size, color);
        box->SetMaterial(Material::Create(Shader::Create("shader")));
        box->GetMaterial()->shader->kind = kind;
        return box->GetMaterial();
    }

    // In pixels from the middle, to the right and upwards.
    static Color32 At(int32_t x = 0, int32_t y = 0) {
        const auto [r, g, b, a] = Window::TakePicture().At(100 + x, 100 - y);
        return {r, g, b, a};
    }

    static int32_t BackgroundPixels() {
        const Picture picture = Window::TakePicture();
        int32_t count = 0;
        for (size_t i = 0; i < picture.pixels.size(); i += 4)
            count += picture.pixels[i] < 5 && picture.pixels[i + 2] > 250;
        return count;
    }

    TestWorld world;
    Ref<Camera> camera = SceneObject::Create("eye")->AddComponent<Camera>();
};

TEST_F(WorldPictureTest, FiguresShowWhatTheirKeywordsSay) {
    const Ref<Material> figure = AddBox(ShaderKind::Figure, {0.5f, 0.2f, 0.2f});
    figure->SetFloat("_StruckAmount", 1);
    figure->SetFloat("_AshVal", 1.2f);
    figure->SetFloat("_ActorColorFactor", 0.3f);
    figure->SetColor("_VarColor", Color::green);
    const Color32 plain = At();
    const auto with = [&](const char* keyword) {
        figure->keywords = {keyword};
        return At();
    };
    EXPECT_GT(plain.r, plain.g + 40) << "values without their keywords do nothing";
    EXPECT_GT(with("_IS_ACTOR_STRUCK").g, plain.g + 10);
    EXPECT_LT(with("_ACTOR_COLOR_FACTOR_").r, plain.r / 2);
    EXPECT_GT(with("_COLOR_VARIATION").g, plain.g + 40);
    EXPECT_EQ(with("_IS_ACTOR_ASH"), Color32(0, 0, 255));

    Lighting::SetAmbientIntensity(0.1f);
    EXPECT_LT(with("_IS_ACTOR_AMBIENT").r, plain.r / 3);
    EXPECT_GT(with("none").r, plain.r * 3 / 4) << "the one who causes the dark stands out of it";

    for (const auto& [keyword, property] :
         {std::pair{"_IS_ACTOR_ASH", "_AshVal"}, {"_DISSOLVE_ON", "_Dissolve"}}) {
        figure->keywords = {keyword};
        int32_t before = 0;
        for (const float amount : {0.0f, 0.47f, 0.55f, 1.0f}) {
            figure->SetFloat(property, amount);
            const int32_t gone = BackgroundPixels();
            EXPECT_GT(gone, std::exchange(before, gone)) << keyword << " at " << amount;
        }
    }
}

TEST_F(WorldPictureTest, OnlyFiguresHaveAnOutline) {
    AddBox(ShaderKind::Unlit, Color::white, {0, -2, 0}, {20, 1, 20});
    const Ref<Shader> shader = AddBox(ShaderKind::Unlit, Color::white)->shader;
    EXPECT_EQ(At(40, 0), Color32(255, 255, 255));
    shader->kind = ShaderKind::Figure;
    EXPECT_LT(At(40, 0).r, 160);
    EXPECT_EQ(At(43, 0), Color32(255, 255, 255));
    shader->outline = Color::red;
    EXPECT_GT(At(40, 0).r, At(40, 0).g + 100);
}

TEST_F(WorldPictureTest, ShadowsFallFromOutsideOfTheViewOrBecomeBlots) {
    const Ref<Light> sun = SceneObject::Create("sun")->AddComponent<Light>();
    sun->castsShadows = true;
    sun->intensity = 0.5f;
    sun->GetTransform().SetAngles({45, 90, 0});
    AddBox(ShaderKind::Lit, Color::white, {0, -0.5f, 0}, {40, 1, 40});
    AddBox(ShaderKind::Lit, Color::white, {-8, 8, 0}, {1, 1, 1});
    AddBox(ShaderKind::Figure, Color::white, {0, 0, 3}, {0.2f, 0.2f, 3});
    const int32_t lit = At(0, -60).r;
    EXPECT_LT(At().r, lit - 50);
    EXPECT_EQ(At(12, 60).r, lit);

    AddBox(ShaderKind::Figure, Color::white, {0, 3, -3}, {1, 1, 1});
    EXPECT_LT(At(60, -60).r, lit - 50);
    Renderer::AllActive().back()->GetTransform().SetPosition({-6, 3, -3});
    EXPECT_EQ(At(60, -60).r, lit) << "nothing of the shadow stays behind";
    EXPECT_LT(At(-60, -60).r, lit - 50);

    Quality::SetShadows(ShadowMode::None);
    EXPECT_EQ(At().r, lit);
    EXPECT_LT(At(12, 60).r, lit - 30);
}

TEST_F(WorldPictureTest, WhatIsSeeThroughHidesBehindSolidsAndKeepsItsColour) {
    AddBox(ShaderKind::Unlit, Color::white, {0, -2, 0}, {20, 1, 20});
    AddBox(ShaderKind::Unlit, Color::green, {3, 2, 0}, {1, 1, 1});
    AddBox(ShaderKind::Unlit, {0, 0, 0, 0.3f}, {0, 0, -3}, {1, 1, 1});
    const Ref<LineRenderer> line = SceneObject::Create("line")->AddComponent<LineRenderer>();
    line->points = {{-4, 0, 0}, {4, 0, 0}};
    line->color = Color::red;
    line->glow = 0;
    const Ref<ParticleSystem> spark = SceneObject::Create("spark")->AddComponent<ParticleSystem>();
    spark->GetTransform().SetPosition({0, 0, 3});
    spark->burst = 1;
    spark->glow = 1;
    spark->color = Color::red;
    spark->SetMaterial(Material::Create(nullptr));
    spark->GetMaterial()->SetTexture("_MainTex", Texture::Create(1, 1));
    Testing::RunFrame();

    EXPECT_EQ(At(), Color32(255, 0, 0));
    EXPECT_EQ(At(60, 0), Color32(0, 255, 0));
    EXPECT_NEAR(At(0, -60).r, 125, 3) << "both sides of the dark box";
    EXPECT_GT(At(0, 60).r, At(0, 60).g + 60) << "red light on white ground";
}

TEST_F(WorldPictureTest, ALaterCameraLeavesWhatItDoesNotCover) {
    const Ref<Camera> over = SceneObject::Copy(camera->GetObject())->GetComponent<Camera>();
    over->clear = CameraClear::Depth;
    over->depth = 1;
    camera->layerMask = 0;
    camera->background = Color32(200, 100, 50);
    AddBox(ShaderKind::Unlit, Color::green);
    EXPECT_EQ(At(), Color32(0, 255, 0));
    EXPECT_EQ(At(80, 80), Color32(200, 100, 50));
}

struct CodePass final : PicturePass {
    void OnPicture(const Ref<Texture>& source, const Ref<Texture>& destination) override {
        if (!material) throw std::runtime_error("no material");
        const Ref<Texture> between = Pictures::Borrow(7, 5, TextureFormat::HalfFloats);
        Pictures::Draw(source, between, material);
        Pictures::Copy(between, destination);
        Pictures::GiveBack(between);
    }
    Ref<Material> material;
};

// What an opaque one hides is not drawn at all.
TEST_F(WorldPictureTest, BesideAPanelTheWorldLooksAsUnderAClearOne) {
    AddBox(ShaderKind::Unlit, {0.7f, 0.6f, 0.3f}, {0, -2, 0}, {8, 1, 8});
    AddBox(ShaderKind::Figure, Color::white, {1, 0, 0}, {3, 1, 5});
    const Ref<SceneObject> sheet = SceneObject::CreateRectangle("sheet");
    sheet->AddComponent<Canvas>()->SetReferenceSize({200, 200});
    const Ref<Image> panel = SceneObject::CreateRectangle("panel", sheet)->AddComponent<Image>();
    const Ref<PostProcessing> effects = camera->GetObject()->AddComponent<PostProcessing>();
    effects->profile = new PostProcessingProfile();
    effects->profile->bloom = {.enabled = true, .intensity = 1, .threshold = 0.5f};
    const auto picture = [&](float alpha) {
        panel->SetColor({0.2f, 0.5f, 0.4f, alpha});
        return Window::TakePicture();
    };
    for (const bool hasEffects : {false, true}) {
        effects->SetEnabled(hasEffects);
        for (const Rect& place :
             {Rect{0, 0, 200, 200}, {-20, 7, 61.5f, 93}, {-60, 0, 100, 200}, {30, -30, 300, 80}}) {
            panel->GetRect().SetAnchoredPosition(place.Min());
            panel->GetRect().SetSizeDelta(place.Size());
            const Picture opaque = picture(1), clear = picture(0.998f);
            int32_t changed = 0;
            for (size_t i = 0; i < opaque.pixels.size(); ++i)
                changed += std::abs(opaque.pixels[i] - clear.pixels[i]) > 2;
            EXPECT_EQ(changed, 0) << place.x << ", " << place.y << (hasEffects ? " with effects" : "");
        }
    }
}

TEST_F(WorldPictureTest, ARehearsalLeavesNoTrace) {
    AddBox(ShaderKind::Lit, Color::white, {0, -2, 0}, {8, 1, 8});
    AddBox(ShaderKind::Figure, Color::red);
    AddBox(ShaderKind::Unlit, Color::green.WithAlpha(0.5f), {2, 2, 0});
    const Picture expected = Window::TakePicture();
    const LogRecorder log;
    // The thread has no context here, and gives up each piece at once.
    Rehearsal rehearsal([] {}, [] {}, std::chrono::milliseconds(0));
    ScreenPainter painter(&rehearsal);
    const auto performNext = [&] {
        for (int32_t tries = 0; tries < 100; ++tries) {
            if (rehearsal.PerformNext(painter)) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    };
    int32_t count = 0;
    for (; performNext(); ++count)
        ASSERT_EQ(painter.Paint(200, 200).Read().pixels, expected.pixels) << "after piece " << count;
    EXPECT_GT(count, 30);
    // The thread must not write into the log, so a fault leaves the piece.
    EXPECT_THROW(painter.Rehearse("nonsense", false), std::runtime_error);
    EXPECT_EQ(glGetError(), GLenum{GL_NO_ERROR});
    EXPECT_TRUE(log.lines.empty()) << log.lines.front().text;
}

TEST_F(WorldPictureTest, PassesWorkInTheirOrderAndFaultyOnesCopy) {
    const auto addPass = [&](const std::string& color) {
        const Ref<CodePass> pass = camera->GetObject()->AddComponent<CodePass>();
        pass->material = Material::Create(Shader::Create("pass"));
        pass->material->shader->code = {
            "uniform float _Part;",
            "vec4 Shade(vec2 uv) { vec4 c = texture(_MainTex, uv); return " + color + "; }"};
        pass->material->SetFloat("_Part", 0.2f);
        return pass;
    };
    const Ref<CodePass> swap = addPass("c.bgra");
    addPass("nonsense");
    addPass("c")->material = nullptr;
    addPass("vec4(c.r * _Part, c.gba)");

    const LogRecorder log;
    EXPECT_EQ(At(), Color32(51, 0, 0));
    EXPECT_EQ(log.Count(LogLevel::Error), 2u);
    swap->SetEnabled(false);
    EXPECT_EQ(At(), Color32(0, 0, 255));
    EXPECT_EQ(Pictures::GetBorrowedCount(), 0);
}

TEST_F(WorldPictureTest, EachPostEffectShowsWhereItShould) {
    camera->background = {0.3f, 0.3f, 0.3f};
    AddBox(ShaderKind::Unlit, Color::white, {2, 0, 2});  // up to 80 pixels right of the middle and above it
    const Ref<PostProcessing> stack = camera->GetObject()->AddComponent<PostProcessing>();
    using Profile = PostProcessingProfile;
    const struct {
        const char* what;
        void (*set)(Profile&);
        int32_t x, y;
    } cases[] = {
        {"bloom", [](Profile& p) { p.bloom = {.enabled = true, .intensity = 1, .threshold = 0.5f}; }, -3, 40},
        {"vignette", [](Profile& p) { p.vignette.enabled = true; }, -95, -95},
        {"mask",
         [](Profile& p) {
             p.vignette = {
                 .enabled = true, .mode = VignetteMode::Masked, .mask = Texture::Create(1, 1, Color::clear)};
         },
         0, -9},
        {"fringes", [](Profile& p) { p.chromaticAberration = {.enabled = true, .intensity = 2}; }, 82, 75},
        {"grading", [](Profile& p) { p.colorGrading.enabled = true; }, -50, -50},
        {"focus", [](Profile& p) { p.depthOfField = {.enabled = true, .focusDistance = 1, .kernelSize = 3}; },
         1, 40},
    };
    for (const auto& [what, set, x, y] : cases) {
        DestroyNow(std::exchange(stack->profile, new Profile()));
        EXPECT_FALSE(stack->ChangesPicture());
        const Color32 before = At(x, y);
        set(*stack->profile);
        EXPECT_GT(std::abs(At(x, y).b - before.b), 3) << what;
    }
    stack->profile->depthOfField.focusDistance = 9.5f;
    EXPECT_GT(At(1, 40).b, 250) << "what is in focus stays sharp";

    stack->profile->depthOfField.enabled = false;
    BloomEffect& bloom = stack->profile->bloom = {.enabled = true, .intensity = 0.5f, .threshold = 0.5f};
    const Color32 clean = At(-3, 40);
    bloom.lensDirt = Texture::Create(1, 1, Color::red);
    EXPECT_GT(At(-3, 40).r, clean.r + 10) << "dirt shines in its own colour";
    EXPECT_EQ(At(-3, 40).b, clean.b);
    bloom.enabled = false;
    ChromaticAberrationEffect& fringes = stack->profile->chromaticAberration;
    fringes = {.enabled = true, .spectralTexture = Texture::Create(1, 1, Color::white), .intensity = 2};
    EXPECT_GT(At(82, 75).r, 90) << "a white spectrum smears all colours alike";
    EXPECT_EQ(At(82, 75).r, At(82, 75).b);
    fringes.enabled = false;

    stack->profile->motionBlur.enabled = true;
    At();
    camera->layerMask = 0;
    Testing::RunFrame();
    EXPECT_GT(At(40, 40).r, 140) << "the box lingers";
    Testing::RunSeconds(1);
    EXPECT_NEAR(At(40, 40).r, 77, 2);
}

}  // namespace
