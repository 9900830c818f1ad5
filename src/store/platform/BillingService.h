#pragma once

#include <set>
#include <string>
#include <utility>
#include <vector>

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"
#include "store/platform/StoreRecords.h"

// The billing plug-in of PlatformSDKMgr. No phone is here, so it asks the stand-in store at the setting
// "storeUrl", and its payment sheet is a box. Every request is answered once, by a failure when the store is silent.
class BillingService : public Component {
    DESCRIBED_COMPONENT
public:
    using Answer = Callback<void(StoreAnswer)>;

    // Read at the next connection.
    std::string publicKey;  // the stand-in store signs nothing
    std::set<std::string> productIds;

    void Connect(const Answer& answer);
    void Purchase(const std::string& productId, const Answer& answer);
    void Consume(const std::string& token, const Answer& answer);

    // ---- The inventory, as far as the store has told it ----

    const std::vector<StoreProduct>& products() const { return _products; }
    const std::vector<StorePurchase>& purchases() const { return _purchases; }  // paid and not consumed
    const StoreProduct* FindProduct(const std::string& id) const;
    bool Owns(const std::string& token) const;

private:
    using Fields = std::vector<std::pair<std::string, std::string>>;

    Routine OnProcess_Connect(Answer answer);
    Routine OnProcess_Purchase(std::string productId, Answer answer);
    Routine OnProcess_Consume(std::string token, Answer answer);
    Routine AskForProducts(Shared<StoreAnswer> reply);
    Routine ShowSheet(StoreProduct product, Shared<StoreAnswer> reply);
    Routine Ask(std::string path, Fields fields, Shared<StoreAnswer> reply);
    void AddToInventory(const StoreAnswer& reply);

    std::vector<StoreProduct> _products;
    std::vector<StorePurchase> _purchases;
};
