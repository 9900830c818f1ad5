/*
 * Shows a long list with a few cells that are used again and again. InitItem measures the cell,
 * UpdateContentSize sizes the content for all items, and UpdateDefaultItemCount makes enough cells
 * for the view. While scrolling, FindItemIndex works out which items are visible, SortInstanceList
 * keeps the cells that still fit, and OnDynamicAlign places and fills the rest. The order matters:
 * each step divides by or builds on what the one before has set. Slot i of _instanceList stands
 * for the item i places after the start of the line before the first visible one.
 */
#include "ui/lists/ScrollContent.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"

using ScrollList = ScrollContent<>;
using ItemMargin = ScrollList::ItemMargin;

DESCRIBE(ItemMargin, left, top, right, bottom)
DESCRIBE_COMPONENT(ScrollList, Component,
                   FIELDS(scrollRect, _hideItemPrefab, itemPrefab, scrollType, lineCount, itemScale,
                          itemMargin))

// ---- Life ----

void ScrollList::OnCreate() {
    if (BindView())
        scrollRect->moved.Add(Bind<&ScrollList::OnValueChanged>(this));
    else
        Log::Error("the list " + GetName() + " has no scroll view");
    InitItem();
}

void ScrollList::OnStart() {
    if (_hideItemPrefab && itemPrefab) itemPrefab->SetActive(false);  // an empty list makes no cells
    // A count may have been set before the start.
    if (_itemCount > 0) UpdateContentSize();
}

void ScrollList::OnEnable() {
    // The flag stays set here and is cleared in OnDisable; a count given after that sets it again
    // for the next showing.
    if (_isReserveUpdate) UpdateContentSize();
}

void ScrollList::OnDisable() { _isReserveUpdate = false; }

void ScrollList::PreInit() {
    // Does not listen to the scroll view; that is left to OnCreate.
    BindView();
    InitItem();
    UpdateContentSize();
}

bool ScrollList::BindView() {
    if (!scrollRect) return false;
    _contentTransform = scrollRect->GetContent();
    // The view is the rectangle of the scroll view itself.
    _viewportTransform = Ref<RectTransform>(&scrollRect->GetRect());
    return true;
}

void ScrollList::InitItem() {
    std::string problem;
    if (!itemPrefab)
        problem = "invalid itemPrefab";
    else if (!FindComponent(*itemPrefab))
        problem = "not fount component : " + std::string(ComponentName());
    else if (!itemPrefab->HasRect())
        problem = "the cell of the list " + GetName() + " has no rectangle";
    _isValidItemPrefab = problem.empty();
    if (!_isValidItemPrefab) {
        Log::Error(problem);
        // Later steps divide by the size of a cell, so it must not be 0 even without a usable one.
        // UpdateDefaultItemCount makes no cells in this case.
        _rcItem = {0, 0, 1, 1};
        return;
    }
    const Rect cell = itemPrefab->GetRect().GetRect();
    // The margins widen the cell: one 100 wide from x -50, with 5 left and 15 right, becomes 120
    // wide from -55. The item scale is not counted in; it is applied only to the copies.
    _rcItem = {cell.x - itemMargin.left, cell.y - itemMargin.top,
               cell.width + itemMargin.left + itemMargin.right,
               cell.height + itemMargin.top + itemMargin.bottom};
}

// ---- Items ----

void ScrollList::SetItemCount(int32_t count) {
    // The same count does nothing here, even if the data changed; TryListUpdate is for that.
    if (count == _itemCount) return;
    _itemCount = count;
    // A hidden list puts the work off until OnEnable.
    if (IsActiveAndEnabled())
        UpdateContentSize();
    else
        _isReserveUpdate = true;
}

void ScrollList::TryListUpdate(int32_t count) {
    if (count != _itemCount)
        SetItemCount(count);
    else if (IsActiveAndEnabled())
        RefreshItemList();
    else
        _isReserveUpdate = true;
}

void ScrollList::TryItemUpdate(int32_t index) {
    if (const Cell* const cell = FindCell(index)) UpdateItem(index, Ref<Component>(cell->component));
}

void ScrollList::Reset() {
    SetItemCount(0);
    if (!scrollRect) return;
    scrollRect->StopMovement();
    scrollRect->SetNormalizedPosition({});
}

// ---- Sizes ----

int32_t ScrollList::CountLines() const { return (_itemCount + lineCount - 1) / lineCount; }

void ScrollList::UpdateContentSize() {
    if (!_contentTransform || !_viewportTransform) return;
    // CountLines and GetItemPosition divide by it, so a 0 from the scene must go before they run.
    lineCount = std::max(lineCount, 1);
    // A line that is only partly filled counts in full: 7 items in 3 columns make (7 + 3 - 1) / 3
    // = 3 rows.
    const auto columns = static_cast<float>(IsVertical() ? lineCount : CountLines());
    const auto rows = static_cast<float>(IsVertical() ? CountLines() : lineCount);
    const Vector2 size{_rcItem.width * columns, _rcItem.height * rows};
    _contentTransform->SetSize(size);
    _viewSize = _viewportTransform->GetSize();
    // Content 500 high in a view of 300 can move by 200; content smaller than the view cannot
    // move.
    _scrollArea = {std::max(size.x - _viewSize.x, 0.0f), std::max(size.y - _viewSize.y, 0.0f)};
    UpdateDefaultItemCount();
}

