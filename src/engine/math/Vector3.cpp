#include "engine/math/Vector3.h"

#include "engine/math/Math.h"
#include "engine/math/Quaternion.h"

namespace engine {

DESCRIBE(Vector3, x, y, z)

Vector3 Vector3::Normalized() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : zero;
}

float Vector3::Angle(const Vector3& from, const Vector3& to) {
    const float lengths = std::sqrt(from.SqrLength() * to.SqrLength());
    if (lengths < 1e-15f) return 0;
    return std::acos(Math::Clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * Math::radiansToDegrees;
}

Vector3 Vector3::Lerp(const Vector3& from, const Vector3& to, float t) {
    return LerpUnclamped(from, to, Math::Clamp01(t));
}

Vector3 Vector3::Slerp(const Vector3& from, const Vector3& to, float t) {
    t = Math::Clamp01(t);
    const float fromLength = from.Length();
    const float toLength = to.Length();
    if (fromLength < 1e-5f || toLength < 1e-5f) return LerpUnclamped(from, to, t);
    const Quaternion turn = Quaternion::Slerp(Quaternion::identity, Quaternion::FromToRotation(from, to), t);
    return turn * (from / fromLength) * Math::LerpUnclamped(fromLength, toLength, t);
}

Vector3 Vector3::MoveTowards(const Vector3& from, const Vector3& to, float step) {
    const Vector3 way = to - from;
    const float length = way.Length();
    return length <= step || length == 0 ? to : from + way / length * step;
}

Vector3 Vector3::RotateTowards(const Vector3& from, const Vector3& to, float degrees, float lengthStep) {
    const float fromLength = from.Length();
    const float toLength = to.Length();
    if (fromLength < 1e-5f || toLength < 1e-5f) return MoveTowards(from, to, lengthStep);
    const Quaternion whole = Quaternion::FromToRotation(from, to);
    const Quaternion turn = Quaternion::RotateTowards(Quaternion::identity, whole, degrees);
    return turn * (from / fromLength) * Math::MoveTowards(fromLength, toLength, lengthStep);
}

Vector3 Vector3::SmoothDamp(const Vector3& from, const Vector3& target, Vector3& velocity, float smoothTime,
                            float deltaTime) {
    return {Math::SmoothDamp(from.x, target.x, velocity.x, smoothTime, deltaTime),
            Math::SmoothDamp(from.y, target.y, velocity.y, smoothTime, deltaTime),
            Math::SmoothDamp(from.z, target.z, velocity.z, smoothTime, deltaTime)};
}

}  // namespace engine
