#include "Interface.h"

#include "engine/scenefile/SceneBuilder.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/world/Scene.h"

using namespace engine;

namespace {

struct WidgetTest : Interface {
    std::string heard;

    // What an event reported since the last call.
    std::string Heard() { return std::exchange(heard, {}); }
    template <class T> auto Hear(const std::string& name) {
        return Bind(sheet, [this, name](T value) {
            if constexpr (std::is_same_v<T, std::string>)
                heard += name + value + " ";
            else
                heard += name + std::to_string(static_cast<int>(value)) + " ";
        });
    }

    Ref<Toggle> AddToggle(const char* name, const Ref<ToggleGroup>& group, float x) {
        const Ref<Toggle> toggle = AddImage(name, nullptr, {x, 0})->AddComponent<Toggle>();
        toggle->SetGroup(group);
        toggle->changed.Add(Hear<bool>(name));
        return toggle;
    }

    float AlphaOfFirstVertex() { return sheet->GetComponent<Canvas>()->GetDrawList().vertices.at(0).color.a; }
};

}  // namespace

TEST_F(WidgetTest, AButtonClicksOnlyWhenItMay) {
    const Ref<SceneObject> panel = Add("panel", nullptr, {}, {300, 300});
    const Ref<Button> button = AddImage("button", panel)->AddComponent<Button>();
    int clicks = 0;
    button->clicked.Add(Bind(sheet, [&clicks] { ++clicks; }));
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    button->SetInteractive(false);
    Tap({0, 0});
    InputSystem::Click(button->GetObject());
    EXPECT_EQ(clicks, 1);
    button->SetInteractive(true);

    const Ref<CanvasGroup> group = panel->AddComponent<CanvasGroup>();
    group->SetInteractive(false);
    Tap({0, 0});
    EXPECT_EQ(clicks, 1);
    const Ref<CanvasGroup> own = button->GetObject()->AddComponent<CanvasGroup>();
    own->SetIgnoresParentGroups(true);
    Tap({0, 0});
    EXPECT_EQ(clicks, 2);
}

TEST_F(WidgetTest, ATogglesEventTellsUnlessToldNotTo) {
    const Ref<Toggle> toggle = AddToggle("t", nullptr, 0);
    toggle->SetOn(true);
    toggle->SetOn(true);
    EXPECT_EQ(Heard(), "t1 ");
    toggle->SetOnSilently(false);
    EXPECT_FALSE(toggle->IsOn());
    Tap({0, 0});
    EXPECT_EQ(Heard(), "t1 ");
}

TEST_F(WidgetTest, OneToggleOfAGroupIsOn) {
    const Ref<ToggleGroup> group = sheet->AddComponent<ToggleGroup>();
    const Ref<Toggle> a = AddToggle("a", group, -200), b = AddToggle("b", group, 0),
                      c = AddToggle("c", group, 200);
    Tap({0, 0});
    Tap({200, 0});
    EXPECT_EQ(Heard(), "b1 b0 c1 ");
    Tap({200, 0});  // the last one stays on
    EXPECT_EQ(Heard(), "");
    EXPECT_EQ(group->GetOn(), c);
    a->SetOnSilently(true);
    EXPECT_FALSE(c->IsOn());
    EXPECT_EQ(Heard(), "");

    // A hidden toggle does not count.
    a->GetObject()->SetActive(false);
    b->SetOn(true);
    EXPECT_TRUE(a->IsOn());
    a->GetObject()->SetActive(true);
    EXPECT_FALSE(b->IsOn());
    EXPECT_EQ(Heard(), "b1 b0 ");
    group->SetAllOff();
    EXPECT_FALSE(group->GetOn());
}

