/*
 * Builds a demonstration scene entirely in code: a lit, turning world behind three interface
 * panels with controls, pictures and a scrolling list. Small helpers come first, painting textures
 * pixel by pixel, placing rectangles and assembling widgets from them; the panel builders then
 * only combine these helpers with fixed positions. The world is built before the input object and
 * the canvas, and the panels come last because they need the canvas as their parent. After that
 * the scene runs by itself through callbacks on the widgets and one component that turns the
 * table.
 */
#include "Demo.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/SceneObject.h"
#include "engine/Time.h"
#include "engine/Transform.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Lighting.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/space/Shader.h"
#include "engine/space/Sprite.h"
#include "engine/space/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"

using namespace engine;

namespace {

using Place = Ref<SceneObject>;

// An alpha below one lets the turning world shine through the panels.
constexpr Color panelColor{0.09f, 0.12f, 0.19f, 0.86f};
constexpr Color accentColor{0.95f, 0.65f, 0.2f, 1};
constexpr Color quietColor{0.25f, 0.33f, 0.48f, 1};
constexpr Color paleColor{0.86f, 0.9f, 0.97f, 1};

// ---- Pictures made on the spot ----

// `alphaAt` says how much of each pixel is covered, from -1..1 on both axes.
template <class Coverage> Ref<Texture> Paint(int32_t size, const Coverage& coverage) {
    const Ref<Texture> texture = Texture::Create(size, size);
    for (int32_t y = 0; y < size; ++y) {
        for (int32_t x = 0; x < size; ++x) {
            const float half = static_cast<float>(size) / 2;
            // Half a pixel is added to measure at the pixel's centre, which keeps the picture
            // symmetric. At size 32 the first column lies at 0.5 / 16 - 1 = -0.96875 and the last
            // at +0.96875.
            const Vector2 at((static_cast<float>(x) + 0.5f) / half - 1,
                             (static_cast<float>(y) + 0.5f) / half - 1);
            // Coverage is a distance from the edge, positive inside, where 1 is half the picture.
            // Times half it becomes pixels, and adding 0.5 gives an edge one pixel wide: on the
            // line the alpha is 0.5, half a pixel further in it is 1.
            const float alpha = std::clamp(coverage(at) * half + 0.5f, 0.0f, 1.0f);
            texture->SetPixel(x, y, Color(1, 1, 1, alpha));
        }
    }
    texture->MarkChanged();
    return texture;
}

// How far inside a box with round corners a point lies.
float InsideRoundBox(Vector2 at, float radius) {
    // The box is shrunk by the radius, and this is the way from that inner box to the point. With
    // radius 0.6 the middle of a side, (1, 0), gives 0.6 - 0.6 = 0, just on the edge, while the
    // corner (1, 1) gives 0.6 - 0.85, so it is outside. With radius 1 the inner box is a single
    // point and the shape a circle.
    const Vector2 way(std::max(std::abs(at.x) - 1 + radius, 0.0f),
                      std::max(std::abs(at.y) - 1 + radius, 0.0f));
    return radius - std::sqrt(way.x * way.x + way.y * way.y);
}

Ref<Sprite> RoundBox() {
    // Painted at the first call and then shared by every image that uses it, so changing this
    // sprite would change them all.
    static const Ref<Sprite> sprite = [] {
        const Ref<Sprite> made =
            Sprite::Create(Paint(32, [](Vector2 at) { return InsideRoundBox(at, 0.6f); }));
        // The corners have a radius of 0.6 * 16 = 9.6 pixels, so a border of 12 holds them whole
        // and leaves 8 pixels in the middle to stretch.
        made->border = {12, 12, 12, 12};
        return made;
    }();
    return sprite;
}

// For things so flat that the corners above would not fit.
Ref<Sprite> Pill() {
    static const Ref<Sprite> sprite = [] {
        const Ref<Sprite> made = Sprite::Create(Paint(10, [](Vector2 at) { return InsideRoundBox(at, 1); }));
        // Two borders of 5 use up the full 10 pixels, so the round ends fit exactly into the
        // slider's track, which is 10 high.
        made->border = {5, 5, 5, 5};
        return made;
    }();
    return sprite;
}

Ref<Sprite> Disc() {
    static const Ref<Sprite> sprite =
        Sprite::Create(Paint(64, [](Vector2 at) { return InsideRoundBox(at, 1); }));
    return sprite;
}

// Makes a new texture at each call, unlike the shared shapes above. BuildPictures can therefore
// change the wrapping of its own gem without touching the icons of the list.
Ref<Texture> Gem() {
    const Ref<Texture> texture = Texture::Create(64, 64, Color32(0, 0, 0, 0));
    for (int32_t y = 0; y < 64; ++y) {
        for (int32_t x = 0; x < 64; ++x) {
            const float across = std::abs(static_cast<float>(x) - 31.5f) / 30;
            const float up = (static_cast<float>(y) - 31.5f) / 30;
            // Points where both distances add up to less than 1 form a diamond. The factor 20 lets
            // the alpha rise to full within 0.05, about one and a half pixels, for a smooth edge.
            const float inside = (1 - across - std::abs(up)) * 20;
            // The gem gets lighter with growing y, the left half lighter still, and the rim beyond
            // 0.75 darker, which looks like cut faces.
            const float shine =
                0.55f + 0.45f * up + (x < 32 ? 0.15f : 0) - (across + std::abs(up) > 0.75f ? 0.2f : 0);
            texture->SetPixel(x, y,
                              Color(0.2f + 0.5f * shine, 0.35f + 0.55f * shine, 0.6f + 0.4f * shine,
                                    std::clamp(inside, 0.0f, 1.0f)));
        }
    }
    texture->MarkChanged();
    return texture;
}

// ---- Widgets ----

// References that only scenes set.
void SetField(const Ref<Component>& component, std::string_view field, const Ref<Object>& value) {
    // Finds the field by name in the type's description and writes the reference into the
    // component's memory. The name must be spelled as described, and the value must be of the type
    // the field refers to, since neither is checked here.
    const FieldInfo* info = component->GetType().FindField(field);
    info->type().reference.set(info->In(component.Get()), value.Get());
}

// From the parent's upper left corner.
Place Box(const std::string& name, const Place& parent, Rect area) {
    const Place place = SceneObject::CreateRectangle(name, parent);
    RectTransform& rect = place->GetRect();
    rect.SetAnchorMin({0, 1});
    rect.SetAnchorMax({0, 1});
    rect.SetPivot({0, 1});
    // Areas count y downwards from the top, but the rectangle counts it upwards, hence the minus:
    // an area at {20, 66} sits at (20, -66) from the upper left anchor.
    rect.SetAnchoredPosition({area.x, -area.y});
    rect.SetSize(area.Size());
    return place;
}

// Over the whole parent, but for a margin.
Place Fill(const std::string& name, const Place& parent, float margin = 0) {
    const Place place = SceneObject::CreateRectangle(name, parent);
    RectTransform& rect = place->GetRect();
    rect.SetAnchorMin({0, 0});
    rect.SetAnchorMax({1, 1});
    rect.SetOffsetMin({margin, margin});
    // The upper right offset has to be negative to move inwards. A margin of 6 in a box of 28
    // leaves 16.
    rect.SetOffsetMax({-margin, -margin});
    return place;
}

Ref<Image> AddImage(const Place& place, const Color& color, const Ref<Sprite>& sprite = RoundBox()) {
    const Ref<Image> image = place->AddComponent<Image>();
    image->SetSprite(sprite);
    // A sprite with a border keeps its corners undistorted at any size; one without is scaled as a
    // whole.
    image->SetKind(sprite->border.left > 0 ? ImageKind::Sliced : ImageKind::Simple);
    image->SetColor(color);
    return image;
}

Ref<Text> AddText(const Place& place, const std::string& words, int32_t size = 22,
                  TextAlignment alignment = TextAlignment::MiddleLeft, const Color& color = paleColor) {
    const Ref<Text> text = place->AddComponent<Text>();
    text->SetText(words);
    text->SetFontSize(size);
    text->SetAlignment(alignment);
    text->SetColor(color);
    // Labels lie on top of their buttons and toggles, so they must let taps through to them.
    text->SetHitTarget(false);
    return text;
}

Ref<Button> AddButton(const Place& parent, const std::string& words, Rect area,
                      const Color& color = accentColor) {
    // The words also become the object's name, so it can be found by them later.
    const Place place = Box(words, parent, area);
    AddImage(place, color);
    const Ref<Text> label =
        AddText(Fill("Label", place), words, 22, TextAlignment::MiddleCenter, Color::white);
    label->SetShadow(Color(0, 0, 0, 0.4f), {0, -2});
    return place->AddComponent<Button>();
}

Ref<Toggle> AddToggle(const Place& parent, const std::string& words, Rect area, const Ref<Sprite>& shape) {
    const Place place = Box(words, parent, area);
    // The box is 28 high in a row of 32, so 2 above centres it. The label starts at 38, which
    // leaves a gap of 10.
    const Place box = Box("Box", place, {0, 2, 28, 28});
    AddImage(box, quietColor, shape);
    const Ref<Image> mark = AddImage(Fill("Mark", box, 6), accentColor, shape);
    AddText(Box("Label", place, {38, 0, area.width - 38, 32}), words);
    place->SetActive(false);  // it shows its mark when it is switched on
    const Ref<Toggle> toggle = place->AddComponent<Toggle>();
    SetField(toggle, "mark", mark);
    place->SetActive(true);
    return toggle;
}

Ref<Slider> AddSlider(const Place& parent, const std::string& name, Rect area) {
    const Place place = Box(name, parent, area);
    AddImage(Box("Track", place, {0, area.height / 2 - 5, area.width, 10}), quietColor, Pill());
    // The fill gets a parent that matches the track, so its share of the parent's width is also
    // its share of the track.
    const Place fill = Fill("Fill", Box("FillArea", place, {0, area.height / 2 - 5, area.width, 10}));
    AddImage(fill, accentColor, Pill());
    const Place handle = Fill("Handle", place);
    // The size delta is added to the span between the anchors. When these meet on the value, the
    // handle is as wide as the slider is high, 26 by 26 for the volume, and the disc stays round.
    handle->GetRect().SetSizeDelta({area.height, 0});
    AddImage(handle, Color::white, Disc());
    const Ref<Slider> slider = place->AddComponent<Slider>();
    SetField(slider, "fillRect", fill->GetComponent<RectTransform>());
    SetField(slider, "handleRect", handle->GetComponent<RectTransform>());
    return slider;
}

Ref<InputField> AddInput(const Place& parent, const std::string& name, const std::string& hint, Rect area) {
    const Place place = Box(name, parent, area);
    AddImage(place, Color(0.04f, 0.06f, 0.1f, 1));
    const Ref<Text> placeholder =
        AddText(Fill("Hint", place, 10), hint, 20, TextAlignment::MiddleLeft, quietColor);
    // Hint and text fill the same area with the same margin, so typed words begin exactly where
    // the hint stood.
    const Ref<Text> label = AddText(Fill("Text", place, 10), "", 20);
    const Ref<InputField> field = place->AddComponent<InputField>();
    SetField(field, "label", label);
    SetField(field, "placeholder", placeholder);
    return field;
}

// ---- The panels ----

void BuildControls(const Place& canvas) {
    // The positions of the three panels are worked out by hand. With a margin of 24 all around
    // they span 1280 by 720: 916 + 340 + 24 across and 24 + 672 + 24 down.
    const Place panel = Box("Controls", canvas, {24, 24, 340, 672});
    AddImage(panel, panelColor);
    AddText(Box("Title", panel, {20, 14, 300, 40}), "Controls", 30)->SetStyle(FontStyle::Bold);

    const Ref<Button> start = AddButton(panel, "Start", {20, 66, 145, 52});
    const Ref<Button> off = AddButton(panel, "Disabled", {175, 66, 145, 52}, quietColor);
    off->SetInteractive(false);
    const Ref<Text> answer = AddText(Box("Answer", panel, {20, 122, 300, 30}), "Nothing was pressed yet", 18);
    start->clicked.Add(Bind(answer, [answer] { answer->SetText("Start was pressed"); }));

    AddToggle(panel, "Music", {20, 162, 145, 32}, RoundBox())->SetOn(true);
    AddToggle(panel, "Effects", {175, 162, 145, 32}, RoundBox());
    const Place choice = Box("Difficulty", panel, {20, 204, 300, 32});
    const Ref<ToggleGroup> group = choice->AddComponent<ToggleGroup>();
    float left = 0;
    for (const char* name : {"Easy", "Hard", "Epic"}) {
        AddToggle(choice, name, {left, 0, 98, 32}, Disc())->SetGroup(group);
        // Each choice is 98 wide, so a step of 100 leaves a gap of 2 and all three fit into the
        // 300 of their parent.
        left += 100;
    }
    // Switched on only after all three have joined the group, so the group knows every choice when
    // the first is made.
    choice->FindChild("Hard")->GetComponent<Toggle>()->SetOn(true);

    const Ref<Text> volume = AddText(Box("Volume", panel, {20, 248, 300, 28}), "Volume 70");
    const Ref<Slider> slider = AddSlider(panel, "VolumeSlider", {20, 280, 300, 26});
    // The maximum is raised before the value is set, so that 70 lies within the range.
    slider->SetMaximum(100);
    slider->SetWhole(true);
    slider->SetValue(70);
    // Added after the value was set, so the label's first text "Volume 70" is written by hand
    // above and must be kept in step with it. The cast to int avoids "70.000000", which
    // std::to_string makes of a float.
    slider->changed.Add(Bind(volume, [volume](float value) {
        volume->SetText("Volume " + std::to_string(static_cast<int>(value)));
    }));
    AddInput(panel, "Name", "Your name", {20, 322, 300, 46});

    const Ref<Text> rich =
        AddText(Box("Rich", panel, {20, 380, 300, 90}),
                "Texts have <b>bold</b>, <i>italic</i>, <color=#ffa633>coloured <b>and</b> "
                "nested</color> parts, and <size=28>sizes</size>.",
                20, TextAlignment::UpperLeft);
    rich->SetLineSpacing(1.1f);
    AddText(Box("Outlined", panel, {20, 480, 300, 46}), "Outlined", 36, TextAlignment::MiddleCenter,
            accentColor)
        ->SetOutline(Color(0.3f, 0.1f, 0, 1), 2);
    const Ref<Text> fitting =
        AddText(Box("Fitting", panel, {20, 530, 300, 34}), "This line is long but shrinks until it fits", 30,
                TextAlignment::MiddleCenter);
    // The size may vary between 10 and 30, so the line starts out too wide for its 300 and is made
    // smaller.
    fitting->SetBestFit(true);
    fitting->SetBestFitSizes(10, 30);
    // Cyrillic, Hangul, kana, Chinese characters and Thai in one text need glyphs far beyond those
    // of a Latin font.
    AddText(Box("Languages", panel, {20, 570, 300, 80}), "Здравствуй · 안녕하세요\nこんにちは · 你好 · สวัสดี",
            20, TextAlignment::MiddleCenter);
}

void BuildPictures(const Place& canvas) {
    const Place panel = Box("Pictures", canvas, {388, 560, 504, 136});
    AddImage(panel, panelColor);
    const Ref<Texture> gem = Gem();
    const Ref<Sprite> sprite = Sprite::Create(gem);
    // The lambda keeps its own left edge between calls, so the order of the calls is the order on
    // screen. Six pictures start at 16, 96 and so on up to 416, and the last ends at 488, 16 short
    // of the panel's 504.
    auto add = [&, left = 16.0f](const std::string& name) mutable {
        const Place place = Box(name, panel, {left, 16, 72, 72});
        AddText(Box(name + "Label", panel, {left - 8, 94, 88, 28}), name, 17, TextAlignment::MiddleCenter);
        left += 80;
        return place;
    };
    AddImage(add("Plain"), Color::white, sprite);
    AddImage(add("Tinted"), Color(1, 0.6f, 0.4f, 1), sprite);
    AddImage(add("Gray"), Color::white, sprite)
        ->SetMaterial(Material::Create(Shader::Create("Interface/Gray")));
    const Ref<Image> radial = AddImage(add("Radial"), accentColor, Disc());
    // Replaces the kind that AddImage chose from the sprite's border; the fill amount counts only
    // for filled images. At 0.7 the disc covers 252 of 360 degrees.
    radial->SetKind(ImageKind::Filled);
    radial->SetFillMethod(FillMethod::Radial);
    radial->SetFill(0.7f);
    const Ref<Image> bar = AddImage(add("Filled"), Color::white, sprite);
    bar->SetKind(ImageKind::Filled);
    bar->SetFill(0.5f);
    const Ref<RawImage> raw = add("Tiled")->AddComponent<RawImage>();
    // A part of 2 by 2 reaches beyond the texture, and only with repeating does that give four
    // gems instead of stretched edge pixels.
    gem->wrap = TextureWrap::Repeat;
    raw->SetTexture(gem);
    raw->SetPart({0, 0, 2, 2});
}

void BuildList(const Place& canvas) {
    const Place panel = Box("List", canvas, {916, 24, 340, 672});
    AddImage(panel, panelColor);
    AddText(Box("Title", panel, {20, 14, 300, 40}), "A list to scroll", 30)->SetStyle(FontStyle::Bold);

    const Place view = Box("View", panel, {20, 66, 300, 430});
    AddImage(view, Color(0, 0, 0, 0.25f));
    // Cuts off what reaches beyond the view, as the rows are taller than it is.
    view->AddComponent<Mask>();
    // The height of 100 is only a start. Twelve rows of 64, eleven gaps of 8 and 16 of padding
    // need 872, about twice the 430 of the view, so there is something to scroll.
    const Place rows = Box("Rows", view, {0, 0, 300, 100});
    const Ref<ColumnLayout> column = rows->AddComponent<ColumnLayout>();
    column->paddingTop = column->paddingBottom = column->paddingLeft = 8;
    column->spacing = 8;
    // The padding and spacing are plain fields that were written directly, so the layout has to be
    // told about them.
    column->Refresh();
    rows->AddComponent<SizeFitter>();
    // Made once before the loop, so all rows share one sprite and texture.
    const Ref<Sprite> gem = Sprite::Create(Gem());
    for (int i = 1; i <= 12; ++i) {
        const Place row = Box("Row " + std::to_string(i), rows, {0, 0, 284, 64});
        AddImage(row, quietColor);
        AddImage(Box("Icon", row, {10, 8, 48, 48}), Color::white, gem);
        AddText(Box("Name", row, {70, 6, 200, 28}), "Item " + std::to_string(i));
        AddText(Box("Count", row, {70, 34, 200, 22}),
                "<color=#ffa633>" + std::to_string(i * 35) + "</color> left", 17);
    }
    const Ref<ScrollView> scroll = view->AddComponent<ScrollView>();
    scroll->SetContent(rows->GetComponent<RectTransform>());

    const Place grid = Box("Grid", panel, {20, 512, 300, 140});
    const Ref<GridLayout> cells = grid->AddComponent<GridLayout>();
    // Four cells of 66 and three gaps of 12 fill the width of 300 exactly, so the eight cells form
    // two rows, 136 high within 140. A wider cell would push the fourth into the next row.
    cells->cellSize = {66, 62};
    cells->spacing = {12, 12};
    cells->Refresh();
    for (int i = 0; i < 8; ++i) {
        const float shade = static_cast<float>(i) / 8;
        // The area stays empty because the grid decides on place and size. The colours run from a
        // warm red in the first cell to blue in the last.
        AddImage(Box("Cell", grid, {}),
                 Color(0.9f - 0.6f * shade, 0.4f + 0.2f * shade, 0.3f + 0.6f * shade, 1));
    }
}

// ---- The world behind ----

class Turntable : public Component {
    DESCRIBED_COMPONENT
protected:
    // Scaling by the frame's time makes it 40 degrees a second at any frame rate, so a full turn
    // takes 9 seconds.
    void OnUpdate() override { GetTransform().Rotate({0, 40 * Time::DeltaTime(), 0}); }
};
DESCRIBE_COMPONENT(Turntable, Component, FIELDS())

Place AddShape(const std::string& name, MeshForm form, const Vector3& position, const Vector3& size,
               const Color& color, const Place& parent = nullptr) {
    const Place place = SceneObject::Create(name, parent);
    // The position is relative to the parent, so shapes placed on the turntable are carried around
    // with it.
    place->GetTransform().SetLocalPosition(position);
    const Ref<Mesh> mesh = Mesh::Create();
    mesh->parts.push_back({.form = form, .size = size, .color = color});
    mesh->MarkChanged();
    place->AddComponent<MeshRenderer>()->mesh = mesh;
    return place;
}

void BuildWorld() {
    const Place eye = SceneObject::Create("MainCamera");
    eye->tag = "MainCamera";
    eye->GetTransform().SetPosition({0, 3.4f, -7});
    // LookAt works from where the camera stands, so the position must be set first.
    eye->GetTransform().LookAt({0, 0.6f, 0});
    const Ref<Camera> camera = eye->AddComponent<Camera>();
    camera->fieldOfView = 40;
    camera->background = Color(0.42f, 0.55f, 0.72f, 1);

    const Place sun = SceneObject::Create("Sun");
    sun->GetTransform().SetAngles({50, -35, 0});
    const Ref<Light> light = sun->AddComponent<Light>();
    light->color = Color(1, 0.95f, 0.85f, 1);
    light->intensity = 0.8f;
    light->castsShadows = true;
    // The bluish ambient light keeps the sides turned away from the warm sun from going black.
    Lighting::SetAmbientColor(Color(0.42f, 0.47f, 0.58f, 1));

    // Centred at -0.1 and 0.2 high, the ground has its surface at 0. The turntable is just as high
    // and centred at 0.1, so it stands right on it.
    AddShape("Ground", MeshForm::Box, {0, -0.1f, 0}, {14, 0.2f, 14}, Color(0.45f, 0.6f, 0.42f, 1));
    const Place table = AddShape("Turntable", MeshForm::Cylinder, {0, 0.1f, 0}, {3.6f, 0.2f, 3.6f},
                                 Color(0.75f, 0.72f, 0.68f, 1));
    table->AddComponent<Turntable>();
    AddShape("Box", MeshForm::Box, {0, 0.75f, 0}, {1.1f, 1.1f, 1.1f}, Color(0.9f, 0.35f, 0.25f, 1), table);
    // Heights count from the turntable's centre, whose top is at 0.1. A ball 0.6 across therefore
    // has to be at 0.1 + 0.3 = 0.4 to lie on it, and the cone, 0.8 high, at 0.5.
    AddShape("Ball", MeshForm::Ball, {1.2f, 0.4f, -0.5f}, Vector3::one * 0.6f, Color(0.95f, 0.75f, 0.25f, 1),
             table);
    AddShape("Cone", MeshForm::Cone, {-1.1f, 0.5f, -0.6f}, {0.6f, 0.8f, 0.6f}, Color(0.3f, 0.5f, 0.9f, 1),
             table);
}

}  // namespace

void BuildDemo() {
    BuildWorld();
    SceneObject::Create("Input")->AddComponent<InputSystem>();
    const Place canvas = SceneObject::CreateRectangle("Canvas");
    canvas->AddComponent<Canvas>();
    BuildControls(canvas);
    BuildPictures(canvas);
    BuildList(canvas);
}
