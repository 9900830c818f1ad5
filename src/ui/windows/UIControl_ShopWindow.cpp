#include "ui/windows/UIControl_ShopWindow.h"

#include "store/shop/ShopMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIControl_ShopWindow, Component, FIELDS(categoryType), OPERATIONS(OpenShopWindow))

void UIControl_ShopWindow::OpenShopWindow() {
    if (!UIMgr::Instance()->IsWindowOnItsWay()) ShopMgr::Instance()->OpenShop(categoryType);
}
