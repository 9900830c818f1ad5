#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/world/Component.h"
#include "engine/world/RoutineFrame.h"
#include "engine/world/RoutineScheduler.h"

namespace engine {

RoutineHandle Component::StartRoutine(Routine routine) {
    RoutineHandle handle;
    StartRoutine(handle, std::move(routine));
    return handle;
}

void Component::StartRoutine(RoutineHandle& handle, Routine routine) {
    const bool isActive = object && object->IsActive();
    if (isActive && !routine.IsDone()) {
        RoutineFrame::Take(routine)->Start(*this, handle);
        return;
    }
    if (!isActive) {
        const std::string name = object ? "\"" + object->name + "\"" : "a destroyed object";
        Log::Warning(std::string(GetType().name) + " starts no routine: " + name + " is not active");
    }
    handle = RoutineFrame::MakeRefusedHandle();
}

void Component::StopRoutine(const RoutineHandle& handle) { handle.Stop(); }
void Component::StopAllRoutines() { RoutineScheduler::EndRoutinesOf(*this); }

Routine WaitSteps(float seconds) {
    // A whole number of steps, written as a decimal, may come out a trifle too long.
    for (int32_t left = Math::CeilToInt(seconds / Time::FixedStep() - 0.001f); left > 0; --left)
        co_await NextFixedStep();
}

}  // namespace engine
