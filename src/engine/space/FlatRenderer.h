#pragma once

#include <vector>

#include "engine/math/Color32.h"
#include "engine/space/Renderer.h"

namespace engine {

// The white pictures that come with the engine, for effects without a texture. `Band` is soft at its upper
// and lower edge only.
DESCRIBED_ENUM(Blot, uint8_t, Glow, Disc, Ring, Wave, Spark, Star, Smoke, Flame, Slash, Plus, Bubble, Sigil,
               Shard, Chevron, Band, Square)

struct FlatVertex {
    Vector3 position;  // in the world
    Vector2 uv;
    Color32 color;
};

// Where a camera stands and how it is turned.
struct FlatView {
    Vector3 eye, right, up, forward;
};

// What is made of unlit quads anew for every picture: particles, trails, lines. It has no mesh. Its first
// material, if any, gives a colour and a texture; all that have no texture are drawn together.
class FlatRenderer : public Renderer {
    DESCRIBED_COMPONENT
public:
    Blot blot = Blot::Glow;  // shown when there is no texture
    float glow = 0.4f;       // 0 covers what lies behind, 1 only adds light to it

    // Four corners each: lower left, lower right, upper left, upper right.
    virtual void AddQuads(const FlatView& view, std::vector<FlatVertex>& corners) const = 0;

protected:
    FlatRenderer() = default;

    // Between values at equal distances from 0 to 1; without any, 1 and white.
    static float Along(const std::vector<float>& values, float at);
    static Color Along(const std::vector<Color>& values, float at);
};

}  // namespace engine
