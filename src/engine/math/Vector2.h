#pragma once

#include <cmath>

#include "engine/world/Type.h"

namespace engine {

struct Vector2 {
    DESCRIBED_RECORD
    float x = 0;
    float y = 0;

    static const Vector2 zero;
    static const Vector2 one;
    static const Vector2 up;
    static const Vector2 down;
    static const Vector2 left;
    static const Vector2 right;

    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 other) { return *this = {x + other.x, y + other.y}; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = {x - other.x, y - other.y}; }
    constexpr Vector2& operator*=(float factor) { return *this = {x * factor, y * factor}; }
    constexpr Vector2& operator/=(float divisor) { return *this = {x / divisor, y / divisor}; }
    friend constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator*(Vector2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend constexpr Vector2 operator*(float factor, Vector2 a) { return a * factor; }
    friend constexpr Vector2 operator/(Vector2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
    constexpr bool operator==(const Vector2&) const = default;

    constexpr float SqrLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SqrLength()); }
    Vector2 Normalized() const;  // zero when too short to have a direction

    static constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
    static constexpr Vector2 Scale(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    static float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
    static float Angle(Vector2 from, Vector2 to);            // 0..180
    static Vector2 Lerp(Vector2 from, Vector2 to, float t);  // `t` clamped to 0..1
    static Vector2 MoveTowards(Vector2 from, Vector2 to, float step);
};

inline constexpr Vector2 Vector2::zero{0, 0};
inline constexpr Vector2 Vector2::one{1, 1};
inline constexpr Vector2 Vector2::up{0, 1};
inline constexpr Vector2 Vector2::down{0, -1};
inline constexpr Vector2 Vector2::left{-1, 0};
inline constexpr Vector2 Vector2::right{1, 0};

}  // namespace engine
