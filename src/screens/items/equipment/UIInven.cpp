#include "screens/items/equipment/UIInven.h"

#include <algorithm>

#include "core/managers/GameMgr.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/ItemComparers.h"
#include "screens/items/equipment/EquipActorsInfo.h"
#include "screens/items/equipment/HeroInfoWindow_Item.h"
#include "screens/items/equipment/MenuSlot.h"
#include "screens/items/equipment/UIInvenEquipItem.h"
#include "screens/items/inventory/SubWindow_Disassemble.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIInven, Component,
                   FIELDS(_menuSlotList, _uiInvenItemContent, tempSlot, _equipActors, _onCanDisassemble,
                          _onSelectItemsToDisassemble, _itemCountText, _disassembleCount, _errMsg, btnSelect,
                          btnSelectOk),
                   OPERATIONS(OnClickDisassemble, OnClickDisassembleOk, OnClickDisassembleCancel, OnSortItem,
                              OnAutoEquipItem))

void UIInven::OnCreate() {
    using enum GDE_ItemPartsType;
    constexpr GDE_ItemPartsType parts[] = {Weapon, Chest, Helmet, Back, Neck, Ring};
    Helper_UI::SetActive(tempSlot, false);
    for (size_t i = 0; i < std::min(_menuSlotList.size(), std::size(parts)); ++i) {
        _menuSlotList[i]->Init(parts[i]);
        _menuSlotList[i]->button->clicked.Add(Bind<&UIInven::FilterPartsType>(this, parts[i], true));
    }
}

void UIInven::OnProcess_Open(const Ref<HeroInfoWindow_Item>& herowin, bool resetInven,
                             const Shared<ActorData>& selectedData) {
    _whileOpen.End();
    _whileOpen.Add(EquipItemMgr::eventChangeItemCount, Bind<&UIInven::OnChangeItemCount>(this));
    _whileOpen.Add(SubWindow_Disassemble::eventRecvPacket, Bind<&UIInven::OnRecvPacket>(this));
    _whileOpen.Add(AccountMgr::eventChangedEquipInventoryCount,
                   Bind<&UIInven::notifyChangedEquipInventoryCount>(this));
    _whileOpen.Add(UIMgr::eventClosedSubWindow, Bind<&UIInven::OnCloseSubWindow>(this));
    _whileOpen.Add(SubWindow_Reward::eventClosed, Bind(this, [this] {
                       _heroInfoWindowItem->SetCombatValue();  // with a new level he is stronger
                       FilterPartsType(_partsType, false);
                       _heroInfoWindowItem->RefreshEquipSlot(false);
                   }));
    _heroInfoWindowItem = herowin;
    RefreshInven(resetInven, selectedData);
}

void UIInven::OnProcess_Close() {
    SetSelecting(false);
    _targetActor = nullptr;
    _whileOpen.End();
}

// ---- The list ----

void UIInven::RefreshInven(bool resetInven, const Shared<ActorData>& selectedData) {
    _items.clear();
    _selectedItems.serials.clear();
    _targetActor = selectedData;
    if (_InSelectingItems) DisassembleCancel();
    _uiInvenItemContent->eventItemUpdate = Bind<&UIInven::OnScrollUpdateInvenListItem>(this);
    FilterPartsType(_partsType, resetInven);
}

void UIInven::FilterPartsType(GDE_ItemPartsType partsType, bool isFirstIndex) {
    if (!_targetActor) return;
    curEquipPartsList = EquipItemMgr::Instance()->GetPartsTypeEquipList(
        partsType, false, _targetActor->actorClass(), _targetActor->actorSerialID(), false, false);
    std::ranges::stable_sort(curEquipPartsList, EquipItemComparer());
    _partsType = partsType;
    TryListUpdate();
    if (isFirstIndex) _uiInvenItemContent->SelectedItemIndex(0);
    Helper_UI::SetActive(_errMsg, curEquipPartsList.empty());
    Helper_UI::SetActive(btnSelect,
                         ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::Disassemble));
    notifyChangedEquipInventoryCount(AccountMgr::Instance()->maxInventorySlot());
    HideMenu(!_InSelectingItems);
    for (const Ref<MenuSlot>& menu : _menuSlotList) {
        menu->SelectMenu(menu->_partsType == partsType);
        menu->SetEquipNotice(IsGrownUp(menu->_partsType));
    }
}

void UIInven::TryListUpdate() {
    _uiInvenItemContent->TryListUpdate(static_cast<int32_t>(curEquipPartsList.size()));
}

bool UIInven::IsGrownUp(GDE_ItemPartsType pType) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    const Shared<EquipItemMgr> store = EquipItemMgr::Instance();
    return hero &&
           std::ranges::any_of(store->GetPartsTypeEquipList(pType, false, hero->actorClass(),
                                                            hero->actorSerialID(), true, true),
                               [&](const Shared<EquipItem>& item) { return store->CompareItem(hero, item); });
}

void UIInven::HideMenu(bool isHide) {
    for (const Ref<MenuSlot>& menu : _menuSlotList) Helper_UI::SetActive(menu, isHide);
}