void ScrollList::UpdateDefaultItemCount() {
    if (!_isValidItemPrefab) return;
    const float lines = IsVertical() ? (_viewSize.y + _rcItem.height) / _rcItem.height
                                     : (_viewSize.x + _rcItem.width) / _rcItem.width;
    constexpr size_t spareLines = 2;
    const size_t total = (static_cast<size_t>(lines) + spareLines) * static_cast<size_t>(lineCount);
    if (total != _instanceList.size()) {
        // Marks the cells as showing nothing; RefreshItemList below hands out the items again.
        for (Cell& cell : _instanceList) cell.item = -1;
        if (total > _instanceList.size())
            CreateItemInstance(total - _instanceList.size());
        else
            RemoveItemInstance(_instanceList.size() - total);
    }
    RefreshItemList();
}

void ScrollList::CreateItemInstance(size_t count) {
    // Switched on while it is copied, and hidden again afterwards.
    if (_hideItemPrefab) itemPrefab->SetActive(true);
    for (size_t i = 0; i < count; ++i) {
        const Ref<SceneObject> instance = SceneObject::Copy(itemPrefab, _contentTransform->GetObject());
        instance->GetTransform().SetLocalScale({itemScale, itemScale, 1});
        _instanceList.push_back({FindComponent(*instance)});
    }
    if (_hideItemPrefab) itemPrefab->SetActive(false);
}

void ScrollList::RemoveItemInstance(size_t count) {
    for (size_t i = 0; i < count; ++i) {
        // The whole object goes, not just the component, and before pop_back ends the reference to
        // the entry.
        if (const Ref<Component>& cell = _instanceList.back().component) Destroy(cell->GetObject());
        _instanceList.pop_back();
    }
}

// ---- Which items are in view ----

void ScrollList::RefreshItemList() {
    _curLeftTopIndex = 0;
    _curRightBottomIndex = 0;
    if (!scrollRect) return;
    scrollRect->StopMovement();
    FindItemIndex(scrollRect->GetNormalizedPosition());
    // An empty range keeps no cell, so all of them are placed and filled anew, even those whose
    // item is unchanged.
    OnDynamicAlign({});
}

void ScrollList::OnValueChanged(Vector2 position) {
    // The view has another size than when the cells were made, so their number may no longer fit.
    // UpdateContentSize ends by reading the position from the scroll view, so the one given here
    // is not needed.
    if (!_instanceList.empty() && _viewSize != _viewportTransform->GetSize()) {
        InitItem();  // a cell may be as high as the view
        return UpdateContentSize();
    }
    const int32_t first = _curLeftTopIndex;
    const int32_t last = _curRightBottomIndex;
    FindItemIndex(position);
    // Within the same lines nothing changes, as the content carries its cells along. Sorting needs
    // the new indices, so it comes after FindItemIndex.
    if (first != _curLeftTopIndex || last != _curRightBottomIndex) OnDynamicAlign(SortInstanceList());
}

// Whole lines, whatever the other direction shows of them. The position is 0 at the left and at the bottom.
void ScrollList::FindItemIndex(Vector2 position) {
    const float start = IsVertical() ? (1 - position.y) * _scrollArea.y : position.x * _scrollArea.x;
    const float end = start + (IsVertical() ? _viewSize.y : _viewSize.x);
    const float cell = IsVertical() ? _rcItem.height : _rcItem.width;
    _curLeftTopIndex = static_cast<int32_t>(start / cell) * lineCount;
    _curRightBottomIndex = static_cast<int32_t>(end / cell) * lineCount + lineCount - 1;
}

// The cells whose items stay in view keep them; they only change their place in the list, as one block.
ScrollList::CellRange ScrollList::SortInstanceList() {
    const int32_t begin = _curLeftTopIndex - lineCount;
    const int32_t end = _curRightBottomIndex + lineCount;
    // At the top of the list begin is negative. The limit of 0 keeps cells without an item, marked
    // -1, from passing as kept.
    const auto isKept = [&](const Cell& cell) { return cell.item >= std::max(begin, 0) && cell.item <= end; };
    const auto first = std::find_if(_instanceList.begin(), _instanceList.end(), isKept);
    if (first == _instanceList.end()) return {};

    const size_t size = _instanceList.size();
    const auto from = static_cast<size_t>(first - _instanceList.begin());
    // The slot where the first kept item belongs now. With 6 cells in one column showing 2 to 7
    // and a new begin of 4, item 4 moves from slot 2 to slot 0.
    const auto to = static_cast<size_t>(first->item - begin);
    // Items follow one another in the list, so the block ends at the first cell without one.
    const auto last =
        std::find_if_not(first, _instanceList.end(), [](const Cell& cell) { return cell.item >= 0; });
    // Also keeps the subtraction below from wrapping round, as both numbers are unsigned.
    if (to >= size) return {};
    const size_t count = std::min(static_cast<size_t>(last - first), size - to);
    const auto at = [this](size_t index) { return _instanceList.begin() + static_cast<ptrdiff_t>(index); };
    // Turning the part between both places moves the block and puts the freed cells on its other
    // side. In the example above, items 4 to 7 take slots 0 to 3, and the last two slots are
    // filled with 8 and 9.
    if (to < from) std::rotate(at(to), at(from), at(from + count));
    if (to > from) std::rotate(at(from), at(from + count), at(to + count));
    return {to, to + count};
}

