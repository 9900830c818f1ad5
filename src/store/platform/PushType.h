#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The local notifications.
DESCRIBED_ENUM(PushType, int32_t, none = 10000, singleStamina, pvpStamina, pvpevent, explore, end)
