/*
 * Checks how scene text becomes objects, components, references and event bindings, and what is
 * logged about text that cannot be read. Build() hands a text to a SceneBuilder that puts the
 * objects into Scenes::Shelf() and returns the roots; the tests then inspect these and the
 * recorded log. TestShop and ShopRow supply a field for each kind of value and three operations
 * for events to call. One test leaves the builder out and takes text through the parser and writer
 * alone.
 */
#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/math/Color.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Event.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

DESCRIBED_ENUM(ShopTab, int32_t, Gems, Gold)

struct ShopRow {
    DESCRIBED_RECORD
    int32_t id = 0;
    ShopTab tab = ShopTab::Gems;
};
// The order given here is the order of values without names: (1 Gold) sets `id` and then `tab`,
// while (id=2) leaves `tab` at its default.
DESCRIBE(ShopRow, id, tab)

class TestShop : public Component {
    DESCRIBED_COMPONENT
public:
    void OnPick(int32_t id) { picked = id; }
    void OnShow(Ref<SceneObject> page) { panel = page; }
    void OnClose() { closed = true; }

    std::string title = "default";
    Color color;
    std::vector<ShopRow> rows;
    Ref<SceneObject> panel;
    std::vector<Ref<TestShop>> shops;
    SceneEvent<int32_t> changed;
    SceneEvent<> clicked;

    int32_t picked = 0;
    bool closed = false;
};
// Text sets the names under FIELDS and binds events to those under OPERATIONS. `picked` and
// `closed` are in neither, as the operations write them.
DESCRIBE_COMPONENT(TestShop, Component, FIELDS(title, color, rows, panel, shops, changed, clicked),
                   OPERATIONS(OnPick, OnShow, OnClose))

class SceneFileTest : public testing::Test {
protected:
    std::vector<Ref<SceneObject>> Build(std::string_view text) {
        // The name appears in front of the line number in problems. With no asset source, a line
        // that asks for a template cannot be met.
        return SceneBuilder("test.scene", nullptr).Build(text, Scenes::Shelf());
    }
    LogRecorder log;
};

}  // namespace

TEST_F(SceneFileTest, ObjectsTakeTheirFieldsAndReachEachOther) {
    // Indentation makes the tree, and an open bracket lets a component run on over the next line.
    // In the bindings `*` passes on the value of the event and 7 is fixed; in `shops`, the dot
    // means the component on the same object. The leading "#\r\n" checks that a comment with a
    // Windows line end is skipped.
    const auto roots = Build("#\r\n"
                             R"(
# a window
Shop [fill 10 20 30 40] TestShop(title="Gems, \"all\"" color=#ff000080 rows=[(1 Gold) (id=2)]
                                 panel=List shops=[Second .])
  List off [topRight -16 -8 64 32] tag=List
    Row
  Second [fillTop -10 50 5 15] TestShop(changed=[OnlyHere:TestShop.OnPick(*) TestShop.OnPick(7)]
                                        clicked=[Shop:TestShop.OnClose List:SceneObject.SetActive(true)])
    OnlyHere TestShop(enabled=false)
World [1 2 3 0 90 0 2]
)");
    ASSERT_EQ(roots.size(), 2u);
    const Ref<TestShop> shop = roots[0]->GetComponent<TestShop>();
    EXPECT_EQ(shop->title, "Gems, \"all\"");
    EXPECT_EQ(shop->color.r, 1);
    // Hex 80 is 128 of 255, about 0.502, hence the tolerance.
    EXPECT_NEAR(shop->color.a, 0.5f, 0.01f);
    ASSERT_EQ(shop->rows.size(), 2u);
    EXPECT_EQ(shop->rows[0].tab, ShopTab::Gold);
    EXPECT_EQ(shop->rows[1].id, 2);
    EXPECT_EQ(shop->panel, roots[0]->GetChild(0));
    EXPECT_FALSE(shop->panel->IsActiveSelf());
    EXPECT_EQ(shop->panel->tag, "List");
    const Ref<TestShop> second = roots[0]->GetChild(1)->GetComponent<TestShop>();
    EXPECT_EQ(shop->shops, (std::vector<Ref<TestShop>>{second, shop}));

    second->changed.Raise(5);
    second->clicked.Raise();
    // The operation runs although this component is disabled in the text.
    EXPECT_EQ(second->GetObject()->GetChild(0)->GetComponent<TestShop>()->picked, 5);
    EXPECT_EQ(second->picked, 7);
    EXPECT_TRUE(shop->closed);
    // List began as `off`; the second binding of `clicked` switched it on.
    EXPECT_TRUE(shop->panel->IsActiveSelf());

    // The four numbers of `fill` are insets from left, top, right and bottom. The lower corner is
    // thus (10, 40) and the upper one (-30, -20).
    EXPECT_EQ(roots[0]->GetRect().GetOffsetMin(), Vector2(10, 40));
    EXPECT_EQ(roots[0]->GetRect().GetOffsetMax(), Vector2(-30, -20));
    // `fillTop` takes the upper edge, the height, and the insets left and right: -10 less 50 gives
    // the lower edge of -60.
    EXPECT_EQ(second->GetRect().GetOffsetMin(), Vector2(5, -60));
    EXPECT_EQ(second->GetRect().GetOffsetMax(), Vector2(-15, -10));
    // The last of the seven numbers is one scale for all three axes.
    EXPECT_EQ(roots[1]->GetTransform().GetLocalScale(), Vector3(2, 2, 2));
    EXPECT_EQ(log.Count(LogLevel::Error), 0u);
}

