#pragma once

#include <cstdint>

class EquipItem;
struct GDS_ItemCraft;
struct GDS_ItemEnchant;

// What the smith asks for. The screens quote by these and the stand-in server charges by them.
struct SmithyPrices {
    // Of a main material whose share the player has shifted by `percent`.
    static int32_t NeedCount(const GDS_ItemCraft& recipe, int32_t baseCount, int32_t percent);

    // In gold. `levelCost` and `extraCharge` are percentages; `enchantCount` is 1 for the first time.
    static float GetEnchantCost(int32_t bestCost, int32_t levelCost, int32_t extraCharge, int32_t level,
                                int32_t enchantCount);
    static int32_t NextEnchant(const GDS_ItemEnchant& row, const EquipItem& item);
};
