#include "TestList.h"

#include "engine/Testing.h"
#include "engine/ui/Canvas.h"

DESCRIBE_COMPONENT(TestCell, Component, FIELDS())
DESCRIBE_COMPONENT(TestList, ScrollContent<>, FIELDS())

Ref<TestList> TestList::Create(int32_t items, int32_t lineCount, ScrollType type) {
    const Ref<SceneObject> sheet = SceneObject::CreateRectangle("Sheet");
    sheet->AddComponent<Canvas>();
    const auto add = [](const char* name, const Ref<SceneObject>& parent, Vector2 size) {
        const Ref<SceneObject> object = SceneObject::CreateRectangle(name, parent);
        object->GetRect().SetPivot({0, 1});
        object->GetRect().SetAnchorMin({0, 1});
        object->GetRect().SetAnchorMax({0, 1});
        object->GetRect().SetSize(size);
        return object;
    };
    const Ref<SceneObject> view = add("View", sheet, {300, 200});
    view->SetActive(false);
    const Ref<SceneObject> content = add("Content", view, {300, 200});
    const Ref<SceneObject> cell = add("Cell", content, {100, 40});
    cell->AddComponent<TestCell>();

    const Ref<ScrollView> scroll = view->AddComponent<ScrollView>();
    scroll->SetContent(Ref<RectTransform>(&content->GetRect()));
    scroll->SetScrolls(type == ScrollType::Horizontal, type == ScrollType::Vertical);
    const Ref<TestList> list = view->AddComponent<TestList>();
    list->scrollRect = scroll;
    list->itemPrefab = cell;
    list->lineCount = lineCount;
    list->scrollType = type;
    list->eventItemUpdate = Bind<&TestList::OnFill>(list);
    view->SetActive(true);
    list->SetItemCount(items);
    Testing::RunFrame();
    return list;
}

void TestList::OnFill(int32_t index, Ref<TestCell> cell) {
    cell->shown = index;
    ++updates;
}
