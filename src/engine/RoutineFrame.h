#pragma once

#include "engine/Routine.h"

namespace engine {

class Component;

// Stands in front of every coroutine's memory and outlives it: the block is only ever used again for another
// routine, so that handles and waiting lists can always ask it whether their routine still lives.
//
// The routine that was started, and those that it awaits, form a chain. Only the last of them waits or runs;
// the first one, the root, stands for all.
class alignas(16) RoutineFrame {
public:
    static RoutineFrame* Of(std::coroutine_handle<> coroutine) {
        return static_cast<RoutineFrame*>(coroutine.address()) - 1;
    }
    static void* Allocate(size_t size);  // the coroutine's memory, right behind a frame
    static void Release(void* memory);

    static Routine Wrap(RoutineFrame* frame) { return Routine(frame); }
    static RoutineFrame* Unwrap(const Routine& routine) { return routine.frame; }
    static RoutineFrame* Take(Routine& routine) { return std::exchange(routine.frame, nullptr); }

    // ---- Handles ----

    static bool IsRunning(const RoutineHandle& handle) {
        return handle.frame != nullptr && handle.frame->life == handle.id;
    }
    static bool HasEnded(const RoutineHandle& handle);  // by itself: neither stopped nor refused
    static void Stop(const RoutineHandle& handle);
    static RoutineHandle MakeRefusedHandle();           // differs from all others, and never ran

    // ---- Roots ----

    void Start(Component& onOwner, RoutineHandle& handle);  // `handle` is written before the first step
    void Stop();
    bool StepByHand();
    void DropByHand();

    // ---- The one that runs or waits ----

    // Runs to the next wait or the end of the chain. True: it waits.
    static bool Resume(RoutineFrame* frame);

    void WaitFor(detail::RoutineWait asked);
    void Await(RoutineFrame* nested);
    void Await(const RoutineHandle& handle);
    void End();
    void Fail();  // by the exception that is being handled

    bool IsDue() const;

    RoutineFrame* root = this;
    uint32_t life = 1;                 // counts the routines that this block has held
    uint32_t stoppedLives = 0;         // a bit for each of the last ones, the latest lowest: it did not end by itself

    bool isByHand = true;              // root: a Routine object holds it, nobody started it
    bool isDone = false;               // root: it ended
    bool isRunning = false;            // root: a step is on the stack
    bool isStopped = false;            // root: to be destroyed after that step

private:
    std::coroutine_handle<> Coroutine() { return std::coroutine_handle<>::from_address(this + 1); }
    RoutineFrame* Last();
    void GoOnAtOnce();
    void Retire(bool stopped);
    void Destroy();

    detail::RoutineWait::Kind wait = detail::RoutineWait::Kind::Frame;
    int64_t due = 0;                   // the frame's number, or ticks
    RoutineFrame* awaited = nullptr;   // the next of the chain
    RoutineFrame* awaiting = nullptr;  // the one before

    Component* owner = nullptr;        // of roots that were started
    RoutineFrame* nextOfOwner = nullptr;
    RoutineFrame** linkOfOwner = nullptr;

    uint32_t blockSize = 0;
    RoutineFrame* nextFree = nullptr;
};

}  // namespace engine
