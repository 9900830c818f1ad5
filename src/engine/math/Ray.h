#pragma once

#include "engine/math/Vector3.h"

namespace engine {

struct Ray {
    Vector3 origin;
    Vector3 direction;  // of length 1

    Ray() = default;
    Ray(const Vector3& origin, const Vector3& direction)
        : origin(origin), direction(direction.Normalized()) {}

    Vector3 GetPoint(float distance) const { return origin + direction * distance; }
};

}  // namespace engine
