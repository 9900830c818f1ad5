#include "store/shop/SubWindow_BuyShopGambleItem.h"

#include "data/tables/ShopTables.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(SubWindow_BuyShopGambleItem, SubWindow, FIELDS(partTypeImage, _txtCost, _title),
                   OPERATIONS(OnClicyBuy))

Routine SubWindow_BuyShopGambleItem::OnProcess_Open() {
    Init();
    co_await NextFrame();
}

Routine SubWindow_BuyShopGambleItem::OnProcess_Close() {
    ShopMgr::Instance()->ClearProductInfo();
    co_await NextFrame();
}

void SubWindow_BuyShopGambleItem::Init() {
    _shopScript = ShopMgr::Instance()->selectedShopGambleItem();
    if (!_shopScript) return CloseWindow();
    Helper_UI::SetSprite(partTypeImage, ShopMgr::Instance()->GetIconSprite({}, 0, _shopScript->Icon));
    Helper_UI::Write(_title, Localized(_shopScript->InName));
    Helper_UI::Write(_txtCost, FormatInteger(_shopScript->Price, "N0"));
}

void SubWindow_BuyShopGambleItem::OnClicyBuy() {
    if (RefuseWhileWaiting()) return;
    if (const DataRef<GDS_ShopGamble> row = ShopMgr::Instance()->selectedShopGambleItem())
        QWNetworkMgr::Instance()->SendBuyShopGambleItem(row->ID);
    CloseWindow();
}
