#include "battle/hud/BattleStageActorSlotScroll.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BattleStageActorSlotScroll, Component, FIELDS())

void BattleStageActorSlotScroll::Init(const std::vector<Ref<Actor>>&, bool) { NotBuilt(); }
void BattleStageActorSlotScroll::mainActorLine(const Ref<Actor>&, bool) { NotBuilt(); }
