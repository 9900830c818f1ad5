#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// What a hero made for a reward starts out with.
DESCRIBED_ENUM(RewardCreateType, int32_t, Default = 0, Preset, Levelup, MapRandomDrop, MapFirstClear,
               MaxLevelExp)
