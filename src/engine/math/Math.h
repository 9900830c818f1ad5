#pragma once

#include <cstdint>

// Numbers in 32-bit floats, computed in the written order, so that results are the same on every machine.
// Angles are in degrees everywhere.
namespace engine::Math {

inline constexpr float pi = 3.14159265f;
inline constexpr float degreesToRadians = pi / 180.0f;
inline constexpr float radiansToDegrees = 180.0f / pi;

// The lower bound is tested first; NaN comes back unchanged.
template <class T> constexpr T Clamp(T value, T low, T high) {
    return value < low ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }

// `t` is clamped to 0..1; the unclamped form goes on outside.
constexpr float LerpUnclamped(float from, float to, float t) { return from + (to - from) * t; }
constexpr float Lerp(float from, float to, float t) { return LerpUnclamped(from, to, Clamp01(t)); }
// Where `value` lies between the two, 0..1; 0 when they are equal.
float InverseLerp(float from, float to, float value);
// By at most `step`, without passing `to`.
float MoveTowards(float from, float to, float step);
// Eases towards `target` like a damped spring that never swings over. `velocity` is kept between the calls.
float SmoothDamp(float from, float target, float& velocity, float smoothTime, float deltaTime,
                 float maxSpeed = 3.4e38f);

// `value` wrapped into 0..length, or running there and back.
float Repeat(float value, float length);
float PingPong(float value, float length);
// The same moment in an earlier turn of a loop, after so many that a frame's time would soon be lost in rounding. Never
// in the first turn, before whose end not everything has happened once.
float KeepPrecise(float time, float length);

// The shortest way from one angle to another, -180..180.
float DeltaAngle(float from, float to);
float LerpAngle(float from, float to, float t);
float MoveTowardsAngle(float from, float to, float step);

// Halves go to the even neighbour: 0.5 gives 0, 1.5 gives 2.
float Round(float value);
double Round(double value);

// To whole numbers. What does not fit gives the nearest that does, and NaN gives 0.
int32_t ToInt(double value);       // drops the fraction
int64_t ToLong(double value);      // drops the fraction
int32_t RoundToInt(double value);  // halves to even
int32_t FloorToInt(double value);
int32_t CeilToInt(double value);

}  // namespace engine::Math
