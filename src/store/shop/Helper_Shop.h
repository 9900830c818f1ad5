#pragma once

#include <string>
#include <vector>

#include "core/util/DateTime.h"
#include "data/tables/DesignEnums.h"

class GameDB;
struct GDS_Shop;

// Rules about one row of the shop.
struct Helper_Shop {
    // ---- These ask no manager, so the stand-in server goes by them too ----

    static bool IsOnSale(const GDS_Shop& row, DateTime now);  // from its first day through its last
    // The rows that take its place one after the other, as each is sold out.
    static std::vector<int32_t> GetFollowers(const GameDB& tables, const GDS_Shop& row);
    // The first that it has of its daily, weekly, monthly and account limit; 0 for none.
    static int32_t GetLimit(const GDS_Shop& row);
    static int32_t GetGroupLimit(const GDS_Shop& firstOfGroup);
    // When the purchases counted now are forgotten, in Unix seconds; 0 for never.
    static int32_t GetResetDate(const GDS_Shop& row, DateTime now);
    static DateTime GetNextMonth(DateTime now);  // its first midnight

    // ---- For the screens ----

    static GDE_ShopCategoryType GetPriceTypeToShopCategory(GDE_PriceType priceType);
    static std::string GetBonusText(const GDS_Shop& row);  // empty for none
    static bool IsFreeItem(const GDS_Shop&) { return false; }
    static bool IsAble_LimitedItem(const GDS_Shop& row);
    static bool isAbleLimitGroupItem(const GDS_Shop& row);  // false ends the purchase in progress
};
