#include "ui/windows/UIControl_ShopWindow.h"

#include "store/shop/ShopMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIControl_ShopWindow, Component, FIELDS(categoryType), OPERATIONS(OpenShopWindow))

void UIControl_ShopWindow::OpenShopWindow() {
    ShopMgr::Instance()->categoryType = categoryType;
    if (UIMgr::Instance()->IsActiveWindow(WindowType::shop))
        ShopMgr::Instance()->OnChangedCategory();
    else
        ShopMgr::Instance()->OpenShop(categoryType);
}
