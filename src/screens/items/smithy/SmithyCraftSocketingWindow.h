#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

class EquipItem;
class MenuSlot;
class ScrollContent_SocketItem;
class SmithyCraftSocktingSlot;

// The body of the smithy's socketing tab: all equipment, one part at a time.
class SmithyCraftSocketingWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenWindow();
    void CloseWindow();
    void FilterPartsType(GDE_ItemPartsType partsType);

    // Whether `left` is listed first: without a socket, then worn, then by grade, then by strength.
    static bool CompareSocecktingItem(const Shared<EquipItem>& left, const Shared<EquipItem>& right);

    GDE_ItemPartsType _partsType = GDE_ItemPartsType::Weapon;

private:
    void ListAnew();  // the place in it stays
    void OnScrollUpdateSocketItemList(int32_t index, Ref<SmithyCraftSocktingSlot> cell);

    std::vector<Ref<MenuSlot>> _menuSlotList;
    Ref<ScrollContent_SocketItem> _socketItemContent;
    Ref<SceneObject> _emptyNote;

    std::vector<Shared<EquipItem>> curEquipPartsList;
};
