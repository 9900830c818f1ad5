#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The life of a projectile, the way it flies and what it aims at.
DESCRIBED_ENUM(PROJECTILE_STATE, int32_t, READY = 0, SHOOT, FLY, REMOVE)

DESCRIBED_ENUM(PROJECTILE_FLY_TYPE, int32_t, DIRECT = 0, DIRECT_PENETRATION, BEZIER, TOP_DOWN,
               STEPPING_TARGET, BEZIER_CURVE)

DESCRIBED_ENUM(PROJECTILE_HIT_TYPE, int32_t, TARGET_BONE = 0, TARGET_BIG_BOUNDARY)
