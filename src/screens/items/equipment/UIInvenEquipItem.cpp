#include "screens/items/equipment/UIInvenEquipItem.h"

#include <algorithm>

#include "core/managers/GameMgr.h"
#include "data/ProgramItemScript.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "roster/display/UIEquipItem.h"
#include "roster/heroes/ActorData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/equipment/CombatChange.h"
#include "screens/items/equipment/HeroInfoWindow_Item.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(UIInvenEquipItem, Component,
                   FIELDS(_button, _equipItem, _textDamage, _textArmor, compareDamgeImage, compareArmorImage,
                          increaseSprite, decreaseSprite, abiltyGroUp, currentEquip, _selectedMark))
DESCRIBE_COMPONENT(ScrollContent_UIInvenEquipItem, ScrollContent<>, FIELDS())

bool UIInvenEquipItem::IsTwin(const EquipItem& ring, const Shared<EquipItem>& worn) {
    return worn && ring._script->IsTwinOf(*worn->_script);
}

GDE_ItemSlotType UIInvenEquipItem::SlotFor(const Shared<ActorData>& hero, const EquipItem& item) {
    using enum GDE_ItemSlotType;
    const GDE_ItemSlotType slot = ProgramItemScript::GetSlotType(item._script->ItemPartsType);
    if (slot != Ring1) return slot;
    if (item.GetOwner() == hero->actorSerialID() && item._slotType() != None) return item._slotType();
    const Shared<EquipItem> first = EquipItemMgr::Instance()->GetEquipItem(hero, Ring1);
    const Shared<EquipItem> second = EquipItemMgr::Instance()->GetEquipItem(hero, Ring2);
    if (second) return IsTwin(item, second) ? Ring2 : Ring1;
    return first && !IsTwin(item, first) ? Ring2 : Ring1;
}

void UIInvenEquipItem::SetItem(const Shared<EquipItem>& data, const Shared<ActorData>& selectedActor,
                               const Ref<HeroInfoWindow_Item>& herowin) {
    _data = data;
    _selectActor = selectedActor;
    _herowin = herowin;
    _itemDetail = herowin->_detailWindow;
    _equipItem->SetItem(data, nullptr, false);
    _equipItem->SetNewMark();
    _slotType = SlotFor(selectedActor, *data);
    herowin->SetCompareStatus(data, false, _slotType, false);
    ShowCompareInfo(_textArmor, compareArmorImage, herowin->_compareCombatArmor);
    ShowCompareInfo(_textDamage, compareDamgeImage, herowin->_compareCombatDmg);
    isCurrent = selectedActor->IsEquipedItemCurPreset(data->_serialID);
    Helper_UI::SetActive(abiltyGroUp, !isCurrent);
    Helper_UI::SetActive(currentEquip, isCurrent);
}

void UIInvenEquipItem::ShowCompareInfo(const Ref<Text>& text, const Ref<Image>& img, float value) {
    CombatChange::Show(value, text, img, increaseSprite, decreaseSprite);
}

void UIInvenEquipItem::ShowSelectedMark(const std::vector<uint64_t>& serialIDList) {
    Helper_UI::SetActive(_selectedMark, _data && std::ranges::count(serialIDList, _data->_serialID) > 0);
}

void UIInvenEquipItem::ShowItemDetail() {
    CloseItemDetail();
    Helper_UI::SetActive(_herowin->itemDetailObj, true);
    GameMgr::PushEscapeFunc(Bind<&HeroInfoWindow_Item::closeDetailWindow>(_herowin));
    _itemDetail->onprocessOpen(_herowin);
    _itemDetail->SetItem(_selectActor, _data, false, false, false, false, _slotType, false);
}

void UIInvenEquipItem::CloseItemDetail() {
    if (_herowin) _herowin->closeDetailWindow();
}
