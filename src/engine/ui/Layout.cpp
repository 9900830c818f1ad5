#include "engine/ui/Layout.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "engine/ui/RectTransform.h"
#include "engine/world/SceneObject.h"

namespace engine {

DESCRIBE_COMPONENT(LayoutGroup, Component,
                   FIELDS(paddingLeft, paddingRight, paddingTop, paddingBottom, alignment))
DESCRIBE_COMPONENT(GridLayout, LayoutGroup, FIELDS(cellSize, spacing, fillsColumnsFirst, lineLength))
DESCRIBE_COMPONENT(LineLayout, LayoutGroup,
                   FIELDS(spacing, controlsWidth, controlsHeight, expandsWidth, expandsHeight))
DESCRIBE_COMPONENT(RowLayout, LineLayout, FIELDS())
DESCRIBE_COMPONENT(ColumnLayout, LineLayout, FIELDS())
DESCRIBE_COMPONENT(SizeFitter, Component, FIELDS(fitsWidth, fitsHeight, fillsWidth))

// ---- LayoutGroup ----

void LayoutGroup::Refresh() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->MarkForLayout();
}

std::vector<RectTransform*> LayoutGroup::Children() const {
    std::vector<RectTransform*> result;
    const SceneObject& object = *GetObject();
    result.reserve(object.GetChildCount());
    for (size_t i = 0; i < object.GetChildCount(); ++i)
        if (const Ref<SceneObject> child = object.GetChild(i); child->IsActiveSelf() && child->HasRect())
            result.push_back(&child->GetRect());
    for (RectTransform* child : result) child->LoseAnchors();
    return result;
}

Vector2 LayoutGroup::Align(Vector2 room, Vector2 size) const {
    const float fromLeft = static_cast<float>(ToInt(alignment) % 3) / 2;
    const float fromTop = static_cast<float>(ToInt(alignment) / 3) / 2;
    const Vector2 free = room - Vector2{paddingLeft + paddingRight, paddingTop + paddingBottom} - size;
    return {paddingLeft + free.x * fromLeft, paddingTop + free.y * fromTop};
}

void LayoutGroup::OnAttached() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->parts.layout = Ref<LayoutGroup>(this);
}

void LayoutGroup::OnEnable() { Refresh(); }

// The places stay as they would have been read: nothing may still be waiting.
void LayoutGroup::OnSwitchingOff() {
    if (const RectTransform* rect = RectTransform::Of(*this)) rect->Arrange();
}

// ---- GridLayout ----

float GridLayout::Length(int32_t cells, float cell, float gap) const {
    return static_cast<float>(cells) * cell + static_cast<float>(std::max(cells - 1, 0)) * gap;
}

int32_t GridLayout::CountColumns(int32_t cells, Vector2 room) const {
    const auto fitting = [](float length, float cell, float gap) {
        const float each = cell + gap;
        return each <= 0 ? 1
                         : std::max(static_cast<int32_t>(std::min((length + gap + 0.001f) / each, 1e6f)), 1);
    };
    const int32_t inLine = lineLength > 0 ? lineLength
                           : fillsColumnsFirst
                               ? fitting(room.y - paddingTop - paddingBottom, cellSize.y, spacing.y)
                               : fitting(room.x - paddingLeft - paddingRight, cellSize.x, spacing.x);
    return fillsColumnsFirst ? (cells + inLine - 1) / inLine : std::min(inLine, std::max(cells, 1));
}

float GridLayout::GetPreferredWidth() const {
    const int32_t cells = static_cast<int32_t>(Children().size());
    // Without a given number of columns the grid wants to be about square.
    const int32_t columns = lineLength > 0
                                ? CountColumns(cells, {})
                                : static_cast<int32_t>(std::ceil(std::sqrt(static_cast<float>(cells))));
    return paddingLeft + paddingRight + Length(columns, cellSize.x, spacing.x);
}

float GridLayout::GetPreferredHeight(float width) const {
    const int32_t cells = static_cast<int32_t>(Children().size());
    const int32_t columns = std::max(CountColumns(cells, {width, 0}), 1);
    return paddingTop + paddingBottom + Length((cells + columns - 1) / columns, cellSize.y, spacing.y);
}

void GridLayout::ArrangeChildren(RectTransform& own) {
    const std::vector<RectTransform*> children = Children();
    const int32_t cells = static_cast<int32_t>(children.size());
    if (cells == 0) return;
    const Vector2 room = own.GetSize();
    const int32_t columns = CountColumns(cells, room);
    const int32_t rows =
        fillsColumnsFirst && lineLength > 0 ? std::min(lineLength, cells) : (cells + columns - 1) / columns;
    const Vector2 corner =
        Align(room, {Length(columns, cellSize.x, spacing.x), Length(rows, cellSize.y, spacing.y)});
    for (int32_t i = 0; i < cells; ++i) {
        const int32_t column = fillsColumnsFirst ? i / rows : i % columns;
        const int32_t row = fillsColumnsFirst ? i % rows : i / columns;
        const Vector2 step{static_cast<float>(column) * (cellSize.x + spacing.x),
                           static_cast<float>(row) * (cellSize.y + spacing.y)};
        children[static_cast<size_t>(i)]->Place(corner + step, cellSize);
    }
}

// ---- LineLayout ----

float LineLayout::Gaps(size_t children) const {
    return children < 2 ? 0 : spacing * static_cast<float>(children - 1);
}

