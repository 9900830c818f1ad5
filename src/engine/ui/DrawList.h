#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Color32.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/world/Object.h"

namespace engine {

class Camera;
class Texture;

// One picture of the shared glyph atlas: coverage, one byte a pixel, rows from the top. Pages never go away
// and only ever gain glyphs; `version` grows whenever the pixels change.
struct GlyphPage {
    int32_t width = 0;
    int32_t height = 0;
    std::vector<uint8_t> pixels;
    uint32_t version = 0;
};

struct DrawVertex {
    Vector3 position;
    Vector2 uv;  // (0, 0) is the lower left corner of a texture, and the upper left one of a glyph page
    Color32 color;
};

enum class DrawEffect : uint8_t { None, Gray };

// Triangles that share everything but their vertices. With a glyph page its coverage multiplies the vertex
// alpha; with neither texture nor page the vertex colours are all there is.
struct DrawBatch {
    Ref<Texture> texture;
    const GlyphPage* glyphs = nullptr;
    DrawEffect effect = DrawEffect::None;
    // How often the texture is to be halved to suit its size on the screen; below 0: unknown.
    int8_t halvings = -1;
    uint32_t firstIndex = 0;
    uint32_t indexCount = 0;
};

// Everything one canvas shows, back to front, already cut to its masks. Blend with straight alpha, without
// depth test and without culling.
struct DrawList {
    Ref<Camera> camera;  // empty: `toWorld` leads to pixels of the screen, from the bottom left corner
    Matrix4 toWorld;
    int32_t layer = 0;
    std::vector<DrawVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<DrawBatch> batches;
    std::vector<Rect> covers;  // where nothing that lies below the canvas shines through
    uint64_t version = 0;      // changes with vertices, indices or batches
};

}  // namespace engine
