#include "meta/rewards/Rewards.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/tables/MissionTables.h"
#include "data/tables/RewardTables.h"

namespace {

// The amounts that are above 0, and then the row's own reward.
template <class Row>
Shared<Rewards> RewardsOf(const Row& row,
                          std::initializer_list<std::pair<GDE_RewardType, int32_t>> amounts = {}) {
    const Shared<Rewards> set = Rewards::GetRewards(RewardPopupType::Default, 0);
    for (const auto& [type, amount] : amounts)
        if (amount > 0) set->AddRewardInfo(type, amount);
    if (row.ClearRewardType != GDE_RewardType::None && row.ClearRewardCount > 0)
        set->AddRewardInfo(row.ClearRewardType, row.ClearRewardCount, row.ClearRewardID,
                           row.ClearRewardLevel);
    return set;
}

}  // namespace

Shared<Rewards> Rewards::GetRewards(RewardPopupType type, int32_t itemid) {
    return MakeShared<Rewards>(type, itemid);
}

Shared<Rewards> Rewards::GetRewards(const GDS_Mission& script, bool isReceived) {
    const Shared<Rewards> set =
        RewardsOf(script, {{GDE_RewardType::TeamExp, script.Exp},
                           {GDE_RewardType::FreeGem, script.ClearRewardFreeGem},
                           {GDE_RewardType::MissionToken, script.ClearRewardMissionToken}});
    for (RewardInfo& reward : set->_rewards) reward._isReceived = isReceived;
    return set;
}

Shared<Rewards> Rewards::GetRewards(const GDS_Achieve& script) { return RewardsOf(script); }

Shared<Rewards> Rewards::GetRewards(const GDS_GuideMission& script) {
    return RewardsOf(script, {{GDE_RewardType::TeamExp, script.Exp}});
}

Shared<Rewards> Rewards::GetRewards(const GDS_WeeklyMission& script) {
    return RewardsOf(script, {{GDE_RewardType::TeamExp, script.TeamExp}});
}

Shared<Rewards> Rewards::GetRewards(const GDS_PersonalMission& script) { return RewardsOf(script); }

RewardInfo& Rewards::AddRewardInfo(GDE_RewardType type, int32_t num, int32_t itemID, int32_t itemLevel,
                                   uint64_t serialID, bool isFirstReward, bool isReceived, bool isRare) {
    return _rewards.emplace_back(
        RewardInfo{type, num, itemID, serialID, itemLevel, isFirstReward, isReceived, isRare});
}

void Rewards::AddRewardListID(int32_t rewardListID) {
    if (rewardListID == 0) return;
    for (const DataRef<GDS_RewardList>& row : GameDB::Instance()->FindRewardList(rewardListID))
        AddRewardInfo(row->RewardType, 1, row->Reward);
}

bool Rewards::IsHasTeamExp() const {
    return std::ranges::count(_rewards, GDE_RewardType::TeamExp, &RewardInfo::_rewardType) != 0;
}
