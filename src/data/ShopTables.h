#pragma once

#include "data/DesignEnums.h"

// What is sold, and what packages and draws hold.

// One product of the shop.
struct GDS_Shop {
    DESCRIBED_RECORD
    int32_t ID = 0;  // the product id sent with a purchase and reported back by the server
    std::string InName;  // localisation key of the product's name; with "_desc" appended, of its description
    // shop tab of the product; purchase limits count per product and category
    GDE_ShopCategoryType Category{};
    int32_t SortOrder = 0;                // position within the tab, ascending
    GDE_PriceType PriceType{};  // currency of the price; Cash products are bought through the platform store
    int32_t Price = 0;                    // price in that currency
    // price of a Cash product in US dollars, handed to the platform store's price formatting and to the
    // purchase report
    float USDPrice = 0;
    int32_t DiscountRate = 0;  // discount in percent shown on the product; above 0 the discount badge shows
    // product code of a Cash product in the platform store; a store code is matched against this code
    // converted to lower case; empty for other products
    std::string BillingCode;
    GDE_RewardType RewardType{};          // kind of goods sold
    // the goods: an item or material id, a package id of "ShopPackage", or an ID of "ShopDailyGemPackage", by
    // RewardType
    int32_t RewardID = 0;
    int32_t RewardCount = 0;              // amount sold
    int32_t BonusValue = 0;               // bonus amount added to RewardCount (shown as "+ {0}")
    int32_t LimitGroupID = 0;             // group of products that share their purchase limits; 0 = none
    int32_t DailyLimit = 0;               // purchases allowed per day; 0 = no daily limit
    int32_t WeeklyLimit = 0;              // purchases allowed per week; 0 = none
    int32_t MonthlyLimit = 0;             // purchases allowed per month; 0 = none
    int32_t AccountLimit = 0;             // purchases allowed per account in all; 0 = none
    std::string StartTime;                // first sale date, year-month-day
    std::string EndTime;                  // last sale date, year-month-day
    int32_t NextID = 0;  // product that takes this one's place once its account limit is used up
    std::string Icon;
    GDE_ShopSaleType SaleType{};          // kind of sale badge
    std::string Desc;                     // extra description text; empty = none
};

// A piece of unknown quality, by part and chapter.
struct GDS_ShopGamble {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // sent with the gamble purchase
    std::string InName;                   // localisation key of the name
    GDE_ItemPartsType ItemPartsType{};    // the equipment part gambled for
    GDE_PriceType PriceType{};            // currency of the price
    int32_t Price = 0;                    // price (shown with thousands separators)
    // chapter the gamble belongs to; lookups by part take the row of the given chapter
    int32_t ReqChapterID = 0;
    int32_t RewardList = 0;               // reward list of the offer; not read
    std::string Icon;                     // icon asset (shop-icon bundle)
};

// One line of what a package holds.
struct GDS_ShopPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t PackageID = 0;                // the package (a RewardID of "Shop") the line belongs to
    GDE_RewardType RewardType{};          // kind of goods in the line
    int32_t RewardID = 0;                 // the goods
    int32_t RewardCount = 0;
};

// Gems paid out day by day.
struct GDS_ShopDailyGemPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t Period = 0;                   // number of days the package runs; not read
    int32_t DailyPaidGem = 0;             // paid gems given each day
    int32_t InstantPaidGem = 0;           // paid gems given at purchase (reward type PaidGem)
};

// A reward for reaching a level after buying the package.
struct GDS_ShopLevelUpPackage {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ReqTeamLevel = 0;             // team level that releases the reward
    GDE_RewardType RewardType{};
    int32_t Reward = 0;                   // reward id
};

// A pair of products offered for a season.
struct GDS_ShopSeason {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_ShopSeasonType SeasonType{};      // kind of season pack
    int32_t ShopID1 = 0;                  // first product of the season offer
    int32_t ShopID2 = 0;                  // second product of the season offer
    std::string StartTime;                // first day of the offer, year-month-day
    std::string EndTime;                  // last day of the offer, year-month-day
};

// An offer of the shop whose goods change.
struct GDS_RandomShop {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // localisation key of the name
    GDE_ShopGoodsType GoodsType{};
    int32_t GoodsID = 0;
    GDE_PriceType PriceType{};
    int32_t Price = 0;
    int32_t MinTeamLevel = 0;             // lowest team level for which the offer is made
    int32_t MaxTeamLevel = 0;             // highest team level for which the offer is made
};

// The price of a further slot of that shop.
struct GDS_RandomShop_Unlock {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t SlotID = 0;                   // random-shop slot
    GDE_PriceType PriceType{};
    int32_t Price = 0;                    // price of unlocking the slot
};

// The reward lists of a draw, by grade.
struct GDS_GachaItem {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t Grade1List = 0;
    int32_t Grade2List = 0;
    int32_t Grade3List = 0;
    int32_t Grade4List = 0;
    int32_t Grade5List = 0;
};

// One item of a list to draw from; not loaded.
struct GDS_GachaItemList {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ListID = 0;
    int32_t Item = 0;
};
