#include "screens/items/smithy/SmithyCraftEnchantSlot.h"

#include "data/ProgramItemScript.h"
#include "meta/rewards/RewardItem.h"
#include "net/packets/ServerRecords.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/items/EquipItem.h"
#include "screens/items/smithy/SmithyCraftEnchantDetail.h"
#include "screens/items/smithy/SmithyCraftEnchantInven.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(SmithyCraftEnchantSlot, Component, FIELDS(_standardSlot, _primarySlot, _AbilityList),
                   OPERATIONS(OnEnchantChose))
DESCRIBE_COMPONENT(ScrollContent_EnchantItem, ScrollContent<>, FIELDS())

SmithyCraftEnchantSlot::Lines SmithyCraftEnchantSlot::ShowAbilities(const Shared<EquipItem>& item,
                                                                    const Ref<ItemAbilitySlotUI>& primary,
                                                                    const Lines& random) {
    const ServerDefItem& info = *item->_info;
    const uint8_t types[] = {info.primaryAbilityType, info.randomAbilityType1, info.randomAbilityType2,
                             info.randomAbilityType3};
    Lines lines{primary};
    lines.insert(lines.end(), random.begin(), random.end());
    for (size_t i = 0; i < std::min(lines.size(), std::size(types)); ++i) {
        const bool hasIt = types[i] != 0 && i <= info.randomAbilityCount;
        Helper_UI::SetActive(lines[i], hasIt);
        if (!hasIt) continue;
        lines[i]->SetAbility(item, static_cast<GDE_AbilityType>(types[i]), i == 0,
                             static_cast<int32_t>(i) - 1, false, 0, false);
        if (info.enchanttype == i + 1) lines[i]->SetEnchatSlot();
    }
    return lines;
}

void SmithyCraftEnchantSlot::SetItem(const Shared<EquipItem>& item,
                                     const Ref<SmithyCraftEnchantInven>& inven) {
    if (!item) return;
    _item = item;
    _inven = inven;
    if (_standardSlot)
        _standardSlot->SetRewardItem(item->_script->ID, item->baseLevel(), 0, false,
                                     GDE_RewardType::ItemEquip, item->_serialID, false);
    ShowAbilities(item, _primarySlot, _AbilityList);
}

void SmithyCraftEnchantSlot::OnEnchantChose() { _inven->_EnchantDetail->SetDetailEnchant(_item, _inven); }
