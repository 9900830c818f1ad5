#include "engine/ui/Text.h"

#include <limits>

#include "engine/math/Color32.h"
#include "engine/text/Utf.h"
#include "engine/ui/Font.h"
#include "engine/ui/GlyphAtlas.h"
#include "engine/ui/MeshBuilder.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/TextFlow.h"

namespace engine {

DESCRIBE_COMPONENT(Text, Graphic,
                   FIELDS(text, font, fontSize, style, alignment, lineSpacing, rich, wraps, bestFit,
                          bestFitSmallest, bestFitLargest, outlineColor, outlineWidth, shadowColor,
                          shadowOffset),
                   OPERATIONS(SetText))

namespace {

constexpr float unlimited = std::numeric_limits<float>::infinity();
constexpr float slant = 0.2f;  // of italic letters, sideways for each unit upwards

}  // namespace

template <class T> void Text::Write(T& field, T value, bool resizes) {
    if (field == value) return;
    field = std::move(value);
    if (resizes) preferredWidth = preferredHeight = -1;
    MarkChanged(resizes);
}

void Text::SetText(std::string value) { Write(text, std::move(value), true); }

Ref<Font> Text::GetFont() const { return font ? font : Font::Default(); }

void Text::SetFont(const Ref<Font>& value) { Write(font, value, true); }

void Text::SetFontSize(int32_t value) { Write(fontSize, value, true); }

void Text::SetAlignment(TextAlignment value) { Write(alignment, value, false); }

void Text::SetRich(bool on) { Write(rich, on, true); }

void Text::SetWraps(bool on) { Write(wraps, on, true); }

void Text::SetBestFit(bool on) { Write(bestFit, on, false); }

void Text::SetOutline(const Color& value, float width) {
    Write(outlineColor, value, false);
    Write(outlineWidth, width, false);
}

void Text::SetShadow(const Color& value, Vector2 offset) {
    Write(shadowColor, value, false);
    Write(shadowOffset, offset, false);
}

// ---- Measuring ----

TextFlow Text::Flow(float size) const {
    TextFlow::Look plain;
    plain.size = size;
    plain.bold = style == FontStyle::Bold || style == FontStyle::BoldAndItalic;
    plain.italic = style == FontStyle::Italic || style == FontStyle::BoldAndItalic;
    return TextFlow(text, *GetFont(), plain, rich);
}

float Text::GetPreferredWidth() const {
    if (preferredWidth < 0) {
        TextFlow flow = Flow(static_cast<float>(fontSize));
        flow.BreakLines(unlimited, lineSpacing);
        preferredWidth = flow.GetWidth();
    }
    return preferredWidth;
}

float Text::GetPreferredHeight() const {
    const RectTransform* rect = RectTransform::Of(*this);
    return GetPreferredHeight(rect == nullptr ? unlimited : rect->GetWidth());
}

float Text::GetPreferredHeight(float width) const {
    if (!wraps) width = unlimited;
    if (preferredHeight < 0 || measuredWidth != width) {
        TextFlow flow = Flow(static_cast<float>(fontSize));
        flow.BreakLines(width, lineSpacing);
        preferredHeight = flow.GetHeight();
        measuredWidth = width;
    }
    return preferredHeight;
}

size_t Text::GetLineCount() const {
    const Vector2 room = GetRect().GetSize();
    TextFlow flow = Flow(bestFit ? ChooseSize(room) : static_cast<float>(fontSize));
    flow.BreakLines(wraps ? room.x : unlimited, lineSpacing);
    return flow.lines.size();
}

std::string Text::GetVisibleText() const {
    std::string result;
    for (const TextFlow::Character& character : Flow(1).characters)
        if (character.code != 0) result += ToUtf8(character.code);
    return result;
}

float Text::ChooseSize(Vector2 room) const {
    int32_t fits = std::max(bestFitSmallest, 1);
    int32_t tooLarge = std::max(bestFitLargest, fits) + 1;
    while (tooLarge - fits > 1) {
        const int32_t size = (fits + tooLarge) / 2;
        TextFlow flow = Flow(static_cast<float>(size));
        flow.BreakLines(wraps ? room.x : unlimited, lineSpacing);
        const bool isFitting =
            flow.GetHeight() <= room.y && flow.GetWidth() <= room.x + 0.01f && !flow.HasCutWords();
        (isFitting ? fits : tooLarge) = size;
    }
    return static_cast<float>(fits);
}

// ---- Drawing ----

void Text::Draw(MeshBuilder& into) const {
    if (text.empty()) return;
    TextFlow flow = Flow(bestFit ? ChooseSize(into.area.Size()) : static_cast<float>(fontSize));
    flow.BreakLines(wraps ? into.area.width : unlimited, lineSpacing);

    const float alpha = GetColor().a;
    if (shadowOffset != Vector2() && shadowColor.a > 0) {
        const Color shadow = shadowColor.WithAlpha(shadowColor.a * alpha);
        DrawGlyphs(into, flow, shadowOffset, &shadow);
    }
    if (outlineWidth > 0 && outlineColor.a > 0) {
        const Color outline = outlineColor.WithAlpha(outlineColor.a * alpha);
        for (const Vector2 way : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}})
            DrawGlyphs(into, flow, way * outlineWidth, &outline);
    }
    DrawGlyphs(into, flow, {}, nullptr);
}

