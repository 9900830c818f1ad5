#pragma once

#include "engine/space/Renderer.h"

namespace engine {

class Transform;

// Draws a mesh whose parts move with bones: the transforms below `root` whose objects have the bones' names.
class SkinnedMeshRenderer final : public Renderer {
    DESCRIBED_COMPONENT
public:
    Ref<Transform> root;  // empty: the parent of the renderer's own object

    // One for each bone of the mesh, in its order; the renderer's own transform for those that are missing.
    const std::vector<Ref<Transform>>& GetBones();
    // For bones that came or went since.
    void FindBonesAnew() { bones.clear(); }

    Bounds GetWorldBounds() const override;

private:
    std::vector<Ref<Transform>> bones;
};

}  // namespace engine
