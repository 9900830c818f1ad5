#include "battle/hud/BattleUI.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BattleUI, Component, FIELDS())