TEST_F(WidgetTest, ASliderKeepsToItsBoundsAndTellsWhatChanged) {
    const Ref<SceneObject> object = AddImage("slider", nullptr, {}, {200, 20});
    const Ref<Slider> slider = object->AddComponent<Slider>();
    slider->changed.Add(Hear<float>(""));
    slider->SetMaximum(10);
    slider->SetValue(12);
    slider->SetValue(11);
    EXPECT_EQ(slider->GetValue(), 10);
    slider->SetValueSilently(4);
    slider->SetValueSilently(5);
    EXPECT_EQ(Heard(), "10 ");
    EXPECT_EQ(slider->GetPart(), 0.5f);
    slider->SetMaximum(3);
    EXPECT_EQ(Heard(), "3 ");
    slider->SetMaximum(10);
    slider->SetWhole(true);
    slider->SetValue(3.4f);
    EXPECT_EQ(Heard(), "");

    Tap({-80, 0});
    EXPECT_EQ(Heard(), "1 ");
    Touch({-80, 0}, {200, 0});
    EXPECT_EQ(Heard(), "10 ");
    slider->SetInteractive(false);
    Tap({-80, 0});
    EXPECT_EQ(Heard(), "");
}

TEST_F(WidgetTest, AFieldTakesWhatFitsItsKind) {
    const Ref<SceneObject> object = AddImage("field", nullptr);
    const Ref<InputField> field = object->AddComponent<InputField>();
    field->changed.Add(Hear<std::string>("="));
    field->ended.Add(Hear<std::string>("!"));
    const auto type = [&](std::string_view text) {
        Input::PutText(text);
        Testing::RunFrame();
    };
    type("before");  // nobody listens yet
    Tap({0, 0});
    EXPECT_TRUE(field->IsEditing());
    type("né");
    Input::PutKey(Key::Backspace, true);
    Testing::RunFrame();
    Input::PutKey(Key::Backspace, false);
    EXPECT_EQ(Heard(), "=né =n ");
    Tap({300, 0});
    EXPECT_EQ(Heard(), "!n ");
    type("after");
    EXPECT_EQ(field->GetText(), "n");

    struct {
        InputKind kind;
        const char* typed;
        const char* text;
    } const cases[] = {{InputKind::Integer, "-1a2-3.4", "-1234"},
                       {InputKind::Decimal, "1.5.6", "1.56"},
                       {InputKind::Alphanumeric, "a b_1é", "ab1"},
                       {InputKind::Standard, "a\nb", "ab"}};
    for (const auto& each : cases) {
        field->SetTextSilently("");
        field->SetKind(each.kind);
        field->BeginEditing();
        type(each.typed);
        EXPECT_EQ(field->GetText(), each.text);
    }
    // A new number takes the place of the old one.
    field->SetKind(InputKind::Integer);
    field->SetText("22");
    field->EndEditing();
    field->BeginEditing();
    type("7");
    type("5");
    EXPECT_EQ(field->GetText(), "75");
    field->SetKind(InputKind::Standard);
    field->SetLimit(3);
    field->SetText("12345");
    EXPECT_EQ(field->GetText(), "123");
    Heard();
    Input::PutKey(Key::Return, true);
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "!123 ");
}

TEST_F(WidgetTest, WhatAnInputMethodComposesBelongsToTheText) {
    const Ref<SceneObject> object =
        SceneBuilder("", nullptr)
            .Build("Field InputField(label=Label)\n  Label [fill] Text", Scenes::Shelf())[0];
    object->SetParent(sheet);
    const Ref<InputField> field = object->GetComponent<InputField>();
    const Ref<Text> label = object->GetComponentInChildren<Text>();
    field->BeginEditing();
    Testing::RunFrames(2);  // where a window is open, it leaves the last field first
    Input::PutText("민");
    Input::PutComposition("수");
    Testing::RunFrame();
    EXPECT_EQ(label->GetText(), "민수|");
    EXPECT_EQ(field->GetText(), "민");  // it may still change
    for (const char* text : {"1", "수"}) Input::PutText(text);
    Input::PutComposition("");
    Testing::RunFrame();
    EXPECT_EQ(field->GetText(), "민수1");
    Input::PutComposition("가");
    field->EndEditing();
    EXPECT_EQ(field->GetText(), "민수1가");
    field->BeginEditing();
    field->EndEditing();
    EXPECT_EQ(field->GetText(), "민수1가");
}

