#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

// A button that opens the shop on one of its tabs.
class UIControl_ShopWindow : public Component {
    DESCRIBED_COMPONENT
public:
    GDE_ShopCategoryType categoryType = GDE_ShopCategoryType::None;

    void OpenShopWindow();
};
