#include "store/ShopMgr.h"

#include "core/NotBuilt.h"
#include "ui/MessageBoxMgr.h"
#include "ui/UIMgr.h"
#include "ui/localize/LocalizeMgr.h"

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
    if (UIMgr::Instance()->CanOpenWindow(WindowType::shop))
        return UIMgr::Instance()->OpenWindow(WindowType::shop);
    MessageBoxMgr::Instance()->ShowPopup_SystemMsg(LocalizeMgr::Instance()->GetLocalizeStr("ui_comingsoon"));
}

void ShopMgr::AwakeInstance() {}

bool ShopMgr::InitInstance() { return true; }

void ShopMgr::ReleaseInstance() {}
