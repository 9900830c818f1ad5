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
    // Found once, and again when the mesh changes or a bone is destroyed.
    const std::vector<Ref<Transform>>& GetBones() const;

    Bounds GetWorldBounds() const override;

private:
    bool AreBonesCurrent() const;

    mutable std::vector<Ref<Transform>> bones;
    mutable Ref<Mesh> bonesOf;
    mutable uint32_t bonesRevision = 0;
};

}  // namespace engine
