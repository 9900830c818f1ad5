#pragma once

#include <string>
#include <vector>

#include "core/Game.h"

// App events of the social network; dropped until it is ready.
struct FBAppEvents {
    static void SpentCoins(int32_t coins, const std::string& item);
    // The list is name, value, name, value; one of odd length gives no parameters.
    static void CustomLog(const std::string& key, float value, const std::vector<std::string>& pairParams);
};
