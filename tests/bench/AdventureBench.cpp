// An adventure map from its start to its result, loading included, without screen and server.
#include <benchmark/benchmark.h>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleHandle.h"
#include "core/LoadTaskMgr.h"
#include "support/BattleField.h"

namespace {

void AdventureMap(benchmark::State& state) {
    BattleField field;
    Log::SetOutput(false);
    field.frameSeconds = 1.0f / 60;
    LoadTaskMgr::Instance()->Initialize();
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    battle->control->SetUser_AutoBattle(AutoBattleType::Auto);
    for (auto _ : state) {
        Destroy(battle->curBattleStage->GetObject());  // or it would only be restarted
        field.RunSteps(1);
        battle->SetBattleHandle(GDE_MapType::Adventure, 1, 1);
        battle->nextSeed = 1;
        BattleHandle& handle = *battle->selectedBattleHandle();
        handle.DoStartBattle();
        const auto isOver = [&] {
            return battle->curBattleStage && battle->curBattleStage->IsLastSector() &&
                   battle->curBattleStage->sectorFinishType() == BattleFinishType::Win;
        };
        if (!field.RunUntil(isOver, 600)) return state.SkipWithError("it was not won");
        state.counters["played"] = battle->curBattleStage->GetPlayTime();
    }
}
BENCHMARK(AdventureMap)->Unit(benchmark::kMillisecond);

}  // namespace
