#pragma once

#include "core/Game.h"
#include "engine/math/Vector3.h"

// The quadratic curve that some projectiles fly along.
struct Bezier {
    // The weights of target, via and start.
    static float B1(float v) { return v * v; }
    static float B2(float v) { return 2.0f * v * (1.0f - v); }
    static float B3(float v) { return (1.0f - v) * (1.0f - v); }

    static Vector3 GetPosition(const Vector3& start, const Vector3& via, const Vector3& target,
                               float fNormal) {
        return B3(fNormal) * start + B2(fNormal) * via + B1(fNormal) * target;
    }
};
