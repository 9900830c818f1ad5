#include "store/shop/SubWindow_InGameShop.h"

#include "store/shop/ShopItemGroup.h"
#include "store/shop/ShopMgr.h"

DESCRIBE_COMPONENT(SubWindow_InGameShop, SubWindow, FIELDS(shopItemGroup))

Routine SubWindow_InGameShop::OnProcess_Open() {
    ShopMgr::Instance()->categoryType = GDE_ShopCategoryType::Gem;
    shopItemGroup->Init();
    UpdateCaregory();
    ListenWhileOpen(ShopMgr::eventChangedCategory, Bind<&SubWindow_InGameShop::UpdateCaregory>(this));
    co_await NextFrame();
}

void SubWindow_InGameShop::UpdateCaregory() {
    shopItemGroup->UpdateShopItemList(ShopMgr::Instance()->categoryType, false);
}
