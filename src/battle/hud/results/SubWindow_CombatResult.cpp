#include "battle/hud/results/SubWindow_CombatResult.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/hud/results/ActorScoreSlotGroupUI.h"

DESCRIBE_COMPONENT(SubWindow_CombatResult, SubWindow, FIELDS(playerSlotGroup, enemySlotGroup))

Routine SubWindow_CombatResult::OnProcess_Open() {
    InitPlayerResult();
    InitEnemyResult();
    co_await NextFrame();
}

Routine SubWindow_CombatResult::OnProcess_Close() { co_await NextFrame(); }

void SubWindow_CombatResult::InitPlayerResult() {
    if (playerSlotGroup) playerSlotGroup->InitPlayerResult();
}

void SubWindow_CombatResult::InitEnemyResult() {
    if (!enemySlotGroup) return;
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    const bool playerWon = battle->selectedBattleHandle()->lastBattleFinishType == BattleFinishType::Win;
    enemySlotGroup->SetBattleResult(playerWon ? BattleFinishType::Lose : BattleFinishType::Win);
    enemySlotGroup->SetNickName(0, "");
    int32_t total = 0;
    BattleData_Score::Scores scores;
    battle->score->FindEnemyTotalScore(total, scores);
    enemySlotGroup->InitScoreList(ScoreActorType::Enemy, scores);
}
