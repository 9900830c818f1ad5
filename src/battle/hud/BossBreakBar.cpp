#include "battle/hud/BossBreakBar.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BossBreakBar, Component, FIELDS())

void BossBreakBar::InitSlot(const Ref<Actor>&, bool, bool) { NotBuilt(); }
void BossBreakBar::SetTargetFrame(bool, bool) { NotBuilt(); }
