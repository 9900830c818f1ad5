#pragma once

#include "data/tables/DesignEnums.h"

// Growth and prices of an account, and the constants of the design.

// One level of the account.
struct GDS_AccountExp {
    DESCRIBED_RECORD
    int32_t ID = 0;  // the same as Level
    int32_t Level = 0;
    int32_t ReqExp = 0;       // all experience since level 1
    int32_t TalentPoint = 0;  // for every hero
    int32_t FatigueLoss = 0;
};

// The price of the next step of something that can be bought again and again.
struct GDS_ContentsCost {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_ContentsCostType ContentsCostType{};
    int32_t Param = 0;  // step, see GDE_ContentsCostType
    GDE_PriceType PriceType{};
    int32_t Cost = 0;
};

// When a part of the game opens.
struct GDS_ContentsUnlock {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_ContentsType ContentsType{};  // the first row of a kind stands for it
    int32_t Param = 0;
};

// A named constant.
struct GDS_Constance {
    DESCRIBED_RECORD
    int32_t ID = 0;  // not the key
    std::string KeyString;
    float Val = 0;
};

// A named constant of the shop. Its table is read as Constance.
struct GDS_Constance_Shop {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string KeyString;
    float Cost = 0;
};

// A named constant of the guilds. Its table is read as Constance.
struct GDS_Constance_Guild {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string KeyString;
    float Val = 0;
};
