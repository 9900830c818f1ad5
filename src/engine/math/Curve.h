#pragma once

#include <vector>

#include "engine/world/Type.h"

namespace engine {

struct CurveKey {
    DESCRIBED_RECORD
    float time = 0;
    float value = 0;
    // Slopes with which the curve arrives at the key and leaves it. An infinite one makes a step.
    float inTangent = 0;
    float outTangent = 0;

    constexpr bool operator==(const CurveKey&) const = default;
};

DESCRIBED_ENUM(CurveWrap, uint8_t, Clamp, Loop, PingPong)

// A value over time through keys, smooth by their tangents. Keys are in the order of time.
struct Curve {
    DESCRIBED_RECORD
    std::vector<CurveKey> keys;
    CurveWrap before = CurveWrap::Clamp;  // what holds ahead of the first key, and after the last
    CurveWrap after = CurveWrap::Clamp;

    static Curve Linear(float startTime, float startValue, float endTime, float endValue);

    float Evaluate(float time) const;  // 0 without keys
    float Length() const { return keys.empty() ? 0 : keys.back().time; }
    bool operator==(const Curve&) const = default;
};

}  // namespace engine
