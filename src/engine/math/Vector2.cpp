#include "engine/math/Vector2.h"

#include "engine/math/Math.h"

namespace engine {

DESCRIBE(Vector2, x, y)

Vector2 Vector2::Normalized() const {
    const float length = Length();
    return length > 1e-5f ? *this / length : zero;
}

float Vector2::Angle(Vector2 from, Vector2 to) {
    const float lengths = std::sqrt(from.SqrLength() * to.SqrLength());
    if (lengths < 1e-15f) return 0;
    return std::acos(Math::Clamp(Dot(from, to) / lengths, -1.0f, 1.0f)) * Math::radiansToDegrees;
}

Vector2 Vector2::Lerp(Vector2 from, Vector2 to, float t) { return from + (to - from) * Math::Clamp01(t); }

Vector2 Vector2::MoveTowards(Vector2 from, Vector2 to, float step) {
    const Vector2 way = to - from;
    const float length = way.Length();
    return length <= step || length == 0 ? to : from + way / length * step;
}

}  // namespace engine
