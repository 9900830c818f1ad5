#pragma once

#include <vector>

#include "engine/math/Vector2.h"
#include "engine/ui/Text.h"
#include "engine/world/Component.h"

namespace engine {

class RectTransform;

// Base of the components that arrange the active children of their object. They work as soon as a value below
// is read, hidden or not. Switched off, they leave everything where they put it last.
class LayoutGroup : public Component {
    DESCRIBED_COMPONENT
public:
    // Call Refresh after writing these or those of the derived classes.
    float paddingLeft = 0;
    float paddingRight = 0;
    float paddingTop = 0;
    float paddingBottom = 0;
    TextAlignment alignment = TextAlignment::UpperLeft;

    void Refresh();

    // What the children need, with the padding.
    virtual float GetPreferredWidth() const = 0;
    virtual float GetPreferredHeight(float width) const = 0;

    virtual void ArrangeChildren(RectTransform& own) = 0;
    // Whether the group gives its children their sizes; they do not fit themselves then.
    virtual bool DecidesWidth() const = 0;
    virtual bool DecidesHeight() const = 0;

protected:
    std::vector<RectTransform*> Children() const;
    // The corner at which something of that size begins, counted from the upper left.
    Vector2 Align(Vector2 room, Vector2 size) const;

    void OnAttached() override;
    void OnEnable() override;
    void OnSwitchingOff() override;
};

// Cells of equal size, line by line.
class GridLayout : public LayoutGroup {
    DESCRIBED_COMPONENT
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    bool fillsColumnsFirst = false;
    int32_t lineLength = 0;  // cells in a line; 0: as many as fit

    float GetPreferredWidth() const override;
    float GetPreferredHeight(float width) const override;
    void ArrangeChildren(RectTransform& own) override;
    bool DecidesWidth() const override { return true; }
    bool DecidesHeight() const override { return true; }

private:
    int32_t CountColumns(int32_t cells, Vector2 room) const;
    float Length(int32_t cells, float cell, float gap) const;
};

// Base of rows and columns. Children keep their sizes unless the group controls them: it then gives each the
// size its content wants, or less when there is no room for all, and shares out what is left over if it
// expands. A child without content keeps its size unless the group expands.
class LineLayout : public LayoutGroup {
    DESCRIBED_COMPONENT
public:
    float spacing = 0;
    bool controlsWidth = false;
    bool controlsHeight = false;
    bool expandsWidth = false;  // fills the whole width; only for a width that it controls
    bool expandsHeight = false;

    float GetPreferredWidth() const override;
    float GetPreferredHeight(float width) const override;
    void ArrangeChildren(RectTransform& own) override;
    bool DecidesWidth() const override { return controlsWidth; }
    bool DecidesHeight() const override { return controlsHeight; }

protected:
    explicit LineLayout(bool isColumn) : isColumn(isColumn) {}

private:
    std::vector<float> Widths(const std::vector<RectTransform*>& children, float room) const;
    std::vector<float> Heights(const std::vector<RectTransform*>& children, const std::vector<float>& widths,
                               float room) const;
    float Gaps(size_t children) const;

    const bool isColumn;
};

class RowLayout : public LineLayout {
    DESCRIBED_COMPONENT
public:
    RowLayout() : LineLayout(false) {}
};

class ColumnLayout : public LineLayout {
    DESCRIBED_COMPONENT
public:
    ColumnLayout() : LineLayout(true) {}
};

// Gives its own rectangle the size that its content wants: a layout group, a text or an image.
class SizeFitter : public Component {
    DESCRIBED_COMPONENT
public:
    // Call Refresh after writing these.
    bool fitsWidth = false;
    bool fitsHeight = true;
    bool fillsWidth = false;  // never narrower than its parent, so that a short row can stand in the middle

    void Refresh();

    void Fit(RectTransform& own);

protected:
    void OnAttached() override;
    void OnEnable() override { Refresh(); }
    void OnSwitchingOff() override;
};

}  // namespace engine
