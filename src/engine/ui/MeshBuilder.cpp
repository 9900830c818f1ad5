#include "engine/ui/MeshBuilder.h"

#include <algorithm>

#include "engine/math/Math.h"
#include "engine/space/Texture.h"

namespace engine {

// Whether a part of a picture lets nothing shine through. Its neighbours count, too: they are mixed in at the edges.
static bool IsSolid(const Texture& texture, const Rect& uv) {
    const auto pixel = [](float part, int32_t size, int32_t margin) {
        return std::clamp(Math::RoundToInt(part * static_cast<float>(size)) + margin, 0, size);
    };
    const int32_t left = pixel(uv.XMin(), texture.GetWidth(), -2),
                  right = pixel(uv.XMax(), texture.GetWidth(), 2),
                  bottom = pixel(uv.YMin(), texture.GetHeight(), -2),
                  top = pixel(uv.YMax(), texture.GetHeight(), 2);
    if (texture.IsTarget() || left >= right || bottom >= top) return false;
    for (int32_t y = bottom; y < top; ++y) {
        const Color32* const row = &texture.GetPixels()[static_cast<size_t>(y) * texture.GetWidth()];
        if (std::any_of(row + left, row + right, [](const Color32& color) { return color.a != 255; }))
            return false;
    }
    return true;
}

void MeshBuilder::Use(const Ref<Texture>& texture, const GlyphPage* glyphs) {
    if (!parts.empty() && parts.back().texture == texture && parts.back().glyphs == glyphs) return;
    parts.push_back({texture, glyphs, 0});
}

void MeshBuilder::UseTexture(const Ref<Texture>& texture) { Use(texture, nullptr); }

void MeshBuilder::UseGlyphs(const GlyphPage* page) { Use(nullptr, page); }

void MeshBuilder::Index(uint32_t index) {
    if (parts.empty()) parts.emplace_back();
    indices.push_back(index);
    ++parts.back().indexCount;
}

void MeshBuilder::AddQuad(const Rect& place, const Rect& uv, const Color32& color) {
    constexpr float leastSide = 48;  // smaller ones hide too little to be worth a look
    if (color.a == 255 && place.width >= leastSide && place.height >= leastSide) {
        const Ref<Texture> texture = parts.empty() ? nullptr : parts.back().texture;
        if (!texture || IsSolid(*texture, uv)) solids.push_back(place);
    }
    AddQuad({Vector2{place.XMin(), place.YMin()},
             {place.XMin(), place.YMax()},
             place.Max(),
             {place.XMax(), place.YMin()}},
            {Vector2{uv.XMin(), uv.YMin()}, {uv.XMin(), uv.YMax()}, uv.Max(), {uv.XMax(), uv.YMin()}}, color);
}

void MeshBuilder::AddQuad(const std::array<Vector2, 4>& corners, const std::array<Vector2, 4>& uvs,
                          const Color32& color) {
    if (color.a <= 1) return;  // that is not to be seen, only to be touched
    const uint32_t first = static_cast<uint32_t>(vertices.size());
    for (size_t i = 0; i < 4; ++i) vertices.push_back({corners[i], uvs[i], color});
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) Index(first + corner);
}

bool MeshBuilder::IsQuad(size_t index) const {
    const uint32_t first = indices[index];
    return index + 6 <= indices.size() && indices[index + 1] == first + 1 &&
           indices[index + 2] == first + 2 && indices[index + 3] == first &&
           indices[index + 4] == first + 2 && indices[index + 5] == first + 3;
}

void MeshBuilder::AddFan(const std::vector<DrawVertex>& corners) {
    const uint32_t first = static_cast<uint32_t>(vertices.size());
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    for (uint32_t i = 2; i < corners.size(); ++i)
        for (const uint32_t corner : {0u, i - 1, i}) Index(first + corner);
}

void MeshBuilder::AddTriangles(const std::vector<DrawVertex>& corners, const std::vector<uint32_t>& order) {
    const uint32_t first = static_cast<uint32_t>(vertices.size());
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    for (const uint32_t corner : order) Index(first + corner);
}

void MeshBuilder::Clear() {
    vertices.clear();
    indices.clear();
    parts.clear();
    solids.clear();
}

}  // namespace engine
