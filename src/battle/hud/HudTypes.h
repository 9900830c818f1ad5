#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The start and fail conditions on show, and the states of the auto button.
DESCRIBED_ENUM(ConditionType, int32_t, Start = 0, fail)

DESCRIBED_ENUM(AutoBattleType, int32_t, Normal = 0, AlwaysOn, AlwaysOff, Auto, Max)
