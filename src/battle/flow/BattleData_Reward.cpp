#include "battle/flow/BattleData_Reward.h"

#include "assets/CacheMgr.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/RewardTables.h"
#include "meta/rewards/Rewards.h"

void BattleData_Reward::InitRewardInfos(const Shared<Rewards>& rewards) {
    ClearRewardInfo();
    _rewards = rewards;
    for (const RewardInfo& line : rewards->_rewards)
        rewardList.push_back({.rewardType = line._rewardType,
                              .value = line._rewardItemID != 0 ? line._rewardItemID : line._num,
                              .param = line._rewardItemSerialID,
                              .createType = line._isFirstReward ? RewardCreateType::MapFirstClear
                                                                : RewardCreateType::MapRandomDrop});
}

void BattleData_Reward::ClearRewardInfo() {
    rewardList.clear();
    _rewards = nullptr;
}

void BattleData_Reward::OnCache_DropList(const GDS_BattleMap& map) {
    const Shared<GameDB> tables = GameDB::Instance();
    for (const int32_t list : {map.RewardListS, map.RewardListA, map.RewardListB, map.RewardListEtc})
        for (const DataRef<GDS_RewardList>& entry : tables->FindRewardList(list))
            if (entry->RewardType == GDE_RewardType::Actor)
                CacheMgr::Instance()->OnCache_ReserveOnlyActorModel(tables->FindActor(entry->Reward), 1);
}
