#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"

class EquipItem;
class MenuSlot;
class ScrollContent_EnchantItem;
class SmithyCraftEnchantDetail;
class SmithyCraftEnchantSlot;

// The equipment that can be enchanted, one part at a time. A tap on a piece shows it in the panel beside the list.
class SmithyCraftEnchantInven : public Component {
    DESCRIBED_COMPONENT
public:
    // The part on show; other screens may choose it before they open the smithy.
    inline static Lasting<GDE_ItemPartsType> _partsType{GDE_ItemPartsType::Weapon};

    void OnProcessOpen();
    void OnProcessClose();
    void FilterPartsType(GDE_ItemPartsType partsType);
    void UpdateInventory();  // the rows in view

    // Whether `left` is listed first: worn, then by grade, then by strength.
    static bool CompareEnchantItem(const Shared<EquipItem>& left, const Shared<EquipItem>& right);

    Ref<SmithyCraftEnchantDetail> _EnchantDetail;

private:
    void ListAnew();  // the place in it stays
    void OnScrollUpdateEnchantListItem(int32_t index, Ref<SmithyCraftEnchantSlot> cell);

    Ref<ScrollContent_EnchantItem> _enchantScrollContent;
    std::vector<Ref<MenuSlot>> _menuSlotList;
    Ref<SceneObject> _emptyNote;

    std::vector<Shared<EquipItem>> curEquipPartsList;
};

// The body of the smithy's enchanting tab.
class SmithyCraftEnchantWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenWindow() { _inven->OnProcessOpen(); }
    void CloseWindow();

private:
    Ref<SmithyCraftEnchantInven> _inven;
};
