#pragma once

#include <string>
#include <vector>

#include "store/platform/StoreRecords.h"

class GameRules;

// Stands in for the phone's store: sells every billing code of the shop for its dollar price, and charges nothing.
// It knows devices, not accounts. No order is told, nor ended, before its file has been written.
class Store {
public:
    struct Order {
        DESCRIBED_RECORD
        std::string device;
        StorePurchase purchase;
        bool isConsumed = false;
    };

    // Without a file the orders end with this object. Throws when the file is damaged.
    Store(GameRules& rules, std::string file);

    // `productIds` has a comma behind each.
    StoreAnswer Connect(const std::string& device, const std::string& productIds) const;
    // Refuses a product of which the device has an order that is not consumed.
    StoreAnswer Purchase(const std::string& device, const std::string& productId);
    StoreAnswer Consume(const std::string& device, const std::string& token);

    // For the game server: the three belong to one order.
    bool IsPaid(const StorePurchase& receipt) const;
    std::vector<StorePurchase> Unconsumed(const std::string& device) const;

private:
    std::vector<StoreProduct> Products() const;
    StoreAnswer Keep(std::vector<Order> changed);

    GameRules& rules;
    const std::string file;
    std::vector<Order> orders;
};
