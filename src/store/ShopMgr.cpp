#include "store/ShopMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(ShopMgr, SingletonComponent<ShopMgr>, FIELDS())

void ShopMgr::ShopListup() { NotBuilt(); }

void ShopMgr::InitAccountShopList(GDE_ShopCategoryType) { NotBuilt(); }

void ShopMgr::FindShopCategoryList(GDE_ShopCategoryType, DataRows<GDS_Shop>&) { NotBuilt(); }

DataRef<GDS_Shop> ShopMgr::FindShopItem(int32_t) {
    NotBuilt();
    return {};
}

void ShopMgr::AddShopItem(int32_t) { NotBuilt(); }

void ShopMgr::RemoveShopItem(int32_t) { NotBuilt(); }

int32_t ShopMgr::GetShopScriptID(const std::string&) {
    NotBuilt();
    return {};
}

void ShopMgr::AddLimitItemInfo(int32_t, int32_t, int32_t) { NotBuilt(); }

void ShopMgr::ClearLimitItemInfo() { NotBuilt(); }

bool ShopMgr::GetLimitItemCount(int32_t, GDE_ShopCategoryType, int32_t&) {
    NotBuilt();
    return false;
}

bool ShopMgr::GetLimitItemResetTime(int32_t, GDE_ShopCategoryType, int32_t&) {
    NotBuilt();
    return false;
}

bool ShopMgr::CheckLimitGroupCount(int32_t, int32_t&) {
    NotBuilt();
    return false;
}

void ShopMgr::FindShopListByLimitGroupID(int32_t, DataRows<GDS_Shop>&) { NotBuilt(); }

void ShopMgr::OnChangeDay() { NotBuilt(); }

bool ShopMgr::SetProductInfo(const DataRef<GDS_Shop>&, int32_t, int32_t, int32_t) {
    NotBuilt();
    return false;
}

void ShopMgr::TryBuyItem() { NotBuilt(); }

void ShopMgr::TryBuyShopGambleItem(const DataRef<GDS_ShopGamble>&) { NotBuilt(); }

void ShopMgr::ClearProductInfo() { NotBuilt(); }

void ShopMgr::OnChangedCategory() { NotBuilt(); }

Ref<Sprite> ShopMgr::GetIconSprite(GDE_RewardType, int32_t, const std::string&) {
    NotBuilt();
    return {};
}

void ShopMgr::AwakeInstance() {}

bool ShopMgr::InitInstance() { return true; }

void ShopMgr::ReleaseInstance() {}
