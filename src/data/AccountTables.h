#pragma once

#include "data/DesignEnums.h"

// Growth and prices of an account, and the constants of the design.

// One level of the account.
struct GDS_AccountExp {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // equals Level (rows are looked up by level)
    int32_t Level = 0;                    // account (team) level
    // total account experience at which this level begins; the level ends one below the next level's ReqExp
    int32_t ReqExp = 0;
    int32_t TalentPoint = 0;              // talent points every hero gains on reaching this level
    int32_t FatigueLoss = 0;              // unused
};

// The price of the next step of something that can be bought again and again.
struct GDS_ContentsCost {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_ContentsCostType ContentsCostType{};  // what is paid for
    // step of that payment; rows are found by (ContentsCostType, Param), the first in file order
    int32_t Param = 0;
    GDE_PriceType PriceType{};            // currency: Cash 1, PaidGem 2, Gem 3, Gold 4, MissionToken 5
    int32_t Cost = 0;                     // amount of that currency
};

// When a part of the game opens.
struct GDS_ContentsUnlock {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // key (content unlock id, named by missions and help entries)
    // the content this row opens; the first row of a content type in file order answers for it
    GDE_ContentsType ContentsType{};
    int32_t Param = 0;                    // unused
};

// A named constant.
struct GDS_Constance {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // carried; not the key
    std::string KeyString;                // key: name of the constant
    float Val = 0;
};

// A named constant of the shop. Its table is read as Constance.
struct GDS_Constance_Shop {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // carried; not the key
    std::string KeyString;                // key: name of the constant
    float Cost = 0;
};

// A named constant of the guilds. Its table is read as Constance.
struct GDS_Constance_Guild {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // carried; not the key
    std::string KeyString;                // key: name of the constant
    float Val = 0;
};
