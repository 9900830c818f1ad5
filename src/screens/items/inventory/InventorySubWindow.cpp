#include "screens/items/inventory/InventorySubWindow.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "core/managers/GameMgr.h"
#include "core/storage/GameOption.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/ItemComparers.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItemMgr.h"
#include "screens/items/inventory/InventoryItemSlot.h"
#include "screens/items/inventory/InventoryMenuSlot.h"
#include "screens/items/inventory/ItemDisassemble.h"
#include "screens/items/inventory/SubWindow_Disassemble.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(InventorySubWindow, Component,
                   FIELDS(inventype, _menuSlotList, _content, _empty, _capacity, hideEquipFilter,
                          itemDisassembleCount, itemDisassembleBtn, itemBatchDisassembleBtn,
                          itemDisassembleArea, itemDisassembleOk),
                   OPERATIONS(OnChangeHideEquipItem, OnDisassemble, OnClickDisassembleOk,
                              OnClickDisassembleCancel, OnBatchDisassemble))

void InventorySubWindow::OpenWindow() {
    GetObject()->SetActive(true);
    _content->eventItemUpdate = Bind<&InventorySubWindow::OnScrollUpdateEquipItemList>(this);
    Init();
    Listen(UIMgr::eventClosedSubWindow, Bind<&InventorySubWindow::OnCloseSubWindow>(this));
    Listen(MaterialItemMgr::eventChangeItem, Bind<&InventorySubWindow::notifyMaterialItem>(this));
    // Also the button that takes apart may be new. A choice for it goes on, and the place in the list stays.
    Listen(SubWindow_Reward::eventClosed, Bind(this, [this] {
               const Ref<RectTransform> list = _content->contentTransform();
               const Vector2 place = list->GetAnchoredPosition();
               isSelecting ? ListAnew() : Init();
               list->SetAnchoredPosition(place);
               _content->TryListUpdate();
           }));
    if (inventype != GDE_Inventory_Menu::Equip) return;
    Listen(SubWindow_Disassemble::eventRecvPacket, Bind<&InventorySubWindow::OnRecvPacket>(this));
    Listen(AccountMgr::eventChangedEquipInventoryCount, Bind<&InventorySubWindow::ShowCapacity>(this));
    // Who comes to make room learns why there is no button for it yet.
    if (EquipItemMgr::Instance()->GetItemCount() >= AccountMgr::Instance()->maxInventorySlot() &&
        !ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::Disassemble))
        Helper_Account::ShowContentsLockMsg(GDE_ContentsType::Disassemble);
}

void InventorySubWindow::CloseWindow() {
    Release();
    CloseBatchBar();
    if (inventype == GDE_Inventory_Menu::Equip) EquipItemMgr::Instance()->UnloadDetail();
    GetObject()->SetActive(false);
}

void InventorySubWindow::Init() {
    Release();
    SetMenuSlot();
    ListAnew();
    hideEquipItem();
}

void InventorySubWindow::ListAnew() {
    switch (inventype) {
        case GDE_Inventory_Menu::Equip: return FilterPartsType(_partsType);
        case GDE_Inventory_Menu::Material: return FilterMaterialType(_materialType);
        case GDE_Inventory_Menu::Rune: return FilterRuneType(_runeType);
        case GDE_Inventory_Menu::Jewel: return FilterJewelType(_jewelType);
        default: return;
    }
}

void InventorySubWindow::Release() { SetSelecting(false); }

// ---- Filters ----

template <auto Filter, class Value>
void InventorySubWindow::BindFilters(std::initializer_list<Value> values) {
    size_t index = 0;
    for (const Value value : values) {
        const Ref<InventoryMenuSlot>& slot = _menuSlotList.at(index++);
        slot->Init(value);
        slot->button->clicked.Clear();
        slot->button->clicked.Add(Bind<Filter>(this, value));
    }
}

void InventorySubWindow::SetMenuSlot() {
    switch (inventype) {
        case GDE_Inventory_Menu::Equip: {
            using enum GDE_ItemPartsType;
            return BindFilters<&InventorySubWindow::FilterPartsType>(
                {None, Weapon, Chest, Helmet, Back, Neck, Ring});
        }
        case GDE_Inventory_Menu::Material: {
            using enum GDE_InvenMaterialType;
            return BindFilters<&InventorySubWindow::FilterMaterialType>(
                {None, Craft, Consumables, PackageBox, Etc});
        }
        case GDE_Inventory_Menu::Rune: {
            using enum RuneEnhanceTab;
            return BindFilters<&InventorySubWindow::FilterRuneType>({All, Mark, Lion, Scarlet});
        }
        case GDE_Inventory_Menu::Jewel: {
            using enum GDE_ItemJewelType;
            return BindFilters<&InventorySubWindow::FilterJewelType>({None, Ruby, Emerald, Sapphire, Topaz});
        }
        default: return;
    }
}

template <class Slot, class Value>
void InventorySubWindow::ShowList(Value Slot::*field, Value chosen, size_t count) {
    for (const Ref<InventoryMenuSlot>& slot : _menuSlotList) slot->SelectMenu(slot.Get()->*field == chosen);
    Helper_UI::SetActive(_empty, count == 0);
    _content->TryListUpdate(static_cast<int32_t>(count));
    _content->SelectedItemIndex(0);
}

void InventorySubWindow::FilterPartsType(GDE_ItemPartsType type) {
    _partsType = type;
    curEquipPartsList = EquipItemMgr::Instance()->GetPartsTypeEquipList(
        type, false, GDE_ActorClassType::None, 0, DataStorage::GameOption::LoadHideEquipInven(), false);
    std::ranges::stable_sort(curEquipPartsList, EquipItemComparer());
    ShowList(&InventoryMenuSlot::_partsType, type, curEquipPartsList.size());
    ShowCapacity(AccountMgr::Instance()->maxInventorySlot());
}

