#pragma once

#include "core/Game.h"
#include "engine/Type.h"

// How a battle ended.
DESCRIBED_ENUM(BattleFinishType, int32_t, None = 0, Win, Lose, TimeOver, Cancel, Disconnect, Wipeout)
