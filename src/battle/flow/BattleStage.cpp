#include "battle/flow/BattleStage.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BattleStage, Component, FIELDS())

bool BattleStage::IsReadyForPlay() {
    NotBuilt();
    return true;
}

void BattleStage::Restart() { NotBuilt(); }

void BattleStage::SetVisible_CombatPrepareArea(bool) { NotBuilt(); }
