#include "rules/SmithyPrices.h"

#include <cmath>

#include "data/tables/SmithyTables.h"
#include "engine/math/Math.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/EquipItem.h"

int32_t SmithyPrices::NeedCount(const GDS_ItemCraft& recipe, int32_t baseCount, int32_t percent) {
    const float share = static_cast<float>(percent) / 100;
    return baseCount + Math::CeilToInt(static_cast<float>(recipe.BaseAddMaterialCount) * share);
}

float SmithyPrices::GetEnchantCost(int32_t bestCost, int32_t levelCost, int32_t extraCharge, int32_t level,
                                   int32_t enchantCount) {
    const auto growth = [](int32_t percent, int32_t step) {
        return std::pow(1 + static_cast<float>(percent) * 0.01f, static_cast<float>(step - 1));
    };
    return std::ceil(static_cast<float>(bestCost) * growth(levelCost, level) *
                     growth(extraCharge, enchantCount));
}

int32_t SmithyPrices::NextEnchant(const GDS_ItemEnchant& row, const EquipItem& item) {
    const double cost = GetEnchantCost(row.BaseCost, row.LevelCost, row.ExtraCharge, item.CurLevel(),
                                       item._info->enchantcount + 1);
    return cost < INT32_MAX ? Math::ToInt(cost) : INT32_MAX;
}
