/*
 * Slides bar fills frame by frame, times the pause of a break gauge and writes times as text.
 */
#include "battle/hud/Gauges.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"

Routine Gauges::Slide(float from, float to, float speed, Callback<void(float)> show) {
    if (Time::GetScale() <= 0) co_return;
    for (float factor = 0; factor < 1;) {
        factor += speed * Time::UnscaledDeltaTime();
        co_await EndOfFrame();
        show(Math::Lerp(from, to, factor));
    }
}

bool Gauges::PassesBreakHold(float ratio, float& heldUntil) {
    // Ratios at or beyond 0 and 1 renew the hold: a gauge full at 10.0 s keeps a ratio of 0.4
    // waiting until 10.5 s.
    if (ratio > 0 && ratio < 1) return Time::SinceStart() >= heldUntil;
    heldUntil = Time::SinceStart() + 0.5f;
    return true;
}

std::string Gauges::ClockText(int32_t seconds) {
    return FormatText("{0:00}:{1:00}", seconds / 60, seconds % 60);
}

std::string Gauges::CountdownText(float seconds) {
    return seconds >= 1 ? std::to_string(static_cast<int32_t>(seconds)) : FormatNumber(seconds, "N1");
}
