#pragma once

#include <optional>

#include "engine/math/Ray.h"

namespace engine {

struct Matrix4;

// A box along the axes.
struct Bounds {
    DESCRIBED_RECORD
    Vector3 center;
    Vector3 extents;  // half the size

    static Bounds FromSize(const Vector3& center, const Vector3& size) { return {center, size * 0.5f}; }
    static Bounds FromMinMax(const Vector3& min, const Vector3& max) {
        return {(min + max) * 0.5f, (max - min) * 0.5f};
    }

    constexpr Vector3 Size() const { return extents * 2; }
    constexpr Vector3 Min() const { return center - extents; }
    constexpr Vector3 Max() const { return center + extents; }

    void Encapsulate(const Vector3& point);
    void Encapsulate(const Bounds& other);
    bool Contains(const Vector3& point) const;
    bool Intersects(const Bounds& other) const;
    Vector3 ClosestPoint(const Vector3& point) const;
    // How far along the ray it enters the box; 0 from inside.
    std::optional<float> Hit(const Ray& ray) const { return Hit(ray.origin, ray.direction); }
    // The same in multiples of a direction of any length. `normal` becomes that of the side it enters by, or
    // zero from inside.
    std::optional<float> Hit(const Vector3& origin, const Vector3& direction,
                             Vector3* normal = nullptr) const;
    // The smallest box along the axes that holds this one after `matrix` moved it.
    Bounds Transformed(const Matrix4& matrix) const;

    constexpr bool operator==(const Bounds&) const = default;
};

}  // namespace engine
