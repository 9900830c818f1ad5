#pragma once

#include "data/tables/DesignEnums.h"

// Everything a player is given.

// One entry of a list of possible rewards.
struct GDS_RewardList {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ListID = 0;
    GDE_RewardType RewardType{};
    int32_t Reward = 0;
    int32_t DropProb = 0;  // weight in the list; 0: never shown
    int32_t Count = 0;
    int32_t ItemLevel = 0;
    int32_t ItemLevelRangePlus = 0;  // levels above and below that of the map
    int32_t ItemLevelRangeMinus = 0;
    int32_t RandomWeight = 0;
};

// One line of a package given as a reward.
struct GDS_RewardPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t PackageID = 0;
    GDE_RewardType RewardType{};
    int32_t RewardID = 0;
    int32_t RewardCount = 0;
    std::string IconPath;
    std::string IconPathBig;
};

// One candidate of a random reward.
struct GDS_RewardRandom {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ListID = 0;
    GDE_RewardType RewardType{};
    int32_t RewardID = 0;
    int32_t RewardCount = 0;
};

// Something a new account starts with.
struct GDS_Preset {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_RewardType ObjectType{};
    int32_t ObjectID = 0;
    int32_t ObjectValue = 0;
};

// How a kind of mail looks.
struct GDS_Mail {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_MailType MailType{};
    GDE_MailCategoryType MailCategoryType{};
    int32_t ExpireDay = 0;
    std::string Icon;
};

// The reward of one day of attendance. ID is the day, 1 to 28.
struct GDS_Check_Attendance {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_RewardType RewardType{};
    int32_t RewardID = 0;
    int32_t RewardCount = 0;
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
