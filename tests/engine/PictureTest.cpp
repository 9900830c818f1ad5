#include "engine/Window.h"

#include "engine/Interface.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/space/PicturePass.h"
#include "engine/space/Shader.h"
#include "engine/space/Sprite.h"
#include "engine/space/Texture.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RawImage.h"
#include "engine/world/Transform.h"

using namespace engine;

// Pictures are taken without a screen. Points count from the middle.
struct PictureTest : Interface {
    PictureTest() { EXPECT_TRUE(Window::IsOpen() || Window::Open("Tests", false)); }

    static Color32 At(const Picture& picture, Vector2 point) {
        const auto [r, g, b, a] = picture.At(picture.width / 2 + static_cast<int32_t>(point.x),
                                             picture.height / 2 - static_cast<int32_t>(point.y));
        return {r, g, b, a};
    }

    Ref<SceneObject> AddColor(const char* name, const Color& color, Vector2 position, Vector2 size,
                              const Ref<SceneObject>& parent = nullptr) {
        const Ref<SceneObject> object = AddImage(name, parent, position, size);
        object->GetComponent<Image>()->SetColor(color);
        return object;
    }
};

TEST_F(PictureTest, ShowsTheInterfaceInOrderBlendedAndCutToMasks) {
    AddColor("Back", Color::red, {0, 0}, {400, 200});
    AddColor("Front", Color(0, 0, 1, 0.5f), {100, 0}, {200, 100});
    const Ref<SceneObject> window = Add("Window", nullptr, {0, -200}, {100, 100});
    window->AddComponent<Mask>();
    AddColor("Cut", Color::green, {50, 0}, {100, 100}, window);

    const Ref<Texture> pixels = Texture::Create(2, 2);  // the lower row blue, the upper one yellow
    pixels->smooth = false;
    for (const int32_t x : {0, 1}) {
        pixels->SetPixel(x, 0, Color::blue);
        pixels->SetPixel(x, 1, Color::yellow);
    }
    pixels->MarkChanged();
    const Ref<RawImage> raw = Add("Raw", nullptr, {-400, 0})->AddComponent<RawImage>();
    raw->SetTexture(pixels);
    const Ref<SceneObject> gray = AddColor("Gray", Color::green, {400, 0}, {100, 100});
    gray->GetComponent<Image>()->SetMaterial(Material::Create(Shader::Create("Interface/Gray")));

    const Ref<Texture> tall = Texture::Create(2, 4);  // red below what fits into a square
    tall->smooth = false;
    for (const int32_t x : {0, 1})
        for (const int32_t y : {0, 1, 2, 3})
            tall->SetPixel(x, y, y == 2 ? Color::blue : y == 3 ? Color::yellow : Color::red);
    tall->MarkChanged();
    const Ref<Image> covering = AddImage("Covering", nullptr, {-400, 200}, {100, 100})->GetComponent<Image>();
    covering->SetSprite(Sprite::Create(tall));
    covering->SetKind(ImageKind::Cover);

    const Picture picture = Window::TakePicture();
    const struct {
        const char* what;
        Vector2 point;
        Color32 color;
    } cases[] = {
        {"nothing", {0, 300}, {0, 0, 0}},
        {"the back one", {-100, 0}, {255, 0, 0}},
        {"half a colour over another", {100, 0}, {127, 0, 128}},
        {"inside of the mask", {25, -200}, {0, 255, 0}},
        {"outside of the mask", {75, -200}, {0, 0, 0}},
        {"the texture's lower row", {-400, -25}, {0, 0, 255}},
        {"the texture's upper row", {-400, 25}, {255, 235, 4}},
        {"the lower end of what covers a square", {-400, 155}, {0, 0, 255}},
        {"its upper end", {-400, 245}, {255, 235, 4}},
        {"a colour in gray", {400, 0}, {62, 97, 62}},
    };
    for (const auto& [what, point, color] : cases) {
        const Color32 found = At(picture, point);
        const int32_t difference =
            std::abs(found.r - color.r) + std::abs(found.g - color.g) + std::abs(found.b - color.b);
        EXPECT_LE(difference, 3) << what << ": " << int(found.r) << " " << int(found.g) << " "
                                 << int(found.b);
    }

    // A change of the pixels shows, and so does another size of the screen.
    pixels->SetPixel(0, 0, Color::green);
    pixels->SetPixel(1, 0, Color::green);
    pixels->MarkChanged();
    SetScreen(640, 360);
    Testing::RunFrame();
    const Picture small = Window::TakePicture();
    EXPECT_EQ(small.width, 640);
    EXPECT_EQ(At(small, {-200, -12}), Color32(0, 255, 0));

    DestroyNow(tall);  // what showed it hinders nobody else
    EXPECT_EQ(At(Window::TakePicture(), {-200, -12}), Color32(0, 255, 0));
}