void UIInven::OnScrollUpdateInvenListItem(int32_t _item_index, Ref<UIInvenEquipItem> _instance) {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    if (!hero || _item_index < 0 || _item_index >= std::ssize(curEquipPartsList)) return;
    _instance->SetItem(curEquipPartsList[static_cast<size_t>(_item_index)], hero, _heroInfoWindowItem);
    _instance->_button->clicked.Clear();
    _instance->_button->clicked.Add(Bind<&UIInven::OnItemClick>(this, _instance));
    _instance->ShowSelectedMark(_selectedItems.serials);
    _instance->GetObject()->SetActive(true);
    _instance->GetObject()->name = FormatText("UIInvenEquipItem_{0}", _item_index);
    if (std::ranges::count(_items, _instance) == 0) _items.push_back(_instance);
}

void UIInven::OnItemClick(Ref<UIInvenEquipItem> uiItem) {
    if (!uiItem || !uiItem->GetItem()) return;
    if (_InSelectingItems) return ToggleSelection(uiItem);
    _heroInfoWindowItem->OnSelectInvenItem(uiItem, true, uiItem->isCurrent);
}

void UIInven::OnChangeEquipItem(const Shared<ActorData>& actor, int32_t, uint64_t equipItemID,
                                uint64_t unequipItemID) {
    if (actor != _targetActor) return;
    for (const Ref<UIInvenEquipItem>& row : _items) {
        const Shared<EquipItem> item = row ? row->GetItem() : nullptr;
        if (item && (item->_serialID == equipItemID || item->_serialID == unequipItemID))
            row->SetItem(item, actor, _heroInfoWindowItem);
    }
}

void UIInven::OnChangeItemCount(uint64_t itemSerialID, int32_t) {
    std::erase(_selectedItems.serials, itemSerialID);
    FilterPartsType(_partsType, true);
}

void UIInven::notifyChangedEquipInventoryCount(int32_t value) {
    Helper_UI::Write(_itemCountText,
                     FormatText("{0} / {1}", EquipItemMgr::Instance()->GetItemCount(), value));
}

void UIInven::OnSortItem() {
    Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", "ui_popup_not_developed");
}

Routine UIInven::showObj(Ref<SceneObject> obj, float duration) {
    Helper_UI::SetActive(obj, true);
    co_await WaitSeconds(duration);
    Helper_UI::SetActive(obj, false);
}

// ---- The selection mode ----

void UIInven::SetSelecting(bool on) {
    const Callback<void()> cancel = Bind<&UIInven::OnClickDisassembleCancel>(this);
    on ? GameMgr::PushEscapeFunc(cancel) : GameMgr::PopEscapeFunc(cancel);
    _InSelectingItems = on;
    Helper_UI::SetActive(_onSelectItemsToDisassemble, on);
    Helper_UI::SetActive(_onCanDisassemble, !on);
    HideMenu(!on);
}

void UIInven::ShowSelection() {
    for (const Ref<UIInvenEquipItem>& row : _items)
        if (row) row->ShowSelectedMark(_selectedItems.serials);
    _selectedItems.ShowCount(_disassembleCount, btnSelectOk);
}

void UIInven::CloseCurrentDetail() {
    if (_curItem) _curItem->CloseItemDetail();
}

// The choice hides the parts' buttons, so it begins where there is something to choose.
void UIInven::OnClickDisassemble() {
    for (const Ref<MenuSlot>& menu : _menuSlotList)
        if (curEquipPartsList.empty()) FilterPartsType(menu->_partsType, true);
    _selectedItems.serials.clear();
    SetSelecting(true);
    ShowSelection();
}

void UIInven::ToggleSelection(const Ref<UIInvenEquipItem>& row) {
    _curItem = row;
    const Shared<EquipItem> item = row->GetItem();
    switch (_selectedItems.Toggle(*item, true)) {
        case DisassembleChoice::Change::None: return;
        case DisassembleChoice::Change::Taken: _curItem->ShowItemDetail(); break;
        case DisassembleChoice::Change::TakenBack: CloseCurrentDetail(); break;
        case DisassembleChoice::Change::IsWorn:
            return _equipActors->InitEquipActorInfo(_targetActor, item, _heroInfoWindowItem, true, false,
                                                    nullptr);
    }
    ShowSelection();
}

void UIInven::UnEquipDisassemble(uint64_t itemSerialID) {
    if (!_curItem) return;
    _selectedItems.serials.push_back(itemSerialID);
    _curItem->ShowItemDetail();
    ShowSelection();
}

void UIInven::OnClickDisassembleOk() {
    if (!_selectedItems.serials.empty()) {
        _selectedItems.OpenWindow();
        FilterPartsType(_partsType, true);
    }
    CloseCurrentDetail();
}

void UIInven::OnClickDisassembleCancel() {
    _selectedItems.serials.clear();
    ShowSelection();
    DisassembleCancel();
}

void UIInven::DisassembleCancel() {
    SetSelecting(false);
    CloseCurrentDetail();
}

void UIInven::OnCloseSubWindow(SubWindowType _subWindowType) {
    if (_subWindowType != SubWindowType::dissassemble || !_InSelectingItems) return;
    _selectedItems.FollowWindow();
    ShowSelection();
}

void UIInven::OnRecvPacket(int32_t packet_status) {
    if (packet_status != 0) return;
    _heroInfoWindowItem->closeDetailWindow();
    OnClickDisassembleCancel();
}
