#pragma once

#include "data/DesignEnums.h"

// Everything a player is asked to do.

// A daily mission.
struct GDS_Mission {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // the mission id the server reports
    std::string InName;                   // localisation key of the mission text
    GDE_MissionType MissionType{};        // what must be done
    int32_t MissionParam = 0;             // parameter of the mission type
    int32_t MissionCount = 0;             // how often; the mission is complete when the progress reaches it
    int32_t ReqTeamLevel = 0;             // team level the mission requires; shown in the debug text only
    int32_t Exp = 0;                      // team experience given; 0 = none
    GDE_RewardType ClearRewardType{};     // kind of the item reward; 0 = none
    int32_t ClearRewardID = 0;            // the rewarded thing
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;         // item level of an equipment reward
    int32_t ClearRewardFreeGem = 0;       // free gems given; 0 = none
    int32_t ClearRewardMissionToken = 0;  // mission tokens given; 0 = none
    GDE_ContentsType ReqContentsType{};   // content the mission requires; shown in the debug text only
    GDE_MissionEventType MissionEventType{};  // a value other than 0 marks an event mission
    std::string EventStartTime;           // start of the event period; shown in the debug text only
    std::string EventEndTime;             // end of the event period; shown in the debug text only
};

// A weekly mission.
struct GDS_WeeklyMission {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // localisation key of the mission text
    GDE_MissionType MissionType{};        // what must be done
    int32_t MissionParam = 0;             // parameter of the mission type
    int32_t MissionCount = 0;             // how often
    int32_t TeamExp = 0;                  // team experience given; 0 = none
    GDE_RewardType ClearRewardType{};     // kind of the item reward; 0 = none
    int32_t ClearRewardID = 0;            // the rewarded thing
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;         // item level of an equipment reward
    int32_t NextAchieveID = 0;            // the mission that follows this one in its chain; 0 = the end
    // content unlock (ContentsUnlock) that must be open for the mission to count as unlocked; 0 = always
    // unlocked
    int32_t ReqContentsID = 0;
};

// One step of the missions that guide a new player.
struct GDS_GuideMission {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // localisation key of the mission text
    GDE_MissionType MissionType{};        // what must be done
    int32_t MissionParam = 0;             // parameter of the mission type
    int32_t MissionCount = 0;             // how often
    int32_t Exp = 0;                      // team experience given; 0 = none
    GDE_RewardType ClearRewardType{};     // kind of the item reward; 0 = none
    int32_t ClearRewardID = 0;            // the rewarded thing
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;         // item level of an equipment reward
    int32_t NextMission = 0;              // the guide mission that follows this one
    // content unlock tied to this step; lookups by content unlock take the first row with it
    int32_t UnlockContentsID = 0;
    bool ForceComplete = false;
};

// One step of the missions of a hero.
struct GDS_PersonalMission {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // localisation key of the mission text
    int32_t ActorID = 0;                  // the hero (Actor) the mission belongs to
    GDE_MissionType MissionType{};        // what must be done
    int32_t MissionParam = 0;             // parameter of the mission type
    int32_t MissionCount = 0;             // how often
    // story step (Story) played for the mission; only a Dialog step is played; it is remembered as seen
    int32_t DialogID = 0;
    GDE_RewardType ClearRewardType{};     // kind of the item reward; 0 = none
    int32_t ClearRewardID = 0;            // the rewarded thing
    int32_t ClearRewardCount = 0;
    int32_t ClearRewardLevel = 0;         // item level of an equipment reward
    int32_t NextAchieveID = 0;            // the step that follows
    // whether the progress count starts again for the next mission of the chain; shown in the debug text only
    bool ResetCount = false;
};

// An achievement, also the trophies of maps.
struct GDS_Achieve {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // key (achievement id; maps name it as trophies)
    std::string InName;                   // unused
    GDE_MissionType MissionType{};        // what is counted (GDE_MissionType)
    int32_t MissionParam = 0;  // parameter of the mission type (for example the map, actor or skill counted)
    int32_t MissionCount = 0;             // count that completes the achievement
    GDE_RewardType ClearRewardType{};     // reward type given on completion
    int32_t ClearRewardID = 0;            // id of the reward item
    int32_t ClearRewardCount = 0;         // count of the reward
    int32_t ClearRewardLevel = 0;         // item level of an equipment reward
    // ID of the achievement that follows in the chain; 0 = last (the previous one of an achievement is the
    // row whose NextAchieveID names it)
    int32_t NextAchieveID = 0;
    int32_t ContentsUnlockID = 0;         // unused
};

// An achievement of the player account on the platform.
struct GDS_Google_Achieve {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MissionType AchieveType{};
    int32_t Count = 0;
    int32_t Param1 = 0;
    int32_t Param2 = 0;
    int32_t Param3 = 0;
    int32_t Appear_ReqMissionID = 0;
    int32_t GoogleEXP = 0;
    std::string PID;
};
