#include "Interface.h"

#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

using LayoutTest = Interface;

std::string Show(const Rect& rect) {
    char text[80];
    std::snprintf(text, sizeof text, "%g %g %g %g", rect.x, rect.y, rect.width, rect.height);
    return text;
}

// In the parent's coordinates.
Rect PlaceOf(const Ref<SceneObject>& object) {
    const RectTransform& rect = object->GetRect();
    const Vector2 at = static_cast<Vector2>(rect.GetLocalPosition()) + rect.GetRect().Min();
    return {at.x, at.y, rect.GetWidth(), rect.GetHeight()};
}

}  // namespace

TEST_F(LayoutTest, AnchorsHoldARectangleInItsParent) {
    const Ref<SceneObject> parent =
        Add("Parent", nullptr, {}, {200, 100});  // from -100 to 100 and from -50 to 50
    const Ref<SceneObject> child = Add("Child", parent);
    struct {
        Vector2 min, max, pivot, position, size;
        const char* place;
    } const cases[] = {
        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {40, 20}, "-20 -10 40 20"},
        {{0, 1}, {0, 1}, {0, 1}, {10, -5}, {40, 20}, "-90 25 40 20"},        // hangs at the upper left corner
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}, "-100 -50 200 100"},  // fills
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {-20, -10}, "-90 -45 180 90"},  // with a margin
        {{0, 0}, {1, 0}, {0.5f, 0}, {0, 5}, {0, 30}, "-100 -45 200 30"},       // a bar at the bottom
        {{0.25f, 0}, {0.75f, 1}, {1, 1}, {0, 0}, {0, 0}, "-50 -50 100 100"},
    };
    RectTransform& rect = child->GetRect();
    for (const auto& each : cases) {
        rect.SetAnchorMin(each.min);
        rect.SetAnchorMax(each.max);
        rect.SetPivot(each.pivot);
        rect.SetAnchoredPosition(each.position);
        rect.SetSizeDelta(each.size);
        EXPECT_EQ(Show(PlaceOf(child)), each.place);

        // The offsets say the same in another way.
        const Vector2 offsetMin = rect.GetOffsetMin(), offsetMax = rect.GetOffsetMax();
        rect.SetOffsetMin({3, 4});
        rect.SetOffsetMax({-5, 6});
        EXPECT_EQ(rect.GetOffsetMin(), (Vector2{3, 4}));
        rect.SetOffsetMin(offsetMin);
        rect.SetOffsetMax(offsetMax);
        EXPECT_EQ(Show(PlaceOf(child)), each.place);

        rect.SetSize({60, 30});
        EXPECT_EQ(rect.GetSize(), (Vector2{60, 30}));
        const Vector3 place = rect.GetLocalPosition();
        rect.SetLocalPosition(place + Vector3(7, 8, 9));
        EXPECT_EQ(rect.GetAnchoredPosition3D(), Vector3(each.position) + Vector3(7, 8, 9));
        rect.SetAnchoredPosition3D(each.position);
    }
}

TEST_F(LayoutTest, TheCanvasFollowsTheScreen) {
    const Ref<SceneObject> corner = Add("Corner", nullptr);
    corner->GetRect().SetAnchorMin({1, 1});
    corner->GetRect().SetAnchorMax({1, 1});
    struct {
        int32_t width, height;
        Vector2 size;
        float factor;
    } const cases[] = {{1280, 720, {1280, 720}, 1},
                       {1920, 1080, {1280, 720}, 1.5f},
                       {2000, 720, {2000, 720}, 1},
                       {1280, 960, {1280, 960}, 1},
                       {640, 720, {1280, 1440}, 0.5f}};
    for (const auto& each : cases) {
        SetScreen(each.width, each.height);
        EXPECT_EQ(sheet->GetRect().GetSize(), each.size);
        EXPECT_EQ(sheet->GetComponent<Canvas>()->GetScaleFactor(), each.factor);
        Testing::RunFrame();
        EXPECT_EQ(corner->GetTransform().GetPosition(),
                  Vector3(static_cast<float>(each.width), static_cast<float>(each.height)));
    }
}

