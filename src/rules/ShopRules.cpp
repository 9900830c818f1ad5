#include "rules/ShopRules.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/tables/ShopTables.h"

bool ShopRules::IsOnSale(const GDS_Shop& row, DateTime now) {
    const std::optional<DateTime> first = DateTime::FromText(row.StartTime),
                                  last = DateTime::FromText(row.EndTime);
    return !first || !last || (*first < now && now < last->AddDays(1));
}

std::vector<int32_t> ShopRules::GetFollowers(const GameDB& tables, const GDS_Shop& row) {
    std::vector<int32_t> ids;
    for (DataRef<GDS_Shop> next = tables.FindShopItem(row.NextID);
         next && next->ID != row.ID && std::ranges::count(ids, next->ID) == 0;
         next = tables.FindShopItem(next->NextID))
        ids.push_back(next->ID);
    return ids;
}

int32_t ShopRules::GetLimit(const GDS_Shop& row) {
    for (const int32_t limit : {row.DailyLimit, row.WeeklyLimit, row.MonthlyLimit, row.AccountLimit})
        if (limit > 0) return limit;
    return 0;
}

int32_t ShopRules::GetGroupLimit(const GDS_Shop& firstOfGroup) {
    return firstOfGroup.WeeklyLimit > 0 ? firstOfGroup.WeeklyLimit : firstOfGroup.MonthlyLimit;
}

int32_t ShopRules::GetResetDate(const GDS_Shop& row, DateTime now) {
    const int32_t daysSinceMonday = (ToInt(now.GetDayOfWeek()) + 6) % 7;
    const DateTime end = row.DailyLimit > 0     ? now.GetDate().AddDays(1)
                         : row.WeeklyLimit > 0  ? now.GetDate().AddDays(7 - daysSinceMonday)
                         : row.MonthlyLimit > 0 ? GetNextMonth(now)
                                                : DateTime::FromUnixSeconds(0);
    return static_cast<int32_t>(end.ToUnixSeconds());
}

DateTime ShopRules::GetNextMonth(DateTime now) {
    return DateTime(now.GetYear() + now.GetMonth() / 12, now.GetMonth() % 12 + 1, 1);
}
