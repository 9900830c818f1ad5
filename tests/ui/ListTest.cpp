#include <ctime>
#include <set>

#include "TestList.h"
#include "engine/Testing.h"

namespace {

struct ListTest : ::testing::Test {
    TestWorld world;
};

std::vector<Ref<TestCell>> CellsOf(const TestList& list) {
    return list.contentTransform()->GetObject()->GetComponentsInChildren<TestCell>();
}

// Every item that is in view has one cell, filled with it, in its place.
void ExpectFull(const TestList& list) {
    const RectTransform& content = *list.contentTransform();
    const bool isVertical = list.scrollType == TestList::ScrollType::Vertical;
    const Vector2 offset = content.GetAnchoredPosition();
    const float start = isVertical ? offset.y : -offset.x;
    const float cell = isVertical ? 40 : 100;
    const auto first = static_cast<int32_t>(start / cell) * list.lineCount;
    const auto last = (static_cast<int32_t>((start + (isVertical ? 199 : 299)) / cell) + 1) * list.lineCount;
    for (int32_t item = first; item < std::min(last, list.itemCount()); ++item) {
        const Ref<TestCell> shown = list.GetInstance(item);
        ASSERT_TRUE(shown) << item;
        EXPECT_EQ(shown->shown, item);
        const float along = static_cast<float>(item / list.lineCount) * cell;
        const float across = static_cast<float>(item % list.lineCount) * (isVertical ? 100 : 40);
        const Vector3 place = shown->GetTransform().GetLocalPosition();
        EXPECT_EQ(Vector2(place.x, -place.y), isVertical ? Vector2(across, along) : Vector2(along, across));
    }
    std::set<int32_t> items;
    for (const Ref<TestCell>& each : CellsOf(list))
        EXPECT_TRUE(items.insert(each->shown).second) << each->shown;
}

TEST_F(ListTest, ShowsEveryItemInViewWhereverItIsScrolled) {
    const struct {
        int32_t items, lineCount;
        TestList::ScrollType type;
    } lists[] = {{7, 3, TestList::ScrollType::Vertical},     {100, 1, TestList::ScrollType::Vertical},
                 {100, 3, TestList::ScrollType::Vertical},   {1000, 12, TestList::ScrollType::Vertical},
                 {50, 1, TestList::ScrollType::Horizontal},  {101, 4, TestList::ScrollType::Horizontal},
                 {300, 20, TestList::ScrollType::Horizontal}};
    for (const auto& [items, lineCount, type] : lists) {
        const Ref<TestList> list = TestList::Create(items, lineCount, type);
        for (const float position : {1.0f, 0.98f, 0.5f, 0.51f, 0.49f, 0.0f, 0.03f, 0.97f}) {
            list->scrollRect->SetNormalizedPosition({1 - position, position});
            Testing::RunFrame();
            SCOPED_TRACE(std::to_string(items) + " items at " + std::to_string(position));
            ExpectFull(*list);
        }
        for (const int32_t item : {0, items / 2, items - 1, items}) {
            list->SelectedItemIndex(item);
            if (item < items) {
                EXPECT_TRUE(list->GetInstance(item)) << item << " of " << items;
            }
        }
        DestroyNow(list->GetObject()->GetParent());
    }
}

TEST_F(ListTest, OneThatBeginsEmptyShowsNoCell) {
    const Ref<TestList> list = TestList::Create(0);
    EXPECT_FALSE(list->itemPrefab->IsActive());
    list->SetItemCount(2);
    EXPECT_TRUE(list->GetInstance(1));
}

TEST_F(ListTest, FillsAViewThatGrowsWithTheScreen) {
    const Ref<TestList> list = TestList::Create(100);
    EXPECT_FALSE(list->GetInstance(12));
    list->scrollRect->GetRect().SetSize({300, 600});
    Testing::RunFrame();
    EXPECT_TRUE(list->GetInstance(12));
    ExpectFull(*list);
}

TEST_F(ListTest, FillsOnlyTheCellsThatCameIntoView) {
    const Ref<TestList> list = TestList::Create(100);
    RectTransform& content = *list->contentTransform();
    content.SetAnchoredPosition({0, 410});
    Testing::RunFrame();
    list->TakeUpdates();
    for (const float y : {450.0f, 490.0f, 450.0f}) {
        content.SetAnchoredPosition({0, y});
        Testing::RunFrame();
        EXPECT_EQ(list->TakeUpdates(), 1) << y;
    }
    content.SetAnchoredPosition({0, 455});
    Testing::RunFrame();
    EXPECT_EQ(list->TakeUpdates(), 0);
    list->TryItemUpdate(12);
    list->TryItemUpdate(90);  // out of view
    EXPECT_EQ(list->TakeUpdates(), 1);
}

TEST_F(ListTest, AHiddenListTakesItsItemsOverWhenItIsShown) {
    const Ref<TestList> list = TestList::Create(3);
    list->GetObject()->SetActive(false);
    list->TakeUpdates();
    list->TryListUpdate(5);
    EXPECT_EQ(list->TakeUpdates(), 0);
    list->GetObject()->SetActive(true);
    EXPECT_EQ(list->TakeUpdates(), 5);
    list->Reset();
    EXPECT_TRUE(CellsOf(*list).empty());
}

// From one end to the other and back, at the speed of a quick finger; answers the microseconds a frame, without
// those in which the machine did something else.
double Scroll(TestList& list) {
    constexpr float speed = 37;
    const float end = list.contentTransform()->GetHeight() - 200;
    int frames = 0;
    const std::clock_t begin = std::clock();
    for (float way = 0; way < end * 2 || frames < 20000; way += speed, ++frames) {
        list.contentTransform()->SetAnchoredPosition({0, end - std::abs(end - std::fmod(way, end * 2))});
        Testing::RunFrame();
    }
    return static_cast<double>(std::clock() - begin) * 1e6 / CLOCKS_PER_SEC / frames;
}

TEST_F(ListTest, TenThousandRowsCostWhatTwentyDo) {
    const Ref<TestList> small = TestList::Create(20);
    const size_t cells = CellsOf(*small).size();
    const double smallCost = Scroll(*small);
    DestroyNow(small->GetObject()->GetParent());

    const Ref<TestList> large = TestList::Create(10'000);
    EXPECT_LE(CellsOf(*large).size(), cells + 1);
    const double largeCost = Scroll(*large);
    ExpectFull(*large);
    std::cout << "a frame: " << smallCost << " us with 20 rows, " << largeCost << " us with 10,000"
              << std::endl;
    EXPECT_LT(largeCost, smallCost * 4);
}

}  // namespace
