#include "store/platform/BillingService.h"

#include <algorithm>

#include "core/Settings.h"
#include "core/util/Helper_Device.h"
#include "engine/Time.h"
#include "engine/platform/Http.h"
#include "engine/text/Json.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxMgr.h"

DESCRIBE_COMPONENT(BillingService, Component, FIELDS())

namespace {

constexpr float patience = 20;  // seconds

StoreAnswer AnswerOf(const HttpExchange& exchange) {
    if (!exchange.GetError().empty())
        return {.code = StoreAnswer::unreachable, .message = exchange.GetError()};
    try {
        StoreAnswer answer;
        Json::Read(exchange.GetText(), answer);
        return answer;
    } catch (const JsonError&) {
        return {.message = "the store's answer cannot be read"};
    }
}

}  // namespace

void BillingService::Connect(const Answer& answer) { StartRoutine(OnProcess_Connect(answer)); }

void BillingService::Purchase(const std::string& productId, const Answer& answer) {
    StartRoutine(OnProcess_Purchase(productId, answer));
}

void BillingService::Consume(const std::string& token, const Answer& answer) {
    StartRoutine(OnProcess_Consume(token, answer));
}

const StoreProduct* BillingService::FindProduct(const std::string& id) const {
    const auto found = std::ranges::find(_products, id, &StoreProduct::id);
    return found == _products.end() ? nullptr : &*found;
}

bool BillingService::Owns(const std::string& token) const {
    return std::ranges::count(_purchases, token, &StorePurchase::token) > 0;
}

Routine BillingService::OnProcess_Connect(Answer answer) {
    const auto reply = MakeShared<StoreAnswer>();
    co_await AskForProducts(reply);
    answer(*reply);
}

// The sheet needs the price, so a store that was away at the login is asked again first.
Routine BillingService::OnProcess_Purchase(std::string productId, Answer answer) {
    const auto reply = MakeShared<StoreAnswer>();
    if (!FindProduct(productId)) co_await AskForProducts(reply);
    if (const StoreProduct* const product = FindProduct(productId))
        co_await ShowSheet(*product, reply);
    else if (reply->code == StoreAnswer::ok)
        *reply = {.code = StoreAnswer::unknownProduct, .message = "the store does not sell " + productId};
    const Fields fields{{"product", productId}};
    if (reply->code == StoreAnswer::ok) co_await Ask("/purchase", fields, reply);
    answer(*reply);
}

Routine BillingService::OnProcess_Consume(std::string token, Answer answer) {
    const auto reply = MakeShared<StoreAnswer>();
    const Fields fields{{"token", token}};
    co_await Ask("/consume", fields, reply);
    if (reply->code == StoreAnswer::ok)
        std::erase_if(_purchases, [&](const StorePurchase& purchase) { return purchase.token == token; });
    answer(*reply);
}

Routine BillingService::AskForProducts(Shared<StoreAnswer> reply) {
    std::string ids;
    for (const std::string& id : productIds) ids += id + ",";
    const Fields fields{{"products", ids}};
    co_await Ask("/connect", fields, reply);
}

// A sheet that goes away unanswered, with its scene, counts as cancelled.
Routine BillingService::ShowSheet(StoreProduct product, Shared<StoreAnswer> reply) {
    *reply = {.code = StoreAnswer::cancelled, .message = "cancelled"};
    const auto isAnswered = MakeShared<bool>(false);
    const auto onAnswer = [=](bool pays) {
        *isAnswered = true;
        if (pays) *reply = {.code = StoreAnswer::ok};
    };
    const Ref<MessageBox> sheet = MessageBoxMgr::Instance()->ShowMessage_Default(
        Bind(this, onAnswer), Localized("store_sheet_title"),
        Localized("store_sheet_desc", {Localized(product.title), product.formattedPrice}),
        MessageButtonType::OK_CANCEL, true, {}, {.ok = "store_sheet_pay"});
    while (!*isAnswered && sheet && sheet->GetObject()->IsActive()) co_await NextFrame();
}

Routine BillingService::Ask(std::string path, Fields fields, Shared<StoreAnswer> reply) {
    const std::string address = Settings::Get("storeUrl");
    if (address.empty()) {
        *reply = {.code = StoreAnswer::unreachable, .message = "no store is set"};
        co_return;
    }
    fields.emplace_back("device", Helper_Device::GetServiceId());
    const Shared<HttpExchange> exchange = HttpExchange::PostForm(address + path, fields);
    for (float waited = 0; !exchange->IsDone() && waited < patience; waited += Time::UnscaledDeltaTime())
        co_await NextFrame();
    exchange->Abort();
    *reply = AnswerOf(*exchange);
    AddToInventory(*reply);
}

void BillingService::AddToInventory(const StoreAnswer& reply) {
    for (const StoreProduct& product : reply.products) {
        std::erase_if(_products, [&](const StoreProduct& known) { return known.id == product.id; });
        _products.push_back(product);
    }
    for (const StorePurchase& purchase : reply.purchases)
        if (!Owns(purchase.token)) _purchases.push_back(purchase);
}
