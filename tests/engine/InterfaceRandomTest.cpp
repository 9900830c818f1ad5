#include "Interface.h"

#include <random>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

// Changes a tree of widgets at random. What is read in between must never differ from what a fresh copy of
// the tree would answer, which has to compute everything anew.
struct InterfaceRandomTest : Interface, ::testing::WithParamInterface<uint32_t> {
    std::mt19937 random{GetParam()};

    int Roll(int sides) { return static_cast<int>(random() % static_cast<uint32_t>(sides)); }
    float Length() { return static_cast<float>(Roll(40) * 5); }

    Ref<SceneObject> Pick() {
        std::vector<Ref<SceneObject>> all;
        for (const Ref<RectTransform>& rect : sheet->GetComponentsInChildren<RectTransform>(true))
            if (rect->GetObject() != sheet) all.push_back(rect->GetObject());
        return all.empty() ? AddWidget(sheet) : all[random() % all.size()];
    }

    Ref<SceneObject> AddWidget(const Ref<SceneObject>& parent) {
        const Ref<SceneObject> object =
            Add(std::to_string(Roll(1000)).c_str(), parent, {}, {Length(), Length()});
        if (Roll(2) == 0)
            object->AddComponent<Image>();
        else
            object->AddComponent<Text>()->SetText("some words to wrap");
        if (Roll(4) == 0)
            object->AddComponent<GridLayout>()->cellSize = {Length(), Length()};
        else if (Roll(3) == 0)
            object->AddComponent<RowLayout>()->controlsWidth = Roll(2) == 0;
        else if (Roll(3) == 0)
            object->AddComponent<ColumnLayout>()->controlsHeight = Roll(2) == 0;
        if (Roll(4) == 0) object->AddComponent<SizeFitter>();
        if (Roll(6) == 0) object->AddComponent<Mask>();
        return object;
    }

    static bool IsInLayout(const Ref<SceneObject>& object) {
        const RectTransform* parent = object->GetRect().GetParentRect();
        return parent != nullptr && parent->parts.layout;
    }

    void Change() {
        const Ref<SceneObject> object = Pick();
        RectTransform& rect = object->GetRect();
        switch (Roll(14)) {
            case 0:
            case 1: AddWidget(Roll(3) == 0 ? sheet : object); break;
            case 2: DestroyNow(object); break;
            case 3: object->SetActive(!object->IsActiveSelf()); break;
            case 4:
                if (const Ref<SceneObject> parent = Pick(); !parent->IsChildOf(object))
                    object->SetParent(parent, Roll(2) == 0);
                break;
            case 5: object->SetSiblingIndex(static_cast<size_t>(Roll(4))); break;
            case 6: rect.SetSize({Length(), Length()}); break;
            case 7:
                rect.SetAnchorMin({0, 0});
                rect.SetAnchorMax({1, static_cast<float>(Roll(2))});
                break;
            case 8: rect.SetPivot({static_cast<float>(Roll(3)) / 2, static_cast<float>(Roll(3)) / 2}); break;
            case 9: rect.SetLocalScale(Vector3::one * (0.5f + static_cast<float>(Roll(2)))); break;
            case 10:
                if (const Ref<Text> text = object->GetComponent<Text>())
                    text->SetText(std::string(static_cast<size_t>(Roll(30)), 'n') + " n");
                break;
            case 11:
                if (const Ref<LayoutGroup> group = object->GetComponent<LayoutGroup>())
                    group->SetEnabled(!group->IsEnabled());
                break;
            case 12:  // a child of a layout that loses its content keeps the size that the content had
                if (IsInLayout(object)) break;
                if (const Ref<Graphic> graphic = object->GetComponent<Graphic>())
                    graphic->SetEnabled(!graphic->IsEnabled());
                break;
            case 13: Testing::RunFrame(); break;
        }
    }

    static std::string Places(const Ref<SceneObject>& root) {
        std::string result;
        for (const Ref<RectTransform>& rect : root->GetComponentsInChildren<RectTransform>(true)) {
            char line[160];
            const Vector3 at = rect->GetPosition();
            std::snprintf(line, sizeof line, "%s: %.2f %.2f, %.2f %.2f\n", rect->GetName().c_str(),
                          at.x + 0.0f, at.y + 0.0f, rect->GetWidth(), rect->GetHeight());
            result += line;
        }
        return result.substr(result.find('\n'));
    }

    static std::string Drawn(const Ref<SceneObject>& root) {
        std::string result;
        const DrawList& list = root->GetComponent<Canvas>()->GetDrawList();
        for (const uint32_t index : list.indices) {
            const DrawVertex& vertex = list.vertices[index];
            char line[80];
            std::snprintf(line, sizeof line, "%.1f %.1f %d\n", vertex.position.x + 0.0f,
                          vertex.position.y + 0.0f, vertex.color.a);
            result += line;
        }
        return result;
    }
};

}  // namespace

TEST_P(InterfaceRandomTest, NothingThatIsReadIsOutOfDate) {
    for (int step = 0; step < 300; ++step) {
        Change();
        if (Roll(3) == 0) Pick()->GetRect().GetWorldCorners();
        if (Roll(5) != 0) continue;
        const std::string places = Places(sheet);
        const std::string drawn = Drawn(sheet);
        const Ref<SceneObject> copy = SceneObject::Copy(sheet);
        ASSERT_EQ(places, Places(copy)) << "step " << step;
        ASSERT_EQ(drawn, Drawn(copy)) << "step " << step;
        DestroyNow(copy);
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, InterfaceRandomTest, ::testing::Range(1u, 41u));
