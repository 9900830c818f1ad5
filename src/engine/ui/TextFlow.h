#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/ui/Font.h"

namespace engine {

// A text on its way into lines: first its characters with the looks that tags give them, then their places.
// Everything is computed from the font's own measures, the same on every machine.
class TextFlow {
public:
    struct Look {
        float size = 0;
        bool bold = false;
        bool italic = false;
        std::optional<Color> color;  // none: the text's own
    };
    struct Character {
        char32_t code = 0;  // 0 for the further glyphs of a character that has several
        uint16_t look = 0;
        bool beginsWord = false;  // of Thai, which has no blanks between them
        bool isJoined = false;    // to the one before, by a word joiner (U+2060): no line ends between them
        Font::Glyph glyph;
        float width = 0;
        float x = 0;     // of the pen, from the start of its line
        Vector2 offset;  // of the glyph from the pen
    };
    struct Line {
        size_t begin = 0;
        size_t end = 0;
        float width = 0;   // without the blanks at its end
        float ascent = 0;  // from its top to the base line
        float height = 0;
    };

    TextFlow(std::string_view text, const Font& font, const Look& plain, bool rich);

    // `width` may be infinite.
    void BreakLines(float width, float lineSpacing);

    float GetWidth() const;                           // of the longest line
    float GetHeight() const;                          // of all lines
    bool HasCutWords() const { return hasCutWords; }  // a word was longer than a line

    std::vector<Look> looks;
    std::vector<Character> characters;
    std::vector<Line> lines;

private:
    void ShapeThai();
    void AddShaped(std::span<const Character> run);
    void AddLine(size_t begin, size_t end, float lineSpacing);

    const Font& font;
    bool hasCutWords = false;
};

}  // namespace engine
