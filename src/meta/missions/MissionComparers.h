#pragma once

#include "data/tables/DataRef.h"
#include "meta/missions/MissionTypes.h"

class MissionData;
struct GDS_Achieve;

// The orders of the mission lists; negative when the left one comes first.

// New ones, those that can be claimed, those in progress, the rest; then the furthest first.
struct MissionDataComparer {
    static int32_t Compare(const MissionData& left, const MissionData& right);
};

struct PersonalMissionDataComparer {
    static int32_t Compare(const MissionData& left, const MissionData& right);
};

struct AchieveData {
    MissionItemFlag missionItemFlag{};
    MissionAlignType alignType{};
    int32_t id = 0;
    int32_t count = 0;
    DataRef<GDS_Achieve> script;
};

struct AchieveDataComparer {
    static int32_t Compare(const AchieveData& left, const AchieveData& right);
};
