/*
 * Turns numbers into other numbers: clamped values, ratios, blends, points on curves, and at the
 * end countdown texts and a camera position. The Ease functions share one pattern: they turn value
 * into a weight and return start plus that weight times the distance to end. Apart from the sine
 * one, the in-out forms work on twice value and join two halves at the midpoint. The countdown
 * functions take the server's time off a finish time and let HoursText split what is left. Nothing
 * is kept between calls, so they may come in any order.
 */
#include "core/util/ExtendMath.h"

#include <array>
#include <cmath>

#include "engine/math/Math.h"
#include "engine/math/Quaternion.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "net/ServerTime.h"
#include "presentation/effects/ScreenEffectProcess.h"
#include "ui/Localized.h"

namespace {

constexpr float pi = 3.1415927f;
constexpr float halfPi = 1.5707964f;
constexpr float twoPi = 6.2831855f;

constexpr int32_t secondsPerDay = 86400;
// 31536000 seconds, without leap days.
constexpr int32_t secondsPerYear = 365 * secondsPerDay;

float Power2(float exponent) { return std::pow(2.0f, exponent); }

std::string TwoDigits(int32_t number) { return FormatInteger(number, "D2"); }

// 3725 seconds give 1, 2 and 5: one whole hour, 62 whole minutes less the 60 in that hour, and the
// rest of the division by 60. Hours do not wrap at 24.
std::string HoursText(const std::string& key, int32_t seconds) {
    const int32_t hours = seconds / 3600;
    const int32_t minutes = seconds / 60 - hours * 60;
    return Localized(key, {TwoDigits(hours), TwoDigits(minutes), TwoDigits(seconds % 60)});
}

}  // namespace

// ---- Clamps and ranges ----

int32_t ExtendMath::MinusClamp(int32_t _p1, int32_t _p2, int32_t _min, int32_t _max) {
    // The difference is taken before the clamp, so it has to fit in int32_t itself.
    return Clamp(_p1 - _p2, _min, _max);
}

bool ExtendMath::IsBetween(float _cur, float _p1, float _p2) {
    return Min(_p1, _p2) <= _cur && _cur <= Max(_p1, _p2);
}

bool ExtendMath::IsBetween(int64_t _cur, int64_t _p1, int64_t _p2) {
    return std::min(_p1, _p2) <= _cur && _cur <= std::max(_p1, _p2);
}

// All three angles are first brought into 0 to 360, and so is the answer: -50 held between -30 and
// 30 gives 330, not -30.
float ExtendMath::ClampAngle(float angle, float min, float max) {
    const auto reduce = [](float x) { return x - std::floor(x / 360.0f) * 360.0f; };
    const auto isHigh = [](float x) { return x > 180.0f; };
    const auto fold = [&](float x) { return isHigh(x) ? x - 180.0f : x; };
    const float a = reduce(angle);
    const float low = reduce(min);
    const float high = reduce(max);
    // Within one half of the circle the larger angle is above. Across halves the folded values
    // compare the other way round, which picks the shorter way: 350 against a low of 10 folds to
    // 170, which is not less than 10, so 350 counts as below and is raised to 10.
    const bool aboveLow = isHigh(a) == isHigh(low) ? fold(a) > fold(low) : fold(a) < fold(low);
    const float raised = aboveLow ? a : low;
    const bool belowHigh =
        isHigh(raised) == isHigh(high) ? fold(raised) < fold(high) : fold(raised) > fold(high);
    return belowHigh ? raised : high;
}

// ---- Ratios ----

float ExtendMath::GetRatio(int32_t _cur, int32_t _min, int32_t _max) {
    // A _max of 0 or less gives 0 even when _min lies below it. The result is not clamped: 15 in
    // the range 0 to 10 gives 1.5.
    if (_max < 1 || _max - _min < 1) return 0;
    return static_cast<float>(_cur - _min) / static_cast<float>(_max - _min);
}

float ExtendMath::GetRatio(float _cur, float _min, float _max) {
    if (_max <= 0) return 0;
    // An empty or reversed range with a positive _max gets past this line and is reported in debug
    // builds; the int32_t overload answers 0 silently.
    if (_max - _min > 0) return (_cur - _min) / (_max - _min);
    if (Log::IsDebugBuild()) Log::Error(FormatText("GetRatio: min = {0}, max = {1}", _min, _max));
    return 0;
}

