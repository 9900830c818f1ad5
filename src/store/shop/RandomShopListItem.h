#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "store/shop/ShopGambleItemInfo.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class SpriteList;

// One offer of the random shop. Its price turns red while the player cannot pay it.
class RandomShopListItem : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const DataRef<GDS_ShopGamble>& row);  // without one it cannot be bought
    void UpdateUserCurrency(int32_t balance);
    void OnClickItem();

protected:
    void OnEnable() override;

private:
    void notifyChangedCurrency(GDE_PriceType priceType, int32_t value);

    Ref<Text> nameText;
    Ref<Text> priceText;
    Ref<Image> priceTypeImage;
    Ref<SpriteList> priceSprites;  // by GDE_PriceType
    Ref<Image> partTypeImage;
    Ref<Image> buttonImage;
    Ref<Sprite> spriteBtnNormal;
    Ref<Sprite> spriteBtnDisable;

    ShopGambleItemInfo _itemInfo;
    bool _canBuy = false;
};
