#pragma once

#include <cstdint>

#include "engine/math/Rect.h"

namespace engine {

class FontFace;
struct GlyphPage;

// Where a drawn character lies on a page, and how to place it. Lengths are parts of the font size.
struct AtlasGlyph {
    const GlyphPage* page = nullptr;  // nullptr: nothing to draw
    Rect uv;                          // y runs downwards
    Rect area;                        // from the pen on the base line; y runs upwards
};

// The pictures of all characters that any text has shown, of all fonts and sizes together.
class GlyphAtlas {
public:
    // How many places within a pixel a letter can have: small ones would stand unevenly with fewer.
    static constexpr int32_t shifts = 4;

    // Drawn at that size, and moved right by so many shifts, the first time it is asked for. The answer stays
    // valid for good.
    static const AtlasGlyph& Find(const FontFace& face, uint32_t glyph, int32_t pixelSize, bool bold,
                                  int32_t shift);
};

}  // namespace engine