TEST_F(WidgetTest, AListScrollsGlidesAndSpringsBack) {
    const Ref<SceneObject> object = AddImage("view", nullptr, {}, {100, 100});
    const Ref<SceneObject> content = AddImage("content", object, {}, {100, 500});
    RectTransform& rect = content->GetRect();
    rect.SetAnchorMin({0, 1});
    rect.SetAnchorMax({1, 1});
    rect.SetPivot({0.5f, 1});
    rect.SetSizeDelta({0, 500});
    const Ref<ScrollView> view = object->AddComponent<ScrollView>();
    view->SetContent(Ref<RectTransform>(&rect));
    int moves = 0;
    view->moved.Add(Bind(view, [&moves](Vector2) { ++moves; }));

    EXPECT_EQ(view->GetNormalizedPosition().y, 1);
    view->SetNormalizedPosition({0, 0.5f});
    EXPECT_EQ(rect.GetAnchoredPosition(), (Vector2{0, 200}));
    Testing::RunFrames(3);
    EXPECT_EQ(moves, 1);
    view->SetNormalizedPosition({0, 1});

    // Follows the finger that has it, but for the threshold, and glides on when that is lifted.
    Input::PutDown(0, middle);
    Input::PutDown(1, middle);
    Testing::RunFrame();
    for (int i = 1; i <= 5; ++i) {
        Input::PutMove(0, middle + Vector2{0, static_cast<float>(i) * 15});
        Input::PutMove(1, middle - Vector2{0, static_cast<float>(i) * 15});
        Testing::RunFrame();
        EXPECT_EQ(rect.GetAnchoredPosition(), (Vector2{0, static_cast<float>(i) * 15 - 10}));
    }
    Input::PutUp(1, middle);
    Input::PutUp(0, middle + Vector2{0, 75});
    Testing::RunFrames(10);
    EXPECT_GT(rect.GetAnchoredPosition().y, 75);
    EXPECT_GT(view->GetVelocity().y, 0);
    view->StopMovement();
    const float still = rect.GetAnchoredPosition().y;
    Testing::RunFrames(10);
    EXPECT_EQ(rect.GetAnchoredPosition().y, still);

    // Pulled beyond its end it follows less and less, and comes back.
    view->SetNormalizedPosition({0, 1});
    Input::PutDown(0, middle);
    Testing::RunFrame();
    Input::PutMove(0, middle + Vector2{0, -10});
    Testing::RunFrame();
    Input::PutMove(0, middle + Vector2{0, -50});
    Testing::RunFrame();
    EXPECT_LT(rect.GetAnchoredPosition().y, -5);
    EXPECT_GT(rect.GetAnchoredPosition().y, -35);
    Input::PutUp(0, middle + Vector2{0, -50});
    Testing::RunSeconds(2);
    EXPECT_NEAR(rect.GetAnchoredPosition().y, 0, 0.01f);
    EXPECT_EQ(view->GetVelocity(), Vector2());

    // Also when it is hidden, or filled anew, on its way.
    rect.SetAnchoredPosition({0, -30});
    Testing::RunFrame();
    object->SetActive(false);
    object->SetActive(true);
    Testing::RunFrame();
    view->StopMovement();
    Testing::RunSeconds(2);
    EXPECT_NEAR(rect.GetAnchoredPosition().y, 0, 0.01f);
}

TEST_F(WidgetTest, ColoursAndAlphasMultiply) {
    const Ref<SceneObject> outer = Add("outer", nullptr);
    const Ref<SceneObject> object = AddImage("image", outer);
    const Ref<Image> image = object->GetComponent<Image>();
    EXPECT_EQ(AlphaOfFirstVertex(), 255);
    image->SetColor({1, 1, 1, 0.5f});
    EXPECT_EQ(AlphaOfFirstVertex(), 128);
    image->SetRendererAlpha(0.5f);
    EXPECT_EQ(AlphaOfFirstVertex(), 64);
    const Ref<CanvasGroup> group = outer->AddComponent<CanvasGroup>();
    group->SetAlpha(0.5f);
    EXPECT_EQ(AlphaOfFirstVertex(), 32);
    const Ref<CanvasGroup> own = object->AddComponent<CanvasGroup>();
    own->SetIgnoresParentGroups(true);
    EXPECT_EQ(AlphaOfFirstVertex(), 64);
    own->SetEnabled(false);
    group->SetEnabled(false);
    EXPECT_EQ(AlphaOfFirstVertex(), 64);
    image->SetRendererAlpha(0);
    EXPECT_TRUE(sheet->GetComponent<Canvas>()->GetDrawList().vertices.empty());
}

