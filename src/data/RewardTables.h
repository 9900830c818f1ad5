#pragma once

#include "data/DesignEnums.h"

// Everything a player is given.

// One entry of a list of possible rewards.
struct GDS_RewardList {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ListID = 0;                   // the list the entry belongs to
    GDE_RewardType RewardType{};          // kind of reward
    int32_t Reward = 0;                   // the rewarded thing (item, material, rune or jewel id)
    // weight of the entry within its list; entries with 0 are not shown as possible rewards
    int32_t DropProb = 0;
    int32_t Count = 0;
    int32_t ItemLevel = 0;                // unused
    // equipment rewards: levels above the map's reward level at the top of the possible range
    int32_t ItemLevelRangePlus = 0;
    int32_t ItemLevelRangeMinus = 0;      // equipment rewards: levels below, at the bottom of the range
    int32_t RandomWeight = 0;             // unused
};

// One line of a package given as a reward.
struct GDS_RewardPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t PackageID = 0;                // the package the line belongs to
    GDE_RewardType RewardType{};
    int32_t RewardID = 0;                 // the rewarded thing
    int32_t RewardCount = 0;
    std::string IconPath;                 // small icon
    std::string IconPathBig;              // large icon
};

// One candidate of a random reward.
struct GDS_RewardRandom {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ListID = 0;                   // the list the candidate belongs to
    GDE_RewardType RewardType{};
    int32_t RewardID = 0;
    int32_t RewardCount = 0;
};

// Something a new account starts with.
struct GDS_Preset {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_RewardType ObjectType{};          // kind of object
    int32_t ObjectID = 0;                 // id of the object
    int32_t ObjectValue = 0;              // amount or value
};

// How a kind of mail looks.
struct GDS_Mail {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_MailType MailType{};              // kind of mail; the lookup key
    GDE_MailCategoryType MailCategoryType{};  // category shown in the mailbox
    int32_t ExpireDay = 0;
    std::string Icon;
};

// The reward of one day of attendance. ID is the day, 1 to 28.
struct GDS_Check_Attendance {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // key: the attendance day, 1 to 28
    std::string InName;                   // unused
    GDE_RewardType RewardType{};          // reward type of the day
    int32_t RewardID = 0;                 // id of the reward item
    int32_t RewardCount = 0;              // count of the reward
};

// The rewards of one of the first days of a new player.
struct GDS_Beginner_Check_Attendance {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_RewardType RewardType1{};
    int32_t Reward1 = 0;
    GDE_RewardType RewardType2{};
    int32_t Reward2 = 0;
    GDE_RewardType RewardType3{};
    int32_t Reward3 = 0;
    GDE_RewardType RewardType4{};
    int32_t Reward4 = 0;
};