void Text::DrawGlyphs(MeshBuilder& into, const TextFlow& flow, Vector2 offset, const Color* single) const {
    const float fromLeft = static_cast<float>(ToInt(alignment) % 3) / 2;
    const float fromTop = static_cast<float>(ToInt(alignment) / 3) / 2;

    float top = into.area.YMax() - (into.area.height - flow.GetHeight()) * fromTop + offset.y;
    for (const TextFlow::Line& line : flow.lines) {
        const float left = into.area.XMin() + (into.area.width - line.width) * fromLeft + offset.x;
        const float baseLine = std::round((top - line.ascent) * into.pixelsPerUnit) / into.pixelsPerUnit;
        top -= line.height;
        for (size_t i = line.begin; i < line.end; ++i) {
            const TextFlow::Character& character = flow.characters[i];
            if (character.glyph.face == nullptr || character.code == ' ') continue;
            const TextFlow::Look& look = flow.looks[character.look];
            const int32_t pixelSize = static_cast<int32_t>(std::round(look.size * into.pixelsPerUnit));
            // The letter lies on whole pixels; what is left over is drawn into its picture.
            const float pixel = (left + character.x + character.offset.x) * into.pixelsPerUnit;
            const int32_t shift = static_cast<int32_t>((pixel - std::floor(pixel)) * GlyphAtlas::shifts);
            const AtlasGlyph& glyph =
                GlyphAtlas::Find(*character.glyph.face, character.glyph.index, pixelSize, look.bold, shift);
            if (glyph.page == nullptr) continue;

            Color color = look.color ? look.color->WithAlpha(look.color->a * GetColor().a) : GetColor();
            if (single != nullptr) color = *single;
            into.UseGlyphs(glyph.page);
            const float x = std::floor(pixel) / into.pixelsPerUnit + glyph.area.x * look.size;
            const float bottom = glyph.area.y * look.size + character.offset.y;
            const float upper = bottom + glyph.area.height * look.size;
            const float width = glyph.area.width * look.size;
            const float lean = look.italic ? slant : 0;
            into.AddQuad({Vector2{x + bottom * lean, baseLine + bottom},
                          {x + upper * lean, baseLine + upper},
                          {x + width + upper * lean, baseLine + upper},
                          {x + width + bottom * lean, baseLine + bottom}},
                         {Vector2{glyph.uv.XMin(), glyph.uv.YMax()},
                          glyph.uv.Min(),
                          {glyph.uv.XMax(), glyph.uv.YMin()},
                          glyph.uv.Max()},
                         color);
        }
    }
}

}  // namespace engine
