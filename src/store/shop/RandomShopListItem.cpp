#include "store/shop/RandomShopListItem.h"

#include "data/tables/ShopTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/CurrencyMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/widgets/SpriteLists.h"

DESCRIBE_COMPONENT(RandomShopListItem, Component,
                   FIELDS(nameText, priceText, priceTypeImage, priceSprites, partTypeImage, buttonImage,
                          spriteBtnNormal, spriteBtnDisable),
                   OPERATIONS(OnClickItem))

void RandomShopListItem::OnEnable() {
    Listen(CurrencyMgr::eventChangedCurrency, Bind<&RandomShopListItem::notifyChangedCurrency>(this));
}

void RandomShopListItem::Init(const DataRef<GDS_ShopGamble>& row) {
    _canBuy = false;
    _itemInfo.Init(row);
    if (!row) return;
    Helper_UI::SetSprite(partTypeImage, ShopMgr::Instance()->GetIconSprite({}, 0, row->Icon));
    Helper_UI::Write(nameText, Localized(row->InName));
    Helper_UI::SetSprite(priceTypeImage, priceSprites->GetSprite(ToInt(row->PriceType)));
    UpdateUserCurrency(CurrencyMgr::Instance()->GetCurrency(row->PriceType));
}

void RandomShopListItem::UpdateUserCurrency(int32_t balance) {
    const DataRef<GDS_ShopGamble>& row = _itemInfo._script;
    if (!priceText || !row) return;
    _canBuy = balance >= row->Price;
    Helper_UI::SetSprite(buttonImage, _canBuy ? spriteBtnNormal : spriteBtnDisable);
    priceText->SetText(FormatText(_canBuy ? "<color=#ffffff>{0}</color>" : "<color=#ff0000>{0}</color>",
                                  FormatInteger(row->Price, "N0")));
    priceText->SetRich(true);
}

void RandomShopListItem::notifyChangedCurrency(GDE_PriceType priceType, int32_t value) {
    if (priceType == GDE_PriceType::MissionToken) UpdateUserCurrency(value);
}

void RandomShopListItem::OnClickItem() {
    if (_canBuy)
        ShopMgr::Instance()->TryBuyShopGambleItem(_itemInfo._script);
    else
        Tell("ui_msg_lack_missiontoken");
}
