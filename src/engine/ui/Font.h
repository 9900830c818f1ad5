#pragma once

#include <memory>
#include <string>

#include "engine/Asset.h"

namespace engine {

class FontFace;

// A typeface. Characters that its file lacks come from fallback faces for Cyrillic, Thai, Korean, Japanese and
// Chinese, so that any text shows with any font.
class Font : public Asset {
    DESCRIBED_OBJECT
public:
    // The one that texts without a font use.
    static Ref<Font> Default();
    // From the bytes of a font file. Empty when they are no font.
    static Ref<Font> FromBytes(std::string name, std::string bytes);
    // By the name of an installed typeface, such as "NotoSans-Bold"; the default's face when there is none.
    static Ref<Font> FromSystem(std::string_view faceName);

    std::string face;  // of the installed typeface; described, so that a text asset can name one
};

}  // namespace engine
