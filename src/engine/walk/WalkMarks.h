#pragma once

#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {

class DataAsset;
class Mesh;
class WalkLayers;

// What a map scene says about walking. The packer reads the marks, builds the layers and adds a WalkArea to the
// scene; while the game runs the marks do nothing.
class WalkMark : public Component {
    DESCRIBED_COMPONENT
public:
    virtual void AddTo(WalkLayers& layers) const = 0;
};

// The upper sides of a mesh are ground.
class WalkSurface final : public WalkMark {
    DESCRIBED_COMPONENT
public:
    Ref<Mesh> mesh;  // empty: that of the renderer beside it

    void AddTo(WalkLayers& layers) const override;
};

// Something that stands on the ground for good: a trunk, a rock, a wall. It turns and scales with its object.
class WalkBlocker final : public WalkMark {
    DESCRIBED_COMPONENT
public:
    Vector3 size = Vector3::one;  // around its object; the height goes up from there
    bool isRound = true;

    void AddTo(WalkLayers& layers) const override;
};

// Its layers are the walkable ground as long as it is active.
class WalkArea final : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<DataAsset> layers;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    uint64_t loaded = 0;  // the mesh's identity
};

}  // namespace engine
