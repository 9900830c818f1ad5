#include "battle/flow/BattleStage.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BattleStage, Component, FIELDS())

void BattleStage::OnCreate() {}
void BattleStage::OnFixedUpdate() {}
void BattleStage::OnDestroy() {}
void BattleStage::RemoveActor(const Ref<Actor>&) { NotBuilt(); }
int32_t BattleStage::GetFieldBattleTime() const { return 0; }

void BattleStage::Restart() { NotBuilt(); }

void BattleStage::SetVisible_CombatPrepareArea(bool) { NotBuilt(); }
