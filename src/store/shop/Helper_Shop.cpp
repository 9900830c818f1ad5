#include "store/shop/Helper_Shop.h"

#include "data/tables/ShopTables.h"
#include "engine/text/Format.h"
#include "store/shop/ShopMgr.h"
#include "ui/Localized.h"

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
    if (limit == 0 || shop->CountGroupPurchases(row.LimitGroupID) < limit) return true;
    shop->ClearProductInfo();
    return false;
}
