/*
 * Fills a row with one slot for each reward and reuses the copies it already has before making
 * more. A refill hides the whole list first, so GetEmptySlot can hand the same slots out again
 * from the start.
 */
#include "roster/display/StandardItemGroup.h"

#include "meta/rewards/Rewards.h"
#include "roster/display/StandardItemSlot.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(StandardItemGroup, Component, FIELDS(temprewardItem, parentTr))

void StandardItemGroup::OnCreate() { Helper_UI::SetActive(temprewardItem, false); }

void StandardItemGroup::Init() {
    // The list is emptied before the first slot is destroyed, so nothing that runs during
    // DestroyNow finds a dying slot in it.
    for (const Ref<StandardItemSlot>& slot : std::exchange(_list, {}))
        if (slot) DestroyNow(slot->GetObject());
}

void StandardItemGroup::InitRewards(const Shared<Rewards>& rewards) {
    ClearItemList();
    if (!rewards) return;
    for (const RewardInfo& reward : rewards->_rewards)
        if (const Ref<StandardItemSlot> slot = GetEmptySlot())
            slot->InitRewardItem(reward._rewardType, reward._rewardItemID, reward._rewardItemLevel,
                                 reward._num, 0);
}

Ref<StandardItemSlot> StandardItemGroup::GetEmptySlot() {
    return Helper_UI::ShowFreeOrCopy(_list, temprewardItem, parentTr);
}

void StandardItemGroup::ClearItemList() {
    for (const Ref<StandardItemSlot>& slot : _list) Helper_UI::SetActive(slot, false);
}
