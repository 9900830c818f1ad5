#include "engine/Testing.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/platform/Clock.h"
#include "engine/world/Lasting.h"
#include "engine/world/RoutineScheduler.h"
#include "engine/world/SceneLoader.h"
#include "engine/world/World.h"

namespace engine {

void Testing::RunFrame(float realSeconds) { Engine::RunFrame(Clock::TicksOf(realSeconds)); }

void Testing::RunFrames(int count, float realSeconds) {
    for (int i = 0; i < count; ++i) RunFrame(realSeconds);
}

void Testing::RunSeconds(float realSeconds) {
    const int64_t end = Time::MonotonicTicks() + Clock::TicksOf(realSeconds);
    do {
        RunFrame();
    } while (Time::MonotonicTicks() < end);
}

void Testing::Reset() {
    World::EndAll();
    RoutineScheduler::EndAll();
    SceneLoader::Reset();
    LastingState::ResetAll();
    Engine::Reset();
    World::Purge();
    Clock::Reset();
    Clock::DriveByHand();
    Random::Seed(1);
}

}  // namespace engine
