#pragma once

#include <cstdint>
#include <string>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Type.h"

DESCRIBED_ENUM(FocusingType, int32_t, None = 0, Focusing, ActorZoom, End)

// The game's numeric helpers. They allocate nothing and never throw; only the texts of remaining time read
// the server clock and the text tables.
struct ExtendMath {
    static constexpr float EPSILON = 0.001f;

    // ---- Clamps and ranges. The lower bound is tested first, and NaN comes back unchanged. ----

    static float Clamp01(float _value) { return Clamp(_value, 0.0f, 1.0f); }
    static float ClampAndConvert(float _value) { return Clamp(_value, -1.0f, 1.0f); }
    static int32_t Clamp(int32_t _value, int32_t _min, int32_t _max) { return ClampAny(_value, _min, _max); }
    static float Clamp(float _value, float _min, float _max) { return ClampAny(_value, _min, _max); }
    static double Clamp(double _value, double _min, double _max) { return ClampAny(_value, _min, _max); }
    static int32_t MinusClamp(int32_t _p1, int32_t _p2, int32_t _min, int32_t _max);
    static int32_t Max(int32_t _p1, int32_t _p2) { return _p1 > _p2 ? _p1 : _p2; }
    static float Max(float _p1, float _p2) { return _p1 > _p2 ? _p1 : _p2; }
    static int32_t Min(int32_t _p1, int32_t _p2) { return _p1 < _p2 ? _p1 : _p2; }
    static float Min(float _p1, float _p2) { return _p1 < _p2 ? _p1 : _p2; }
    static bool IsBetween(float _cur, float _p1, float _p2);  // both included, in either order
    static bool IsBetween(int64_t _cur, int64_t _p1, int64_t _p2);
    static float ClampAngle(float angle, float min, float max);

    // ---- Ratios: 0 where there is nothing to divide by ----

    static float GetRatio(int32_t _cur, int32_t _min, int32_t _max);
    static float GetRatio(float _cur, float _min, float _max);
    static double GetRatio_Double(int32_t _cur, int32_t _min, int32_t _max);
    static float Percent(float _total, float _val);
    static float Percent(int32_t _total, int32_t _val);  // whole hundreds only
    static float PercentClamp(float _total, float _val);
    static float PercentClamp(int32_t _total, int32_t _val);

    // ---- Interpolation; the factor is not clamped ----

    static float Lerp(float _from, float _to, float _factor) { return (_to - _from) * _factor + _from; }
    static int32_t Lerp(int32_t _from, int32_t _to, float _factor);
    static Vector3 Lerp(const Vector3& _from, const Vector3& _to, float _factor) {
        return _from + (_to - _from) * _factor;
    }
    static float clerp(float start, float end, float value);  // degrees, the short way round

    // ---- Easing curves for a value that runs from 0 to 1 ----

    static float EaseInQuad(float start, float end, float value);
    static float EaseOutQuad(float start, float end, float value);
    static float EaseInOutQuad(float start, float end, float value);
    static float EaseInCubic(float start, float end, float value);
    static float EaseOutCubic(float start, float end, float value);
    static float EaseInOutCubic(float start, float end, float value);
    static float EaseInQuart(float start, float end, float value);
    static float EaseOutQuart(float start, float end, float value);
    static float EaseInOutQuart(float start, float end, float value);
    static float EaseInQuint(float start, float end, float value);
    static float EaseOutQuint(float start, float end, float value);
    static float EaseInOutQuint(float start, float end, float value);
    static float EaseInSine(float start, float end, float value);
    static float EaseOutSine(float start, float end, float value);
    static float EaseInOutSine(float start, float end, float value);
    static float EaseInExpo(float start, float end, float value);
    static float EaseOutExpo(float start, float end, float value);
    static float EaseInOutExpo(float start, float end, float value);
    static float EaseInCirc(float start, float end, float value);
    static float EaseOutCirc(float start, float end, float value);
    static float EaseInOutCirc(float start, float end, float value);
    static float EaseInBounce(float start, float end, float value);
    static float EaseOutBounce(float start, float end, float value);
    static float EaseInOutBounce(float start, float end, float value);
    static float EaseInBack(float start, float end, float value);
    static float EaseOutBack(float start, float end, float value);
    static float EaseInOutBack(float start, float end, float value);
    static float EaseInElastic(float start, float end, float value);
    static float EaseOutElastic(float start, float end, float value);
    static float EaseInOutElastic(float start, float end, float value);
    static float spring(float start, float end, float value);
    static float punch(float amplitude, float value);  // swings out and comes back to 0

    static Vector3 BezierCurve(float t, const Vector3& p0, const Vector3& p1);
    static Vector3 BezierCurve(float t, const Vector3& p0, const Vector3& p1, const Vector3& p2);
    static Vector3 BezierCurve(float t, const Vector3& p0, const Vector3& p1, const Vector3& p2,
                               const Vector3& p3);

    // ---- Remaining time, localised. Empty once it is over. ----

    static std::string RemainTime(int32_t finishTime);  // until a moment of the server clock
    static std::string GetRemainTimeString(int32_t remainedSecond);
    static std::string RemainTimeAsHMS(const std::string& localizekey, int32_t finishTime);

    // Where a camera that looks like the battle's default camera stands to look at a point.
    static Vector3 Focusing(FocusingType type, const Vector3& targetPos, const Vector3& offset);

private:
    template <class T> static T ClampAny(T value, T low, T high) {
        return value < low ? low : value > high ? high : value;
    }
};
