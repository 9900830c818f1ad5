#pragma once

#include "engine/world/Routine.h"

namespace engine {

class Component;

// The frame loop's side of routines. Each resuming phase resumes every routine that is due once at most, in
// the order in which they began to wait.
class RoutineScheduler {
public:
    static void ResumeFixedStep();   // inside each fixed step, after the fixed updates
    static void ResumeFrame();       // after the updates
    static void ResumeEndOfFrame();  // after drawing, also without a screen

    // Ends for good what runs on this component. Call it when its object becomes inactive and when it is
    // destroyed, before its hooks. A routine that is running just now finishes its current step.
    static void EndRoutinesOf(Component& component);

    // For tests: everything that runs or waits.
    static void EndAll();
    static size_t WaitingCount();
};

}  // namespace engine
