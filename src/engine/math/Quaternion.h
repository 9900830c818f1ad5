#pragma once

#include "engine/math/Vector3.h"

namespace engine {

// A rotation. As three angles in degrees it turns about z first (roll), then x (pitch), then y (yaw).
struct Quaternion {
    DESCRIBED_RECORD
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    static const Quaternion identity;

    static Quaternion Euler(const Vector3& angles);
    static Quaternion Euler(float x, float y, float z) { return Euler(Vector3(x, y, z)); }
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    // Looks along `forward`, with its own up as near to `up` as that allows; identity for a zero direction.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = Vector3::up);
    static Quaternion FromToRotation(const Vector3& from, const Vector3& to);

    // Each 0..360. Euler() of the answer gives this rotation again.
    Vector3 EulerAngles() const;
    Quaternion Normalized() const;  // identity when it is no rotation at all
    Quaternion Inverse() const { return {-x, -y, -z, w}; }

    // The right one turns first.
    Quaternion operator*(const Quaternion& other) const;
    Vector3 operator*(const Vector3& point) const;
    // Approximate: the same rotation but for rounding, whatever its sign.
    bool operator==(const Quaternion& other) const;

    static constexpr float Dot(const Quaternion& a, const Quaternion& b) {
        return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    }
    static float Angle(const Quaternion& a, const Quaternion& b);  // 0..180
    // The shorter way round; `t` clamped to 0..1.
    static Quaternion Lerp(const Quaternion& from, const Quaternion& to, float t);
    static Quaternion Slerp(const Quaternion& from, const Quaternion& to, float t);
    static Quaternion RotateTowards(const Quaternion& from, const Quaternion& to, float degrees);
};

inline constexpr Quaternion Quaternion::identity{0, 0, 0, 1};

}  // namespace engine
