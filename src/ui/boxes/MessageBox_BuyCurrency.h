#pragma once

#include "data/tables/DataRef.h"
#include "ui/boxes/MessageBox_Default.h"

namespace engine {
class Image;
}

struct GDS_Shop;
struct MessageBoxInfo_BuyCurrency;

// Asks before a currency is bought, which is ShopMgr's current product: what the player gets, with or without
// a bonus, and for which price.
class MessageBox_BuyCurrency : public MessageBox_Default {
    DESCRIBED_COMPONENT
public:
    void InitImg(const MessageBoxInfo_BuyCurrency& info, const std::string& okKey = {},
                 const std::string& cancelKey = {}, const std::string& thirdKey = {});

    // The parent of each picture shows or hides with it.
    Ref<Image> shopItemImage;
    Ref<Image> shopItemImage_bonus;
    Ref<Text> textIcon;  // a price in the game's own currencies, beside the currency's icon
    Ref<Text> text;      // a price in money
    Ref<Image> imgicon;
    Ref<Text> shopItemValue_only;
    Ref<Text> shopItemValue;
    Ref<Text> shopItemBonusValue;
    Ref<SceneObject> discountObject;
    Ref<Text> discountText;

private:
    void SetItemImage(const std::string& iconName, int32_t bundleType, bool haveBonus);
    void SetPrice();
    void SetDiscount();

    DataRef<GDS_Shop> _shop_script;  // stays until there is another product
};