TEST_F(PictureTest, LightsTheWorldBehindTheInterface) {
    const Ref<SceneObject> eye = SceneObject::Create("Eye");
    const Ref<Camera> camera = eye->AddComponent<Camera>();
    camera->orthographic = true;  // 72 pixels a unit
    camera->background = Color::blue;
    camera->layerMask = 1;
    eye->GetTransform().SetPosition({0, 0, -5});
    const Ref<SceneObject> sun = SceneObject::Create("Sun");
    sun->GetTransform().SetAngles({0, 90, 0});  // from the left
    sun->AddComponent<Light>();

    const auto addBox = [](Vector3 position, int32_t layer) {
        const Ref<SceneObject> box = SceneObject::Create("Box");
        box->layer = layer;
        box->GetTransform().SetPosition(position);
        box->GetTransform().SetAngles({0, 45, 0});
        box->AddComponent<MeshRenderer>()->mesh = Mesh::CreateBox();
    };
    addBox({0, 0, 0}, 0);
    addBox({3, 0, 0}, 1);
    AddColor("Over", Color::red, {0, 30}, {20, 20});

    const Picture picture = Window::TakePicture();
    EXPECT_EQ(At(picture, {-100, 0}), Color32(0, 0, 255)) << "the background";
    EXPECT_GT(At(picture, {-25, 0}).r, At(picture, {25, 0}).r + 50)
        << "the side in the light is the bright one";
    EXPECT_EQ(At(picture, {216, 0}), Color32(0, 0, 255)) << "layers that the camera leaves out";
    EXPECT_EQ(At(picture, {0, 30}), Color32(255, 0, 0)) << "the interface lies in front";
}

TEST_F(PictureTest, ShowsWhatACameraDrawsIntoATexture) {
    const Ref<SceneObject> eye = SceneObject::Create("Eye");
    const Ref<Camera> camera = eye->AddComponent<Camera>();
    camera->orthographic = true;
    camera->orthographicSize = 1;
    camera->background = Color::green;
    camera->target = Texture::CreateTarget(64, 64);
    const Ref<SceneObject> box = SceneObject::Create("Box");  // fills the upper half
    box->GetTransform().SetPosition({0, 1, 5});
    box->GetTransform().SetLocalScale({4, 2, 1});
    box->AddComponent<MeshRenderer>()->mesh = Mesh::CreateBox(Vector3::one, Color::blue);
    Add("Mirror", nullptr, {}, {200, 200})->AddComponent<RawImage>()->SetTexture(camera->target);

    const Picture picture = Window::TakePicture();
    EXPECT_EQ(At(picture, {0, -50}), Color32(0, 255, 0));
    EXPECT_EQ(At(picture, {0, 50}).g, 0);
    EXPECT_EQ(At(picture, {150, 0}), Color32(0, 0, 0)) << "the screen itself stays black";
}

// Each size that a window's edge passes would stay for seconds.
TEST_F(PictureTest, NothingInTheScreensOldSizeIsKept) {
    Window::TakePicture();
    const Ref<Texture> old = Pictures::Borrow(64, 64);
    Pictures::GiveBack(old);
    Window::TakePicture();
    EXPECT_TRUE(old);
    ++Device::Get().screenWidth;
    Window::TakePicture();
    EXPECT_FALSE(old);
}
