#pragma once

#include "core/Game.h"
#include "data/DesignEnums.h"

// The formulas of the game.
struct GameCalculation {
    // What an ability of a group is worth at a level, changed by `randomRange` percent; 0 when the group
    // lacks it.
    static float GetBaseLevelAbility(int32_t abilityGroupID, GDE_AbilityType abilityType, int32_t level,
                                     int32_t randomRange);
};
