/*
 * Declares request and reply pairs for two ways of buying and for tutorial progress. Each CS_
 * struct names its route as the template argument of Request, and each SC_ struct builds on
 * SC_Base. DESCRIBED_RECORD in a struct goes with its field list in ShopPackets.cpp.
 */
#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// Purchases, the random shop and the tutorial.

struct CS_BuyShopGambleItem : Request<"buy_shop_gamble_item"> {
    DESCRIBED_RECORD
    int32_t id = 0;
};

struct SC_BuyShopGambleItem : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    int32_t pricetype = 0;
    int32_t value = 0;
    uint8_t isMail = 0;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_BuyProduct : Request<"payment/buy_product"> {
    DESCRIBED_RECORD
    std::string productid;
    std::string paymentid;
    std::string requestid;
    std::string signedrequest;
    uint8_t isretry = 0;
};

struct SC_BuyProduct : SC_Base {
    DESCRIBED_RECORD
    std::string productid;
    int32_t pricetype = 0;
    int32_t value = 0;
    uint8_t isMail = 0;
    int32_t buycount = 0;
    int32_t resetdate = 0;
    // Same element type as rewardlist in SC_BuyShopGambleItem, but under another name, so the two
    // are not interchangeable.
    ServerList<ServerDefReward> result_list;
    uint8_t isretry = 0;
};

struct CS_TutorialUpdate : Request<"tutorial_update"> {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
};

struct SC_TutorialUpdate : SC_Base {
    DESCRIBED_RECORD
    Shared<std::vector<int32_t>> idlist;
};
