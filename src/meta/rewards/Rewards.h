#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Shared.h"
#include "meta/rewards/RewardPopupType.h"

struct GDS_Achieve;
struct GDS_GuideMission;
struct GDS_Mission;
struct GDS_PersonalMission;
struct GDS_WeeklyMission;

// One line of a reward window.
struct RewardInfo {
    GDE_RewardType _rewardType{};
    int32_t _num = 1;
    int32_t _rewardItemID = 0;
    uint64_t _rewardItemSerialID = 0;  // of the owned item that it became
    int32_t _rewardItemLevel = 0;
    bool _isFirstReward = false;  // for clearing a map the first time
    bool _isReceived = false;
    bool _isExploreRare = false;  // the rare bonus of an expedition
};

// What the player got at once, in order, for the window that shows it.
struct Rewards {
    Rewards(RewardPopupType type, int32_t itemid) : popupType(type), UsedItemID(itemid) {}
    static Shared<Rewards> GetRewards(RewardPopupType type, int32_t itemid);  // a new, empty one

    // What a mission will give.
    static Shared<Rewards> GetRewards(const GDS_Mission& script, bool isReceived);
    static Shared<Rewards> GetRewards(const GDS_Achieve& script);
    static Shared<Rewards> GetRewards(const GDS_GuideMission& script);
    static Shared<Rewards> GetRewards(const GDS_WeeklyMission& script);
    static Shared<Rewards> GetRewards(const GDS_PersonalMission& script);

    // The answer holds until the next one is added.
    RewardInfo& AddRewardInfo(GDE_RewardType type, int32_t num, int32_t itemID = 0, int32_t itemLevel = 0,
                              uint64_t serialID = 0, bool isFirstReward = false, bool isReceived = false,
                              bool isRare = false);
    void AddRewardListID(int32_t rewardListID);  // one of each row
    bool IsHasTeamExp() const;

    const RewardPopupType popupType;
    const int32_t UsedItemID;          // the package that was opened, or 0
    GDE_ContentsType UnlockContent{};  // what opened together with it
    bool BigSucces = false;            // of an expedition
    std::vector<RewardInfo> _rewards;
};