double ExtendMath::GetRatio_Double(int32_t _cur, int32_t _min, int32_t _max) {
    if (_max <= 0) return 0;
    // The subtractions are done in int32_t and only the division in double.
    if (_max - _min > 0) return static_cast<double>(_cur - _min) / static_cast<double>(_max - _min);
    if (Log::IsDebugBuild()) Log::Error(FormatText("GetRatio: min = {0}, max = {1}", _min, _max));
    return 0;
}

float ExtendMath::Percent(float _total, float _val) { return _total <= 0 ? 0 : _val / _total * 100.0f; }

float ExtendMath::Percent(int32_t _total, int32_t _val) {
    // The division is between integers and comes before the cast: 250 of 100 gives 200, and 99 of
    // 100 gives 0.
    return _total < 1 ? 0 : static_cast<float>(_val / _total) * 100.0f;
}

float ExtendMath::PercentClamp(float _total, float _val) {
    return Clamp(Percent(_total, _val), 0.0f, 100.0f);
}
float ExtendMath::PercentClamp(int32_t _total, int32_t _val) {
    return Clamp(Percent(_total, _val), 0.0f, 100.0f);
}

// ---- Interpolation ----

int32_t ExtendMath::Lerp(int32_t _from, int32_t _to, float _factor) {
    // The blend runs in float, which holds whole numbers exactly only up to 16777216; larger ends
    // can come back slightly off.
    return Math::ToInt(static_cast<float>(_from) + static_cast<float>(_to - _from) * _factor);
}

// From 350 to 10 the difference is -340, so the path becomes 350 + 20 * value and ends at 370. The
// result is not wrapped, and the ends should lie within one turn of each other.
float ExtendMath::clerp(float start, float end, float value) {
    if (end - start < -180.0f) return start + (360.0f - start + end) * value;
    if (end - start > 180.0f) return start - (360.0f - end + start) * value;
    return start + (end - start) * value;
}

// ---- Easing curves ----

float ExtendMath::EaseInQuad(float start, float end, float value) {
    return start + (end - start) * value * value;
}

float ExtendMath::EaseOutQuad(float start, float end, float value) {
    return start - (end - start) * value * (value - 2.0f);
}

float ExtendMath::EaseInOutQuad(float start, float end, float value) {
    const float half = (end - start) / 2.0f;
    const float w = value * 2.0f;
    // At the midpoint w is 1 and both branches give start + half, so the curve has no jump there.
    if (w < 1.0f) return start + half * w * w;
    const float u = w - 1.0f;
    return start - half * (u * (u - 2.0f) - 1.0f);
}

float ExtendMath::EaseInCubic(float start, float end, float value) {
    return start + (end - start) * value * value * value;
}

float ExtendMath::EaseOutCubic(float start, float end, float value) {
    const float u = value - 1.0f;
    return start + (end - start) * (u * u * u + 1.0f);
}

float ExtendMath::EaseInOutCubic(float start, float end, float value) {
    const float half = (end - start) / 2.0f;
    const float w = value * 2.0f;
    if (w < 1.0f) return start + half * w * w * w;
    const float u = w - 2.0f;
    return start + half * (u * u * u + 2.0f);
}

float ExtendMath::EaseInQuart(float start, float end, float value) {
    return start + (end - start) * value * value * value * value;
}

float ExtendMath::EaseOutQuart(float start, float end, float value) {
    const float u = value - 1.0f;
    // An even power loses the sign of u, hence the subtraction here where the cubic and quintic
    // forms add.
    return start - (end - start) * (u * u * u * u - 1.0f);
}

float ExtendMath::EaseInOutQuart(float start, float end, float value) {
    const float half = (end - start) / 2.0f;
    const float w = value * 2.0f;
    if (w < 1.0f) return start + half * w * w * w * w;
    const float u = w - 2.0f;
    return start - half * (u * u * u * u - 2.0f);
}

float ExtendMath::EaseInQuint(float start, float end, float value) {
    return start + (end - start) * value * value * value * value * value;
}

float ExtendMath::EaseOutQuint(float start, float end, float value) {
    const float u = value - 1.0f;
    return start + (end - start) * (u * u * u * u * u + 1.0f);
}

float ExtendMath::EaseInOutQuint(float start, float end, float value) {
    const float half = (end - start) / 2.0f;
    const float w = value * 2.0f;
    if (w < 1.0f) return start + half * w * w * w * w * w;
    const float u = w - 2.0f;
    return start + half * (u * u * u * u * u + 2.0f);
}

float ExtendMath::EaseInSine(float start, float end, float value) {
    const float d = end - start;
    return start + d - d * std::cos(value * halfPi);
}

