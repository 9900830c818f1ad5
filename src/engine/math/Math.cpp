/*
 * Supplies the scalar helpers for easing, wrapping, angles and conversion to whole numbers. Angle
 * functions build on Repeat to find the shortest way, and the integer conversions share one range
 * check, so extreme input gives a defined result.
 */
#include "engine/math/Math.h"

#include <cmath>
#include <limits>

namespace engine::Math {

namespace {

// The limits as doubles: for 64 bits the upper one is the first value that no longer fits.
template <class Int> Int Checked(double value) {
    constexpr double low = static_cast<double>(std::numeric_limits<Int>::min());
    constexpr double high = static_cast<double>(std::numeric_limits<Int>::max());
    if (std::isnan(value)) return 0;
    // The range is tested before the cast, because casting a double that does not fit is
    // undefined.
    if (value <= low) return std::numeric_limits<Int>::min();
    if (value >= high) return std::numeric_limits<Int>::max();
    return static_cast<Int>(value);
}

}  // namespace

float InverseLerp(float from, float to, float value) {
    return from == to ? 0.0f : Clamp01((value - from) / (to - from));
}

float MoveTowards(float from, float to, float step) {
    const float way = to - from;
    // Returning `to` itself makes the arrival exact, without a rounding remainder.
    return std::fabs(way) <= step ? to : from + std::copysign(step, way);
}

float SmoothDamp(float from, float target, float& velocity, float smoothTime, float deltaTime,
                 float maxSpeed) {
    if (deltaTime <= 0) return from;
    smoothTime = std::fmax(0.0001f, smoothTime);
    const float omega = 2.0f / smoothTime;
    const float x = omega * deltaTime;
    const float decay = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);  // close to exp(-x)

    const float longest = maxSpeed * smoothTime;
    // Limits the distance that pulls, and through it the speed; a far target is replaced by a
    // nearer one for this step.
    const float way = Clamp(from - target, -longest, longest);
    const float push = (velocity + omega * way) * deltaTime;
    velocity = (velocity - omega * push) * decay;
    const float result = (from - way) + (way + push) * decay;

    // True once the result has passed the target from either side; it then stops there.
    if ((target > from) == (result > target)) {
        velocity = 0;
        return target;
    }
    return result;
}

float Repeat(float value, float length) {
    if (!(length > 0)) return 0;
    // The floor wraps negatives upwards, so -1 in a length of 3 gives 2; the clamp catches
    // rounding at the ends.
    return Clamp(value - std::floor(value / length) * length, 0.0f, length);
}

float KeepPrecise(float time, float length) {
    constexpr float mostTurns = 1000;
    // Adding `length` lands in the second turn: time 2001 with length 2 gives 3.
    return length > 0 && time > mostTurns * length ? length + Repeat(time, length) : time;
}

// For length 3, a value of 5 has turned back and gives 1.
float PingPong(float value, float length) { return length - std::fabs(Repeat(value, length * 2) - length); }

float DeltaAngle(float from, float to) {
    // From 350 to 10 the difference -340 wraps to 20; from 10 to 350 it is 340, which becomes -20.
    const float way = Repeat(to - from, 360.0f);
    return way > 180.0f ? way - 360.0f : way;
}

float LerpAngle(float from, float to, float t) { return from + DeltaAngle(from, to) * Clamp01(t); }

float MoveTowardsAngle(float from, float to, float step) {
    const float way = DeltaAngle(from, to);
    // The result is not wrapped: from 350 towards 10 by 15 gives 365.
    return std::fabs(way) <= step ? to : MoveTowards(from, from + way, step);
}

// In the default rounding mode, which nothing here changes, nearbyint sends halves to the even neighbour.
float Round(float value) { return std::nearbyint(value); }
double Round(double value) { return std::nearbyint(value); }

int32_t ToInt(double value) { return Checked<int32_t>(value); }
int64_t ToLong(double value) { return Checked<int64_t>(value); }
int32_t RoundToInt(double value) { return Checked<int32_t>(std::nearbyint(value)); }
int32_t FloorToInt(double value) { return Checked<int32_t>(std::floor(value)); }
int32_t CeilToInt(double value) { return Checked<int32_t>(std::ceil(value)); }

}  // namespace engine::Math
