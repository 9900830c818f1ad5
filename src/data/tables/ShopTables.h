#pragma once

#include "data/tables/DesignEnums.h"

// What is sold, and what packages and draws hold.

// One product of the shop.
struct GDS_Shop {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ShopCategoryType Category{};  // tab
    int32_t SortOrder = 0;
    GDE_PriceType PriceType{};
    int32_t Price = 0;   // of Cash products it is that of the store
    float USDPrice = 0;  // for the store and its reports
    int32_t DiscountRate = 0;
    std::string BillingCode;  // in the store, in lower case there
    GDE_RewardType RewardType{};
    int32_t RewardID = 0;  // a thing, a package or a daily gem package, by RewardType
    int32_t RewardCount = 0;
    int32_t BonusValue = 0;    // on top of RewardCount
    int32_t LimitGroupID = 0;  // products that count together for the limits
    int32_t DailyLimit = 0;    // 0: no limit
    int32_t WeeklyLimit = 0;
    int32_t MonthlyLimit = 0;
    int32_t AccountLimit = 0;
    std::string StartTime;  // year-month-day, both days included
    std::string EndTime;
    int32_t NextID = 0;  // takes its place once AccountLimit is used up
    std::string Icon;
    GDE_ShopSaleType SaleType{};
    std::string Desc;
};

// A piece of unknown quality, by part and chapter.
struct GDS_ShopGamble {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ItemPartsType ItemPartsType{};
    GDE_PriceType PriceType{};
    int32_t Price = 0;
    int32_t ReqChapterID = 0;
    int32_t RewardList = 0;
    std::string Icon;
};

// One line of what a package holds.
struct GDS_ShopPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t PackageID = 0;  // named by products of the shop
    GDE_RewardType RewardType{};
    int32_t RewardID = 0;
    int32_t RewardCount = 0;
};

// Gems paid out day by day.
struct GDS_ShopDailyGemPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t Period = 0;
    int32_t DailyPaidGem = 0;
    int32_t InstantPaidGem = 0;
};

// A reward for reaching a level after buying the package.
struct GDS_ShopLevelUpPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ReqTeamLevel = 0;
    GDE_RewardType RewardType{};
    int32_t Reward = 0;
};

// A pair of products offered for a season.
struct GDS_ShopSeason {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_ShopSeasonType SeasonType{};
    int32_t ShopID1 = 0, ShopID2 = 0;
    std::string StartTime;  // year-month-day
    std::string EndTime;
};

// An offer of the shop whose goods change.
struct GDS_RandomShop {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ShopGoodsType GoodsType{};
    int32_t GoodsID = 0;
    GDE_PriceType PriceType{};
    int32_t Price = 0;
    int32_t MinTeamLevel = 0;
    int32_t MaxTeamLevel = 0;
};

// The price of a further slot of that shop.
struct GDS_RandomShop_Unlock {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t SlotID = 0;
    GDE_PriceType PriceType{};
    int32_t Price = 0;
};

// The reward lists of a draw, by grade.
struct GDS_GachaItem {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t Grade1List = 0, Grade2List = 0, Grade3List = 0, Grade4List = 0, Grade5List = 0;
};

// One item of a list to draw from; not loaded.
struct GDS_GachaItemList {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ListID = 0;
    int32_t Item = 0;
};
