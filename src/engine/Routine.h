#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>

#include "engine/Object.h"

// Work over several frames.
//
//     Routine ShopWindow::OnProcess_Open() {
//         co_await NextFrame();
//         co_await WaitSeconds(0.5f);
//         co_await FadeIn();                        // another routine, until its end
//     }
//     StartRoutine(_curProcess, OnProcess_Open());
//
// Calling the operation starts nothing: it answers a routine that a component can start, another routine can
// await, or a caller can step by hand. Parameters are taken by value, scene objects as Ref. In a co_await
// statement build non-trivial temporaries (capturing lambdas, braced values, ?: on classes) in a local on the
// line before: g++ 12 copies them wrongly.
namespace engine {

class RoutineFrame;  // what is kept of a running routine

// Stays valid, comparable and harmless long after the routine has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(std::nullptr_t) {}

    bool IsRunning() const;  // started and neither ended nor stopped
    void Stop() const;       // a routine may stop itself, and then carries on to the end of its current step

    explicit operator bool() const { return id != 0; }  // it was ever given a routine
    bool operator==(const RoutineHandle& other) const { return id == other.id; }

private:
    friend class RoutineFrame;
    RoutineFrame* frame = nullptr;
    uint64_t id = 0;
};

class Routine {
public:
    class promise_type;

    Routine() = default;
    Routine(Routine&& other) noexcept;
    Routine& operator=(Routine&& other) noexcept;
    ~Routine();  // a routine that nobody started is dropped

    // By hand: runs to the next wait. False once it has ended. Waits for time or frames count as one step each
    // unless they are over; nested routines are stepped through.
    bool Step();
    bool IsDone() const;

private:
    friend class RoutineFrame;
    explicit Routine(RoutineFrame* frame) : frame(frame) {}
    RoutineFrame* frame = nullptr;
};

namespace detail {
enum class WaitKind : uint8_t { Frame, Seconds, RealSeconds, FixedStep, EndOfFrame };
struct Wait {
    WaitKind kind;
    float seconds = 0;
};
}  // namespace detail

inline detail::Wait NextFrame() { return {detail::WaitKind::Frame}; }
// Game time: ends in the first frame at or after it; zero or less waits one frame.
inline detail::Wait WaitSeconds(float seconds) { return {detail::WaitKind::Seconds, seconds}; }
inline detail::Wait WaitRealSeconds(float seconds) { return {detail::WaitKind::RealSeconds, seconds}; }
inline detail::Wait NextFixedStep() { return {detail::WaitKind::FixedStep}; }
inline detail::Wait EndOfFrame() { return {detail::WaitKind::EndOfFrame}; }  // after drawing, also without a screen

// co_await also takes a Routine (it then lives and dies with this one's owner) and a RoutineHandle (until that
// routine has ended; one that was stopped or threw never lets its waiter go on).

}  // namespace engine
