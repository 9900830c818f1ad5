#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Type.h"

// What the store tells the billing. Requests are forms posted to "/connect" (device, products), "/purchase"
// (device, product) and "/consume" (device, token) below the store's address.

struct StoreProduct {
    DESCRIBED_RECORD
    std::string id;
    std::string formattedPrice;
    std::string title;  // a text key, like the description: the stand-in store has no texts of its own
    std::string description;
    std::string currencyCode;
    int64_t priceMicros = 0;
};

// A paid order.
struct StorePurchase {
    DESCRIBED_RECORD
    std::string orderId;
    std::string productId;
    std::string token;  // proves the payment: never logged
};

struct StoreAnswer {
    DESCRIBED_RECORD
    static constexpr int32_t ok = 0;
    static constexpr int32_t unreachable = 2;
    static constexpr int32_t unknownProduct = 4;
    static constexpr int32_t failed = 6;
    static constexpr int32_t alreadyOwned = 7;
    static constexpr int32_t notOwned = 8;
    static constexpr int32_t cancelled = -1005;

    int32_t code = failed;
    std::string message;
    std::vector<StoreProduct> products;
    std::vector<StorePurchase> purchases;  // the new one, or on connecting all that are not consumed
};
