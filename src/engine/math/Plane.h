#pragma once

#include <optional>

#include "engine/math/Ray.h"

namespace engine {

// All points p with Dot(normal, p) + distance = 0.
struct Plane {
    DESCRIBED_RECORD
    Vector3 normal = Vector3::up;
    float distance = 0;

    static Plane Through(const Vector3& point, const Vector3& normal);
    // Seen from its front the three points turn clockwise.
    static Plane Through(const Vector3& a, const Vector3& b, const Vector3& c);

    float DistanceTo(const Vector3& point) const { return Vector3::Dot(normal, point) + distance; }  // signed
    Vector3 ClosestPoint(const Vector3& point) const { return point - normal * DistanceTo(point); }
    // How far along the ray it meets the plane; nothing when it runs alongside or away.
    std::optional<float> Hit(const Ray& ray) const;
};

}  // namespace engine
