#pragma once

#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector2.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"

namespace engine {
class RectTransform;
class ScrollView;
}  // namespace engine

// A list of any length in a scroll view. Only as many cells exist as the view can show, and two lines more;
// those that scroll out of it come back on its other side with other items. A list has a class of its own,
// which says what its cells are, and an owner, which fills them:
//
//     class MailList : public ScrollContent<MailCell> {
//         DESCRIBED_COMPONENT
//     };
//     DESCRIBE_COMPONENT(MailList, ScrollContent<>, FIELDS())
//
//     list->eventItemUpdate = Bind<&MailBoxWindow::OnUpdateCell>(this);      (item index, cell)
//     list->TryListUpdate(mails.size());                                     again whenever the data changed
//
// The scene gives it the scroll view and a cell to copy.
template <class T = void> class ScrollContent;

template <> class ScrollContent<void> : public Component {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(ScrollType, int32_t, Vertical = 0, Horizontal)
    struct ItemMargin {
        DESCRIBED_RECORD
        float left = 0;
        float top = 0;
        float right = 0;
        float bottom = 0;
    };

    // ---- Set in the scene ----

    Ref<ScrollView> scrollRect;
    bool _hideItemPrefab = true;  // the cell to copy does not show itself
    Ref<SceneObject> itemPrefab;
    ScrollType scrollType = ScrollType::Vertical;
    int32_t lineCount = 1;  // items side by side: columns of a vertical list, rows of a horizontal one
    float itemScale = 1;
    ItemMargin itemMargin;

    // ---- Items ----

    int32_t itemCount() const { return _itemCount; }
    void SetItemCount(int32_t count);   // a hidden list takes it over when it is shown
    void TryListUpdate(int32_t count);  // fills all cells anew
    void TryListUpdate() { RefreshItemList(); }
    void TryItemUpdate(int32_t index);      // if it is in view
    void Reset();                           // no items, and back to the start
    void SelectedItemIndex(int32_t index);  // scrolls to its line

    // ---- Cells ----

    int32_t GetInstanceObjectIndex(const Ref<SceneObject>& object) const;  // -1 for one that shows no item
    Ref<SceneObject> GetInstanceObject(int32_t index) const;               // empty for an item out of view

    virtual std::string_view ComponentName() const = 0;

    Ref<RectTransform> contentTransform() const { return _contentTransform; }
    void PreInit();  // makes the cells although the list was never shown

protected:
    struct Cell {
        Ref<Component> component;
        int32_t item = -1;
    };
    const Cell* FindCell(int32_t index) const;  // nullptr for an item out of view

    virtual Ref<Component> FindComponent(const SceneObject& instance) const = 0;
    virtual void UpdateItem(int32_t index, const Ref<Component>& cell) = 0;

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    bool BindView();
    void InitItem();
    void UpdateContentSize();
    void UpdateDefaultItemCount();
    void CreateItemInstance(size_t count);
    void RemoveItemInstance(size_t count);
    void RefreshItemList();
    void OnValueChanged(Vector2 position);
    void FindItemIndex(Vector2 position);
    struct CellRange {
        size_t begin = 0;
        size_t end = 0;
    };
    CellRange SortInstanceList();
    void OnDynamicAlign(CellRange fixed);
    Vector2 GetItemPosition(int32_t index) const;
    float GetPosition(int32_t line, float viewSize, float cellSize) const;
    int32_t CountLines() const;
    bool IsVertical() const { return scrollType == ScrollType::Vertical; }

    Ref<RectTransform> _contentTransform;
    Ref<RectTransform> _viewportTransform;
    std::vector<Cell> _instanceList;  // line by line, from the line before the first visible one
    int32_t _curLeftTopIndex = 0;     // the first item in view, and the last
    int32_t _curRightBottomIndex = 0;
    Vector2 _scrollArea;  // how far the content can move
    Rect _rcItem;         // a cell with its margins, in its own coordinates
    Vector2 _viewSize;
    bool _isValidItemPrefab = false;
    bool _isReserveUpdate = false;  // when it is shown
    int32_t _itemCount = 0;
};

template <class T> class ScrollContent : public ScrollContent<> {
public:
    Callback<void(int32_t, Ref<T>)> eventItemUpdate;

    Ref<T> GetInstance(int32_t index) const {
        const Cell* const cell = FindCell(index);
        return cell == nullptr ? nullptr : Cast(cell->component);
    }
    int32_t GetInstanceIndex(const Ref<T>& cell) const {
        return cell ? GetInstanceObjectIndex(cell->GetObject()) : -1;
    }

protected:
    Ref<Component> FindComponent(const SceneObject& instance) const override {
        return instance.GetComponent<T>();
    }
    std::string_view ComponentName() const override { return T::StaticType().name; }
    void UpdateItem(int32_t index, const Ref<Component>& cell) override {
        eventItemUpdate(index, Cast(cell));
    }

private:
    static Ref<T> Cast(const Ref<Component>& cell) { return Ref<T>(static_cast<T*>(cell.Get())); }
};
