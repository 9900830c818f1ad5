#include "store/shop/ShopItem.h"

#include <algorithm>

#include "data/tables/ShopTables.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/ServerTime.h"
#include "presentation/sound/SoundMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/shop/Helper_Shop.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/localize/TextWidgets.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(ShopItem, Component,
                   FIELDS(textItemName, textItemBonus, textItemValue, imgShopItem, textPrice, textCash,
                          imgPriceIcon, priceSprites, objectLimitCount, textLimitCount, objectRemainTime,
                          _RemainedTime, newImage, hotImage, limitImage, saleImage, saleTagText),
                   OPERATIONS(OnClickBuy))

constexpr GDE_RewardType picturedGoods[] = {GDE_RewardType::Gold,           GDE_RewardType::FreeGem,
                                            GDE_RewardType::PaidGem,        GDE_RewardType::ItemEquip,
                                            GDE_RewardType::Material,       GDE_RewardType::ShopPackage,
                                            GDE_RewardType::DailyGemPackage};

void ShopItem::OnEnable() { Listen(ShopMgr::eventRecvShopBuy, Bind<&ShopItem::OnRecvShopBuy>(this)); }

void ShopItem::OnUpdate() {
    if (_dailyItemBuy) InitLimitDailyTimer();
    if (_weeklyItemBuy) InitLimitWeeklyTimer();
    if (_monthlyItemBuy) InitLimitMonthlyTimer();
}

void ShopItem::Clear() {
    _shopScript = nullptr;
    shopItemID = weeklyLimit = 0;
    categoryType = {};
}

void ShopItem::Init(DataRef<GDS_Shop> row) {
    Clear();
    if (!row) return;
    _shopScript = row;
    shopItemID = row->ID;
    categoryType = row->Category;
    dailyLimit = row->DailyLimit;
    weeklyLimit = row->WeeklyLimit;
    monthlyLimit = row->MonthlyLimit;
    ShowGoods(*row);
    ShowPrice(*row);
    ShowBadge(*row);
    ShowLimit(*row);  // last: it may change the list, which then fills this widget anew
}

void ShopItem::ShowGoods(const GDS_Shop& row) {
    Helper_UI::Write(textItemName, Localized(row.InName));
    if (textItemBonus && textItemValue) {
        const bool isCounted = row.RewardType == GDE_RewardType::Material && row.RewardCount >= 1;
        textItemValue->SetText(isCounted ? FormatText("x {0:N0}", row.RewardCount) : "");
        textItemBonus->SetText(Helper_Shop::GetBonusText(row));
    }
    if (row.RewardType == GDE_RewardType::None || row.Icon.empty() || !imgShopItem) return;
    Helper_UI::SetActive(imgShopItem, true);
    if (std::ranges::count(picturedGoods, row.RewardType) > 0)
        imgShopItem->SetSprite(ShopMgr::Instance()->GetIconSprite(row.RewardType, row.RewardID, row.Icon));
}

void ShopItem::ShowPrice(const GDS_Shop& row) {
    const bool isCash = row.PriceType == GDE_PriceType::Cash;
    if (imgPriceIcon && priceSprites && row.PriceType > GDE_PriceType::None &&
        row.PriceType < GDE_PriceType::End)
        Helper_UI::SetSprite(imgPriceIcon, isCash ? nullptr : priceSprites->GetSprite(ToInt(row.PriceType)));
    if (!textPrice || !textCash) return;
    Helper_UI::SetActive(textPrice, !isCash);
    Helper_UI::SetActive(textCash, isCash);
    if (isCash)
        textCash->SetText(PlatformSDKMgr::Instance()->GetAmount(row.BillingCode, FormatFloat(row.USDPrice)));
    else
        Helper_UI::WriteGoods(textPrice, row.Price);
}

void ShopItem::ShowBadge(const GDS_Shop& row) {
    Helper_UI::SetActive(hotImage, row.SaleType == GDE_ShopSaleType::Hot);
    Helper_UI::SetActive(newImage, row.SaleType == GDE_ShopSaleType::NewArrival);
    Helper_UI::SetActive(limitImage, row.SaleType == GDE_ShopSaleType::Limit);
    Helper_UI::SetActive(saleImage, row.SaleType == GDE_ShopSaleType::Sale);
    if (row.SaleType == GDE_ShopSaleType::Sale)
        Helper_UI::Write(saleTagText, Localized("ui_saletype_sale", {std::to_string(row.DiscountRate)}));
}