float ExtendMath::EaseOutSine(float start, float end, float value) {
    return start + (end - start) * std::sin(value * halfPi);
}

float ExtendMath::EaseInOutSine(float start, float end, float value) {
    return start - (end - start) / 2.0f * (std::cos(pi * value) - 1.0f);
}

// At 0 the weight is 2^-10, so the curve begins 1/1024 of the distance past start. EaseOutExpo
// stops the same amount short of end.
float ExtendMath::EaseInExpo(float start, float end, float value) {
    return start + (end - start) * Power2(10.0f * (value - 1.0f));
}

float ExtendMath::EaseOutExpo(float start, float end, float value) {
    return start + (end - start) * (1.0f - Power2(-10.0f * value));
}

float ExtendMath::EaseInOutExpo(float start, float end, float value) {
    const float half = (end - start) / 2.0f;
    const float w = value * 2.0f;
    if (w < 1.0f) return start + half * Power2(10.0f * (w - 1.0f));
    return start + half * (2.0f - Power2(-10.0f * (w - 1.0f)));
}

float ExtendMath::EaseInCirc(float start, float end, float value) {
    // A value of 0.6 gives a root of 0.8 and so a weight of 0.2. Beyond 1 the root is taken of a
    // negative number and the result is NaN.
    return start - (end - start) * (std::sqrt(1.0f - value * value) - 1.0f);
}

float ExtendMath::EaseOutCirc(float start, float end, float value) {
    const float u = value - 1.0f;
    return start + (end - start) * std::sqrt(1.0f - u * u);
}

float ExtendMath::EaseInOutCirc(float start, float end, float value) {
    const float half = (end - start) / 2.0f;
    const float w = value * 2.0f;
    if (w < 1.0f) return start - half * (std::sqrt(1.0f - w * w) - 1.0f);
    const float u = w - 2.0f;
    return start + half * (std::sqrt(1.0f - u * u) + 1.0f);
}

// EaseOutBounce run backwards and taken off the full distance, so a change to its arcs shows here
// and in EaseInOutBounce too.
float ExtendMath::EaseInBounce(float start, float end, float value) {
    const float d = end - start;
    return start + d - EaseOutBounce(0, d, 1.0f - value);
}

float ExtendMath::EaseOutBounce(float start, float end, float value) {
    float height;
    if (value < 0.36363637f) {
        height = 7.5625f * value * value;
    } else if (value < 0.72727275f) {
        const float u = value - 0.54545456f;
        height = 7.5625f * u * u + 0.75f;
    } else if (static_cast<double>(value) < 0.9090909090909091) {
        const float u = value - 0.8181818f;
        height = 7.5625f * u * u + 0.9375f;
    } else {
        const float u = value - 0.95454544f;
        height = 7.5625f * u * u + 0.984375f;
    }
    return start + (end - start) * height;
}

float ExtendMath::EaseInOutBounce(float start, float end, float value) {
    const float d = end - start;
    if (value < 0.5f) return start + (d - EaseOutBounce(0, d, 1.0f - 2.0f * value)) / 2.0f;
    return start + d / 2.0f + EaseOutBounce(0, d, 2.0f * value - 1.0f) / 2.0f;
}

// The last factor is negative until value reaches about 0.63, so the curve first backs away from
// start by up to a tenth of the distance. The two constants differ by exactly 1, which makes the
// weight 1 at the end.
float ExtendMath::EaseInBack(float start, float end, float value) {
    return start + (end - start) * value * value * (2.70158f * value - 1.70158f);
}

float ExtendMath::EaseOutBack(float start, float end, float value) {
    const float u = value - 1.0f;
    return start + (end - start) * (u * u * (2.70158f * u + 1.70158f) + 1.0f);
}

float ExtendMath::EaseInOutBack(float start, float end, float value) {
    const float half = (end - start) / 2.0f;
    const float w = value * 2.0f;
    if (w < 1.0f) return start + half * w * w * (3.5949094f * w - 2.5949094f);
    const float u = w - 2.0f;
    return start + half * (u * u * (3.5949094f * u + 2.5949094f) + 2.0f);
}

float ExtendMath::EaseInElastic(float start, float end, float value) {
    const float d = end - start;
    // Without this test the wave would leave the result 1/2048 of the distance away from start.
    if (value == 0.0f) return start;
    if (value == 1.0f) return start + d;
    const float u = value - 1.0f;
    // One swing lasts 0.3, and 0.075 is a quarter of it, so at u = 0 the sine is -1 and the curve
    // lands on end.
    return start - d * Power2(10.0f * u) * std::sin(twoPi * (u - 0.075f) / 0.3f);
}

