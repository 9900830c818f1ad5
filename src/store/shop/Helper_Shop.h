#pragma once

#include <string>

#include "data/tables/DesignEnums.h"
#include "rules/ShopRules.h"

// What the screens ask about one row of the shop.
struct Helper_Shop : ShopRules {
    static GDE_ShopCategoryType GetPriceTypeToShopCategory(GDE_PriceType priceType);
    static std::string GetBonusText(const GDS_Shop& row);  // empty for none
    static bool IsFreeItem(const GDS_Shop&) { return false; }
    static bool IsAble_LimitedItem(const GDS_Shop& row);
    static bool isAbleLimitGroupItem(const GDS_Shop& row);  // false ends the purchase in progress
};