TEST_F(SceneFileTest, NamesWhatItCannotReadAndBuildsTheRest) {
    const auto roots = Build(R"(Shop TestShop(title=Kept nonsense=1 panel=Nowhere rows=[(1 Silver)])
  A NoSuchComponent
  B TestShop(title="open
  C TestShop(clicked=TestShop.Explode)
  D : no/template
  E TestShop(rows=[
    F
  G
)");
    ASSERT_EQ(roots.size(), 1u);
    // A, B, C, D, E and G: a problem costs the component or value concerned, not the object on
    // that line.
    EXPECT_EQ(roots[0]->GetChildCount(), 6u);
    // The bracket left open on E must not swallow the lines after it, so F is still built as its
    // child.
    EXPECT_TRUE(roots[0]->FindChild("E/F"));
    EXPECT_EQ(roots[0]->GetComponent<TestShop>()->title, "Kept");
    for (const char* problem :
         {"test.scene:1: TestShop has no field \"nonsense\"", "test.scene:1: there is no SceneObject",
          "test.scene:1: \"Silver\" is no ShopTab", "test.scene:2: unknown component",
          "test.scene:3: a text is not closed", "test.scene:4: there is no operation \"TestShop.Explode\"",
          "test.scene:5: there is no template", "test.scene:6: a bracket is not closed"})
        EXPECT_TRUE(log.Contains(problem)) << problem;
}

TEST_F(SceneFileTest, AllBelowTakesALayerOver) {
    const TestWorld world;
    Layers::Set(3, "Stage");
    Layers::Set(4, "Sky");
    // Shelf and Vase name no layer and take that of Hall. Window names its own, which then holds
    // for Cloud.
    const auto roots = Build(R"(Hall layer=Stage
  Shelf
    Vase
  Window layer=Sky
    Cloud
)");
    const auto layerOf = [&](const char* path) { return roots.at(0)->FindChild(path)->layer; };
    EXPECT_EQ(layerOf("Shelf/Vase"), 3);
    EXPECT_EQ(layerOf("Window/Cloud"), 4);
}

TEST_F(SceneFileTest, TextsHaveRoomFromTheStart) {
    const TestWorld world;
    // The texts are given a width of 10 and no frame is run, so a width above 40 shows that the
    // row and the fitter were laid out during Build.
    const auto roots = Build(R"(Sheet [fill] Canvas
  Line [center 0 0 600 40] RowLayout(controlsWidth=true)
    First [center 0 0 10 30] Text(text="A text of some length")
    Second [center 0 0 10 30] Text(text=Short)
  Alone [center 0 0 10 30] SizeFitter(fitsWidth=true) Text(text="Another text")
)");
    // A copy has to be laid out by the time it is returned as well.
    const Ref<SceneObject> sheet = SceneObject::Copy(roots.at(0));
    for (const Ref<SceneObject>& each : {roots[0], sheet})
        for (const char* path : {"Line/First", "Line/Second", "Alone"})
            EXPECT_GT(each->FindChild(path)->GetRect().GetWidth(), 40) << path;
}

TEST(SceneText, IsWrittenAsItIsRead) {
    // Already laid out as the writer does it, so the comparison can be exact. Quotes stand just
    // where a value is empty or contains a space.
    const std::string text = "Shop [fill] ShopWindow(title=\"a b\" list=[1 (x=2)])\n"
                             "  Slot : common/Slot off\n"
                             "    ~Icon/Count Text(text=\"\")\n"
                             "  \"two words\"\n";
    std::vector<SceneProblem> problems;
    EXPECT_EQ(WriteSceneText(ParseSceneText(text, problems)), text);
    EXPECT_TRUE(problems.empty());
}

TEST_F(SceneFileTest, AReferenceThatIsLeftOutTakesThePartOfItsName) {
    const auto roots = Build(R"(
Shop TestShop
  Entry TestShop
    panel
  Body
    panel
Named TestShop(panel=none)
  panel
)");
    // Two parts below Shop are named "panel", but the one under Entry goes to Entry's own
    // TestShop. That leaves Body/panel as the one match.
    EXPECT_EQ(roots[0]->GetComponent<TestShop>()->panel, roots[0]->FindChild("Body/panel"));
    EXPECT_EQ(roots[0]->FindChild("Entry")->GetComponent<TestShop>()->panel,
              roots[0]->FindChild("Entry/panel"));
    // An explicit `none` keeps the field empty even though a part of its name exists.
    EXPECT_FALSE(roots[1]->GetComponent<TestShop>()->panel);
    EXPECT_EQ(log.Count(LogLevel::Error), 0u);

    // Here no second component claims either part, so the choice is open and is reported.
    Build("Shop TestShop\n  panel\n  Body\n    panel\n");
    EXPECT_TRUE(log.Contains("test.scene:1: several parts are named \"panel\""));
}

TEST_F(SceneFileTest, ACopyPassesItsOwnObjectsToItsOperations) {
    const Ref<SceneObject> copy =
        SceneObject::Copy(Build("Shop TestShop(clicked=TestShop.OnShow(Page))\n  Page").at(0));
    const Ref<TestShop> shop = copy->GetComponent<TestShop>();
    shop->clicked.Raise();
    // The object passed by the binding must be the copy's own Page, not that of the original.
    EXPECT_EQ(shop->panel, copy->FindChild("Page"));
}

TEST_F(SceneFileTest, WhatABindingSaysReplacesThatOfTheTemplate) {
    struct Templates final : AssetSource {
        std::vector<std::string> GetNames() const override { return {}; }
        // Says yes to each name, so "Closing" in the text below finds this one template.
        bool Contains(std::string_view) const override { return true; }
        std::string Read(std::string_view) const override {
            return "Shop TestShop(clicked=TestShop.OnClose)";
        }
    } templates;
    const auto roots = SceneBuilder("test.scene", &templates)
                           .Build("Shop : Closing TestShop(clicked=TestShop.OnPick(7))", Scenes::Shelf());
    const Ref<TestShop> shop = roots.at(0)->GetComponent<TestShop>();
    shop->clicked.Raise();
    // A binding on the using line replaces the template's list instead of adding to it; otherwise
    // `closed` would be true too.
    EXPECT_EQ(std::pair(shop->picked, shop->closed), std::pair(7, false));
}

TEST_F(SceneFileTest, NumbersThatAreTooLargeAreNamed) {
    Build("Shop TestShop(rows=[(2147483647) (-2147483648)])");
    EXPECT_EQ(log.Count(LogLevel::Error), 0u);
    // Four values are out of range: one above and one below the 32-bit limits, an enum number that
    // would become 0 if cut to 32 bits, and a colour part beyond what a float holds.
    Build("Shop TestShop(rows=[(2147483648) (-2147483649) (1 4294967296)] color=(1e60 0 0 0))");
    EXPECT_EQ(log.Count(LogLevel::Error), 4u);
}
