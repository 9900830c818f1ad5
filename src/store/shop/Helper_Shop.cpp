#include "store/shop/Helper_Shop.h"

#include <algorithm>
#include <cstdio>
#include <optional>

#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Format.h"
#include "store/shop/ShopMgr.h"
#include "ui/Localized.h"

static std::optional<DateTime> DateOf(const std::string& text) {
    int year = 0, month = 0, day = 0;
    if (std::sscanf(text.c_str(), "%4d-%2d-%2d", &year, &month, &day) != 3) return {};
    return DateTime(year, month, day);
}

bool Helper_Shop::IsOnSale(const GDS_Shop& row, DateTime now) {
    const std::optional<DateTime> first = DateOf(row.StartTime), last = DateOf(row.EndTime);
    return !first || !last || (*first < now && now < last->AddDays(1));
}

std::vector<int32_t> Helper_Shop::GetFollowers(const GameDB& tables, const GDS_Shop& row) {
    std::vector<int32_t> ids;
    for (DataRef<GDS_Shop> next = tables.FindShopItem(row.NextID);
         next && next->ID != row.ID && std::ranges::count(ids, next->ID) == 0;
         next = tables.FindShopItem(next->NextID))
        ids.push_back(next->ID);
    return ids;
}

int32_t Helper_Shop::GetLimit(const GDS_Shop& row) {
    for (const int32_t limit : {row.DailyLimit, row.WeeklyLimit, row.MonthlyLimit, row.AccountLimit})
        if (limit > 0) return limit;
    return 0;
}

int32_t Helper_Shop::GetGroupLimit(const GDS_Shop& firstOfGroup) {
    return firstOfGroup.WeeklyLimit > 0 ? firstOfGroup.WeeklyLimit : firstOfGroup.MonthlyLimit;
}

int32_t Helper_Shop::GetResetDate(const GDS_Shop& row, DateTime now) {
    const int32_t daysSinceMonday = (ToInt(now.GetDayOfWeek()) + 6) % 7;
    const DateTime end = row.DailyLimit > 0     ? now.GetDate().AddDays(1)
                         : row.WeeklyLimit > 0  ? now.GetDate().AddDays(7 - daysSinceMonday)
                         : row.MonthlyLimit > 0 ? GetNextMonth(now)
                                                : DateTime::FromUnixSeconds(0);
    return static_cast<int32_t>(end.ToUnixSeconds());
}

DateTime Helper_Shop::GetNextMonth(DateTime now) {
    return DateTime(now.GetYear() + now.GetMonth() / 12, now.GetMonth() % 12 + 1, 1);
}

GDE_ShopCategoryType Helper_Shop::GetPriceTypeToShopCategory(GDE_PriceType priceType) {
    return priceType == GDE_PriceType::Gem ? GDE_ShopCategoryType::Gem : GDE_ShopCategoryType::None;
}

std::string Helper_Shop::GetBonusText(const GDS_Shop& row) {
    if (row.Desc.empty()) return {};
    return Localized(row.Desc, {FormatInteger(row.BonusValue, "N0"), FormatInteger(row.RewardCount, "N0"),
                                std::to_string(row.DiscountRate)});
}

bool Helper_Shop::IsAble_LimitedItem(const GDS_Shop& row) {
    return GetLimit(row) == 0 || ShopMgr::Instance()->CountPurchases(row.ID) < GetLimit(row);
}

bool Helper_Shop::isAbleLimitGroupItem(const GDS_Shop& row) {
    if (row.LimitGroupID <= 0) return true;
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    int32_t limit = 0;
    shop->CheckLimitGroupCount(row.LimitGroupID, limit);
    if (shop->CountGroupPurchases(row.LimitGroupID) < limit) return true;
    shop->ClearProductInfo();
    return false;
}
