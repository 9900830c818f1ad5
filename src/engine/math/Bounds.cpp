/*
 * Answers geometric questions about planes and boxes along the axes: growing, overlap, nearest
 * points, ray hits and the box around a transformed box. Boxes are stored as center and extents,
 * while most methods work on the corners derived from them.
 */
#include "engine/math/Bounds.h"

#include <limits>

#include "engine/math/Matrix4.h"
#include "engine/math/Plane.h"
#include "engine/math/Rect.h"

namespace engine {

DESCRIBE(Rect, x, y, width, height)
DESCRIBE(Plane, normal, distance)
DESCRIBE(Bounds, center, extents)

Plane Plane::Through(const Vector3& point, const Vector3& normal) {
    // The unit normal makes `distance` a true length: point (0, 3, 0) with normal (0, 2, 0) gives
    // (0, 1, 0) and -3.
    const Vector3 unit = normal.Normalized();
    return {unit, -Vector3::Dot(unit, point)};
}

Plane Plane::Through(const Vector3& a, const Vector3& b, const Vector3& c) {
    return Through(a, Vector3::Cross(b - a, c - a));
}

std::optional<float> Plane::Hit(const Ray& ray) const {
    const float approach = Vector3::Dot(ray.direction, normal);
    // A ray nearly parallel to the plane would divide by almost zero.
    if (std::fabs(approach) < 1e-7f) return std::nullopt;
    const float way = -DistanceTo(ray.origin) / approach;
    return way >= 0 ? std::optional(way) : std::nullopt;
}

void Bounds::Encapsulate(const Vector3& point) {
    *this = FromMinMax(Vector3::Min(Min(), point), Vector3::Max(Max(), point));
}

void Bounds::Encapsulate(const Bounds& other) {
    *this = FromMinMax(Vector3::Min(Min(), other.Min()), Vector3::Max(Max(), other.Max()));
}

bool Bounds::Contains(const Vector3& point) const { return ClosestPoint(point) == point; }

// Boxes overlap when their centers are no further apart on each axis than both extents together;
// touching counts.
bool Bounds::Intersects(const Bounds& other) const {
    const Vector3 way = center - other.center;
    const Vector3 reach = extents + other.extents;
    return std::fabs(way.x) <= reach.x && std::fabs(way.y) <= reach.y && std::fabs(way.z) <= reach.z;
}

Vector3 Bounds::ClosestPoint(const Vector3& point) const {
    return Vector3::Max(Min(), Vector3::Min(Max(), point));
}

// Cuts the ray against the pair of sides on each axis, keeping the latest entry and the earliest
// exit. Box -1..1, origin -3 and direction 2 along x give entry 1 and exit 2.
std::optional<float> Bounds::Hit(const Vector3& origin, const Vector3& direction, Vector3* normal) const {
    const Vector3 min = Min(), max = Max();
    float enter = 0;
    float leave = std::numeric_limits<float>::infinity();
    Vector3 side;
    for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        const float from = origin.*axis;
        const float way = direction.*axis;
        // Without movement on this axis the division is meaningless; the origin must already lie
        // between the sides.
        if (way == 0) {
            if (from < min.*axis || from > max.*axis) return std::nullopt;
            continue;
        }
        const float toMin = (min.*axis - from) / way;
        const float toMax = (max.*axis - from) / way;
        const float near = std::fmin(toMin, toMax);
        if (near > enter) {
            enter = near;
            side = Vector3::zero;
            side.*axis = way > 0 ? -1.0f : 1.0f;
        }
        leave = std::fmin(leave, std::fmax(toMin, toMax));
    }
    if (normal != nullptr) *normal = side;
    // A box behind the ray has a negative exit, below the entry's starting value of 0, and so is
    // missed.
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

Bounds Bounds::Transformed(const Matrix4& matrix) const {
    Vector3 reach;
    for (int i = 0; i < 3; ++i) {
        const Vector3 column = matrix.Column(i);
        const float extent = i == 0 ? extents.x : i == 1 ? extents.y : extents.z;
        // Absolute values add up the furthest reach of any corner: extents 1 and 1 turned by 45
        // degrees reach about 1.414.
        reach += Vector3(std::fabs(column.x), std::fabs(column.y), std::fabs(column.z)) * std::fabs(extent);
    }
    return {matrix.MultiplyPoint(center), reach};
}

}  // namespace engine
