/*
 * Creates rotations from angles, axes and directions, combines and applies them, and blends
 * between them. Nearly all of it assumes unit length, which the constructors here restore or keep;
 * directions and axes without a length give the identity. A quaternion and its negative are the
 * same rotation, so comparing, measuring and blending ignore or flip the sign.
 */
#include "engine/math/Quaternion.h"

#include "engine/math/Math.h"

namespace engine {

DESCRIBE(Quaternion, x, y, z, w)

Quaternion Quaternion::Euler(const Vector3& angles) {
    // Quaternions hold half angles. The products below are yaw times pitch times roll, so a point
    // turns about z first, then x, then y. A yaw of 90 gives about (0, 0.707, 0, 0.707).
    const float half = Math::degreesToRadians * 0.5f;
    const float sx = std::sin(angles.x * half), cx = std::cos(angles.x * half);
    const float sy = std::sin(angles.y * half), cy = std::cos(angles.y * half);
    const float sz = std::sin(angles.z * half), cz = std::cos(angles.z * half);
    return {cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz, cy * cx * sz - sy * sx * cz,
            cy * cx * cz + sy * sx * sz};
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
    const Vector3 unit = axis.Normalized();
    if (unit == Vector3::zero) return identity;
    const float half = degrees * Math::degreesToRadians * 0.5f;
    const float sine = std::sin(half);
    return {unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half)};
}

namespace {

// From the three directions that its axes point in.
Quaternion FromAxes(const Vector3& right, const Vector3& up, const Vector3& forward) {
    // The four branches find the largest component first and divide by it: `s` is four times that
    // component. This keeps the divisor away from zero. For the identity the trace is 3, so `s` is
    // 4 and w is 1; for half a turn about y the trace is -1, and the branch for y takes over.
    const float trace = right.x + up.y + forward.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4};
    }
    if (right.x >= up.y && right.x >= forward.z) {
        const float s = std::sqrt(1 + right.x - up.y - forward.z) * 2;
        return {s / 4, (right.y + up.x) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    }
    if (up.y >= forward.z) {
        const float s = std::sqrt(1 + up.y - right.x - forward.z) * 2;
        return {(right.y + up.x) / s, s / 4, (up.z + forward.y) / s, (forward.x - right.z) / s};
    }
    const float s = std::sqrt(1 + forward.z - right.x - up.y) * 2;
    return {(forward.x + right.z) / s, (up.z + forward.y) / s, s / 4, (right.y - up.x) / s};
}

}  // namespace

Quaternion Quaternion::LookRotation(const Vector3& direction, const Vector3& up) {
    const Vector3 forward = direction.Normalized();
    if (forward == Vector3::zero) return identity;
    // `up` need not be at right angles to the direction; the second cross product below derives an
    // exact one.
    const Vector3 right = Vector3::Cross(up, forward).Normalized();
    if (right == Vector3::zero) return FromToRotation(Vector3::forward, forward);  // straight along `up`
    return FromAxes(right, Vector3::Cross(forward, right), forward).Normalized();
}

Quaternion Quaternion::FromToRotation(const Vector3& from, const Vector3& to) {
    const Vector3 a = from.Normalized();
    const Vector3 b = to.Normalized();
    if (a == Vector3::zero || b == Vector3::zero) return identity;
    const float cosine = Vector3::Dot(a, b);
    // Here both the cross product and 1 + cosine vanish, so the general formula has no axis left.
    if (cosine < -0.999999f) {  // opposite: half a turn about any axis across
        Vector3 axis = Vector3::Cross(Vector3::right, a);
        // The first try fails when `a` itself lies along the x axis.
        if (axis.SqrLength() < 1e-4f) axis = Vector3::Cross(Vector3::up, a);
        return AngleAxis(180, axis);
    }
    const Vector3 cross = Vector3::Cross(a, b);
    // Adding 1 to the cosine halves the angle once normalized: at 90 degrees the cross length and
    // w are both 1, and each becomes 0.707.
    return Quaternion{cross.x, cross.y, cross.z, 1 + cosine}.Normalized();
}

