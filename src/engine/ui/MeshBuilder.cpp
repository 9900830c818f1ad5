#include "engine/ui/MeshBuilder.h"

#include "engine/space/Texture.h"

namespace engine {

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
    AddQuad({Vector2{place.XMin(), place.YMin()},
             {place.XMin(), place.YMax()},
             place.Max(),
             {place.XMax(), place.YMin()}},
            {Vector2{uv.XMin(), uv.YMin()}, {uv.XMin(), uv.YMax()}, uv.Max(), {uv.XMax(), uv.YMin()}}, color);
}

void MeshBuilder::AddQuad(const std::array<Vector2, 4>& corners, const std::array<Vector2, 4>& uvs,
                          const Color32& color) {
    if (color.a == 0) return;
    const uint32_t first = static_cast<uint32_t>(vertices.size());
    for (size_t i = 0; i < 4; ++i) vertices.push_back({corners[i], uvs[i], color});
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) Index(first + corner);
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
}

}  // namespace engine
