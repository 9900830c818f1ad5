#pragma once

#include <array>
#include <cstdint>

#include "core/Game.h"

// How one hero of a team stands in a battle, as client and server tell each other. The cool-down belongs to the slot,
// not to the hero.
struct HeroState {
    int32_t heroidx = 0;
    int32_t hp = 0;
    int32_t mp = 0;
    float cool = 0;  // seconds
};
using HeroStates = std::array<HeroState, 3>;
