#include <chrono>

#include <benchmark/benchmark.h>

#include "engine/Testing.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkGround.h"
#include "engine/walk/WalkObstacle.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

constexpr float step = 0.04f;

// Thirty units that each ask for two paths and take a new goal in every step. While they fight, a third of them
// stand as holes, each for two seconds.
void WalkingStep(benchmark::State& state, bool fights) {
    TestWorld world;
    WalkGround::LoadFlat();
    std::vector<Ref<WalkAgent>> agents;
    std::vector<Ref<WalkObstacle>> obstacles;
    for (int i = 0; i < 30; ++i) {
        const Ref<SceneObject> unit = SceneObject::Create("unit");
        unit->GetTransform().SetPosition({i % 6 * 3.0f - 8, 0, i / 6 * 3.0f - 6});
        const Ref<WalkAgent> agent = agents.emplace_back(unit->AddComponent<WalkAgent>());
        agent->radius = 0.5f;
        agent->speed = 4;
        agent->avoidance = Avoidance::Low;
        obstacles.emplace_back(unit->AddComponent<WalkObstacle>())->radius = 0.2f;
    }
    size_t tick = 0;
    std::chrono::duration<double, std::milli> worst{};
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        for (size_t i = 0; i < agents.size(); ++i) {
            const bool stands = fights && (tick + i * 5) / 50 % 3 == 0;
            obstacles[i]->SetEnabled(stands);
            agents[i]->SetEnabled(!stands);
            const Vector3 goal = Quaternion::Euler(0, static_cast<float>((i * 97 + tick) % 360), 0) *
                                 Vector3(0, 0, 3.0f + i % 7);
            benchmark::DoNotOptimize(agents[i]->FindPath(-goal));
            benchmark::DoNotOptimize(agents[i]->FindPath(goal));
            agents[i]->SetDestination(goal);
        }
        WalkGround::Step(step);
        worst = std::max<decltype(worst)>(worst, std::chrono::steady_clock::now() - start);
        ++tick;
    }
    state.counters["worst ms"] = worst.count();
}
BENCHMARK_CAPTURE(WalkingStep, walking, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(WalkingStep, fighting, true)->Unit(benchmark::kMillisecond);

void HoleCutAndClosed(benchmark::State& state) {
    TestWorld world;
    WalkGround::LoadFlat();
    const Ref<WalkObstacle> obstacle = SceneObject::Create("unit")->AddComponent<WalkObstacle>();
    obstacle->radius = 0.2f;
    for (auto _ : state) {
        for (const bool stands : {true, false}) {
            obstacle->SetEnabled(stands);
            WalkGround::Step(step);
        }
    }
}
BENCHMARK(HoleCutAndClosed)->Unit(benchmark::kMillisecond);

}  // namespace