Vector3 Quaternion::EulerAngles() const {
    const Quaternion q = Normalized();
    // The inverse of Euler, so the terms follow its order of yaw, pitch and roll.
    const float sinePitch = 2 * (q.w * q.x - q.y * q.z);
    Vector3 radians;
    if (std::fabs(sinePitch) > 0.999999f) {
        // Straight up or down, yaw and roll turn about the same line: all of it counts as yaw.
        radians.x = std::copysign(Math::pi / 2, sinePitch);
        radians.y = 2 * std::atan2(q.y, q.w);
    } else {
        // The cosine keeps small angles near the poles exact, where the sine hardly changes.
        const float z = 1 - 2 * (q.x * q.x + q.y * q.y);
        const float x = 2 * (q.w * q.y + q.x * q.z);
        radians.x = std::atan2(sinePitch, std::sqrt(x * x + z * z));
        radians.y = std::atan2(x, z);
        radians.z = std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z));
    }
    // Brings angles into 0 up to but not including 360: -90 becomes 270.
    const auto positive = [](float angle) {
        const float degrees = angle * Math::radiansToDegrees;
        if (degrees > -1e-4f && degrees < 0) return 0.0f;  // rounding only: not 360
        const float wrapped = degrees < 0 ? degrees + 360 : degrees;
        return wrapped >= 360 ? 0.0f : wrapped;
    };
    return {positive(radians.x), positive(radians.y), positive(radians.z)};
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(Dot(*this, *this));
    // Written as a negation so that NaN also ends in the identity.
    if (!(length > 1e-6f)) return identity;
    return {x / length, y / length, z / length, w / length};
}

// The product turns by `o` first and by this one second, so the order matters.
Quaternion Quaternion::operator*(const Quaternion& o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vector3 Quaternion::operator*(const Vector3& point) const {
    const Vector3 axis(x, y, z);
    const Vector3 twice = Vector3::Cross(axis, point) * 2;
    // The same as multiplying by the quaternion on the left and its inverse on the right, but with
    // two cross products; it holds for unit length only.
    return point + twice * w + Vector3::Cross(axis, twice);
}

bool Quaternion::operator==(const Quaternion& other) const {
    // Tolerant: rotations less than about 0.16 degrees apart count as equal, so chains of equal
    // neighbours may still drift.
    return std::fabs(Dot(*this, other)) > 0.999999f;
}

float Quaternion::Angle(const Quaternion& a, const Quaternion& b) {
    // By the half-angle's tangent: the arc cosine loses small angles.
    const Quaternion way = a.Inverse() * b;
    // The absolute w picks the shorter way round, so the result lies within 0..180.
    return 2 * std::atan2(Vector3(way.x, way.y, way.z).Length(), std::fabs(way.w)) * Math::radiansToDegrees;
}

Quaternion Quaternion::Lerp(const Quaternion& from, const Quaternion& to, float t) {
    t = Math::Clamp01(t);
    // A negative dot means the two lie on opposite signs; flipping one blends along the shorter
    // way.
    const float b = Dot(from, to) < 0 ? -t : t;
    const float a = 1 - t;
    return Quaternion{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b,
                      from.w * a + to.w * b}
        .Normalized();
}

Quaternion Quaternion::Slerp(const Quaternion& from, const Quaternion& to, float t) {
    t = Math::Clamp01(t);
    const float dot = Dot(from, to);
    const float cosine = std::fabs(dot);
    // For nearly equal rotations the sine below approaches zero, and the straight blend is as
    // good.
    if (cosine > 0.9995f) return Lerp(from, to, t);
    const float angle = std::acos(cosine);
    const float sine = std::sin(angle);
    const float a = std::sin((1 - t) * angle) / sine;
    // The sign does here what the flipped weight does in Lerp.
    const float b = std::sin(t * angle) / sine * (dot < 0 ? -1.0f : 1.0f);
    return {from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b};
}

Quaternion Quaternion::RotateTowards(const Quaternion& from, const Quaternion& to, float degrees) {
    const float angle = Angle(from, to);
    // At 90 degrees apart a step of 30 blends by a third. Within reach `to` is returned as given,
    // and the test for 0 prevents a division by zero when `degrees` is negative.
    return angle <= degrees || angle == 0 ? to : Slerp(from, to, degrees / angle);
}

}  // namespace engine
