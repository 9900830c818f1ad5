#include "engine/space/RayCast.h"

#include <algorithm>

#include "engine/space/BoxCollider.h"
#include "engine/world/SceneObject.h"

namespace engine {

Ref<SceneObject> RayHit::GetObject() const { return collider ? collider->GetObject() : nullptr; }

std::vector<RayHit> RayCast::All(const Ray& ray, float maxDistance, int32_t layerMask) {
    std::vector<RayHit> hits;
    if (ray.direction == Vector3::zero) return hits;
    for (const Ref<BoxCollider>& collider : BoxCollider::AllActive()) {
        if ((static_cast<uint32_t>(layerMask) >> (collider->GetObject()->layer & 31) & 1) == 0) continue;
        const std::optional<BoxCollider::Hit> hit = collider->HitBy(ray);
        if (hit && hit->distance <= maxDistance)
            hits.push_back({collider, ray.GetPoint(hit->distance), hit->normal, hit->distance});
    }
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    return hits;
}

RayHit RayCast::Nearest(const Ray& ray, float maxDistance, int32_t layerMask) {
    const std::vector<RayHit> hits = All(ray, maxDistance, layerMask);
    return hits.empty() ? RayHit() : hits.front();
}

}  // namespace engine
