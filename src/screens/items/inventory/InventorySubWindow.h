#pragma once

#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"
#include "screens/items/equipment/RuneEnhanceTypes.h"
#include "screens/items/inventory/DisassembleChoice.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Text;
class Toggle;
}  // namespace engine

class EquipItem;
class GrayUI;
class InventoryItemSlot;
class InventoryMenuSlot;
class ItemDisassemble;
class JewelItem;
class LocalizeString;
class MaterialItem;
class RuneItem;
class ScrollContent_InventoryItem;

// One tab of the inventory: filter buttons and a list. In that of the equipment the player also chooses what is
// to be taken apart. A tab may lack every widget but its buttons and its list.
class InventorySubWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenWindow();   // with the filter that it had
    void CloseWindow();  // and the detail panel and the batch bar that it opened
    void Init();
    void Release();  // ends the choosing

    // ---- Filters. Each lists anew, from the top. ----

    void SetMenuSlot();
    void FilterPartsType(GDE_ItemPartsType type);
    void FilterMaterialType(GDE_InvenMaterialType type);
    void FilterRuneType(RuneEnhanceTab type);
    void FilterJewelType(GDE_ItemJewelType type);
    void hideEquipItem();  // shows the stored option
    void OnChangeHideEquipItem();

    // Opens its detail panel; while choosing, takes it or takes it back.
    void OnSelectEquipItem(Shared<EquipItem> item, Ref<InventoryItemSlot> row);

    // ---- Taking apart ----

    void OnDisassemble();  // begins the choosing
    void OnClickDisassembleOk();
    void OnClickDisassembleCancel();
    void OnBatchDisassemble();

private:
    void ListAnew();  // with the filter that it has
    template <auto Filter, class Value> void BindFilters(std::initializer_list<Value> values);
    template <class Slot, class Value> void ShowList(Value Slot::*field, Value chosen, size_t count);
    void OnScrollUpdateEquipItemList(int32_t index, Ref<InventoryItemSlot> row);
    void notifyMaterialItem(GDE_ItemMaterialType, int32_t);
    void ShowCapacity(int32_t size);

    void SetSelecting(bool on);
    bool IsSelected(const EquipItem& item) const;
    void CloseBatchBar();
    void OnRecvPacket(int32_t packet_status);
    void OnCloseSubWindow(SubWindowType type);

    GDE_Inventory_Menu inventype = GDE_Inventory_Menu::Equip;
    std::vector<Ref<InventoryMenuSlot>> _menuSlotList;  // in the order of SetMenuSlot
    Ref<ScrollContent_InventoryItem> _content;
    Ref<SceneObject> _empty;
    Ref<Text> _capacity;
    Ref<Toggle> hideEquipFilter;
    Ref<LocalizeString> itemDisassembleCount;
    Ref<SceneObject> itemDisassembleBtn;
    Ref<SceneObject> itemBatchDisassembleBtn;
    Ref<SceneObject> itemDisassembleArea;
    Ref<GrayUI> itemDisassembleOk;

    GDE_ItemPartsType _partsType{};
    GDE_InvenMaterialType _materialType{};
    RuneEnhanceTab _runeType{};
    GDE_ItemJewelType _jewelType{};
    std::vector<Shared<EquipItem>> curEquipPartsList;
    std::vector<Shared<MaterialItem>> curMaterialPartsList;
    std::vector<Shared<RuneItem>> curRuneList;
    std::vector<Shared<JewelItem>> curJewelList;

    bool isSelecting = false;
    DisassembleChoice _selectedItems;
    Ref<ItemDisassemble> _itemDisassemble;
};
