#include "store/shop/ShopMgr.h"

#include "core/NotBuilt.h"
#include "ui/ComingSoon.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ShopMgr, SingletonComponent<ShopMgr>, FIELDS())

void ShopMgr::ShopListup() { NotBuilt(); }
DataRef<GDS_Shop> ShopMgr::FindShopItem(int32_t) { return NotBuilt(); }
void ShopMgr::AddShopItem(int32_t) { NotBuilt(); }
void ShopMgr::RemoveShopItem(int32_t) { NotBuilt(); }
void ShopMgr::AddLimitItemInfo(int32_t, int32_t, int32_t) { NotBuilt(); }
void ShopMgr::ClearLimitItemInfo() { NotBuilt(); }
void ShopMgr::OnChangedCategory() { NotBuilt(); }

void ShopMgr::OpenShop(GDE_ShopCategoryType category) {
    categoryType = category;
    if (!ComingSoon::Stops(WindowType::shop)) UIMgr::Instance()->OpenWindow(WindowType::shop);
}

void ShopMgr::AwakeInstance() {}

bool ShopMgr::InitInstance() { return true; }

void ShopMgr::ReleaseInstance() {}
