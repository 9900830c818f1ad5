#pragma once

#include <vector>

#include "store/shop/ShopItem.h"
#include "ui/lists/ScrollContent.h"

class ScrollContent_ShopItem : public ScrollContent<ShopItem> {
    DESCRIBED_COMPONENT
};

// The list of one category, in the shop's window and in the battle's shop. It follows the limits while it is shown.
class ShopItemGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();
    void UpdateShopItemList(GDE_ShopCategoryType category, bool force);  // and back to its first row
    void AddCategoryList(GDE_ShopCategoryType category);
    void ClearList() { _categoryList.clear(); }
    void OnChangedLimitItemInfo();
    bool IsEffectOn(int32_t id) const;

    const DataRows<GDS_Shop>& rows() const { return _categoryList; }  // in the order shown

protected:
    void OnEnable() override;
    void OnDisable() override { _categoryType = none; }

private:
    static constexpr int32_t none = -1;

    void OnScrollUpdateShopListItem(int32_t index, Ref<ShopItem> widget);

    Ref<ScrollView> shopScrollRect;
    Ref<SceneObject> soldOutText;
    std::vector<int32_t> effectOnShopIDArray;

    Ref<ScrollContent_ShopItem> _shopScrollContent;
    DataRows<GDS_Shop> _categoryList;
    int32_t _categoryType = none;
};
