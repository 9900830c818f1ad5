#include "store/platform/PlatformSDKMgr.h"

#include <algorithm>
#include <random>

#include "core/Settings.h"
#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Json.h"
#include "engine/text/Utf.h"
#include "lobby/LobbyMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/Helper_Currency.h"
#include "store/platform/BillingService.h"
#include "store/platform/InappDescriptionData.h"
#include "store/shop/ShopMgr.h"

namespace {

void LogOrder(const StorePurchase& purchase) {
    Log::Info("Order " + purchase.orderId + " of " + purchase.productId);
}

std::string FullMessage(const StoreAnswer& answer) {
    return FormatText("{0}: {1}", answer.code, answer.message);
}

}  // namespace

// ---- Products ----

void PlatformSDKMgr::InitInAppProducts() {
    if (!usePlatform) return;
    _billing->publicKey = Settings::Get("storePublicKey");
    for (const auto& [id, row] : GameDB::Instance()->DB_ShopMgr.DataList)
        if (!row->BillingCode.empty()) _billing->productIds.insert(GetInappPID(row->BillingCode));
    _billing->Connect(Bind<&PlatformSDKMgr::OnBillingConnected>(this));
}

void PlatformSDKMgr::OnBillingConnected(StoreAnswer answer) {
    _hasBillingAnswered = true;
    Log::Info(FormatText("Connect result.IsSucceeded: {0}", answer.code == StoreAnswer::ok));
    if (answer.code != StoreAnswer::ok)
        return Log::Info("Billing service connection failed: " + FullMessage(answer));
    _isBillingConnected = true;
    for (const StoreProduct& product : _billing->products())
        AddPlatformProduct(MakeShared<InappDescriptionData>(product.id, product.formattedPrice, product.title,
                                                            product.description, product.currencyCode,
                                                            std::to_string(product.priceMicros)));
    for (const StorePurchase& purchase : _billing->purchases()) LogOrder(purchase);
}

std::string PlatformSDKMgr::GetInappPID(const std::string& billing_code) { return ToLower(billing_code); }

Shared<InappDescriptionData> PlatformSDKMgr::FindInApp(const std::string& billing_code) const {
    const auto found = _inappDescDic.find(GetInappPID(billing_code));
    return billing_code.empty() || found == _inappDescDic.end() ? nullptr : found->second;
}

void PlatformSDKMgr::AddPlatformProduct(const Shared<InappDescriptionData>& data) {
    if (data) _inappDescDic[data->inappPID] = data;
}

std::string PlatformSDKMgr::GetAmount(const std::string& billing_code,
                                      const std::string& defaultAmount) const {
    if (const Shared<InappDescriptionData> product = FindInApp(billing_code))
        return product->customFormattedString;
    return defaultAmount.empty() ? "notfound"
                                 : Helper_Currency::GetFormattedCurrencyString("USD", defaultAmount);
}

// ---- Buying ----

bool PlatformSDKMgr::Call_InappPurchase(int32_t script_product_id, const std::string& billing_code,
                                        const Callback<void(Shared<PlatformInappResult>)>& callback,
                                        int32_t) {
    if (!usePlatform || !IsReadyState() || billing_code.empty()) return false;
    BeginResult(script_product_id, GetInappPID(billing_code));
    _purchaseCallback->_inappCallback = callback;
    _purchaseCallback->_requestid = GetUniqueKeyForInapp();
    SetCurState(PlatformState::InappPurchase_Ing);
    _billing->Purchase(_purchaseCallback->_inapp_pid, Bind<&PlatformSDKMgr::OnPurchased>(this));
    return true;
}

// Goes with the purchase, for servers that know a repetition by it; ours knows one by the store's order. The time
// alone does not tell purchases apart: each new session sets the clock back to a whole second.
std::string PlatformSDKMgr::GetUniqueKeyForInapp() const {
    return AccountMgr::Instance()->AccountID.substr(0, 128) + ServerTime::Instance()->NowString() +
           std::to_string(std::random_device()());
}

void PlatformSDKMgr::BeginResult(int32_t scriptID, const std::string& productId) {
    if (!_purchaseCallback) _purchaseCallback = MakeShared<PlatformInappResult>();
    _purchaseCallback->Reset();
    _purchaseCallback->_productid = std::to_string(scriptID);
    _purchaseCallback->_inapp_pid = productId;
}

