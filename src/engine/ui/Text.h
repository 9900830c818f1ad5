#pragma once

#include <string>

#include "engine/ui/Graphic.h"

namespace engine {

class Font;
class TextFlow;

DESCRIBED_ENUM(TextAlignment, uint8_t, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter,
               MiddleRight, LowerLeft, LowerCenter, LowerRight)
DESCRIBED_ENUM(FontStyle, uint8_t, Normal, Bold, Italic, BoldAndItalic)

// A text. With rich text on, the tags <color=#rrggbbaa> or <color=name>, <size=n>, <b> and <i> with their
// closing forms nest; a tag that is not closed or not known shows as it stands.
class Text : public Graphic {
    DESCRIBED_COMPONENT
public:
    const std::string& GetText() const { return text; }
    void SetText(std::string value);

    Ref<Font> GetFont() const;  // the default when none is set
    void SetFont(const Ref<Font>& value);
    int32_t GetFontSize() const { return fontSize; }
    void SetFontSize(int32_t value);
    void SetAlignment(TextAlignment value);
    bool IsRich() const { return rich; }
    void SetRich(bool on);
    // Wraps at the rectangle's width, or runs on beyond it.
    bool Wraps() const { return wraps; }
    void SetWraps(bool on);

    // Chooses the largest size between the two with which everything fits the rectangle.
    bool IsBestFit() const { return bestFit; }
    void SetBestFit(bool on);

    // Drawn behind the text; a width or an offset of 0 shows none.
    const Color& GetOutlineColor() const { return outlineColor; }
    float GetOutlineWidth() const { return outlineWidth; }
    void SetOutline(const Color& value, float width = 1);
    void SetShadow(const Color& value, Vector2 offset);

    // At once, without a screen, and the same on every machine. The width is that of the longest line without
    // wrapping; the height that of all lines, as they wrap at the rectangle's width or the given one.
    float GetPreferredWidth() const override;
    float GetPreferredHeight() const;
    float GetPreferredHeight(float width) const override;
    size_t GetLineCount() const;

    // The text as a player reads it, without tags.
    std::string GetVisibleText() const;

protected:
    void Draw(MeshBuilder& into) const override;

private:
    template <class T> void Write(T& field, T value, bool resizes);
    TextFlow Flow(float size) const;
    float ChooseSize(Vector2 room) const;
    void DrawGlyphs(MeshBuilder& into, const TextFlow& flow, Vector2 offset, const Color* single) const;

    std::string text;
    Ref<Font> font;
    int32_t fontSize = 24;
    FontStyle style = FontStyle::Normal;
    TextAlignment alignment = TextAlignment::UpperLeft;
    float lineSpacing = 1;
    bool rich = true;
    bool wraps = true;
    bool bestFit = false;
    int32_t bestFitSmallest = 10;
    int32_t bestFitLargest = 40;
    Color outlineColor = Color::black;
    float outlineWidth = 0;
    Color shadowColor{0, 0, 0, 0.5f};
    Vector2 shadowOffset;

    // What was measured last; below 0: nothing yet.
    mutable float preferredWidth = -1;
    mutable float preferredHeight = -1;
    mutable float measuredWidth = -1;  // that the height is for
};

}  // namespace engine
