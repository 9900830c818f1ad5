#include "Interface.h"

#include "engine/Time.h"
#include "engine/space/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"

using namespace engine;

namespace {

std::string heard;

struct Listener : Component, PointerDownHandler, PointerUpHandler, PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    void OnPointerDown(const PointerEvent&) override { heard += GetName() + " down "; }
    void OnPointerUp(const PointerEvent&) override { heard += GetName() + " up "; }
    void OnPointerClick(const PointerEvent&) override { heard += GetName() + " click "; }
};
DESCRIBE_COMPONENT(Listener, Component, FIELDS())

struct Dragger : Component, DragHandler {
    DESCRIBED_COMPONENT
public:
    void OnBeginDrag(const PointerEvent&) override { heard += GetName() + " begin "; }
    void OnDrag(const PointerEvent&) override { heard += GetName() + " drag "; }
    void OnEndDrag(const PointerEvent&) override { heard += GetName() + " end "; }
};
DESCRIBE_COMPONENT(Dragger, Component, FIELDS())

struct PointerTest : Interface {
    PointerTest() { heard.clear(); }

    std::string Heard() { return std::exchange(heard, {}); }
};

}  // namespace

TEST_F(PointerTest, WhatIsDrawnOnTopIsHitFirst) {
    const Ref<SceneObject> back = AddImage("back", nullptr, {}, {400, 400});
    const Ref<SceneObject> child = AddImage("child", back);
    const Ref<SceneObject> front = AddImage("front", nullptr, {50, 0});
    EXPECT_EQ(NamesAt({25, 0}), "front child back ");
    EXPECT_EQ(NamesAt({-25, 0}), "child back ");
    EXPECT_EQ(NamesAt({300, 0}), "");

    front->SetAsFirstSibling();
    EXPECT_EQ(NamesAt({25, 0}), "child back front ");
    child->GetComponent<Image>()->SetHitTarget(false);
    EXPECT_EQ(NamesAt({25, 0}), "back front ");
    child->GetComponent<Image>()->SetHitTarget(true);
    child->GetComponent<Image>()->SetColor(Color::clear);  // what is invisible is hit all the same
    child->GetTransform().SetLocalAngles({0, 0, 45});
    EXPECT_EQ(NamesAt({0, 70}), "child back ");
    EXPECT_EQ(NamesAt({45, 45}), "back front ");
    back->SetActive(false);
    EXPECT_EQ(NamesAt({25, 0}), "front ");
}

TEST_F(PointerTest, ACanvasThatMovesIntoAnotherIsTouchedWhereItStandsNow) {
    for (int changes = 0; changes < 60; ++changes) {  // however much went on in the other one before
        const Ref<SceneObject> window = SceneObject::CreateRectangle("Window");
        window->AddComponent<Canvas>()->SetOrder(1);
        AddImage("button", window);
        EXPECT_EQ(NamesAt({0, 0}), "button ");
        const Ref<SceneObject> other = SceneObject::CreateRectangle("Other");
        const Ref<Canvas> canvas = other->AddComponent<Canvas>();
        for (int i = 0; i < changes; ++i) canvas->MarkChanged();
        window->SetParent(other, false);
        window->GetRect().SetAnchoredPosition({300, 0});
        EXPECT_EQ(NamesAt({300, 0}), "button ") << changes;
        DestroyNow(other);
    }
}

TEST_F(PointerTest, GroupsMasksAndCanvasesLimitHits) {
    const Ref<SceneObject> panel = AddImage("panel", nullptr, {}, {200, 200});
    const Ref<SceneObject> item = AddImage("item", panel, {0, 90});
    EXPECT_EQ(NamesAt({0, 120}), "item ");
    panel->AddComponent<Mask>();
    EXPECT_EQ(NamesAt({0, 120}), "");
    EXPECT_EQ(NamesAt({0, 95}), "item panel ");

    const Ref<CanvasGroup> group = panel->AddComponent<CanvasGroup>();
    group->SetAlpha(0);
    EXPECT_EQ(NamesAt({0, 95}), "item panel ");
    group->SetTakesHits(false);
    EXPECT_EQ(NamesAt({0, 95}), "");
    const Ref<CanvasGroup> own = item->AddComponent<CanvasGroup>();
    EXPECT_EQ(NamesAt({0, 95}), "");
    own->SetIgnoresParentGroups(true);
    EXPECT_EQ(NamesAt({0, 95}), "item ");

    // A canvas with an order of its own lies over or under the rest of its sheet.
    group->SetTakesHits(true);
    AddImage("last", nullptr, {}, {200, 200});
    const Ref<Canvas> layer = item->AddComponent<Canvas>();
    EXPECT_EQ(NamesAt({0, 95}), "last item panel ");
    layer->SetOrder(1);
    EXPECT_EQ(NamesAt({0, 95}), "item last panel ");
    layer->SetOrder(-1);
    EXPECT_EQ(NamesAt({0, 95}), "last panel item ");
    sheet->GetComponent<Canvas>()->SetTakesHits(false);
    EXPECT_EQ(NamesAt({0, 95}), "");
}

