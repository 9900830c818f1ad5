#pragma once

#include "engine/math/Color.h"
#include "engine/render/Gl.h"

namespace engine {

struct Look;
class Surface;

// Brings the solid things of a camera from the draft into the picture: it smooths their edges, draws the
// outline of figures and makes the colours fuller. What is see-through and the interface come afterwards and
// stay as they are. In the draft, alpha holds a mark: 0 where nothing was drawn, one for all scenery, and
// one for each figure; an outline runs where marks differ.
class Finisher {
public:
    Finisher();

    // Neighbours should have different numbers.
    static float MarkOf(const Look& look, int32_t number);

    // Where nothing was drawn, the picture gets the draft's colour with `emptyAlpha`.
    void Finish(const Surface& surface, float emptyAlpha, const Color& highlight);

private:
    gl::Program program;
    GLint pixelUniform, emptyAlphaUniform, highlightUniform;
};

}  // namespace engine