// ---- Limits ----

void ShopItem::ShowLimit(const GDS_Shop& row) {
    CanBuy = true;
    _dailyItemBuy = _weeklyItemBuy = _monthlyItemBuy = false;
    Helper_UI::SetActive(objectLimitCount, false);
    Helper_UI::SetActive(objectRemainTime, false);
    if (row.RewardType == GDE_RewardType::DailyGemPackage) return;
    if (row.DailyLimit > 0) {
        ShowPeriodLimit(row, "ui_shop_limit_daily", dailyLimit, _dailyItemBuy);
        InitLimitDailyTimer();
    } else if (row.WeeklyLimit > 0) {
        ShowPeriodLimit(row, "ui_shop_limit_weekly", weeklyLimit, _weeklyItemBuy);
        InitLimitWeeklyTimer();
    } else if (row.MonthlyLimit > 0) {
        ShowPeriodLimit(row, "ui_shop_limit_monthly", monthlyLimit, _monthlyItemBuy);
        InitLimitMonthlyTimer();
    } else if (row.AccountLimit > 0) {
        ShowAccountLimit(row);
    }
}

void ShopItem::ShowPeriodLimit(const GDS_Shop& row, const char* key, int32_t& limit, bool& isBought) {
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    int32_t count = shop->CountPurchases(row.ID);
    isBought = count > 0;
    int32_t groupLimit = 0;
    if (row.LimitGroupID > 0) shop->CheckLimitGroupCount(row.LimitGroupID, groupLimit);
    if (groupLimit > 0) {
        limit = groupLimit;
        count = shop->CountGroupPurchases(row.LimitGroupID);
    }
    ShowCounter(key, count, limit);
    CanBuy = count < limit;
}

void ShopItem::ShowAccountLimit(const GDS_Shop& row) {
    const int32_t count = ShopMgr::Instance()->CountPurchases(row.ID);
    if (count < row.AccountLimit) ShowCounter("ui_shop_limit_account", count, row.AccountLimit);
    ShopMgr::Instance()->RemoveShopItem(count < row.AccountLimit ? row.NextID : row.ID);
}

void ShopItem::ShowCounter(const char* key, int32_t count, int32_t limit) {
    Helper_UI::SetActive(objectLimitCount, true);
    Helper_UI::Write(textLimitCount, Localized(key, {std::to_string(count), std::to_string(limit)}));
}

// False when there is none to set.
bool ShopItem::ShowCountdown() {
    if (shopItemID <= 0 || !_RemainedTime) return false;
    Helper_UI::SetActive(objectRemainTime, true);
    return true;
}

void ShopItem::InitLimitDailyTimer() {
    if (ShowCountdown())
        _RemainedTime->InitWithHMSKey(ServerTime::Instance()->GetRemainedSecondToNextDay(),
                                      "ui_shop_endtime");
}

void ShopItem::InitLimitWeeklyTimer() {
    if (ShowCountdown())
        _RemainedTime->Init(static_cast<float>(ServerTime::Instance()->GetRemainedSecToNextMonday()));
}

void ShopItem::InitLimitMonthlyTimer() {
    int32_t count = 0;
    if (!ShopMgr::Instance()->GetLimitItemCount(shopItemID, categoryType, count) || !ShowCountdown()) return;
    const DateTime now = ServerTime::Instance()->Now();
    _RemainedTime->Init(
        static_cast<float>(Helper_Shop::GetNextMonth(now).ToUnixSeconds() - now.ToUnixSeconds()));
}

void ShopItem::OnRecvShopBuy(int32_t id) {
    if (_shopScript && id == shopItemID) ShowLimit(*_shopScript);
}

// ---- Buying ----

void ShopItem::OnClickBuy() {
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    if (!CanBuy) {
        SoundMgr::Instance()->PlayUISound(UISoundType::MsgBox_Error);
        Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", "ui_msg_shop_limit_count");
    } else if (shop->curProductID == 0 && _shopScript && shop->SetProductInfo(_shopScript, 0, 0, false)) {
        shop->TryBuyItem();
    }
}
