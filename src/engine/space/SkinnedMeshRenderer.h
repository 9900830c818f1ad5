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
    // Found once, and again when the mesh or `root` changes or a bone is destroyed.
    const std::vector<Ref<Transform>>& GetBones() const;
    // Borrows these in their place, as a piece of equipment does from its wearer: in the order of the mesh's
    // bones; empty entries and those beyond the list are missing.
    void SetBones(const std::vector<Ref<Transform>>& borrowed);

    Bounds GetWorldBounds() const override;

private:
    bool AreBonesCurrent() const;

    mutable std::vector<Ref<Transform>> bones;
    mutable Ref<Mesh> bonesOf;
    mutable Ref<Transform> bonesRoot;
    mutable uint32_t bonesRevision = 0;
};

}  // namespace engine
