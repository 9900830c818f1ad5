// Takes the place of bodies that are still being written; the linker prefers theirs. To be removed with them.
#include "engine/Device.h"
#include "engine/RoutineScheduler.h"

#define STAND_IN __attribute__((weak))

namespace engine {

STAND_IN Device::Properties& Device::Get() {
    static Properties properties;
    return properties;
}

STAND_IN void RoutineScheduler::ResumeFixedStep() {}
STAND_IN void RoutineScheduler::ResumeFrame() {}
STAND_IN void RoutineScheduler::ResumeEndOfFrame() {}
STAND_IN void RoutineScheduler::EndRoutinesOf(Component&) {}
STAND_IN void RoutineScheduler::EndAll() {}

}  // namespace engine
