#pragma once

#include <array>
#include <memory>

#include "engine/render/Gl.h"

namespace engine {

struct DrawPart;

// The programs that draw meshes: one source, built at first use for each mix of what a part needs, because a
// driver without a graphics card pays for every line in every pixel. Light is computed at the vertices. All
// numbers come from FrameRecords; the picture is in texture unit 0, the shadow map in unit 1.
class WorldShaders {
public:
    enum Need : uint32_t {
        Lit = 1,
        Figure = 2,
        Shadowed = 4,
        Textured = 8,
        Crumbles = 16,
        SeeThrough = 32,
        DepthOnly = 64
    };

    void UseFor(const DrawPart& part, bool hasShadowMap);
    void UseForShadowMap() { Use(DepthOnly); }
    void Use(uint32_t needs);

private:
    std::array<std::unique_ptr<gl::Program>, DepthOnly + 1> programs;
};

}  // namespace engine