TEST_F(WidgetTest, PicturesAreCutAtMasksAndChangeOnlyWithTheScreen) {
    const Ref<SceneObject> window = Add("window", nullptr, {}, {100, 100});
    window->AddComponent<Mask>();
    const Ref<SceneObject> object = AddImage("image", window, {60, 0}, {60, 200});
    const Ref<Canvas> canvas = sheet->GetComponent<Canvas>();
    const auto drawnArea = [&] {
        const DrawList& list = canvas->GetDrawList();
        Vector2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
        for (const uint32_t index : list.indices) {
            const Vector3& at = list.vertices[index].position;
            min = {std::min(min.x, at.x), std::min(min.y, at.y)};
            max = {std::max(max.x, at.x), std::max(max.y, at.y)};
        }
        return Rect::FromMinMax(min, max);
    };
    EXPECT_EQ(drawnArea(), (Rect{30, -50, 20, 100}));

    const uint64_t version = canvas->GetDrawList().version;
    Testing::RunFrames(5);
    EXPECT_EQ(canvas->GetDrawList().version, version);
    object->GetTransform().SetLocalScale({0.5f, 0.25f, 1});
    EXPECT_EQ(drawnArea(), (Rect{45, -25, 5, 50}));
    const Ref<SceneObject> copy = SceneObject::Copy(object, sheet);
    EXPECT_EQ(drawnArea(), (Rect{45, -25, 30, 50}));
    DestroyNow(copy);
    window->GetRect().SetAnchoredPosition({100, 0});
    EXPECT_EQ(drawnArea(), (Rect{145, -25, 5, 50}));
    object->SetActive(false);
    EXPECT_TRUE(canvas->GetDrawList().indices.empty());
}

TEST_F(WidgetTest, UnderSomethingOpaqueNothingIsDrawn) {
    AddImage("wide", nullptr, {}, {200, 200})->GetComponent<Image>()->SetColor(Color::red);
    AddImage("hidden", nullptr, {20, 0}, {40, 40});
    const Ref<Image> cover = AddImage("cover", nullptr, {20, 0}, {100, 100})->GetComponent<Image>();
    cover->SetColor(Color::green);
    AddImage("veil", nullptr, {}, {300, 300})->GetComponent<Image>()->SetColor({0, 0, 0, 0.5f});
    // How much is drawn at a point, in quads; they keep the order of their corners.
    const auto layersAt = [&](Vector2 point) {
        const DrawList& list = sheet->GetComponent<Canvas>()->GetDrawList();
        int32_t count = 0;
        for (size_t i = 0; i < list.indices.size(); i += 6)
            count += Rect::FromMinMax(static_cast<Vector2>(list.vertices[list.indices[i]].position),
                                      static_cast<Vector2>(list.vertices[list.indices[i + 2]].position))
                         .Contains(point);
        return count;
    };
    const Vector2 beside[] = {{-31, 0}, {71, 0}, {20, 51}, {20, -51}, {-99, 99}, {99, -99}};
    for (const Vector2 point : beside) EXPECT_EQ(layersAt(point), 2) << point.x << ", " << point.y;
    for (const Vector2 point : {Vector2{20, 0}, {-29, 49}, {69, -49}}) EXPECT_EQ(layersAt(point), 2);
    cover->SetRendererAlpha(0.9f);
    EXPECT_EQ(layersAt({20, 0}), 4);
    EXPECT_EQ(layersAt({69, -49}), 3);
}