TEST_F(PointerTest, ACanvasIsTouchedThroughItsCamera) {
    const Ref<SceneObject> eye = SceneObject::Create("Eye");
    eye->GetTransform().SetPosition({0, 500, 0});
    const Ref<Camera> camera = eye->AddComponent<Camera>();
    camera->orthographic = true;
    camera->orthographicSize = 4;
    const Ref<Canvas> canvas = sheet->GetComponent<Canvas>();
    canvas->SetMode(CanvasMode::Camera);
    canvas->SetPlaneDistance(5);
    canvas->SetCamera(camera);
    const Ref<SceneObject> image = AddImage("image", nullptr, {200, 100});
    EXPECT_NEAR(image->GetTransform().GetPosition().x, 200 * 8 / 720.0f, 0.001f);
    EXPECT_NEAR(image->GetTransform().GetPosition().z, 5, 0.001f);
    EXPECT_EQ(NamesAt({240, 140}), "image ");
    EXPECT_EQ(NamesAt({260, 140}), "");
    EXPECT_TRUE(image->GetRect().ContainsScreenPoint(middle + Vector2{240, 140}, camera));

    eye->GetTransform().SetPosition({7, 500, 0});
    Testing::RunFrame();
    EXPECT_EQ(NamesAt({240, 140}), "image ");
}

TEST_F(PointerTest, EventsGoToTheNearestHandler) {
    const Ref<SceneObject> list = AddImage("list", nullptr, {}, {300, 300});
    list->AddComponent<Dragger>();
    const Ref<SceneObject> button = AddImage("button", list);
    button->AddComponent<Listener>();
    const Ref<SceneObject> label = AddImage("label", button, {}, {50, 50});

    Tap({0, 0});
    EXPECT_EQ(Heard(), "button down button up button click ");
    Touch({0, 0}, {5, 0});
    EXPECT_EQ(Heard(), "button down button up button click ");
    // Scrolling takes the finger away from the button.
    Touch({0, 0}, {20, 0});
    EXPECT_EQ(Heard(), "button down button up list begin list drag list end ");
    Touch({100, 0}, {0, 0});
    EXPECT_EQ(Heard(), "list begin list drag list end ");
    // Also a second one, which only goes along.
    Input::PutDown(0, middle + Vector2{100, 0});
    Input::PutDown(1, middle);
    Testing::RunFrame();
    for (int i = 0; i < 2; ++i) Input::PutMove(i, middle + Vector2{20, 0});
    Testing::RunFrame();
    for (int i = 0; i < 2; ++i) Input::PutUp(i, middle + Vector2{20, 0});
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "button down list begin list drag button up list end ");

    // Where nobody wants the drag, a press that ends over the same button clicks.
    DestroyNow(list->GetComponent<Dragger>());
    Touch({0, 0}, {40, 0});
    EXPECT_EQ(Heard(), "button down button up button click ");
    Touch({0, 0}, {100, 0});
    EXPECT_EQ(Heard(), "button down button up ");

    Input::PutDown(0, middle);
    Testing::RunFrame();
    Input::PutCancel(0);
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "button down button up ");

    button->AddComponent<Listener>()->SetEnabled(false);
    button->AddComponent<Listener>();
    EXPECT_TRUE(InputSystem::Click(label));
    EXPECT_EQ(Heard(), "button click button click ");
    EXPECT_FALSE(InputSystem::Click(list));
}