TEST_F(LayoutTest, GroupsArrangeTheirActiveChildren) {
    const Ref<SceneObject> parent = Add("Parent", nullptr, {}, {100, 60});
    parent->GetRect().SetPivot({0, 1});  // places count from the upper left corner
    std::vector<Ref<SceneObject>> children;
    for (const char* name : {"a", "hidden", "b", "c"}) children.push_back(Add(name, parent, {}, {20, 10}));
    children[1]->SetActive(false);
    children.erase(children.begin() + 1);
    const auto places = [&] {
        std::string result;
        for (const Ref<SceneObject>& child : children) result += Show(PlaceOf(child)) + " | ";
        return result;
    };

    const Ref<RowLayout> row = parent->AddComponent<RowLayout>();
    row->spacing = 5;
    row->paddingLeft = 10;
    row->Refresh();
    EXPECT_EQ(places(), "10 -10 20 10 | 35 -10 20 10 | 60 -10 20 10 | ");
    row->alignment = TextAlignment::LowerRight;
    row->Refresh();
    EXPECT_EQ(places(), "30 -60 20 10 | 55 -60 20 10 | 80 -60 20 10 | ");
    row->alignment = TextAlignment::UpperLeft;
    row->controlsWidth = row->expandsWidth = row->controlsHeight = row->expandsHeight = true;
    row->Refresh();
    EXPECT_EQ(places(), "10 -60 26.6667 60 | 41.6667 -60 26.6667 60 | 73.3333 -60 26.6667 60 | ");
    DestroyNow(row);

    const Ref<ColumnLayout> column = parent->AddComponent<ColumnLayout>();
    for (const Ref<SceneObject>& child : children) child->GetRect().SetSize({20, 10});
    column->spacing = 2;
    column->alignment = TextAlignment::MiddleCenter;
    column->Refresh();
    EXPECT_EQ(places(), "40 -23 20 10 | 40 -35 20 10 | 40 -47 20 10 | ");
    DestroyNow(column);

    const Ref<GridLayout> grid = parent->AddComponent<GridLayout>();
    grid->cellSize = {40, 20};
    grid->spacing = {10, 5};
    grid->Refresh();
    EXPECT_EQ(places(), "0 -20 40 20 | 50 -20 40 20 | 0 -45 40 20 | ");
    grid->lineLength = 1;
    grid->Refresh();
    EXPECT_EQ(places(), "0 -20 40 20 | 0 -45 40 20 | 0 -70 40 20 | ");
    grid->fillsColumnsFirst = true;
    grid->Refresh();
    EXPECT_EQ(places(), "0 -20 40 20 | 50 -20 40 20 | 100 -20 40 20 | ");

    // Switched off it leaves everything in its place, and takes up its work again when switched on.
    grid->SetEnabled(false);
    children[0]->SetActive(false);
    EXPECT_EQ(Show(PlaceOf(children[1])), "50 -20 40 20");
    children[1]->GetRect().SetAnchoredPosition({0, 0});
    grid->SetEnabled(true);
    EXPECT_EQ(Show(PlaceOf(children[1])), "0 -20 40 20");
}

