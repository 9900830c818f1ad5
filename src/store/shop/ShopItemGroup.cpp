#include "store/shop/ShopItemGroup.h"

#include <algorithm>

#include "data/tables/ShopTables.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(ScrollContent_ShopItem, ScrollContent<>, FIELDS())
DESCRIBE_COMPONENT(ShopItemGroup, Component, FIELDS(shopScrollRect, soldOutText, effectOnShopIDArray))

void ShopItemGroup::OnEnable() {
    Listen(ShopMgr::eventChangedLimitItemInfo, Bind<&ShopItemGroup::OnChangedLimitItemInfo>(this));
}

void ShopItemGroup::Init() {
    if (!shopScrollRect || !shopScrollRect->GetContent()) return;
    _shopScrollContent = shopScrollRect->GetContent()->GetComponent<ScrollContent_ShopItem>();
    if (_shopScrollContent)
        _shopScrollContent->eventItemUpdate = Bind<&ShopItemGroup::OnScrollUpdateShopListItem>(this);
}

void ShopItemGroup::UpdateShopItemList(GDE_ShopCategoryType category, bool force) {
    if (ToInt(category) == _categoryType && !force) return;
    _categoryType = ToInt(category);
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    shop->FindShopCategoryList(category, _categoryList);
    std::ranges::stable_sort(_categoryList, {}, [](const DataRef<GDS_Shop>& row) { return row->SortOrder; });
    if (!_categoryList.empty() && category == GDE_ShopCategoryType::Special && shop->IsReviewAccount())
        AddCategoryList(GDE_ShopCategoryType::Event);
    Helper_UI::SetActive(soldOutText, _categoryList.empty());
    if (!_shopScrollContent) return;
    _shopScrollContent->TryListUpdate(static_cast<int32_t>(_categoryList.size()));
    _shopScrollContent->SelectedItemIndex(0);
}

void ShopItemGroup::AddCategoryList(GDE_ShopCategoryType category) {
    DataRows<GDS_Shop> more;
    ShopMgr::Instance()->FindShopCategoryList(category, more);
    _categoryList.insert(_categoryList.end(), more.begin(), more.end());
}

void ShopItemGroup::OnChangedLimitItemInfo() {
    if (_categoryType != none) UpdateShopItemList(static_cast<GDE_ShopCategoryType>(_categoryType), true);
}

void ShopItemGroup::OnScrollUpdateShopListItem(int32_t index, Ref<ShopItem> widget) {
    if (static_cast<size_t>(index) >= _categoryList.size()) return;
    const DataRef<GDS_Shop> row = _categoryList[static_cast<size_t>(index)];
    widget->GetObject()->name = "ShopItem_" + std::to_string(row->ID);  // for scripts
    widget->Init(row);
}

bool ShopItemGroup::IsEffectOn(int32_t id) const { return std::ranges::count(effectOnShopIDArray, id) > 0; }