void PlatformSDKMgr::TakeOrder(const StorePurchase& purchase) {
    LogOrder(purchase);
    _sentOrders.insert(purchase.orderId);
    _purchaseCallback->_paymentid = purchase.orderId;
    _purchaseCallback->_purchaseToken = _purchaseCallback->_signedrequest = purchase.token;
}

void PlatformSDKMgr::OnPurchased(StoreAnswer answer) {
    if (answer.code == StoreAnswer::ok && answer.purchases.empty()) answer = {.message = "no order came"};
    Log::Info(FormatText("Purchase result.IsSucceeded: {0}", answer.code == StoreAnswer::ok));
    _purchaseCallback->_iret = answer.code;
    if (answer.code == StoreAnswer::ok) {
        TakeOrder(answer.purchases.front());
        _purchaseCallback->_rawString = Json::Write(answer.purchases.front());
    } else {
        Log::Info("Purchase failed: " + FullMessage(answer));
        _purchaseCallback->_errorcode = answer.message;
        _purchaseCallback->_rawString = FullMessage(answer);
    }
    Back_InappPurchase();
    // An answer was lost, and the order waits at the store. Until it is consumed, the product is not sold again.
    if (answer.code == StoreAnswer::alreadyOwned)
        _billing->Connect(Bind<&PlatformSDKMgr::OnOpenOrdersKnown>(this));
}

void PlatformSDKMgr::OnOpenOrdersKnown(StoreAnswer) {
    _sentOrders.clear();  // the server delivers none twice
    LobbyMgr::Instance()->_needInappRestore = !RestoreInappProducts();
}

void PlatformSDKMgr::Back_InappPurchase() {
    const Shared<PlatformInappResult> result = _purchaseCallback;
    SetCurState(result->_iret == 0 ? PlatformState::InappPurchase_End : PlatformState::GameServerLogin_End);
    if (!result->_inappCallback) return;
    if (result->_iret == StoreAnswer::cancelled) result->_iret = -2;
    const auto callback = result->_inappCallback;  // it may begin the next purchase
    callback(result);
}

// ---- Finishing and restoring ----

void PlatformSDKMgr::Call_InappFinish(int32_t scriptID, const std::string& token) {
    if (token.empty() || !_purchaseCallback || token != _purchaseCallback->_purchaseToken) return;
    const bool isRestoring = _curState == PlatformState::InappFinish_Try;
    const bool isOwned = _billing->Owns(token);
    if (!isOwned) Log::Info("User does not own this product yet");
    if (scriptID == 0 || !isOwned) return isRestoring ? RestoreNext() : Back_Inappfinish();
    SetCurState(PlatformState::InappFinish_Ing);
    _billing->Consume(token, Bind<&PlatformSDKMgr::OnConsumed>(this, isRestoring));
    if (!isRestoring) Back_Inappfinish();
}

// An order that could not be consumed comes again at the next start, and the server knows it then.
void PlatformSDKMgr::OnConsumed(bool isRestoring, StoreAnswer answer) {
    Log::Info(FormatText("Consume result.IsSucceeded: {0}", answer.code == StoreAnswer::ok));
    if (isRestoring) RestoreNext();
}

void PlatformSDKMgr::RestoreNext() {
    Back_Inappfinish();
    RestoreInappProducts();
}

bool PlatformSDKMgr::Call_InappRestore() {
    if (!usePlatform) return true;
    return _isBillingConnected ? RestoreInappProducts() : _hasBillingAnswered;
}

bool PlatformSDKMgr::RestoreInappProducts() {
    if (!IsReadyState()) return false;
    const auto purchase = std::ranges::find_if(_billing->purchases(), [this](const StorePurchase& each) {
        return !_sentOrders.contains(each.orderId);
    });
    if (purchase == _billing->purchases().end()) return true;
    BeginResult(ShopMgr::Instance()->GetShopScriptID(purchase->productId), purchase->productId);
    TakeOrder(*purchase);
    SetCurState(PlatformState::InappFinish_Try);
    const PlatformInappResult& order = *_purchaseCallback;
    QWNetworkMgr::Instance()->SendBuyProduct(order._productid, order._paymentid, order._paymentid,
                                             order._signedrequest, 1);
    return true;
}
