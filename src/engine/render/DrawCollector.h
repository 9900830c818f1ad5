#pragma once

#include <vector>

#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/space/Shader.h"
#include "engine/space/Visibility.h"

namespace engine {

class FlatRenderer;
class Material;
class Texture;

// What a material asks of the drawing, read once for each picture. See ShaderKind.
struct Look {
    ShaderKind kind = ShaderKind::Lit;
    Color color = Color::white;
    Ref<Texture> texture;
    Vector2 uvOffset;
    Vector2 uvScale = Vector2::one;
    Color flash = Color::clear;  // of these four the alpha is the amount
    Color dye = Color::clear;
    Color rim = Color::clear;
    Color outline = Color::clear;
    float crumbled = 0;  // 0 whole, 1 gone
    bool burns = false;
    bool ignoresDark = false;

    static Look Of(const Material* material);  // without one: plain white
    bool IsLit() const { return kind == ShaderKind::Lit || kind == ShaderKind::Figure; }
};

// What only adds light still covers this much of what lies behind, or it would turn white on bright ground.
inline constexpr float coverOfGlow = 0.35f;

// One slot of a mesh, or all of a flat renderer. Valid while the picture is being drawn.
struct DrawPart {
    const Renderer* renderer;
    const FlatRenderer* flat;  // nullptr for meshes
    int32_t slot;
    Look look;
    Bounds bounds;
    float distance;  // in front of the camera
    bool isSolid;
    bool isSeen;
    size_t record = 0;  // see FrameRecords
    bool isMirrored = false;

    bool CastsShadow() const;
};

// Finds out what a camera has to draw, and in which order.
class DrawCollector {
public:
    // The solid parts from front to back, then the others from back to front. Of those outside of the view
    // only such are among them that may throw a shadow into it.
    static std::vector<DrawPart> Collect(const Camera& camera);
};

}  // namespace engine
