#include "Store.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "GameRules.h"
#include "core/util/Crypt.h"
#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "engine/platform/Files.h"
#include "engine/text/Format.h"
#include "engine/text/Json.h"
#include "engine/text/Utf.h"

using StoreOrder = Store::Order;
DESCRIBE(StoreOrder, device, purchase, isConsumed)

// Earlier versions of the game told the identifier itself, from which today's is made.
static bool IsOf(const StoreOrder& order, const std::string& device) {
    return order.device == device || Crypt::EncodeSha256(order.device) == device;
}

Store::Store(GameRules& rules, std::string path) : rules(rules), file(std::move(path)) {
    if (file.empty() || !std::filesystem::exists(file)) return;
    try {
        Json::Read(Files::ReadAnywhere(file).value_or(""), orders);
    } catch (const JsonError& error) {
        throw std::runtime_error("the orders in " + file + " are damaged: " + error.what());
    }
}

std::vector<StoreProduct> Store::Products() const {
    std::vector<StoreProduct> products;
    for (const auto& [id, row] : rules.tables.DB_ShopMgr.DataList)
        if (!row->BillingCode.empty())
            products.push_back({.id = ToLower(row->BillingCode),
                                .formattedPrice = "$ " + FormatFloat(row->USDPrice, "0.00"),
                                .title = row->InName,
                                .description = row->InName + "_desc",
                                .currencyCode = "USD",
                                .priceMicros = std::llround(row->USDPrice * 100) * 10'000});
    return products;
}

StoreAnswer Store::Connect(const std::string& device, const std::string& productIds) const {
    StoreAnswer answer{.code = StoreAnswer::ok, .products = Products(), .purchases = Unconsumed(device)};
    std::erase_if(answer.products, [asked = "," + productIds](const StoreProduct& product) {
        return asked.find("," + product.id + ",") == std::string::npos;
    });
    return answer;
}

StoreAnswer Store::Purchase(const std::string& device, const std::string& productId) {
    if (std::ranges::count(Products(), productId, &StoreProduct::id) == 0)
        return {.code = StoreAnswer::unknownProduct, .message = "there is no such product"};
    if (std::ranges::count(Unconsumed(device), productId, &StorePurchase::productId) > 0)
        return {.code = StoreAnswer::alreadyOwned, .message = "the last order of it is not consumed yet"};
    std::vector<Order> changed = orders;
    changed.push_back(
        {.device = device,
         .purchase = {.orderId = rules.RandomKey(), .productId = productId, .token = rules.RandomKey()}});
    StoreAnswer answer = Keep(std::move(changed));
    if (answer.code == StoreAnswer::ok) answer.purchases = {orders.back().purchase};
    return answer;
}

StoreAnswer Store::Consume(const std::string& device, const std::string& token) {
    std::vector<Order> changed = orders;
    for (Order& order : changed) {
        if (!IsOf(order, device) || order.purchase.token != token || order.isConsumed) continue;
        order.isConsumed = true;
        return Keep(std::move(changed));
    }
    return {.code = StoreAnswer::notOwned, .message = "there is no such order"};
}

bool Store::IsPaid(const StorePurchase& receipt) const {
    return std::ranges::any_of(orders, [&](const Order& order) {
        return order.purchase.orderId == receipt.orderId && order.purchase.token == receipt.token &&
               order.purchase.productId == receipt.productId;
    });
}

std::vector<StorePurchase> Store::Unconsumed(const std::string& device) const {
    std::vector<StorePurchase> purchases;
    for (const Order& order : orders)
        if (!order.isConsumed && IsOf(order, device)) purchases.push_back(order.purchase);
    return purchases;
}

StoreAnswer Store::Keep(std::vector<Order> changed) {
    if (!file.empty() && !Files::WriteAnywhere(file, Json::Write(changed), Files::Access::UserOnly))
        return {.code = StoreAnswer::failed, .message = "the orders cannot be written"};
    orders = std::move(changed);
    return {.code = StoreAnswer::ok};
}
