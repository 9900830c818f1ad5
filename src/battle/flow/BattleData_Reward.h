#pragma once

#include <vector>

#include "battle/flow/RewardCreateType.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Shared.h"

struct GDS_BattleMap;
struct Rewards;

struct BattleRewardInfo {
    GDE_RewardType rewardType{};
    int32_t value = 0;   // the amount of a currency, else the id of the thing
    uint64_t param = 0;  // its serial
    RewardCreateType createType = RewardCreateType::Default;
};

// What the last finished battle paid, for the reward window.
class BattleData_Reward {
public:
    void InitRewardInfos(const Shared<Rewards>& rewards);
    void ClearRewardInfo();
    const Shared<Rewards>& GetRewards() const { return _rewards; }  // empty when it paid nothing

    // Keeps a model ready of each hero that the map can drop.
    static void OnCache_DropList(const GDS_BattleMap& map);

    std::vector<BattleRewardInfo> rewardList;

private:
    Shared<Rewards> _rewards;
};