TEST_F(PointerTest, AFingerThatSlidesTapsWhereThereIsNothingToScroll) {
    const Ref<SceneObject> list = AddImage("list", nullptr, {}, {300, 300});
    const Ref<SceneObject> row = AddImage("row", list);
    row->AddComponent<Listener>();
    list->AddComponent<ScrollView>()->SetContent(Ref<RectTransform>(&row->GetRect()));
    Touch({0, 0}, {20, 0});
    EXPECT_EQ(Heard(), "row down row up row click ");
    Touch({-40, 0}, {40, 0});  // meant to scroll
    EXPECT_EQ(Heard(), "row down row up ");
    for (const float x : {-40.0f, -20.0f, 40.0f}) {  // with two fingers as well
        for (int i = 0; i < 2; ++i) (x == -40 ? Input::PutDown : Input::PutMove)(i, middle + Vector2{x, 0});
        Testing::RunFrame();
    }
    for (int i = 0; i < 2; ++i) Input::PutUp(i, middle + Vector2{40, 0});
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "row down row down row up row up ");
    row->GetRect().SetSizeDelta({100, 500});
    Touch({0, 0}, {20, 0});
    EXPECT_EQ(Heard(), "row down row up row click ");
    Touch({0, 0}, {0, 20});
    EXPECT_EQ(Heard(), "row down row up ");

    // A drag that begins across the list and then scrolls it is no first tap either.
    Input::PutDown(0, middle);
    for (const float y : {0.0f, 60.0f}) {
        Testing::RunFrame();
        Input::PutMove(0, middle + Vector2{20, y});
    }
    Testing::RunFrame();
    AddImage("next", nullptr);
    EXPECT_TRUE(InputSystem::Current()->CanPress(middle));
}

TEST_F(PointerTest, AFingerAndThePalmBesideItClickOnce) {
    AddImage("a", nullptr)->AddComponent<Listener>();
    for (int i = 0; i < 2; ++i) Input::PutDown(i, middle);
    Testing::RunFrame();
    for (int i = 0; i < 2; ++i) Input::PutUp(i, middle);
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "a down a down a up a click a up ");
}

TEST_F(PointerTest, FiveFingersPressOnTheirOwn) {
    for (int i = 0; i < 6; ++i)
        AddImage(std::to_string(i).c_str(), nullptr, {static_cast<float>(i) * 100 - 300, 0})
            ->AddComponent<Listener>();
    for (int i = 0; i < 6; ++i) Input::PutDown(i, middle + Vector2{static_cast<float>(i) * 100 - 300, 0});
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "0 down 1 down 2 down 3 down 4 down ");
    EXPECT_EQ(Input::Touches().size(), 5u);
    Input::PutUp(3, middle + Vector2{0, 200});
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "3 up ");
    Testing::RunFrame();
    EXPECT_EQ(Input::Touches().size(), 4u);
}

// A touch that is shorter than a frame still begins in one and ends in another.
TEST_F(PointerTest, AQuickTapIsNotLost) {
    AddImage("a", nullptr)->AddComponent<Listener>();
    for (int i = 0; i < 2; ++i) {
        Input::PutDown(0, middle);
        Input::PutUp(0, middle);
    }
    std::string phases;
    for (int i = 0; i < 5; ++i) {
        Testing::RunFrame();
        phases += Input::Touches().empty() ? "-" : EnumText(Input::Touches()[0].phase);
    }
    EXPECT_EQ(phases, "BeganEndedBeganEnded-");
    EXPECT_EQ(Heard(), "a down a up a click a down a up a click ");
}

TEST_F(PointerTest, AClickMayDestroyItsButton) {
    for (const bool atOnce : {true, false}) {
        const Ref<SceneObject> window = AddImage("window", nullptr);
        const Ref<SceneObject> object = AddImage("button", window);
        const Ref<Button> button = object->AddComponent<Button>();
        Testing::RunSeconds(0.5f);
        int clicks = 0;
        button->clicked.Add(Bind(button, [&clicks, window, atOnce] {
            ++clicks;
            if (atOnce)
                DestroyNow(window);
            else
                Destroy(window);
        }));
        button->clicked.Add(Bind(sheet, [&clicks] { ++clicks; }));
        Tap({0, 0});
        EXPECT_EQ(clicks, 2);
        EXPECT_FALSE(window);
        EXPECT_FALSE(button);
        EXPECT_EQ(NamesAt({0, 0}), "");
    }
}

