/*
 * Builds placement and projection matrices, multiplies and inverts them, and applies them to
 * points and directions. Storage is by column, so each group of four values in the lists below is
 * one column, not one row. In a product the right-hand matrix acts first, which decides the order
 * when placements and projections are chained.
 */
#include "engine/math/Matrix4.h"

#include "engine/math/Math.h"

namespace engine {

// Writes out the rotation matrix of `q` directly, which must have unit length, or the result is
// distorted. Each of the first three columns is a turned axis times its scale, and the fourth is
// the position.
Matrix4 Matrix4::Placement(const Vector3& position, const Quaternion& q, const Vector3& scale) {
    const float x2 = q.x * 2, y2 = q.y * 2, z2 = q.z * 2;
    const float xx = q.x * x2, yy = q.y * y2, zz = q.z * z2;
    const float xy = q.x * y2, xz = q.x * z2, yz = q.y * z2;
    const float wx = q.w * x2, wy = q.w * y2, wz = q.w * z2;
    Matrix4 result;
    result.m = {(1 - (yy + zz)) * scale.x,
                (xy + wz) * scale.x,
                (xz - wy) * scale.x,
                0,
                (xy - wz) * scale.y,
                (1 - (xx + zz)) * scale.y,
                (yz + wx) * scale.y,
                0,
                (xz + wy) * scale.z,
                (yz - wx) * scale.z,
                (1 - (xx + yy)) * scale.z,
                0,
                position.x,
                position.y,
                position.z,
                1};
    return result;
}

Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float near, float far) {
    // The factor that brings the upper edge of the view to 1: at 90 degrees the tangent of half
    // the angle is 1, and so is the scale.
    const float scale = 1 / std::tan(verticalDegrees * Math::degreesToRadians / 2);
    Matrix4 result;
    // The lone 1 copies z into w, so the later division shrinks things with distance. The two z
    // terms give -near at the near plane and far at the far plane, which become -1 and 1. `near`
    // and `far` must differ, and `aspect` must not be zero.
    result.m = {scale / aspect,
                0,
                0,
                0,
                0,
                scale,
                0,
                0,
                0,
                0,
                (far + near) / (far - near),
                1,
                0,
                0,
                -2 * far * near / (far - near),
                0};
    return result;
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    Matrix4 result;
    const float width = right - left, height = top - bottom, depth = far - near;
    // Each axis is scaled to a length of 2 and shifted to its middle: with left 0 and right 800, x
    // = 200 gives 0.5 - 1 = -0.5. Opposite sides must differ, or this divides by zero.
    result.m = {2 / width,
                0,
                0,
                0,
                0,
                2 / height,
                0,
                0,
                0,
                0,
                2 / depth,
                0,
                -(right + left) / width,
                -(top + bottom) / height,
                -(far + near) / depth,
                1};
    return result;
}

Matrix4 Matrix4::operator*(const Matrix4& other) const {
    Matrix4 result;
    for (int column = 0; column < 4; ++column) {
        // Each result column is this matrix applied to the matching column of `other`.
        const float* b = &other.m[column * 4];
        for (int row = 0; row < 4; ++row)
            result.m[column * 4 + row] =
                m[row] * b[0] + m[4 + row] * b[1] + m[8 + row] * b[2] + m[12 + row] * b[3];
    }
    return result;
}

Matrix4 Matrix4::Inverse() const {
    // Determinants of the 2 by 2 blocks of the first two and the last two columns.
    const auto& a = m;
    const float s0 = a[0] * a[5] - a[4] * a[1], s1 = a[0] * a[6] - a[4] * a[2];
    const float s2 = a[0] * a[7] - a[4] * a[3], s3 = a[1] * a[6] - a[5] * a[2];
    const float s4 = a[1] * a[7] - a[5] * a[3], s5 = a[2] * a[7] - a[6] * a[3];
    const float c0 = a[8] * a[13] - a[12] * a[9], c1 = a[8] * a[14] - a[12] * a[10];
    const float c2 = a[8] * a[15] - a[12] * a[11], c3 = a[9] * a[14] - a[13] * a[10];
    const float c4 = a[9] * a[15] - a[13] * a[11], c5 = a[10] * a[15] - a[14] * a[11];

    Matrix4 result;
    // Combines the block determinants into that of the whole matrix, so the products are shared
    // with the terms below.
    const float determinant = s0 * c5 - s1 * c4 + s2 * c3 + s3 * c2 - s4 * c1 + s5 * c0;
    // Only an exact zero counts as not invertible; a tiny determinant still gives an inverse, with
    // very large elements.
    if (determinant == 0) {
        // Needed because a new matrix starts as the identity.
        result.m = {};
        return result;
    }
    const float f = 1 / determinant;
    result.m = {(a[5] * c5 - a[6] * c4 + a[7] * c3) * f,     (-a[1] * c5 + a[2] * c4 - a[3] * c3) * f,
                (a[13] * s5 - a[14] * s4 + a[15] * s3) * f,  (-a[9] * s5 + a[10] * s4 - a[11] * s3) * f,
                (-a[4] * c5 + a[6] * c2 - a[7] * c1) * f,    (a[0] * c5 - a[2] * c2 + a[3] * c1) * f,
                (-a[12] * s5 + a[14] * s2 - a[15] * s1) * f, (a[8] * s5 - a[10] * s2 + a[11] * s1) * f,
                (a[4] * c4 - a[5] * c2 + a[7] * c0) * f,     (-a[0] * c4 + a[1] * c2 - a[3] * c0) * f,
                (a[12] * s4 - a[13] * s2 + a[15] * s0) * f,  (-a[8] * s4 + a[9] * s2 - a[11] * s0) * f,
                (-a[4] * c3 + a[5] * c1 - a[6] * c0) * f,    (a[0] * c3 - a[1] * c1 + a[2] * c0) * f,
                (-a[12] * s3 + a[13] * s1 - a[14] * s0) * f, (a[8] * s3 - a[9] * s1 + a[10] * s0) * f};
    return result;
}

Vector3 Matrix4::MultiplyPoint(const Vector3& p) const {
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
}

// Leaves out the fourth column, so a difference between two points stays right wherever the matrix
// moves them.
Vector3 Matrix4::MultiplyVector(const Vector3& v) const {
    return {m[0] * v.x + m[4] * v.y + m[8] * v.z, m[1] * v.x + m[5] * v.y + m[9] * v.z,
            m[2] * v.x + m[6] * v.y + m[10] * v.z};
}

Vector3 Matrix4::MultiplyPointProjected(const Vector3& p) const {
    // For a perspective matrix w is the depth: a point at z = 4 has its x and y divided by 4. At w
    // = 0 there is no finite answer, and zero is returned.
    const float w = m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15];
    return w == 0 ? Vector3::zero : MultiplyPoint(p) / w;
}

}  // namespace engine
