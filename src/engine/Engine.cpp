#include "engine/Engine.h"

#include <algorithm>
#include <vector>

#include "engine/platform/Clock.h"
#include "engine/platform/Log.h"
#include "engine/world/RoutineScheduler.h"
#include "engine/world/Scene.h"
#include "engine/world/SceneLoader.h"
#include "engine/world/World.h"

namespace engine {

namespace {

constexpr size_t phaseCount = static_cast<size_t>(Phase::SceneLoads) + 1;

struct Step {
    int order;
    Engine::PhaseFunction run;
};
using Steps = std::vector<Step>;

// Filled by static constructors, hence built on first use.
std::vector<Steps>& AllSteps() {
    static std::vector<Steps> steps = [] {
        std::vector<Steps> own(phaseCount);
        const auto set = [&own](Phase phase, std::initializer_list<Engine::PhaseFunction> functions) {
            for (Engine::PhaseFunction function : functions)
                own[static_cast<size_t>(phase)].push_back({0, function});
        };
        set(Phase::Start, {&World::RunStartHooks});
        set(Phase::FixedStep, {&World::RunFixedUpdates, &RoutineScheduler::ResumeFixedStep});
        set(Phase::Update, {&World::RunUpdates});
        set(Phase::Routines, {&RoutineScheduler::ResumeFrame});
        set(Phase::LateUpdate, {&World::RunLateUpdates});
        set(Phase::EndOfFrame, {&RoutineScheduler::ResumeEndOfFrame});
        set(Phase::Destruction, {&World::RunDestruction});
        set(Phase::SceneLoads, {&SceneLoader::RunDueLoads});
        return own;
    }();
    return steps;
}

bool inFrame = false;
bool isPaused = false;
bool isQuitting = false;

void Run(Phase phase) {
    const Steps& steps = AllSteps()[static_cast<size_t>(phase)];
    for (size_t i = 0; i < steps.size(); ++i) Log::Guarded("a phase of the frame", steps[i].run);
}

void RunPhases() {
    for (size_t i = 0; i < phaseCount; ++i) {
        const Phase phase = static_cast<Phase>(i);
        if (phase != Phase::FixedStep) {
            Run(phase);
            continue;
        }
        while (Clock::BeginFixedStep()) {
            Run(phase);
            Clock::EndFixedStep();
        }
    }
}

template <class BeginClock> void RunFrameWith(const BeginClock& beginClock) {
    if (inFrame) {
        Log::Error("a frame cannot run inside another one");
        return;
    }
    inFrame = true;
    beginClock();
    RunPhases();
    inFrame = false;
    World::Purge();
}

}  // namespace

void Engine::Start() {
    isQuitting = false;
    if (Scenes::Count() > 0) Scenes::Load(0);
}

void Engine::RunFrame() {
    RunFrameWith([] { Clock::BeginFrame(); });
}
void Engine::RunFrame(int64_t realTicks) {
    RunFrameWith([realTicks] { Clock::BeginFrame(realTicks); });
}

void Engine::SetPaused(bool paused) {
    if (paused == isPaused) return;
    isPaused = paused;
    World::TellPaused(paused);
}
bool Engine::IsPaused() { return isPaused; }

void Engine::Quit() { isQuitting = true; }
bool Engine::IsQuitting() { return isQuitting; }

void Engine::Stop() {
    isQuitting = true;
    World::TellQuit();
    World::EndAll();
    World::Purge();
}

void Engine::Reset() {
    isPaused = false;
    isQuitting = false;
}

bool Engine::OnPhase(Phase phase, PhaseFunction function, int order) {
    Steps& steps = AllSteps()[static_cast<size_t>(phase)];
    const auto place =
        std::find_if(steps.begin(), steps.end(), [order](const Step& step) { return step.order > order; });
    steps.insert(place, {order, function});
    return true;
}

}  // namespace engine
