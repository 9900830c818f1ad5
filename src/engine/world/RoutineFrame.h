#pragma once

#include "engine/world/Component.h"
#include "engine/world/Routine.h"

namespace engine {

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
    static RoutineFrame* Take(Routine& routine) { return std::exchange(routine.frame, nullptr); }

    // ---- Handles ----

    static bool IsRunning(const RoutineHandle& handle) {
        return handle.frame != nullptr && handle.frame->life == handle.id;
    }
    static void Stop(const RoutineHandle& handle);
    static RoutineHandle MakeRefusedHandle();  // differs from all others, and never ran

    // ---- Roots ----

    void Start(Component& onOwner, RoutineHandle& handle);  // `handle` is written before the first step
    void Stop();
    bool StepByHand();
    void DropByHand();
    bool IsDone() const { return isDone; }

    // ---- The one that runs or waits ----

    // Runs to the next wait or the end of the chain. True: it waits.
    static bool Resume(RoutineFrame* frame);

    void Await(RoutineFrame* nested);
    void End();
    void Fail();  // by the exception that is being handled

    // The wait that began last, if it is one for seconds.
    bool IsTimeOver(detail::RoutineWait kind) const;

private:
    std::coroutine_handle<> Coroutine() { return std::coroutine_handle<>::from_address(this + 1); }
    RoutineFrame* Last();
    RoutineFrame* Awaiting() const { return this == root ? nullptr : static_cast<RoutineFrame*>(above); }
    Component* Owner() const { return this == root ? static_cast<Component*>(above) : nullptr; }
    static RoutineFrame* ResumeChain(RoutineFrame* frame);
    void BeginToWait();
    void Conclude();
    void Retire();
    void Destroy();

    RoutineFrame* awaited = nullptr;      // the next of the chain
    void* above = nullptr;                // the one before; of a root the component that it runs on
    RoutineFrame* nextOfOwner = nullptr;  // of free blocks the next one
    RoutineFrame** linkOfOwner = nullptr;
    int64_t due = 0;  // of waits for seconds, in ticks
    detail::RoutineWait waitByHand = detail::RoutineWait::Frame;

public:
    // What every step needs comes last, in one cache line with the beginning of the coroutine: resuming ten
    // thousand routines is a matter of little else than memory.
    RoutineFrame* root = this;
    uint32_t life = 1;  // counts the routines that this block has held

private:
    uint16_t blockLines : 12 = 0;

    // Of roots.
    bool isByHand : 1 = true;    // a Routine object holds it, nobody started it
    bool isDone : 1 = false;     // it ended or was stopped
    bool isRunning : 1 = false;  // a step is on the stack,
    bool isStopped : 1 = false;  // after which it is to be destroyed
};
static_assert(sizeof(RoutineFrame) == 64);

}  // namespace engine