// What is read right after a write is right, through several layouts, hidden or not.
TEST_F(LayoutTest, ReadingSettlesWhatIsWaiting) {
    const Ref<SceneObject> list = Add("List", nullptr, {}, {200, 50});
    list->SetActive(false);
    const Ref<ColumnLayout> column = list->AddComponent<ColumnLayout>();
    column->controlsWidth = column->controlsHeight = column->expandsWidth = true;
    list->AddComponent<SizeFitter>();
    EXPECT_EQ(list->GetRect().GetHeight(), 0);

    const Ref<SceneObject> first = Add("First", list);
    const Ref<Text> text = first->AddComponent<Text>();
    text->SetText("One line");
    const Ref<SceneObject> second = Add("Second", list);
    second->AddComponent<Text>()->SetText("Below");
    const float line = text->GetPreferredHeight(200);
    EXPECT_EQ(first->GetRect().GetWidth(), 200);
    EXPECT_EQ(list->GetRect().GetHeight(), 2 * line);
    const float before = second->GetTransform().GetPosition().y;

    text->SetText("Now it is a text that needs four lines in a list that is only so narrow");
    EXPECT_EQ(text->GetLineCount(), 4u);
    EXPECT_EQ(list->GetRect().GetHeight(), 5 * line);
    list->GetRect().SetWidth(400);
    EXPECT_EQ(list->GetRect().GetHeight(), 3 * line);
    EXPECT_NE(second->GetTransform().GetPosition().y, before);

    DestroyNow(first);
    EXPECT_EQ(list->GetRect().GetHeight(), line);
}

// A short row stands in the middle, and a long one begins where the view does.
TEST_F(LayoutTest, AFitterCanFillItsParent) {
    const Ref<SceneObject> row = Add("Row", Add("View", nullptr, {}, {100, 20}));
    row->AddComponent<RowLayout>()->alignment = TextAlignment::MiddleCenter;
    const Ref<SizeFitter> fitter = row->AddComponent<SizeFitter>();
    fitter->fitsWidth = fitter->fillsWidth = true;
    fitter->Refresh();
    const Ref<SceneObject> first = Add("Child", row, {}, {40, 20});
    EXPECT_EQ(row->GetRect().GetWidth(), 100);
    EXPECT_EQ(PlaceOf(first).x, -20);
    for (int32_t i = 0; i < 3; ++i) Add("Child", row, {}, {40, 20});
    EXPECT_EQ(row->GetRect().GetWidth(), 160);
}

// Scenes leave the arranging to the group; code that takes over from it finds everything in its place.
TEST_F(LayoutTest, SwitchingAGroupOffFinishesItsWork) {
    const Ref<SceneObject> parent = Add("Parent", nullptr, {}, {100, 100});
    parent->SetActive(false);
    const Ref<RowLayout> row = parent->AddComponent<RowLayout>();
    const Ref<SceneObject> first = Add("First", parent, {}, {20, 10}),
                           second = Add("Second", parent, {}, {20, 10});
    row->SetEnabled(false);
    Add("Third", parent)->GetRect().SetSizeDelta({50, 50});
    EXPECT_EQ(Show(PlaceOf(first)), "-50 40 20 10");
    EXPECT_EQ(Show(PlaceOf(second)), "-30 40 20 10");
}

namespace {

struct SizeListener : Component {
    DESCRIBED_COMPONENT
public:
    int changes = 0;

protected:
    void OnRectChanged() override { ++changes; }
};
DESCRIBE_COMPONENT(SizeListener, Component, FIELDS())

}  // namespace

TEST_F(LayoutTest, ComponentsHearOfANewSize) {
    const Ref<SceneObject> parent = Add("Parent", nullptr);
    const Ref<SceneObject> stretched = Add("Stretched", parent);
    stretched->GetRect().SetAnchorMin({0, 0});
    stretched->GetRect().SetAnchorMax({1, 1});
    const Ref<SizeListener> inner = stretched->AddComponent<SizeListener>();
    const Ref<SizeListener> fixed = Add("Fixed", parent)->AddComponent<SizeListener>();
    Testing::RunFrame();
    inner->changes = fixed->changes = 0;

    parent->GetRect().SetWidth(300);
    parent->GetRect().SetWidth(310);
    Testing::RunFrames(3);
    EXPECT_EQ(inner->changes, 1);
    EXPECT_EQ(fixed->changes, 0);
    parent->GetRect().SetAnchoredPosition({5, 5});
    Testing::RunFrame();
    EXPECT_EQ(inner->changes, 1);
}
