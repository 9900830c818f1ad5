#pragma once

#include <cstdint>

#include "engine/world/Hold.h"

namespace engine {

// The clocks. Game time stands still at time scale 0 and a single frame adds 1 s of it at most; inside a fixed
// step it is that step's own time. Tests drive all of them by hand, see Testing.h.
class Time {
public:
    static constexpr int64_t ticksPerSecond = 10'000'000;

    static float DeltaTime();   // game time of this frame, or of this fixed step
    static float SinceStart();  // game time
    static float UnscaledDeltaTime();
    static float UnscaledSinceStart();
    static float RealSinceStart();  // read anew at every call
    static int64_t FrameCount();
    static float FixedStep();

    static float GetScale();            // 0 while anybody holds a pause
    static void SetScale(float scale);  // the speed beneath the pauses; never below 0
    [[nodiscard]] static Hold Pause();  // game time stands still for as long as this is kept
    static void SetFixedStep(float seconds);
    static void SetMaximumStep(float seconds);

    // The device's clock in 100 ns ticks since year 1, as the player set it; may jump.
    static int64_t DeviceTicks();
    static int64_t DeviceTicksUtc();
    // Only ever runs forward, in 100 ns ticks.
    static int64_t MonotonicTicks();
};

}  // namespace engine
