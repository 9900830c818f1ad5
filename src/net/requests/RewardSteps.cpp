#include "net/requests/RewardSteps.h"

#include "meta/AutoPopupMgr.h"
#include "meta/MissionMgr.h"
#include "meta/RewardProcessor.h"
#include "meta/SubWindow_Reward.h"
#include "net/packets/ServerRecords.h"
#include "ui/UIMgr.h"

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
    UIMgr::Instance()->OpenSubWindow(SubWindowType::reward);
}

void QueueRewards(const Shared<Rewards>& set) {
    MissionMgr::Instance()->_latestRewards = set;
    AutoPopupMgr::Instance()->AddAutoPopup(SubWindowType::reward);
    if (!UIMgr::Instance()->IsSubWindowAsAutoPopup()) AutoPopupMgr::Instance()->OpenAutoPopupList();
}
