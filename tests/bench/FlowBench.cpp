// Events and routines, each beside the least that plain C++ does for the same job.
#include <coroutine>
#include <functional>
#include <vector>

#include <benchmark/benchmark.h>

#include "engine/Testing.h"
#include "engine/platform/Clock.h"
#include "engine/world/Component.h"
#include "engine/world/Event.h"
#include "engine/world/RoutineScheduler.h"

using namespace engine;

namespace {

constexpr int listenerCount = 100;
constexpr int routineCount = 10'000;

class Listener : public Component {
    DESCRIBED_COMPONENT
public:
    [[gnu::noinline]] void OnValue(int value) { sum += value; }
    int64_t sum = 0;

    Routine Count() {
        while (true) {
            ++sum;
            co_await NextFrame();
        }
    }
};
DESCRIBE_COMPONENT(Listener, Component, FIELDS())

void RaiseEvent(benchmark::State& state) {
    TestWorld world;
    Event<int> event;
    for (int i = 0; i < listenerCount; ++i)
        event.Add(Bind<&Listener::OnValue>(SceneObject::Create("listener")->AddComponent<Listener>()));
    for (auto _ : state) event.Raise(1);
}

struct PlainListener {
    [[gnu::noinline]] static void OnValue(PlainListener* self, int value) { self->sum += value; }
    int64_t sum = 0;
};

void CallFunctionPointers(benchmark::State& state) {
    struct Entry {
        void (*call)(PlainListener*, int);
        PlainListener* target;
    };
    std::vector<std::unique_ptr<PlainListener>> targets;
    std::vector<Entry> listeners;
    for (int i = 0; i < listenerCount; ++i) {
        targets.push_back(std::make_unique<PlainListener>());
        listeners.push_back({&PlainListener::OnValue, targets.back().get()});
    }
    benchmark::DoNotOptimize(listeners.data());
    for (auto _ : state) {
        for (const Entry& entry : listeners) entry.call(entry.target, 1);
        benchmark::ClobberMemory();
    }
}

void ResumeRoutines(benchmark::State& state) {
    TestWorld world;
    const Ref<Listener> owner = SceneObject::Create("owner")->AddComponent<Listener>();
    for (int i = 0; i < routineCount; ++i) owner->StartRoutine(owner->Count());
    for (auto _ : state) {
        Clock::BeginFrame(100'000);
        RoutineScheduler::ResumeFrame();
    }
}

struct BareRoutine {
    struct promise_type {
        BareRoutine get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() {}
    };
    std::coroutine_handle<> handle;
};

BareRoutine CountBare(PlainListener* owner) {
    while (true) {
        ++owner->sum;
        co_await std::suspend_always();
    }
}

void ResumeBareHandles(benchmark::State& state) {
    PlainListener owner;
    std::vector<std::coroutine_handle<>> routines;
    for (int i = 0; i < routineCount; ++i) routines.push_back(CountBare(&owner).handle);
    for (auto _ : state) {
        for (const std::coroutine_handle<> routine : routines) routine.resume();
        benchmark::ClobberMemory();
    }
    for (const std::coroutine_handle<> routine : routines) routine.destroy();
}

}  // namespace

BENCHMARK(CallFunctionPointers);
BENCHMARK(RaiseEvent);
BENCHMARK(ResumeBareHandles);
BENCHMARK(ResumeRoutines);
