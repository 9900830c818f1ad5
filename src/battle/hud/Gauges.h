#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Routine.h"

// What the bars and clocks of the battle's interface have in common.
struct Gauges {
    static float Ratio(float cur, float max) { return max > 0 ? cur / max : 0; }
    static float Ratio(int32_t cur, int32_t max) {
        return Ratio(static_cast<float>(cur), static_cast<float>(max));
    }

    // From one fill to another in 1 / `speed` seconds of real time. Begun while the clock stands, it does nothing.
    static Routine Slide(float from, float to, float speed, Callback<void(float)> show);
    static float SpeedTo(float ratio) { return ratio <= 0 || ratio >= 1 ? 8 : 2; }
    // An empty or full break gauge stays for half a second, until `heldUntil`. False: this ratio must wait.
    static bool PassesBreakHold(float ratio, float& heldUntil);

    static std::string ClockText(int32_t seconds);    // "02:05"
    static std::string CountdownText(float seconds);  // "3", and "0.7" in the last second
};
