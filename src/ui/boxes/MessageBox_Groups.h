/*
 * Two kinds of message box, each holding one widget that shows a group of entries: rewards in the
 * first, heroes in the second. The first takes its text and rewards in one call.
 */
#pragma once

#include <vector>

#include "ui/boxes/MessageBoxUI.h"

class ActorData;
class ActorSlotScroll;
class RewardGroup;
struct MessageBoxInfo_EquipCheck;
struct Rewards;

// With a row of rewards.
class MessageBox_RewardGroup : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void InitRewards(const Shared<Rewards>& rewards, const std::string& title, const std::string& desc,
                     MessageButtonType type, const std::string& okKey = {}, const std::string& cancelKey = {},
                     const std::string& thirdKey = {});

    Ref<RewardGroup> _rewardGroup;
};

// With the heroes who would go into battle with an empty slot.
class MessageBox_EquipCheck : public MessageBoxUI {
    DESCRIBED_COMPONENT
public:
    void Init(const MessageBoxInfo_EquipCheck& info, const std::string& okKey = {},
              const std::string& cancelKey = {}, const std::string& thirdKey = {});
    // Takes the heroes by themselves, without the text, the buttons or their keys.
    void InitActorData(const std::vector<Shared<ActorData>>& heroes);

    Ref<ActorSlotScroll> _slotGroup;
};
