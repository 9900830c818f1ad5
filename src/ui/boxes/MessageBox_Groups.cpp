/*
 * Fills two boxes that show a group of things under the usual texts: one rewards, the other
 * heroes. Both run InitText first and then hand their data to a widget that does the showing. If
 * that widget is not set, the box still appears with its title, description and buttons.
 */
#include "ui/boxes/MessageBox_Groups.h"

#include "meta/rewards/RewardGroup.h"
#include "screens/heroes/widgets/ActorSlotScroll.h"
#include "ui/boxes/MessageBoxInfo.h"

DESCRIBE_COMPONENT(MessageBox_RewardGroup, MessageBoxUI, FIELDS(_rewardGroup))
DESCRIBE_COMPONENT(MessageBox_EquipCheck, MessageBoxUI, FIELDS(_slotGroup))

void MessageBox_RewardGroup::InitRewards(const Shared<Rewards>& rewards, const std::string& title,
                                         const std::string& desc, MessageButtonType type,
                                         const std::string& okKey, const std::string& cancelKey,
                                         const std::string& thirdKey) {
    InitText(title, desc, type, okKey, cancelKey, thirdKey);
    if (_rewardGroup) _rewardGroup->InitRewards(rewards);
}

// Takes its values from an info struct, while InitRewards above gets them one by one.
void MessageBox_EquipCheck::Init(const MessageBoxInfo_EquipCheck& info, const std::string& okKey,
                                 const std::string& cancelKey, const std::string& thirdKey) {
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    InitActorData(info.actorDataArray);
}

void MessageBox_EquipCheck::InitActorData(const std::vector<Shared<ActorData>>& heroes) {
    // The list goes to the scroll as it comes, an empty one included.
    if (_slotGroup) _slotGroup->Init(heroes);
}
