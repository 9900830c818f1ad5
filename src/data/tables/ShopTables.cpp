/*
 * Gives the field lists of the shop and draw records, one DESCRIBE per struct, with the members in
 * declaration order.
 */
#include "data/tables/ShopTables.h"

// Price is a whole number but USDPrice a float, and StartTime and EndTime are text, so this list
// alone doesn't show a field's type; the struct does.
DESCRIBE(GDS_Shop, ID, InName, Category, SortOrder, PriceType, Price, USDPrice, DiscountRate, BillingCode,
         RewardType, RewardID, RewardCount, BonusValue, LimitGroupID, DailyLimit, WeeklyLimit, MonthlyLimit,
         AccountLimit, StartTime, EndTime, NextID, Icon, SaleType, Desc)

DESCRIBE(GDS_ShopGamble, ID, InName, ItemPartsType, PriceType, Price, ReqChapterID, RewardList, Icon)

DESCRIBE(GDS_ShopPackage, ID, PackageID, RewardType, RewardID, RewardCount)

DESCRIBE(GDS_ShopDailyGemPackage, ID, Period, DailyPaidGem, InstantPaidGem)

DESCRIBE(GDS_ShopLevelUpPackage, ID, ReqTeamLevel, RewardType, Reward)

DESCRIBE(GDS_ShopSeason, ID, SeasonType, ShopID1, ShopID2, StartTime, EndTime)

DESCRIBE(GDS_RandomShop, ID, InName, GoodsType, GoodsID, PriceType, Price, MinTeamLevel, MaxTeamLevel)

DESCRIBE(GDS_RandomShop_Unlock, ID, SlotID, PriceType, Price)

DESCRIBE(GDS_GachaItem, ID, Grade1List, Grade2List, Grade3List, Grade4List, Grade5List)

DESCRIBE(GDS_GachaItemList, ID, ListID, Item)
