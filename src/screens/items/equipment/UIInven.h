#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "screens/items/inventory/DisassembleChoice.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Text;
}

class ActorData;
class EquipActorsInfo;
class EquipItem;
class GrayUI;
class HeroInfoWindow_Item;
class LocalizeString;
class MenuSlot;
class ScrollContent_UIInvenEquipItem;
class UIInvenEquipItem;

// The list of the equipment tab: the free pieces that the hero could wear, one part of the body at a time. In
// its selection mode, taps choose pieces to take apart.
class UIInven : public Component {
    DESCRIBED_COMPONENT
public:
    void OnProcess_Open(const Ref<HeroInfoWindow_Item>& herowin, bool resetInven,
                        const Shared<ActorData>& selectedData);
    void OnProcess_Close();

    void RefreshInven(bool resetInven, const Shared<ActorData>& selectedData);  // ends the selection mode
    void FilterPartsType(GDE_ItemPartsType partsType, bool isFirstIndex);
    void TryListUpdate();
    bool IsGrownUp(GDE_ItemPartsType pType);  // a new piece of that part would do the selected hero good
    void HideMenu(bool isHide);               // true shows the part buttons
    void OnItemClick(Ref<UIInvenEquipItem> uiItem);
    void OnSortItem();
    void OnAutoEquipItem() { OnSortItem(); }
    static Routine showObj(Ref<SceneObject> obj, float duration);

    void OnChangeEquipItem(const Shared<ActorData>& actor, int32_t presetSlot, uint64_t equipItemID,
                           uint64_t unequipItemID);
    void OnChangeItemCount(uint64_t itemSerialID, int32_t remainedCount);
    void notifyChangedEquipInventoryCount(int32_t value);

    // ---- The selection mode ----

    void OnClickDisassemble();
    void OnClickDisassembleOk();  // the mode stays on beneath the window that asks
    void OnClickDisassembleCancel();
    void DisassembleCancel();                        // keeps the selection
    void UnEquipDisassemble(uint64_t itemSerialID);  // selects a piece although it is worn
    void OnCloseSubWindow(SubWindowType _subWindowType);
    void OnRecvPacket(int32_t packet_status);

    std::vector<Shared<EquipItem>> curEquipPartsList;

protected:
    void OnCreate() override;

private:
    void OnScrollUpdateInvenListItem(int32_t _item_index, Ref<UIInvenEquipItem> _instance);
    void ToggleSelection(const Ref<UIInvenEquipItem>& row);
    void SetSelecting(bool on);
    void ShowSelection();
    void CloseCurrentDetail();

    std::vector<Ref<MenuSlot>> _menuSlotList;
    Ref<ScrollContent_UIInvenEquipItem> _uiInvenItemContent;
    Ref<UIInvenEquipItem> tempSlot;
    Ref<EquipActorsInfo> _equipActors;
    Ref<SceneObject> _onCanDisassemble;
    Ref<SceneObject> _onSelectItemsToDisassemble;
    Ref<LocalizeString> _itemCountText;
    Ref<LocalizeString> _disassembleCount;
    Ref<Text> _errMsg;           // says that the list is empty
    Ref<SceneObject> btnSelect;  // begins the selection mode
    Ref<GrayUI> btnSelectOk;

    Listening _whileOpen;
    Ref<HeroInfoWindow_Item> _heroInfoWindowItem;
    Shared<ActorData> _targetActor;
    GDE_ItemPartsType _partsType = GDE_ItemPartsType::Weapon;
    std::vector<Ref<UIInvenEquipItem>> _items;  // the rows filled since the last refresh
    Ref<UIInvenEquipItem> _curItem;
    bool _InSelectingItems = false;
    DisassembleChoice _selectedItems;
};
