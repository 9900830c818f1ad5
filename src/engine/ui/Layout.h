#pragma once

#include "engine/Component.h"
#include "engine/math/Vector2.h"
#include "engine/ui/Text.h"

namespace engine {

class RectTransform;

// Base of the components that arrange the active children of their object. They work as soon as a value below is
// read, hidden or not. Switched off, they leave everything where they put it last.
class LayoutGroup : public Component {
    DESCRIBED_COMPONENT
public:
    float paddingLeft = 0;
    float paddingRight = 0;
    float paddingTop = 0;
    float paddingBottom = 0;
    TextAlignment alignment = TextAlignment::UpperLeft;

    // Write the fields above and those of the derived classes, then call this.
    void Refresh();

    // What the children need, with the padding.
    virtual Vector2 GetPreferredSize() const = 0;
};

// Cells of equal size, line by line.
class GridLayout : public LayoutGroup {
    DESCRIBED_COMPONENT
public:
    Vector2 cellSize{100, 100};
    Vector2 spacing;
    bool fillsColumnsFirst = false;
    int32_t lineLength = 0;  // cells in a line; 0: as many as fit

    Vector2 GetPreferredSize() const override;
};

// Base of rows and columns. Children keep their sizes unless the group controls them: it then gives each the size
// its content wants, or an equal share of what is left.
class LineLayout : public LayoutGroup {
    DESCRIBED_COMPONENT
public:
    float spacing = 0;
    bool controlsWidth = false;
    bool controlsHeight = false;
    bool expandsWidth = false;
    bool expandsHeight = false;

    Vector2 GetPreferredSize() const override;
};

class RowLayout : public LineLayout {
    DESCRIBED_COMPONENT
};

class ColumnLayout : public LineLayout {
    DESCRIBED_COMPONENT
};

// Gives its own rectangle the size that its content wants: a text, an image or a layout group.
class SizeFitter : public Component {
    DESCRIBED_COMPONENT
public:
    bool fitsWidth = false;
    bool fitsHeight = true;

    void Refresh();  // after writing the fields
};

}  // namespace engine
