#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"
#include "net/NetTypes.h"

// How a battle ended.
DESCRIBED_ENUM(BattleFinishType, int32_t, None = 0, Win, Lose, TimeOver, Cancel, Disconnect, Wipeout)

// The server has other names for them, and another number for the last.
QWPlayResult ToPlayResult(BattleFinishType type);
BattleFinishType ToFinishType(QWPlayResult result);
