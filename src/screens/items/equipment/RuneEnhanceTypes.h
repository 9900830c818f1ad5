#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The tabs and steps of the rune upgrade.
DESCRIBED_ENUM(RuneEnhanceTab, int32_t, All = 0, Mark, Lion, Scarlet)

DESCRIBED_ENUM(RuneEnhanceState, int32_t, None = 0, Selected, WaitingResult, ShowingSuccess, Success,
               ShowingFail, Fail, NoUpgradeCount)
