#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"

namespace engine {

class FontFace;

// Chinese signs are shared by several languages, but each draws many of them in its own way. In the order of the faces
// in a Noto CJK file.
enum class HanForms : uint8_t { Japanese, Korean, Simplified, Traditional };

// A typeface. Characters that its file lacks come from fallback faces for Cyrillic, Thai, Korean, Japanese
// and Chinese, so that any text shows with any font.
class Font : public Asset {
    DESCRIBED_OBJECT
public:
    ~Font() override;

    // The one that texts without a font use.
    static Ref<Font> Default();
    // From the bytes of a font file. Empty when they are no font.
    static Ref<Font> FromBytes(std::string name, std::string bytes);
    // By the file name of an installed typeface, such as "NotoSans-Bold". One that is not installed looks
    // like the default.
    static Ref<Font> FromSystem(std::string face);

    // For all fonts, and for texts that are written from now on.
    static void SetHanForms(HanForms forms);

    struct Glyph {
        const FontFace* face = nullptr;  // nullptr when no face has the character
        uint32_t index = 0;
        float advance = 0;  // part of the font size
    };
    const Glyph& FindGlyph(char32_t codePoint) const;

    // Parts of the font size.
    float GetAscent() const;
    float GetLineHeight() const;

private:
    const std::vector<std::shared_ptr<FontFace>>& Faces() const;
    std::vector<std::shared_ptr<FontFace>> FindFaces() const;
    std::shared_ptr<FontFace> FindHangulFace(char32_t codePoint) const;

    std::string face;  // of an installed typeface; described, so that an asset can name one
    std::shared_ptr<FontFace> ownFace;
    mutable std::vector<std::shared_ptr<FontFace>> faces;  // in the order in which they are asked
    mutable std::unordered_map<char32_t, Glyph> glyphs;
    mutable HanForms formsOfGlyphs = HanForms::Simplified;
};

}  // namespace engine
