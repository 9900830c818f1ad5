/*
 * Fills the box that asks before a currency is bought. InitImg looks up the row of ShopMgr's
 * current product, then writes the shared texts, the picture with its amounts, the price and the
 * discount. The last three read _shop_script, so the lookup has to come first; without a row,
 * price and discount stay untouched.
 */
#include "ui/boxes/MessageBox_BuyCurrency.h"

#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/tables/ShopTables.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/boxes/MessageBoxInfo.h"

DESCRIBE_COMPONENT(MessageBox_BuyCurrency, MessageBox_Default,
                   FIELDS(shopItemImage, shopItemImage_bonus, textIcon, text, imgicon, shopItemValue_only,
                          shopItemValue, shopItemBonusValue, discountObject, discountText))

void MessageBox_BuyCurrency::InitImg(const MessageBoxInfo_BuyCurrency& info, const std::string& okKey,
                                     const std::string& cancelKey, const std::string& thirdKey) {
    // A product id of 0 means no lookup, and the row of an earlier call remains in use.
    if (const int32_t product = ShopMgr::Instance()->curProductID; product != 0)
        _shop_script = GameDB::Instance()->FindShopItem(product);
    InitText(info.title, info.desc, info.btnType, okKey, cancelKey, thirdKey);
    SetItemImage(info.iconName, info.bundleType, info.haveBonus);
    SetPrice();
    SetDiscount();
}

void MessageBox_BuyCurrency::SetItemImage(const std::string& iconName, int32_t bundleType, bool haveBonus) {
    if (!shopItemImage || !shopItemImage_bonus) return;
    // Switched before the check for an icon name, so the right one of the two layouts shows even
    // without an icon.
    shopItemImage->GetObject()->GetParent()->SetActive(!haveBonus);
    shopItemImage_bonus->GetObject()->GetParent()->SetActive(haveBonus);
    // An empty name skips the amounts too, not just the picture.
    if (iconName.empty()) return;
    if (_shop_script) {
        const std::string amount = FormatInteger(_shop_script->RewardCount, "N0");
        SetText(haveBonus ? shopItemValue : shopItemValue_only, amount);
        // A bonus value of 50 reads "+ 50".
        if (haveBonus) SetText(shopItemBonusValue, "+ " + FormatInteger(_shop_script->BonusValue, "N0"));
    }
    (haveBonus ? shopItemImage_bonus : shopItemImage)
        ->SetSprite(IconCacheMgr::Instance()->Load(static_cast<AssetBundleType>(bundleType), iconName));
}

void MessageBox_BuyCurrency::SetPrice() {
    if (!textIcon || !text || !imgicon || !_shop_script) return;
    // Cash shows the platform's amount for the billing code, with the dollar price passed along;
    // other price types show the plain number and the icon.
    const bool isMoney = _shop_script->PriceType == GDE_PriceType::Cash;
    textIcon->GetObject()->SetActive(!isMoney);
    imgicon->GetObject()->SetActive(!isMoney);
    text->GetObject()->SetActive(isMoney);
    if (isMoney)
        text->SetText(PlatformSDKMgr::Instance()->GetAmount(_shop_script->BillingCode,
                                                            FormatFloat(_shop_script->USDPrice)));
    else
        textIcon->SetText(FormatInteger(_shop_script->Price, "N0"));
}

void MessageBox_BuyCurrency::SetDiscount() {
    if (!discountObject || !discountText || !_shop_script) return;
    // A rate of 30 shows "30%", while 0 hides the whole object.
    discountObject->SetActive(_shop_script->DiscountRate > 0);
    discountText->SetText(FormatText("{0}%", _shop_script->DiscountRate));
}