float ExtendMath::EaseOutElastic(float start, float end, float value) {
    const float d = end - start;
    if (value == 0.0f) return start;
    if (value == 1.0f) return start + d;
    return start + d + d * Power2(-10.0f * value) * std::sin(twoPi * (value - 0.075f) / 0.3f);
}

float ExtendMath::EaseInOutElastic(float start, float end, float value) {
    const float d = end - start;
    const float w = value * 2.0f;
    if (value == 0.0f) return start;
    if (w == 2.0f) return start + d;
    const float u = w - 1.0f;
    // Both halves use this wave. At u = 0 it is -1, and each branch then gives start + d / 2.
    const float swing = std::sin(twoPi * (u - 0.075f) / 0.3f);
    if (w < 1.0f) return start - d / 2.0f * Power2(10.0f * u) * swing;
    return start + d + d / 2.0f * Power2(-10.0f * u) * swing;
}

float ExtendMath::spring(float start, float end, float value) {
    // Needed for the power below: a negative base with the exponent 2.2 gives NaN.
    const float c = Clamp01(value);
    const float swing = std::sin(pi * c * (0.2f + 2.5f * c * c * c)) * std::pow(1.0f - c, 2.2f) + c;
    return start + (end - start) * swing * (1.0f + 1.2f * (1.0f - c));
}

float ExtendMath::punch(float amplitude, float value) {
    // At 1 the sine is not zero, so this test is what brings the result fully back to 0.
    if (value == 0.0f || value == 1.0f) return 0;
    return amplitude * Power2(-10.0f * value) * std::sin(twoPi * value / 0.3f);
}

// ---- Bezier points ----

Vector3 ExtendMath::BezierCurve(float t, const Vector3& p0, const Vector3& p1) {
    return (1.0f - t) * p0 + t * p1;
}

Vector3 ExtendMath::BezierCurve(float t, const Vector3& p0, const Vector3& p1, const Vector3& p2) {
    // Blends neighbouring points, then blends the results. At t = 0.5 the points weigh 1/4, 1/2
    // and 1/4.
    return BezierCurve(t, BezierCurve(t, p0, p1), BezierCurve(t, p1, p2));
}

Vector3 ExtendMath::BezierCurve(float t, const Vector3& p0, const Vector3& p1, const Vector3& p2,
                                const Vector3& p3) {
    // Reduces four points to three and leaves the rest to the overload above.
    return BezierCurve(t, BezierCurve(t, p0, p1), BezierCurve(t, p1, p2), BezierCurve(t, p2, p3));
}

// ---- Remaining time ----

std::string ExtendMath::RemainTime(int32_t finishTime) {
    return GetRemainTimeString(finishTime - ServerTime::Instance()->GetCurrTime());
}

std::string ExtendMath::GetRemainTimeString(int32_t remainedSecond) {
    // Exactly 0 seconds still gives an hours text; only a negative rest is empty.
    if (remainedSecond < 0) return {};
    if (remainedSecond < secondsPerDay) return HoursText("ui_time_hour", remainedSecond);
    // Whole days, rounded down: 90000 seconds count as 1 day.
    if (remainedSecond < secondsPerYear)
        return Localized("ui_remained_day", {TwoDigits(remainedSecond / secondsPerDay)});
    return Localized("ui_remained_year", {TwoDigits(remainedSecond / secondsPerYear)});
}

std::string ExtendMath::RemainTimeAsHMS(const std::string& localizekey, int32_t finishTime) {
    const int32_t seconds = finishTime - ServerTime::Instance()->GetCurrTime();
    // Never changes to days: 90000 seconds are shown as 25 hours.
    return seconds < 0 ? std::string() : HoursText(localizekey, seconds);
}

Vector3 ExtendMath::Focusing(FocusingType type, const Vector3& targetPos, const Vector3& offset) {
    const Quaternion rotation = ScreenEffectProcess::GetDefaultCameraRoation();
    // Keeps the default camera's distance to the target, so only the viewpoint shifts.
    const float distance = (ScreenEffectProcess::GetDefaultCameraPos() - targetPos).Length();
    switch (type) {
        case FocusingType::Focusing: return targetPos + rotation * Vector3(0, 0, -distance);
        // The offset moves along the camera's own axes, since it is rotated too; offset.z is not
        // read.
        case FocusingType::ActorZoom: return targetPos + rotation * Vector3(offset.x, offset.y, -distance);
        default: return Vector3::zero;
    }
}
