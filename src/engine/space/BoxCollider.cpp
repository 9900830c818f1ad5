/*
 * Tests boxes against rays and each other by carrying the question into a box's own space, where
 * its sides lie along the axes. Enabled colliders are kept in one list.
 */
#include "engine/space/BoxCollider.h"

#include "engine/world/ActiveList.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(BoxCollider, Component, FIELDS(center, size, isTrigger))

static ActiveList<BoxCollider> activeColliders;

const std::vector<Ref<BoxCollider>>& BoxCollider::AllActive() { return activeColliders.All(); }
void BoxCollider::OnEnable() { activeColliders.Add(this); }
void BoxCollider::OnDisable() { activeColliders.Remove(this); }

Bounds BoxCollider::GetWorldBounds() const {
    return Bounds::FromSize(center, size).Transformed(GetTransform().GetLocalToWorld());
}

bool BoxCollider::Overlaps(const BoxCollider& other) const {
    const auto reaches = [](const BoxCollider& from, const BoxCollider& to) {
        const Matrix4 across = to.GetTransform().GetWorldToLocal() * from.GetTransform().GetLocalToWorld();
        // Max(size, -size) makes each side positive: (-2, 1, 1) becomes (2, 1, 1).
        return Bounds::FromSize(from.center, from.size)
            .Transformed(across)
            .Intersects(Bounds::FromSize(to.center, Vector3::Max(to.size, -to.size)));
    };
    // One direction tests only the sides of one box, so a turned box could seem to reach a corner
    // it misses; both must agree.
    return reaches(*this, other) && reaches(other, *this);
}

std::optional<BoxCollider::Hit> BoxCollider::HitBy(const Ray& ray) const {
    // In the box's own space the direction has another length than 1: distances stay those of the world.
    const Transform& place = GetTransform();
    const Matrix4 toLocal = place.GetWorldToLocal();
    Vector3 normal;
    const std::optional<float> distance =
        Bounds::FromSize(center, Vector3::Max(size, -size))
            .Hit(toLocal.MultiplyPoint(ray.origin), toLocal.MultiplyVector(ray.direction), &normal);
    // A normal still zero means that no side was entered, as for a ray from inside.
    if (!distance || normal == Vector3::zero) return std::nullopt;
    // The normal lies along one of the box's axes, so the object's own scale changes just its
    // length, which is made 1 again.
    return Hit{*distance, place.TransformVector(normal).Normalized()};
}

}  // namespace engine
