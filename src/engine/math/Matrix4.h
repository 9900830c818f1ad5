#pragma once

#include <array>

#include "engine/math/Quaternion.h"

namespace engine {

// 4 by 4, column by column as graphics libraries take it: element (row, column) is m[column * 4 + row].
struct Matrix4 {
    std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static const Matrix4 identity;

    // Scales first, then turns, then moves.
    static Matrix4 Placement(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    // From a view that looks along +z into clip space: x, y, z within -w..w, near at -w.
    static Matrix4 Perspective(float verticalDegrees, float aspect, float near, float far);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float near, float far);

    Matrix4 operator*(const Matrix4& other) const;
    Matrix4 Inverse() const;  // all zero when there is none

    Vector3 MultiplyPoint(const Vector3& point) const;           // moves too; ignores the last row
    Vector3 MultiplyVector(const Vector3& vector) const;         // turns and scales only
    Vector3 MultiplyPointProjected(const Vector3& point) const;  // and divides by w

    Vector3 Position() const { return {m[12], m[13], m[14]}; }
    Vector3 Column(int column) const { return {m[column * 4], m[column * 4 + 1], m[column * 4 + 2]}; }
    constexpr bool operator==(const Matrix4&) const = default;
};

inline constexpr Matrix4 Matrix4::identity{};

}  // namespace engine
