#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// What a timer of the server clock waits for.
DESCRIBED_ENUM(TimerType, int32_t, None = 0, Craft, Explore)
