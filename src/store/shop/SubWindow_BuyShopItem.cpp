#include "store/shop/SubWindow_BuyShopItem.h"

#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "engine/platform/Log.h"
#include "engine/ui/Text.h"
#include "meta/rewards/Rewards.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/display/StandardItemGroup.h"
#include "store/platform/QWLogger.h"
#include "store/shop/Helper_Shop.h"
#include "store/shop/ShopItem.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"

DESCRIBE_COMPONENT(SubWindow_BuyShopItem, SubWindow, FIELDS(curItem, _itemGroup, _title, _title_desc),
                   OPERATIONS(OnClicyBuy))

namespace {

std::string DescriptionOf(const GDS_Shop& row) {
    if (!row.Desc.empty()) return Helper_Shop::GetBonusText(row);
    const std::string key = row.InName + "_desc";
    const std::string text = Localized(key);
    return text == key ? Localized(row.InName) : text;
}

Shared<Rewards> ContentsOf(const GDS_Shop& row) {
    const Shared<Rewards> contents = Rewards::GetRewards(RewardPopupType::Default, 0);
    if (row.RewardType == GDE_RewardType::ShopPackage) {
        for (const DataRef<GDS_ShopPackage>& part : *GameDB::Instance()->FindShopPackageItem(row.RewardID))
            contents->AddRewardInfo(part->RewardType, part->RewardCount, part->RewardID);
    } else if (row.RewardType == GDE_RewardType::DailyGemPackage) {
        const DataRef<GDS_ShopDailyGemPackage> gems =
            GameDB::Instance()->FindShopDailyGemPackage(row.RewardID);
        contents->AddRewardInfo(GDE_RewardType::PaidGem, gems->InstantPaidGem);
        contents->AddRewardInfo(GDE_RewardType::PaidGem, gems->DailyPaidGem);
    } else {
        contents->AddRewardInfo(row.RewardType, row.RewardCount + row.BonusValue, row.RewardID);
    }
    return contents;
}

void SendReceipt(const PlatformSDKMgr::PlatformInappResult& paid) {
    QWNetworkMgr::Instance()->SendBuyProduct(paid._productid, paid._paymentid, paid._requestid,
                                             paid._signedrequest, 0);
    const DataRef<GDS_Shop> row = GameDB::Instance()->FindShopItem(std::stoi(paid._productid));
    QWLogger::Instance()->SendPurchased(row ? EnumText(row->RewardType) : "item", paid._productid,
                                        row ? row->USDPrice : 0, 1);
}

}  // namespace

Routine SubWindow_BuyShopItem::OnProcess_Open() {
    Init();
    co_await NextFrame();
}

Routine SubWindow_BuyShopItem::OnProcess_Close() {
    ShopMgr::Instance()->ClearProductInfo();
    co_await NextFrame();
}

void SubWindow_BuyShopItem::Init() {
    _shopScript = ShopMgr::Instance()->selectedShopItem();
    if (!curItem || !_shopScript) return CloseWindow();
    curItem->Init(_shopScript);
    Helper_UI::Write(_title, Localized(_shopScript->InName));
    Helper_UI::Write(_title_desc, DescriptionOf(*_shopScript));
    _itemGroup->Init();
    _itemGroup->InitRewards(ContentsOf(*_shopScript));
}

void SubWindow_BuyShopItem::OnClicyBuy() {
    const DataRef<GDS_Shop> row = ShopMgr::Instance()->selectedShopItem();
    if (!row || !curItem) return CloseWindow();
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    if (row->PriceType != GDE_PriceType::Cash) {
        if (RefuseWhileWaiting()) return;
        QWNetworkMgr::Instance()->SendBuyProduct(std::to_string(row->ID), platform->GetUniqueKeyForInapp(),
                                                 {}, {}, 0);
        return CloseWindow();
    }
    if (!platform->Call_InappPurchase(row->ID, row->BillingCode,
                                      Bind<&OnInappPurchaseCallback>(Ref<SubWindow_BuyShopItem>(this)), 1))
        Log::Info("-- inapp : fail : check platform state.");
}

void SubWindow_BuyShopItem::OnInappPurchaseCallback(Ref<SubWindow_BuyShopItem> window,
                                                    Shared<PlatformSDKMgr::PlatformInappResult> result) {
    if (result->_iret == 0)
        SendReceipt(*result);
    else if (result->_iret == -2)
        Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", "ui_shop_purchase_cancel",
                                       MessageButtonType::OK, true, "ui_btn_close");
    else
        Helper_MsgBox::LocalizeDefault({}, "msgbox_err_title", "ui_shop_purchase_error");
    if (window && window->isVisible()) window->CloseWindow();
}