void ScrollList::OnDynamicAlign(CellRange fixed) {
    const int32_t begin = _curLeftTopIndex - lineCount;
    for (size_t i = 0; i < _instanceList.size(); ++i) {
        // The kept block already has its items, places and contents.
        if (i >= fixed.begin && i < fixed.end) continue;
        const int32_t item = begin + static_cast<int32_t>(i);
        // Slots before the first item or after the last one hide their cells.
        const bool isItem = item >= 0 && item < _itemCount;
        _instanceList[i].item = isItem ? item : -1;
        const Ref<Component> cell = _instanceList[i].component;
        if (!cell) continue;
        // Switched on and placed before UpdateItem lets the owner fill it.
        cell->GetObject()->SetActive(isItem);
        if (!isItem) continue;
        const Vector2 position = GetItemPosition(item);
        cell->GetTransform().SetLocalPosition({position.x, position.y, 0});
        UpdateItem(item, cell);
    }
}

Vector2 ScrollList::GetItemPosition(int32_t index) const {
    // Item 7 in 3 columns is in column 1 of row 2, both counted from 0.
    const int32_t across = index % lineCount;
    const int32_t along = index / lineCount;
    const auto column = static_cast<float>(IsVertical() ? across : along);
    const auto row = static_cast<float>(IsVertical() ? along : across);
    const Rect content = _contentTransform->GetRect();
    // Taking off the cell's own left edge allows for any pivot: with the content at 0, cells 120
    // wide and starting at -60, column 2 lies at 240 + 60 = 300. Rows count downwards from the top
    // edge.
    return {content.XMin() + column * _rcItem.width - _rcItem.x,
            content.YMax() - row * _rcItem.height - _rcItem.YMax()};
}

// ---- Scrolling to an item ----

void ScrollList::SelectedItemIndex(int32_t index) {
    if (!_contentTransform) return;
    if (index >= 0 && index < _itemCount) {
        const int32_t line = index / std::max(lineCount, 1);
        // Content moves up to show later rows, but left, so with a negative x, to show later
        // columns.
        if (IsVertical())
            _contentTransform->SetAnchoredPosition(
                {0, std::min(_scrollArea.y, GetPosition(line, _viewSize.y, _rcItem.height))});
        else
            _contentTransform->SetAnchoredPosition({-GetPosition(line, _viewSize.x, _rcItem.width), 0});
    }
    // Fills the cells for the new place; an index outside the list scrolls nowhere but still fills
    // them anew.
    UpdateDefaultItemCount();
}

// The line comes first in the view, unless too few follow it.
float ScrollList::GetPosition(int32_t line, float viewSize, float cellSize) const {
    const int32_t visible = static_cast<int32_t>(viewSize / cellSize) - 1;
    int32_t first = line;
    if (line + visible >= _itemCount) first = _itemCount - visible + (line > _itemCount - visible ? 1 : 0);
    // With few items the line can come out negative: 2 items in a view of 600 with cells of 100
    // give 2 - 5 + 1 = -2, which becomes 0.
    return static_cast<float>(std::max(first, 0)) * cellSize;
}

// ---- Cells ----

const ScrollList::Cell* ScrollList::FindCell(int32_t index) const {
    // Without this, -1 would match the cells that show nothing.
    if (index < 0 || index >= _itemCount) return nullptr;
    const auto found = std::find_if(_instanceList.begin(), _instanceList.end(),
                                    [index](const Cell& cell) { return cell.item == index; });
    const bool isShown =
        found != _instanceList.end() && found->component && found->component->GetObject()->IsActive();
    return isShown ? &*found : nullptr;
}

int32_t ScrollList::GetInstanceObjectIndex(const Ref<SceneObject>& object) const {
    if (_itemCount <= 0) return -1;
    // Hidden cells are searched too, and they answer -1 just like an object that is no cell of
    // this list.
    for (const Cell& cell : _instanceList)
        if (cell.component && cell.component->GetObject() == object) return cell.item;
    return -1;
}

Ref<SceneObject> ScrollList::GetInstanceObject(int32_t index) const {
    const Cell* const cell = FindCell(index);
    return cell == nullptr ? nullptr : cell->component->GetObject();
}
