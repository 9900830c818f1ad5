// One step of a battle in full swing, without a screen: three heroes against ten monsters, nobody dying.
#include <malloc.h>

#include <benchmark/benchmark.h>

#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "engine/Time.h"
#include "support/BattleField.h"

namespace {

struct Melee : BattleField {
    Melee() {
        Log::SetOutput(false);
        BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Auto);
        for (int32_t i = 0; i < 3; ++i) AddHero(i + 1, {0, 0, static_cast<float>(2 * i - 2)});
        for (int32_t i = 0; i < 10; ++i)
            AddMonster(5010 + 10 * (i % 6),
                       {static_cast<float>(4 + i / 5 * 2), 0, static_cast<float>(i % 5 * 2 - 4)}, 30);
        for (int32_t i = 0; i < 5000; ++i) {  // until every pool has what it needs
            RunSteps(1);
            HealAll();
        }
    }

    void HealAll() const {
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : stage->GetActorList(side))
                if (ActorStatus& status = unit->actorStatus(); status.GetCurHPRatio() < 0.9f)
                    status.SetCurHP(status.GetMaxHP(), true, nullptr);
    }
};

// The units, their affects and the projectiles. The rest of the frame, walking included, runs outside the clock.
void BattleStep(benchmark::State& state) {
    Melee field;
    const double bytesBefore = static_cast<double>(mallinfo2().uordblks);
    field.stage->SetEnabled(false);
    for (auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        field.stage->UpdateActor(Time::FixedStep());
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        field.RunSteps(1);
        field.HealAll();
    }
    state.counters["standing"] = field.stage->GetValidActorCount(ActorType::Player) +
                                 field.stage->GetValidActorCount(ActorType::Enemy);
    // About a byte a step is the one bit by which the engine remembers how each routine ended.
    state.counters["bytes grown"] = static_cast<double>(mallinfo2().uordblks) - bytesBefore;
}

// With walking, effects, sounds and floating texts.
void BattleFrame(benchmark::State& state) {
    Melee field;
    for (auto _ : state) {
        field.RunSteps(1);
        field.HealAll();
    }
}

}  // namespace

BENCHMARK(BattleStep)->UseManualTime()->Iterations(50000)->Unit(benchmark::kMicrosecond);
BENCHMARK(BattleFrame)->Iterations(20000)->Unit(benchmark::kMicrosecond);
