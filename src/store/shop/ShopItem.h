#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class SpriteList;
class UIRemainedTime;
struct GDS_Shop;

// One row of the shop: in its list, and as the preview of a purchase. The scene may leave out any part.
class ShopItem : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(DataRef<GDS_Shop> row);  // without one it goes on showing what it did
    void Clear();
    void InitLimitDailyTimer();
    void OnClickBuy();

    int32_t shopItemID = 0;
    GDE_ShopCategoryType categoryType{};
    int32_t dailyLimit = 0;  // of a row in a group these are the group's
    int32_t weeklyLimit = 0;
    int32_t monthlyLimit = 0;
    bool CanBuy = true;

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void ShowGoods(const GDS_Shop& row);
    void ShowPrice(const GDS_Shop& row);
    void ShowBadge(const GDS_Shop& row);
    void ShowLimit(const GDS_Shop& row);
    void ShowPeriodLimit(const GDS_Shop& row, const char* key, int32_t& limit, bool& isBought);
    void ShowAccountLimit(const GDS_Shop& row);
    void ShowCounter(const char* key, int32_t count, int32_t limit);
    void InitLimitWeeklyTimer();
    void InitLimitMonthlyTimer();
    bool ShowCountdown();
    void OnRecvShopBuy(int32_t id);

    Ref<Text> textItemName;
    Ref<Text> textItemBonus;
    Ref<Text> textItemValue;
    Ref<Image> imgShopItem;
    Ref<Text> textPrice;
    Ref<Text> textCash;
    Ref<Image> imgPriceIcon;
    Ref<SpriteList> priceSprites;  // by GDE_PriceType
    Ref<SceneObject> objectLimitCount;
    Ref<Text> textLimitCount;
    Ref<SceneObject> objectRemainTime;
    Ref<UIRemainedTime> _RemainedTime;
    Ref<SceneObject> newImage;
    Ref<SceneObject> hotImage;
    Ref<SceneObject> limitImage;
    Ref<SceneObject> saleImage;
    Ref<Text> saleTagText;

    DataRef<GDS_Shop> _shopScript;
    bool _dailyItemBuy = false;  // at least once in this period
    bool _weeklyItemBuy = false;
    bool _monthlyItemBuy = false;
};
