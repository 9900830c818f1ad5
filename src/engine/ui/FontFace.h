#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace engine {

// One typeface file. Measures are parts of the font size and come from the outlines alone, so that texts have
// the same size on every machine and at every screen resolution.
class FontFace {
public:
    // nullptr when it is no font.
    static std::shared_ptr<FontFace> Open(const std::string& bytes);
    // By the name of its file without the extension, wherever the system keeps fonts; `place` is that in a file with
    // several. nullptr when there is none. A face is opened once and then stays.
    static std::shared_ptr<FontFace> FindInstalled(const std::string& fileName, uint32_t place = 0);

    ~FontFace();
    FontFace(const FontFace&) = delete;

    uint32_t GetId() const { return id; }
    float GetAscent() const { return ascent; }
    float GetLineHeight() const { return lineHeight; }

    uint32_t FindGlyph(char32_t codePoint) const;  // 0 when it has none
    float GetAdvance(uint32_t glyph) const;

    struct Shaped {
        uint32_t glyph;
        size_t cluster;  // the first of the characters that it belongs to: a letter and its marks
        float advance;
        float x;  // from the pen
        float y;
    };
    // For scripts whose signs change their form and place with their neighbours; written from left to right.
    std::vector<Shaped> Shape(std::u32string_view text) const;

    struct Picture {
        int32_t left = 0;  // from the pen to its left side, in pixels
        int32_t top = 0;   // from the base line up to its upper side
        int32_t width = 0;
        int32_t height = 0;
        std::vector<uint8_t> coverage;  // rows from the top
    };
    // `shift` moves it to the right, in parts of a pixel.
    Picture Render(uint32_t glyph, int32_t pixelSize, bool bold, float shift) const;

private:
    // The new face releases `file` at its end.
    static std::shared_ptr<FontFace> Open(hb_blob_t* file, uint32_t place);
    FontFace() = default;

    uint32_t id = 0;
    hb_blob_t* file = nullptr;
    uint32_t place = 0;
    FT_FaceRec_* face = nullptr;
    mutable hb_font_t* shaper = nullptr;  // made when it is first needed
    float ascent = 0;
    float lineHeight = 0;
};

}  // namespace engine
