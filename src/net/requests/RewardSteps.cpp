#include "net/requests/RewardSteps.h"

#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "meta/rewards/RewardProcessor.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/packets/ServerRecords.h"
#include "ui/windows/UIMgr.h"

void TakeRewards(const ServerList<ServerDefReward>& rewards, const Shared<Rewards>& set) {
    for (const Shared<ServerDefReward>& reward : Entries(rewards))
        if (reward) RewardProcessor::Process_reward(*reward, set, false, true);
}

Shared<Rewards> TakeRewards(const ServerList<ServerDefReward>& rewards, RewardPopupType type) {
    const Shared<Rewards> set = Rewards::GetRewards(type, 0);
    TakeRewards(rewards, set);
    return set;
}

void ShowRewards(const Shared<Rewards>& set) {
    SubWindow_Reward::SetParamReward(set);
    SubWindow_Reward::Show();
}

// First the window, which opens in a later frame: what is taken can end a step of the guide, and the popup for
// that would come before it, with a reward of its own.
void TakeAndQueueRewards(const ServerList<ServerDefReward>& rewards, const Shared<Rewards>& set) {
    MissionMgr::Instance()->_latestRewards = set;
    AutoPopupMgr::Instance()->AddAutoPopup(SubWindowType::reward);
    if (!UIMgr::Instance()->IsSubWindowAsAutoPopup()) AutoPopupMgr::Instance()->OpenAutoPopupList();
    TakeRewards(rewards, set);
}
