#pragma once

#include <vector>

#include "core/Game.h"
#include "data/DesignEnums.h"
#include "engine/Shared.h"
#include "meta/RewardPopupType.h"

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

    const RewardPopupType popupType;
    const int32_t UsedItemID;          // the package that was opened, or 0
    GDE_ContentsType UnlockContent{};  // what opened together with it
    bool BigSucces = false;            // of an expedition
    std::vector<RewardInfo> _rewards;
};
