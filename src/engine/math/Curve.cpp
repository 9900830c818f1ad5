/*
 * Evaluates a curve through keys: a time outside their range is first clamped or wrapped into it,
 * then a cubic between the two neighbouring keys gives the value. The binary search needs the keys
 * sorted by time.
 */
#include "engine/math/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Math.h"

namespace engine {

DESCRIBE(CurveKey, time, value, inTangent, outTangent)
DESCRIBE(Curve, keys, before, after)

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    // Equal times would divide by zero, so the slope is then flat.
    const float slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
    return {{{startTime, startValue, slope, slope}, {endTime, endValue, slope, slope}}};
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    const float start = keys.front().time;
    const float end = keys.back().time;
    if (time < start || time > end) {
        const CurveWrap wrap = time < start ? before : after;
        if (wrap == CurveWrap::Clamp || end == start)
            return time < start ? keys.front().value : keys.back().value;
        // With keys from 1 to 3, time 3.5 becomes 1.5 in a loop and 2.5 when running back.
        const float length = end - start;
        time = start + (wrap == CurveWrap::Loop ? Math::Repeat(time - start, length)
                                                : Math::PingPong(time - start, length));
    }

    // Finds the first key strictly later, so `span` below is above zero even when keys share a
    // time.
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float at, const CurveKey& key) { return at < key.time; });
    if (next == keys.end()) return keys.back().value;
    if (next == keys.begin()) return keys.front().value;  // NaN
    const CurveKey& a = next[-1];
    const CurveKey& b = *next;
    if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;

    const float span = b.time - a.time;
    const float t = (time - a.time) / span;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Tangents are slopes per unit of time, hence the factor `span`.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.outTangent +
           (t3 - t2) * span * b.inTangent + (3 * t2 - 2 * t3) * b.value;
}

}  // namespace engine
