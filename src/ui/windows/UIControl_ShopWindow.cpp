#include "ui/windows/UIControl_ShopWindow.h"

#include "store/shop/ShopMgr.h"

DESCRIBE_COMPONENT(UIControl_ShopWindow, Component, FIELDS(categoryType), OPERATIONS(OpenShopWindow))

void UIControl_ShopWindow::OpenShopWindow() { ShopMgr::Instance()->OpenShop(categoryType); }
