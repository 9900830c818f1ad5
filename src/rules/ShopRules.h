#pragma once

#include <cstdint>
#include <vector>

#include "core/util/DateTime.h"

class GameDB;
struct GDS_Shop;

// When a row of the shop is on sale, and how often it can be bought.
struct ShopRules {
    static bool IsOnSale(const GDS_Shop& row, DateTime now);  // from its first day through its last
    // The rows that take its place one after the other, as each is sold out.
    static std::vector<int32_t> GetFollowers(const GameDB& tables, const GDS_Shop& row);
    // The first that it has of its daily, weekly, monthly and account limit; 0 for none.
    static int32_t GetLimit(const GDS_Shop& row);
    // 0 for none: then each row's own limit holds.
    static int32_t GetGroupLimit(const GDS_Shop& firstOfGroup);
    // When the purchases counted now are forgotten, in Unix seconds; 0 for never.
    static int32_t GetResetDate(const GDS_Shop& row, DateTime now);
    static DateTime GetNextMonth(DateTime now);  // its first midnight
};
