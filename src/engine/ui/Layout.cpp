#include "engine/ui/Layout.h"

#include <limits>
#include <numeric>

#include "engine/SceneObject.h"
#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE_COMPONENT(LayoutGroup, Component,
                   FIELDS(paddingLeft, paddingRight, paddingTop, paddingBottom, alignment))
DESCRIBE_COMPONENT(GridLayout, LayoutGroup, FIELDS(cellSize, spacing, fillsColumnsFirst, lineLength))
DESCRIBE_COMPONENT(LineLayout, LayoutGroup,
                   FIELDS(spacing, controlsWidth, controlsHeight, expandsWidth, expandsHeight))
DESCRIBE_COMPONENT(RowLayout, LineLayout, FIELDS())
DESCRIBE_COMPONENT(ColumnLayout, LineLayout, FIELDS())
DESCRIBE_COMPONENT(SizeFitter, Component, FIELDS(fitsWidth, fitsHeight))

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

// Along the line: what is left over goes to all in equal shares if they expand, and what is missing is taken
// from all in proportion.
void Share(std::vector<float>& lengths, float room, bool expands) {
    const float wanted = Sum(lengths);
    if (lengths.empty() || wanted == room) return;
    if (wanted > room) {
        for (float& length : lengths) length *= std::max(room, 0.0f) / wanted;
    } else if (expands) {
        for (float& length : lengths) length += (room - wanted) / static_cast<float>(lengths.size());
    }
}

// Across it: nobody gets more than there is.
void Limit(std::vector<float>& lengths, float room, bool expands) {
    for (float& length : lengths) length = expands ? room : std::min(length, room);
}

constexpr float endless = std::numeric_limits<float>::infinity();

}  // namespace

// Room counts without the padding; endless room asks what the children want.
std::vector<float> LineLayout::Widths(const std::vector<RectTransform*>& children, float room) const {
    std::vector<float> widths;
    for (const RectTransform* child : children)
        widths.push_back(controlsWidth ? child->GetWantedWidth() : child->GetSize().x);
    if (!controlsWidth || room == endless) return widths;
    if (isColumn)
        Limit(widths, room, expandsWidth);
    else
        Share(widths, room - Gaps(children.size()), expandsWidth);
    return widths;
}

std::vector<float> LineLayout::Heights(const std::vector<RectTransform*>& children,
                                       const std::vector<float>& widths, float room) const {
    std::vector<float> heights;
    for (size_t i = 0; i < children.size(); ++i)
        heights.push_back(controlsHeight ? children[i]->GetWantedHeight(widths[i])
                                         : children[i]->GetSize().y);
    if (!controlsHeight || room == endless) return heights;
    if (isColumn)
        Share(heights, room - Gaps(children.size()), expandsHeight);
    else
        Limit(heights, room, expandsHeight);
    return heights;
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
    if (fitsWidth) own.SetWidth(own.GetWantedWidth());
    if (fitsHeight) own.SetHeight(own.GetWantedHeight(own.GetWidth()));
}

void SizeFitter::OnAttached() {
    if (RectTransform* rect = RectTransform::Of(*this)) rect->parts.fitter = Ref<SizeFitter>(this);
}

}  // namespace engine
