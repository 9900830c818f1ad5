/*
 * Looks at the current battle stage once a frame and ends the task when it is ready.
 */
#include "core/loading/LoadTask_WaitForBattle.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"

Routine LoadTask_WaitForBattle::OnProcess() {
    while (!SetFinish) {
        const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
        // Without a stage there is nothing to wait for.
        if (!stage || stage->IsReadyForPlay()) break;
        co_await NextFrame();
    }
    OnTaskDone();
}
