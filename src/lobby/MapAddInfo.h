#pragma once

#include "core/Game.h"
#include "engine/math/Color32.h"

// What is told about a map beside its name.
class MapAddInfo {
public:
    static constexpr Color32 DifficultyColor_Easy{225, 171, 60, 255};
    static constexpr Color32 DifficultyColor_Normal{182, 80, 78, 255};
    static constexpr Color32 DifficultyColor_Hard{78, 56, 124, 255};
};
