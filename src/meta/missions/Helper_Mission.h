#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Shared.h"

class MissionData;
struct Rewards;

// What rows and popups say about a mission.
struct Helper_Mission {
    // The place of that step in the guide, from 1: players count them, while their ids stay when the order changes.
    static int32_t GetGuideNumber(int32_t id);
    static std::string GetTitle(const MissionData& mission);
    static std::string GetDesc(const MissionData& mission);
    static Shared<Rewards> GetRewards(const MissionData& mission);  // a new set; none of them received
};
