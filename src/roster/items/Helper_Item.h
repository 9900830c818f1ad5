#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"

class EquipItem;
class RewardItem;
struct GDS_ItemReinforce;

// Small questions about items.
struct Helper_Item {
    // Shows a reward in a reward widget.
    static void SetReward(const Ref<RewardItem>& _reward_item, GDE_RewardType _reward_type,
                          int32_t _reward_id, int32_t _reward_count, bool _is_received,
                          int32_t _reward_level);
    static bool IsAccessory(GDE_ItemSlotType slot);
    static std::string ColoredName(const EquipItem& item);  // by its grade
    // It has all its expertise, and its level can still rise.
    static bool CanReinforce(const EquipItem& item);
    static float GetReinforceCost(const GDS_ItemReinforce& row, int32_t level);  // whole gold
    // For the heroes of test battles; goes into the equipment store. Id 0 stands for the default helmet or
    // chest.
    static Shared<EquipItem> _CreateTestEquipItem(int32_t itemid, int32_t level, int32_t RandomRange,
                                                  GDE_ItemSlotType slottype, GDE_AbilityType primaryType,
                                                  GDE_AbilityType randomAbilityType1,
                                                  GDE_AbilityType randomAbilityType2,
                                                  GDE_AbilityType randomAbilityType3, int32_t jewelID1);
};
