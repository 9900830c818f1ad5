#pragma once

#include "core/NotBuilt.h"
#include "engine/Shared.h"

struct Rewards;

// Shows what the player has just got.
class SubWindow_Reward {
public:
    static void SetParamReward(const Shared<Rewards>&) { NotBuilt(); }  // for the next time that it opens
};
