#pragma once

#include "engine/space/Renderer.h"

namespace engine {

// Draws a rigid mesh.
class MeshRenderer final : public Renderer {
    DESCRIBED_COMPONENT
};

}  // namespace engine
