#pragma once

#include <cstdint>

namespace engine {

// The frame loop's side of the clocks; the game reads them through Time.h.
//
//     Clock::BeginFrame();
//     ...
//     while (Clock::BeginFixedStep()) {
//         ...fixed updates; RoutineScheduler::ResumeFixedStep()...
//         Clock::EndFixedStep();
//     }
class Clock {
public:
    // A new frame, as long as the real time since the last one began, or as long as is said.
    static void BeginFrame();
    static void BeginFrame(int64_t realTicks);
    // Nobody could see the game until now: what has gone by since the frame began is part of no frame.
    static void BeginFrameAnew();

    // Enters the next fixed step that this frame owes; false when there is none left.
    static bool BeginFixedStep();
    static void EndFixedStep();

    static int64_t FrameNumber() { return frameNumber; }
    // When this frame began, also inside a fixed step.
    static int64_t FrameGameTicks();
    static int64_t FrameMonotonicTicks();
    // How much of the next fixed step's time has gone by, from 0 up to 1.
    static float PartOfNextStep();
    static int64_t TicksOf(float seconds);  // to the nearest

    // Like the monotonic clock, but runs on while the machine sleeps. Nothing that waits or measures work reads
    // it: it would believe that hours went by in one frame.
    static int64_t TicksWithSleep();

    // ---- For tests and the pilot ----

    // From here on the monotonic and the device clock move only by Advance and by the given lengths of frames.
    // What Advance added since the last frame is part of the next one's length.
    static void DriveByHand();
    static void Advance(int64_t ticks);
    static void Sleep(int64_t ticks);  // the machine does
    // Local time in 100 ns ticks since year 1, and how far it is ahead of UTC. Implies DriveByHand.
    static void SetDevice(int64_t localTicks, int64_t ticksAheadOfUtc = 0);

    // As at the program's start: frame 0, time scale 1, the machine's own clocks.
    static void Reset();

private:
    inline static int64_t frameNumber = 0;
};

}  // namespace engine