void InventorySubWindow::FilterMaterialType(GDE_InvenMaterialType type) {
    _materialType = type;
    curMaterialPartsList = MaterialItemMgr::Instance()->GetMaterialsByInvenType(type);
    std::ranges::stable_sort(curMaterialPartsList, MaterailItemComparer());
    ShowList(&InventoryMenuSlot::_materialType, type, curMaterialPartsList.size());
}

void InventorySubWindow::FilterRuneType(RuneEnhanceTab type) {
    _runeType = type;
    curRuneList = RuneItemMgr::Instance()->GetRuneItems(type);
    std::ranges::stable_sort(curRuneList, RuneItemComparer());
    ShowList(&InventoryMenuSlot::_runeType, type, curRuneList.size());
}

void InventorySubWindow::FilterJewelType(GDE_ItemJewelType type) {
    _jewelType = type;
    curJewelList = JewelItemMgr::Instance()->GetJewelListByType(type);
    std::ranges::stable_sort(curJewelList, JewelItemComparer());
    ShowList(&InventoryMenuSlot::_jewelType, type, curJewelList.size());
}

void InventorySubWindow::hideEquipItem() {
    if (hideEquipFilter) hideEquipFilter->SetOnSilently(DataStorage::GameOption::LoadHideEquipInven());
}

void InventorySubWindow::OnChangeHideEquipItem() {
    if (!hideEquipFilter) return;
    DataStorage::GameOption::SaveHideEquipInven(hideEquipFilter->IsOn());
    FilterPartsType(_partsType);
}

void InventorySubWindow::notifyMaterialItem(GDE_ItemMaterialType, int32_t) {
    if (inventype == GDE_Inventory_Menu::Material) FilterMaterialType(_materialType);
}

// As the check before a battle counts.
void InventorySubWindow::ShowCapacity(int32_t size) {
    Helper_UI::Write(_capacity,
                     std::to_string(EquipItemMgr::Instance()->GetItemCount()) + " / " + std::to_string(size));
}

// ---- Rows ----

void InventorySubWindow::OnScrollUpdateEquipItemList(int32_t index, Ref<InventoryItemSlot> row) {
    const auto at = static_cast<size_t>(index);
    row->GetObject()->name = "Row_" + std::to_string(index);
    if (inventype == GDE_Inventory_Menu::Material) return row->Init(curMaterialPartsList.at(at));
    if (inventype == GDE_Inventory_Menu::Rune) return row->Init(curRuneList.at(at));
    if (inventype == GDE_Inventory_Menu::Jewel) return row->Init(curJewelList.at(at));
    const Shared<EquipItem> item = curEquipPartsList.at(at);
    row->Init(item);
    row->SetSelected(IsSelected(*item));
    row->_eventButton->clicked.Clear();
    row->_eventButton->clicked.Add(Bind<&InventorySubWindow::OnSelectEquipItem>(this, item, row));
}

void InventorySubWindow::OnSelectEquipItem(Shared<EquipItem> item, Ref<InventoryItemSlot> row) {
    if (!item) return;
    if (!isSelecting) return EquipItemMgr::Instance()->SetDetailItem(InventoryItemSlot::OpenDetail(item));
    _selectedItems.Toggle(*item, false);
    row->SetSelected(IsSelected(*item));
    _selectedItems.ShowCount(itemDisassembleCount, itemDisassembleOk);
}

// ---- Taking apart ----

void InventorySubWindow::OnDisassemble() { SetSelecting(true); }

void InventorySubWindow::SetSelecting(bool on) {
    const bool isOpen = ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::Disassemble);
    const Callback<void()> cancel = Bind<&InventorySubWindow::OnClickDisassembleCancel>(this);
    on ? GameMgr::PushEscapeFunc(cancel) : GameMgr::PopEscapeFunc(cancel);
    isSelecting = on;
    _selectedItems.serials.clear();
    Helper_UI::SetActive(itemDisassembleBtn, isOpen && !on);
    Helper_UI::SetActive(itemBatchDisassembleBtn, isOpen && !on);
    Helper_UI::SetActive(itemDisassembleArea, on);
    _selectedItems.ShowCount(itemDisassembleCount, itemDisassembleOk);
}

bool InventorySubWindow::IsSelected(const EquipItem& item) const {
    return std::ranges::count(_selectedItems.serials, item._serialID) > 0;
}

void InventorySubWindow::OnClickDisassembleOk() {
    if (_selectedItems.serials.empty()) return;
    _selectedItems.OpenWindow();
    FilterPartsType(_partsType);
}

void InventorySubWindow::OnClickDisassembleCancel() {
    Release();
    FilterPartsType(_partsType);
}

void InventorySubWindow::OnBatchDisassemble() {
    CloseBatchBar();
    _itemDisassemble = ResourceMgr::Instance()->LoadItemBatchDisassemble();
    if (_itemDisassemble) _itemDisassemble->InitBatchDisassemble(_partsType);
}

void InventorySubWindow::CloseBatchBar() {
    if (const Ref<ItemDisassemble> bar = std::exchange(_itemDisassemble, nullptr))
        bar->CloseBatchDisassemble();
}

void InventorySubWindow::OnRecvPacket(int32_t packet_status) {
    if (packet_status != 0) return;
    OnClickDisassembleCancel();
    CloseBatchBar();
}

void InventorySubWindow::OnCloseSubWindow(SubWindowType type) {
    if (type != SubWindowType::dissassemble || !isSelecting) return;
    _selectedItems.FollowWindow();
    _content->TryListUpdate();
    _selectedItems.ShowCount(itemDisassembleCount, itemDisassembleOk);
}
