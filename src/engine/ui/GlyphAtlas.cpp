#include "engine/ui/GlyphAtlas.h"

#include <memory>
#include <unordered_map>

#include "engine/ui/DrawList.h"
#include "engine/ui/FontFace.h"

namespace engine {

namespace {

constexpr int32_t pageSize = 1024;

// Fills a page with rows of pictures; an empty pixel keeps neighbours apart.
struct Packer {
    std::vector<std::unique_ptr<GlyphPage>> pages;
    int32_t x = 0;
    int32_t y = 0;
    int32_t rowHeight = 0;

    GlyphPage& Place(int32_t width, int32_t height) {
        if (x + width + 1 > pageSize) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (pages.empty() || y + height + 1 > pageSize) {
            pages.push_back(std::make_unique<GlyphPage>());
            pages.back()->width = pages.back()->height = pageSize;
            pages.back()->pixels.resize(static_cast<size_t>(pageSize) * pageSize);
            x = y = rowHeight = 0;
        }
        rowHeight = std::max(rowHeight, height + 1);
        return *pages.back();
    }
};

AtlasGlyph Add(const FontFace::Picture& picture, float pixelSize) {
    static Packer packer;
    AtlasGlyph glyph;
    if (picture.width == 0 || picture.width >= pageSize || picture.height >= pageSize) return glyph;

    GlyphPage& page = packer.Place(picture.width, picture.height);
    for (int32_t row = 0; row < picture.height; ++row)
        std::copy_n(picture.coverage.begin() + static_cast<ptrdiff_t>(row) * picture.width, picture.width,
                    page.pixels.begin() + static_cast<ptrdiff_t>(packer.y + row) * pageSize + packer.x);
    ++page.version;

    constexpr float toUv = 1.0f / pageSize;
    glyph.page = &page;
    glyph.uv = {packer.x * toUv, packer.y * toUv, picture.width * toUv, picture.height * toUv};
    glyph.area = {picture.left / pixelSize, (picture.top - picture.height) / pixelSize,
                  picture.width / pixelSize, picture.height / pixelSize};
    packer.x += picture.width + 1;
    return glyph;
}

}  // namespace

const AtlasGlyph& GlyphAtlas::Find(const FontFace& face, uint32_t glyph, int32_t pixelSize, bool bold,
                                   int32_t shift) {
    static std::unordered_map<uint64_t, AtlasGlyph> glyphs;
    pixelSize = std::clamp(pixelSize, 4, 255);
    uint64_t key = face.GetId();
    key = key << 20 | glyph;
    key = key << 8 | static_cast<uint64_t>(pixelSize);
    key = key << 3 | static_cast<uint64_t>(shift) << 1 | (bold ? 1 : 0);
    const auto [found, isNew] = glyphs.try_emplace(key);
    if (isNew)
        found->second = Add(face.Render(glyph, pixelSize, bold, static_cast<float>(shift) / shifts),
                            static_cast<float>(pixelSize));
    return found->second;
}

}  // namespace engine
