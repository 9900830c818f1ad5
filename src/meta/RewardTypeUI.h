#pragma once

#include <string>

#include "core/Game.h"
#include "data/DesignEnums.h"

// How rewards that are no items are called.
struct RewardTypeUI {
    // Text keys; "type_none : " and the name of the type for those that are items.
    static std::string GetRewardTooltipKey(GDE_RewardType type);
    static std::string GetRewardNameKey(GDE_RewardType type);
};
