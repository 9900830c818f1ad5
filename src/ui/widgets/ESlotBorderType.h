#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The frames of enemy icons.
DESCRIBED_ENUM(ESlotBorderType, int32_t, eNomal = 0, eElite, eBoss)
