#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// Scenery: the side a decoration keeps to, and the layers that scroll.
DESCRIBED_ENUM(DecoAlign, int32_t, LEFT = 0, RIGHT, CENTER)

DESCRIBED_ENUM(EnvScrollLayer, int32_t, None = -1, Front_Bottom, Front1, BG1, BG2, HideGroup, Front_Top, End)
