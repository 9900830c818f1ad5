#pragma once

#include <cmath>

#include "engine/math/Vector2.h"
#include "engine/world/Type.h"

namespace engine {

// Left-handed: x to the right, y up, z forward.
struct Vector3 {
    DESCRIBED_RECORD
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 flat) : x(flat.x), y(flat.y) {}
    constexpr explicit operator Vector2() const { return {x, y}; }

    static const Vector3 zero;
    static const Vector3 one;
    static const Vector3 up;
    static const Vector3 down;
    static const Vector3 left;
    static const Vector3 right;
    static const Vector3 forward;
    static const Vector3 back;

    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3& operator+=(const Vector3& other) { return *this = *this + other; }
    constexpr Vector3& operator-=(const Vector3& other) { return *this = *this - other; }
    constexpr Vector3& operator*=(float factor) { return *this = *this * factor; }
    constexpr Vector3& operator/=(float divisor) { return *this = *this / divisor; }
    friend constexpr Vector3 operator+(const Vector3& a, const Vector3& b) {
        return {a.x + b.x, a.y + b.y, a.z + b.z};
    }
    friend constexpr Vector3 operator-(const Vector3& a, const Vector3& b) {
        return {a.x - b.x, a.y - b.y, a.z - b.z};
    }
    friend constexpr Vector3 operator*(const Vector3& a, float factor) {
        return {a.x * factor, a.y * factor, a.z * factor};
    }
    friend constexpr Vector3 operator*(float factor, const Vector3& a) { return a * factor; }
    friend constexpr Vector3 operator/(const Vector3& a, float divisor) {
        return {a.x / divisor, a.y / divisor, a.z / divisor};
    }
    constexpr bool operator==(const Vector3&) const = default;  // exact

    constexpr float SqrLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SqrLength()); }
    Vector3 Normalized() const;  // zero when too short to have a direction

    static constexpr float Dot(const Vector3& a, const Vector3& b) {
        return a.x * b.x + a.y * b.y + a.z * b.z;
    }
    static constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    static constexpr Vector3 Scale(const Vector3& a, const Vector3& b) {
        return {a.x * b.x, a.y * b.y, a.z * b.z};
    }
    static constexpr Vector3 Min(const Vector3& a, const Vector3& b) {
        return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y, a.z < b.z ? a.z : b.z};
    }
    static constexpr Vector3 Max(const Vector3& a, const Vector3& b) {
        return {a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y, a.z > b.z ? a.z : b.z};
    }
    static float Distance(const Vector3& a, const Vector3& b) { return (a - b).Length(); }
    static float Angle(const Vector3& from, const Vector3& to);  // 0..180; 0 when one of them is zero
    static constexpr Vector3 LerpUnclamped(const Vector3& from, const Vector3& to, float t) {
        return from + (to - from) * t;
    }
    static Vector3 Lerp(const Vector3& from, const Vector3& to, float t);  // `t` clamped to 0..1
    // Turns the direction and blends the length; `t` clamped to 0..1.
    static Vector3 Slerp(const Vector3& from, const Vector3& to, float t);
    static Vector3 MoveTowards(const Vector3& from, const Vector3& to, float step);
    // Turns by at most `degrees` and changes the length by at most `lengthStep`.
    static Vector3 RotateTowards(const Vector3& from, const Vector3& to, float degrees, float lengthStep = 0);
    // See Math::SmoothDamp.
    static Vector3 SmoothDamp(const Vector3& from, const Vector3& target, Vector3& velocity, float smoothTime,
                              float deltaTime);
};

inline constexpr Vector3 Vector3::zero{0, 0, 0};
inline constexpr Vector3 Vector3::one{1, 1, 1};
inline constexpr Vector3 Vector3::up{0, 1, 0};
inline constexpr Vector3 Vector3::down{0, -1, 0};
inline constexpr Vector3 Vector3::left{-1, 0, 0};
inline constexpr Vector3 Vector3::right{1, 0, 0};
inline constexpr Vector3 Vector3::forward{0, 0, 1};
inline constexpr Vector3 Vector3::back{0, 0, -1};

}  // namespace engine
