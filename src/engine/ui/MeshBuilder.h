#pragma once

#include <array>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/ui/DrawList.h"

namespace engine {

// What a widget puts its triangles into, in its own coordinates.
class MeshBuilder {
public:
    Rect area;                // of the widget
    float pixelsPerUnit = 1;  // how finely it will be seen

    // What the following triangles show; plain colours until one is chosen.
    void UseTexture(const Ref<Texture>& texture);
    void UseGlyphs(const GlyphPage* page);

    void AddQuad(const Rect& place, const Rect& uv, const Color32& color);
    // Around the quad, in any direction.
    void AddQuad(const std::array<Vector2, 4>& corners, const std::array<Vector2, 4>& uvs,
                 const Color32& color);
    // A polygon whose first corner sees all others.
    void AddFan(const std::vector<DrawVertex>& corners);
    // Three indices a triangle, counted from 0.
    void AddTriangles(const std::vector<DrawVertex>& corners, const std::vector<uint32_t>& order);

    // Whether a quad was added at this place of the indices.
    bool IsQuad(size_t index) const;

    struct Part {
        Ref<Texture> texture;
        const GlyphPage* glyphs = nullptr;
        size_t indexCount = 0;
    };
    std::vector<DrawVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Part> parts;
    std::vector<Rect> solids;  // large places where nothing shines through

    void Clear();

private:
    void Use(const Ref<Texture>& texture, const GlyphPage* glyphs);
    void Index(uint32_t index);
};

}  // namespace engine
