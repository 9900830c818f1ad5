#pragma once

#include "core/Game.h"
#include "engine/world/Lasting.h"

// The switch of all component managers. The root game manager opens it whenever it is enabled; a restart
// closes it before it tears the managers down.
struct AbleInstance {
    inline static Lasting<bool> isAble{true};
};
