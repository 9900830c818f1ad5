// An adventure map from its start to its result, loading included, without screen and server.
// "steps" is the share of that time in which the stage steps its units, projectiles and triggers.
#include <chrono>

#include <benchmark/benchmark.h>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/storage/PlayInfo.h"
#include "engine/Engine.h"
#include "support/BattleField.h"
#include "ui/windows/UIMgr.h"

namespace {

using Stopwatch = std::chrono::steady_clock;
Stopwatch::duration inSteps;

void AdventureMap(benchmark::State& state) {
    [[maybe_unused]] static const bool isTimed =
        Engine::OnPhase(
            Phase::FixedStep, [] { inSteps -= Stopwatch::now().time_since_epoch(); }, -1) &&
        Engine::OnPhase(
            Phase::FixedStep, [] { inSteps += Stopwatch::now().time_since_epoch(); }, 0);
    BattleField field;
    Log::SetOutput(false);
    field.frameSeconds = 1.0f / 60;
    LoadTaskMgr::Instance()->Initialize();
    DataStorage::PlayInfo::SaveReview(true);  // or its prompt would hold the result back
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    battle->control->SetUser_AutoBattle(AutoBattleType::Auto);
    inSteps = {};
    const Stopwatch::time_point start = Stopwatch::now();
    for (auto _ : state) {
        Destroy(battle->curBattleStage->GetObject());  // or it would only be restarted
        field.RunSteps(1);
        battle->SetBattleHandle(GDE_MapType::Adventure, 1, 1);
        battle->nextSeed = 1;
        BattleHandle& handle = *battle->selectedBattleHandle();
        handle.DoStartBattle();
        const auto isOver = [&] {
            return battle->curBattleStage && battle->curBattleStage->IsLastSector() &&
                   battle->curBattleStage->sectorFinishType() == BattleFinishType::Win &&
                   UIMgr::Instance()->IsActiveWindow(WindowType::winReward);
        };
        if (!field.RunUntil(isOver, 600)) return state.SkipWithError("it was not won");
        state.counters["played"] = battle->curBattleStage->GetPlayTime();
    }
    state.counters["steps"] = std::chrono::duration<double>(inSteps) / (Stopwatch::now() - start);
}
BENCHMARK(AdventureMap)->Unit(benchmark::kMillisecond);

}  // namespace
