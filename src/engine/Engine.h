#pragma once

#include <cstdint>

namespace engine {

// The phases of a frame, in their order.
enum class Phase : uint8_t {
    Input,          // what fingers, keys and network brought since the last frame
    Start,          // start hooks
    FixedStep,      // once for each fixed step that is due; game time reads that step's own
    Update,         // the components' updates; code that reads raw touches does it here
    PointerEvents,  // the interface's answer to the same touches
    Routines,
    Animation,  // clips into bones and widgets
    LateUpdate,
    Layout,
    Draw,
    EndOfFrame,   // routines that wait for it, with or without a screen
    Destruction,  // of what Destroy was called for
    SceneLoads,
};

// Start-up, the frame and the end.
//
//     Engine::Start();
//     while (!Engine::IsQuitting()) Engine::RunFrame();
//     Engine::Stop();
class Engine {
public:
    // Loads the first scene of the built-in list.
    static void Start();

    // One frame, as long as the real time since the last one; or as long as is said, in 100 ns ticks.
    static void RunFrame();
    static void RunFrame(int64_t realTicks);

    // The program went to the background, or came back. Components hear it; equal calls do nothing.
    static void SetPaused(bool paused);
    static bool IsPaused();

    // The frame that is running is the last one.
    static void Quit();
    static bool IsQuitting();

    // Components hear of the end; then all scenes end, survivors last.
    static void Stop();

    // How the engine's modules take part in the frame. Functions of lower order run earlier, equal ones as they
    // were added; what the phase itself does has order 0. Answers true, so that a module can write
    //     static const bool isInFrame = Engine::OnPhase(Phase::Layout, &ComputeLayout);
    using PhaseFunction = void (*)();
    static bool OnPhase(Phase phase, PhaseFunction function, int order = 0);

    // For tests: neither paused nor quitting.
    static void Reset();
};

}  // namespace engine
