#pragma once

#include <vector>

#include "ui/lists/ScrollContent.h"

class EquipItem;
class ItemAbilitySlotUI;
class RewardItem;
class SmithyCraftEnchantInven;

// A piece in the enchanting list, with its abilities; the one that was enchanted before is marked.
class SmithyCraftEnchantSlot : public Component {
    DESCRIBED_COMPONENT
public:
    using Lines = std::vector<Ref<ItemAbilitySlotUI>>;
    // Shows the lines of the abilities that the piece has. Answers all by enchant type: the primary one is type 1.
    static Lines ShowAbilities(const Shared<EquipItem>& item, const Ref<ItemAbilitySlotUI>& primary,
                               const Lines& random);

    void SetItem(const Shared<EquipItem>& item, const Ref<SmithyCraftEnchantInven>& inven);
    const Shared<EquipItem>& GetItem() const { return _item; }
    void OnEnchantChose();

private:
    Ref<RewardItem> _standardSlot;
    Ref<ItemAbilitySlotUI> _primarySlot;
    Lines _AbilityList;

    Shared<EquipItem> _item;
    Ref<SmithyCraftEnchantInven> _inven;
};

class ScrollContent_EnchantItem : public ScrollContent<SmithyCraftEnchantSlot> {
    DESCRIBED_COMPONENT
};