TEST_F(PointerTest, WhatCameToLieUnderTheThumbTakesNoPressBeforeItWasSeen) {
    const Ref<SceneObject> price = AddImage("price", nullptr);
    const Ref<SceneObject> box = AddImage("box", nullptr, {}, {600, 300});
    const Ref<SceneObject> buy = AddImage("buy", box);
    box->AddComponent<Dragger>();
    box->SetActive(false);
    for (const Ref<SceneObject>& button : {price, buy}) {
        button->AddComponent<Listener>();
        button->AddComponent<Button>()->clicked.Add(
            Bind(box, [box] { box->SetActive(!box->IsActiveSelf()); }));
    }
    AddImage("other", box, {200, 0})->AddComponent<Listener>();
    const Hold pause = Time::Pause();
    const std::string tapped = "price down price up price click ";

    Tap({0, 0});
    Tap({30, 10});
    EXPECT_EQ(Heard(), tapped);
    Tap({200, 0});
    EXPECT_EQ(Heard(), "other down other up other click ");
    Tap({0, 0});  // the other thumb was there in between
    EXPECT_EQ(Heard(), "");
    Testing::RunFrame(0.5f);
    Tap({0, 0});
    EXPECT_EQ(Heard(), "buy down buy up buy click ");
    Testing::RunFrame(0.3f);
    Tap({0, 0});
    EXPECT_EQ(Heard(), "");
    Testing::RunFrame(0.1f);
    Tap({0, 0});
    EXPECT_EQ(Heard(), tapped);

    // What was tapped takes the next one at once, even if something lay over it meanwhile. So does a list that is
    // moved, and whatever that brings under the thumb.
    box->SetActive(false);
    Tap({0, 0});
    EXPECT_EQ(Heard(), tapped);
    Touch({0, 0}, {60, 0});
    Tap({0, 0});
    EXPECT_EQ(Heard(), "box begin box drag box end buy down buy up buy click ");

    // A box that went away and came back has something new to say.
    box->SetActive(true);
    Tap({0, 0});
    EXPECT_EQ(Heard(), "");
}

TEST_F(PointerTest, WhatComesBesideAPlaceThatIsLeftEmptyWaitsToBeSeenToo) {
    const Ref<SceneObject> link = AddImage("link", nullptr);
    const Ref<SceneObject> tab = AddImage("tab", nullptr, {100, 0});
    tab->AddComponent<Listener>();
    tab->SetActive(false);
    link->AddComponent<Button>()->clicked.Add(Bind(tab, [=] {
        tab->SetActive(true);
        Destroy(link);
    }));
    const Hold pause = Time::Pause();
    Tap({30, 0});
    Tap({60, 0});
    EXPECT_EQ(Heard(), "");
    Testing::RunFrame(0.4f);
    Tap({60, 0});
    EXPECT_EQ(Heard(), "tab down tab up tab click ");
}

TEST_F(PointerTest, WhatPassesBehindTheInterfaceTakesTapsAtOnce) {
    const Ref<SceneObject> layer = Add("layer", nullptr);
    layer->AddComponent<Canvas>()->SetOrder(-1);
    for (int i = 0; i < 3; ++i) {
        layer->GetRect().SetAnchoredPosition({static_cast<float>(i) * -200, 0});
        AddImage(std::to_string(i).c_str(), layer, {static_cast<float>(i) * 200, 0})
            ->AddComponent<Listener>();
        Tap({0, 0});
    }
    EXPECT_EQ(Heard(), "0 down 0 up 0 click 1 down 1 up 1 click 2 down 2 up 2 click ");
}

TEST_F(PointerTest, AButtonThatIsHeldDownDoesNotAnswerTheNextQuestion) {
    const Ref<SceneObject> no = AddImage("no", nullptr);
    no->AddComponent<Listener>();
    Input::PutDown(0, middle);
    for (const bool isShown : {true, false, true}) {
        no->SetActive(isShown);
        Testing::RunFrame();
    }
    Input::PutUp(0, middle);
    Testing::RunFrame();
    EXPECT_EQ(Heard(), "no down no up ");
}

TEST_F(PointerTest, TheSystemFollowsTheGameThroughItsScenes) {
    AddImage("a", nullptr)->AddComponent<Listener>();
    DestroyNow(InputSystem::Current()->GetObject());
    EXPECT_FALSE(InputSystem::Current());
    Tap({0, 0});
    EXPECT_EQ(Heard(), "");
    const Ref<SceneObject> object = SceneObject::Create("New");
    object->AddComponent<InputSystem>()->SetDragThreshold(30);
    object->SurviveSceneLoads();
    Tap({0, 0});
    EXPECT_EQ(Heard(), "a down a up a click ");
}
