#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// Whom a target picked by the player counts for.
DESCRIBED_ENUM(SelectTargetMode, int32_t, TargetOfMainActor = 0, TargetOfAll)