namespace {

float Sum(const std::vector<float>& lengths) { return std::accumulate(lengths.begin(), lengths.end(), 0.0f); }

float Largest(const std::vector<float>& lengths) {
    return lengths.empty() ? 0 : *std::max_element(lengths.begin(), lengths.end());
}

constexpr float endless = std::numeric_limits<float>::infinity();

// What one child gets of a length that the group controls.
struct Portion {
    float length;
    bool isFixed;  // it has no content: only expanding changes it
};

Portion PortionOf(float wanted, float own, bool expands) {
    if (wanted >= 0) return {wanted, false};
    return {expands ? 0 : own, !expands};
}

// Along the line: what is left over goes to all in equal shares if they expand, and what is missing is taken
// from all in proportion.
std::vector<float> Share(const std::vector<Portion>& portions, float room, bool expands) {
    float fixed = 0;
    float wanted = 0;
    for (const Portion& portion : portions) (portion.isFixed ? fixed : wanted) += portion.length;
    const float left = room - fixed - wanted;
    const float shrinking = left < 0 && wanted > 0 ? std::max(room - fixed, 0.0f) / wanted : 1;
    const float growing = left > 0 && expands ? left / static_cast<float>(portions.size()) : 0;
    std::vector<float> lengths;
    for (const Portion& portion : portions)
        lengths.push_back(portion.isFixed ? portion.length : portion.length * shrinking + growing);
    return lengths;
}

// Across it: everyone gets all there is if they expand, and nobody gets more.
std::vector<float> Limit(const std::vector<Portion>& portions, float room, bool expands) {
    room = std::max(room, 0.0f);
    std::vector<float> lengths;
    for (const Portion& portion : portions)
        lengths.push_back(expands ? room : portion.isFixed ? portion.length : std::min(portion.length, room));
    return lengths;
}

std::vector<float> Wishes(const std::vector<Portion>& portions) {
    std::vector<float> lengths;
    for (const Portion& portion : portions) lengths.push_back(portion.length);
    return lengths;
}

}  // namespace

// Room counts without the padding; endless room asks what the children want.
std::vector<float> LineLayout::Widths(const std::vector<RectTransform*>& children, float room) const {
    std::vector<Portion> portions;
    for (const RectTransform* child : children)
        portions.push_back(PortionOf(controlsWidth ? child->GetWantedWidth() : -1, child->GetSize().x,
                                     controlsWidth && expandsWidth));
    if (!controlsWidth || room == endless) return Wishes(portions);
    return isColumn ? Limit(portions, room, expandsWidth)
                    : Share(portions, room - Gaps(children.size()), expandsWidth);
}

std::vector<float> LineLayout::Heights(const std::vector<RectTransform*>& children,
                                       const std::vector<float>& widths, float room) const {
    std::vector<Portion> portions;
    for (size_t i = 0; i < children.size(); ++i)
        portions.push_back(PortionOf(controlsHeight ? children[i]->GetWantedHeight(widths[i]) : -1,
                                     children[i]->GetSize().y, controlsHeight && expandsHeight));
    if (!controlsHeight || room == endless) return Wishes(portions);
    return isColumn ? Share(portions, room - Gaps(children.size()), expandsHeight)
                    : Limit(portions, room, expandsHeight);
}

float LineLayout::GetPreferredWidth() const {
    const std::vector<float> widths = Widths(Children(), endless);
    return paddingLeft + paddingRight + (isColumn ? Largest(widths) : Sum(widths) + Gaps(widths.size()));
}

float LineLayout::GetPreferredHeight(float width) const {
    const std::vector<RectTransform*> children = Children();
    const std::vector<float> heights =
        Heights(children, Widths(children, width - paddingLeft - paddingRight), endless);
    return paddingTop + paddingBottom + (isColumn ? Sum(heights) + Gaps(heights.size()) : Largest(heights));
}

void LineLayout::ArrangeChildren(RectTransform& own) {
    const std::vector<RectTransform*> children = Children();
    const Vector2 room = own.GetSize();
    const std::vector<float> widths = Widths(children, room.x - paddingLeft - paddingRight);
    const std::vector<float> heights = Heights(children, widths, room.y - paddingTop - paddingBottom);
    const float gaps = Gaps(children.size());
    float along = isColumn ? Align(room, {0, Sum(heights) + gaps}).y : Align(room, {Sum(widths) + gaps, 0}).x;
    for (size_t i = 0; i < children.size(); ++i) {
        const Vector2 size{widths[i], heights[i]};
        const Vector2 aligned = Align(room, size);
        children[i]->Place(isColumn ? Vector2{aligned.x, along} : Vector2{along, aligned.y}, size);
        along += (isColumn ? size.y : size.x) + spacing;
    }
}

// ---- SizeFitter ----

void SizeFitter::Refresh() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->MarkForLayout();
}

void SizeFitter::OnSwitchingOff() {
    if (const RectTransform* rect = RectTransform::Of(*this)) rect->Arrange();
}

void SizeFitter::Fit(RectTransform& own) {
    const RectTransform* parent = own.GetParentRect();
    const LayoutGroup* group = parent != nullptr ? parent->parts.layout.Get() : nullptr;
    if (group != nullptr && !group->IsEnabled()) group = nullptr;
    if (fitsWidth && !(group != nullptr && group->DecidesWidth()))
        if (const float width = own.GetWantedWidth(); width >= 0)
            own.SetWidth(fillsWidth && parent != nullptr ? std::max(width, parent->GetWidth()) : width);
    if (fitsHeight && !(group != nullptr && group->DecidesHeight()))
        if (const float height = own.GetWantedHeight(own.GetWidth()); height >= 0) own.SetHeight(height);
}

void SizeFitter::OnAttached() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->parts.fitter = Ref<SizeFitter>(this);
}

}  // namespace engine
