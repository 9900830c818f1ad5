#pragma once

#include "screens/items/equipment/MenuSlot.h"
#include "screens/items/equipment/RuneEnhanceTypes.h"

// A tab of the inventory, or a filter button in one.
class InventoryMenuSlot : public MenuSlot {
    DESCRIBED_COMPONENT
public:
    using MenuSlot::Init;
    void Init(GDE_InvenMaterialType materialType) { _materialType = materialType; }
    void Init(RuneEnhanceTab runeType) { _runeType = runeType; }

    GDE_Inventory_Menu type{};  // the tab that it opens
    GDE_InvenMaterialType _materialType{};
    RuneEnhanceTab _runeType{};
};
