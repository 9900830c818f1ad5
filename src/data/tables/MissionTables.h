#pragma once

#include "data/tables/DesignEnums.h"

// Everything a player is asked to do.

// A daily mission.
struct GDS_Mission {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MissionType MissionType{};
    int32_t MissionParam = 0;
    int32_t MissionCount = 0;
    int32_t ReqTeamLevel = 0;
    int32_t Exp = 0;
    GDE_RewardType ClearRewardType{};
    int32_t ClearRewardID = 0;
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;
    int32_t ClearRewardFreeGem = 0;
    int32_t ClearRewardMissionToken = 0;
    GDE_ContentsType ReqContentsType{};
    GDE_MissionEventType MissionEventType{};  // not None: a mission of an event
    std::string EventStartTime;
    std::string EventEndTime;
};

// A weekly mission.
struct GDS_WeeklyMission {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MissionType MissionType{};
    int32_t MissionParam = 0;
    int32_t MissionCount = 0;
    int32_t TeamExp = 0;
    GDE_RewardType ClearRewardType{};
    int32_t ClearRewardID = 0;
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;
    int32_t NextAchieveID = 0;  // 0: the end of the chain
    int32_t ReqContentsID = 0;  // 0: always open
};

// One step of the missions that guide a new player.
struct GDS_GuideMission {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MissionType MissionType{};
    int32_t MissionParam = 0;
    int32_t MissionCount = 0;
    int32_t Exp = 0;
    GDE_RewardType ClearRewardType{};
    int32_t ClearRewardID = 0;
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;
    int32_t NextMission = 0;
    int32_t UnlockContentsID = 0;  // opens with it
    bool ForceComplete = false;
};

// One step of the missions of a hero.
struct GDS_PersonalMission {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t ActorID = 0;
    GDE_MissionType MissionType{};
    int32_t MissionParam = 0;
    int32_t MissionCount = 0;
    int32_t DialogID = 0;  // story told for it
    GDE_RewardType ClearRewardType{};
    int32_t ClearRewardID = 0;
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;
    int32_t NextAchieveID = 0;
    bool ResetCount = false;
};

// An achievement, also the trophies of maps.
struct GDS_Achieve {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MissionType MissionType{};
    int32_t MissionParam = 0;  // what counts: a map, an actor, a skill
    int32_t MissionCount = 0;
    GDE_RewardType ClearRewardType{};
    int32_t ClearRewardID = 0;
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;
    int32_t NextAchieveID = 0;  // 0: the end of the chain
    int32_t ContentsUnlockID = 0;
};

// An achievement of the player account on the platform.
struct GDS_Google_Achieve {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MissionType AchieveType{};
    int32_t Count = 0;
    int32_t Param1 = 0, Param2 = 0, Param3 = 0;
    int32_t Appear_ReqMissionID = 0;
    int32_t GoogleEXP = 0;
    std::string PID;
};
