#include "screens/items/inventory/InventoryItemSlot.h"

#include "assets/ResourceMgr.h"
#include "core/managers/GameMgr.h"
#include "data/ProgramItemScript.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItem.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(InventoryItemSlot, Component, FIELDS(_itemName, _eventButton, _selectObj, _standardSlot),
                   OPERATIONS(OnSelectItem, OnItemUse))
DESCRIBE_COMPONENT(ScrollContent_InventoryItem, ScrollContent<>, FIELDS())

void InventoryItemSlot::OnEnable() {
    Listen(EquipItemMgr::eventChangeItemData, Bind<&InventoryItemSlot::notifyChangeItemData>(this));
    Listen(MaterialItemMgr::eventChangeItem, Bind<&InventoryItemSlot::notifyMaterialItem>(this));
}

void InventoryItemSlot::Init(Shared<EquipItem> item) {
    if (!item) return;
    _item = item;
    if (!item->_info) return;
    _standardSlot->InitRewardItem(GDE_RewardType::ItemEquip, item->_script->ID, item->baseLevel(), 0,
                                  item->_serialID);
    _standardSlot->SetNewMark(item->isNew);
    ShowName(item->_script->InName, item->_script->ItemGradeType);
    Helper_UI::SetEnabled(_eventButton, true);
}

void InventoryItemSlot::Init(Shared<MaterialItem> item) {
    if (!item) return;
    _itemmaterial = item;
    _standardSlot->InitRewardItem(GDE_RewardType::Material, item->_script->ID, 0, item->_count,
                                  item->_serialID);
    ShowName(item->_script->InName, item->_script->ItemGradeType);
    using enum GDE_ItemMaterialType;
    const GDE_ItemMaterialType type = item->_script->ItemMaterialType;
    ShowUse(type == Package || type == RecoverFatigue || type == RecoverCorruption);
}

// Without the button the name has its room, too.
void InventoryItemSlot::ShowUse(bool isOn) {
    Helper_UI::SetActive(_eventButton, isOn);
    if (!_eventButton || !_itemName) return;
    const RectTransform& button = _eventButton->GetRect();
    RectTransform& name = _itemName->GetRect();
    name.SetOffsetMax({(isOn ? button.GetOffsetMin() : button.GetOffsetMax()).x, name.GetOffsetMax().y});
}

void InventoryItemSlot::Init(const Shared<RuneItem>& item) {
    if (!item) return;
    _standardSlot->InitRewardItem(GDE_RewardType::Rune, item->_script->ID, item->_level, 0, item->_serialID);
    _standardSlot->SetNewMark(item->isNew);
    ShowName(item->_script->InName, GDE_ItemGradeType::None);
}

void InventoryItemSlot::Init(const Shared<JewelItem>& item) {
    if (!item) return;
    _standardSlot->InitRewardItem(GDE_RewardType::Jewel, item->_script->ID, 0, item->_count, item->_serialID);
    ShowName(item->_script->InName, item->_script->ItemGradeType);
}

void InventoryItemSlot::ShowName(const std::string& key, GDE_ItemGradeType grade) {
    Helper_UI::Write(_itemName, LocalizeMgr::Instance()->GetItemColorLocalizeStr(key, EnumText(grade)));
}

void InventoryItemSlot::SetSelected(bool isSelected) { Helper_UI::SetActive(_selectObj, isSelected); }

void InventoryItemSlot::notifyChangeItemData(uint64_t itemidx) {
    if (_item && _item->_serialID == itemidx) Init(_item);
}

// One that is used up leaves the list.
void InventoryItemSlot::notifyMaterialItem(GDE_ItemMaterialType type, int32_t count) {
    if (_itemmaterial && _itemmaterial->_script->ItemMaterialType == type && count >= 1) Init(_itemmaterial);
}

void InventoryItemSlot::OnSelectItem() {
    if (_item) _uIItemDetail = OpenDetail(_item);
}

void InventoryItemSlot::OnItemUse() {
    if (_itemmaterial) MaterialItemMgr::Instance()->UseMaterialitem(_itemmaterial);
}

Ref<UIItemDetail> InventoryItemSlot::OpenDetail(const Shared<EquipItem>& item) {
    const Ref<UIItemDetail> panel = ResourceMgr::Instance()->LoadItemDetail();
    if (!panel) return nullptr;
    panel->SetItem(ActorDataMgr::Instance()->FindActor(item->GetOwner()), item, true, true);
    GameMgr::PushEscapeFunc(Bind<&UIItemDetail::UnloadItem>(panel));
    return panel;
}
