#pragma once

#include <limits>
#include <vector>

#include "engine/math/Ray.h"
#include "engine/world/Object.h"

namespace engine {

class BoxCollider;
class SceneObject;

struct RayHit {
    Ref<BoxCollider> collider;
    Vector3 point;
    Vector3 normal;
    float distance = 0;

    Ref<SceneObject> GetObject() const;  // empty without a hit
    explicit operator bool() const { return static_cast<bool>(collider); }
};

// Tests a ray against all active colliders whose layers are in the mask.
class RayCast {
public:
    // All but layer 2, which is meant for what rays pass through.
    static constexpr int32_t defaultLayers = ~(1 << 2);
    static constexpr float unlimited = std::numeric_limits<float>::infinity();

    // The nearest hit; empty when there is none.
    static RayHit Nearest(const Ray& ray, float maxDistance = unlimited, int32_t layerMask = defaultLayers);
    // The nearest first.
    static std::vector<RayHit> All(const Ray& ray, float maxDistance = unlimited,
                                   int32_t layerMask = defaultLayers);
};

}  // namespace engine
