/*
 * Fills the seven slots with what a hero wears and reacts to taps on them. Both ways to open go
 * through Init, which pairs each slot with its type, and then Reset, which walks those pairs; the
 * way for battle results adds SetEquipExp. A tap is handed to the equipment tab, which filters its
 * list or shows the piece. Reset asks EquipItemMgr for the pieces each time, so a change is shown
 * by calling it again.
 */
#include "screens/items/equipment/HeroInfoEquipSlots.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/ui/Button.h"
#include "net/packets/ServerRecords.h"
#include "roster/display/UIEquipItem.h"
#include "roster/heroes/ActorData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/equipment/HeroInfoWindow_Item.h"
#include "screens/items/equipment/UIEquipSlot.h"
#include "screens/items/equipment/UIInven.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/UIAssetIcon.h"

DESCRIBE_COMPONENT(HeroInfoEquipSlots, Component,
                   FIELDS(_image, _weapon, _helmet, _chest, _back, _necklace, _ring1, _ring2))

void HeroInfoEquipSlots::onprocessOpen(const Ref<HeroInfoWindow_Item>& herowin, bool,
                                       const Shared<ActorData>& selectedData) {
    // A call without a window keeps the one from before.
    if (herowin) _heroInfoWindowItem = herowin;
    Init(false);
    Reset(selectedData);
}

void HeroInfoEquipSlots::onprocessOpen(const Shared<ActorData>& selectedData) {
    GetObject()->SetActive(true);
    Init(true);
    Reset(selectedData);
    // Comes after Reset, because it reads the pieces out of the slots.
    SetEquipExp(selectedData);
}

void HeroInfoEquipSlots::Init(bool isExp) {
    using enum GDE_ItemSlotType;
    // std::exchange returns the old value and leaves false, so the first call alone fills _slots
    // and decides about the taps. An object first opened for battle results gets no tap handlers
    // later either.
    if (!std::exchange(_needInit, false)) return;
    _slots = {{Weapon, _weapon}, {Helmet, _helmet}, {Chest, _chest}, {Back, _back},
              {Neck, _necklace}, {Ring1, _ring1},   {Ring2, _ring2}};
    for (const auto& [type, slot] : _slots) {
        if (isExp || !slot->_button) continue;
        slot->_button->clicked.Clear();
        slot->_button->clicked.Add(Bind<&HeroInfoEquipSlots::OnSlotClick>(this, type, slot));
    }
}

void HeroInfoEquipSlots::Reset(const Shared<ActorData>& selectedData) {
    // The loop below reads the hero's serial ID, so he must not be null.
    _actor = selectedData;
    for (const auto& [type, slot] : _slots)
        slot->SetItem(EquipItemMgr::Instance()->GetEquipItem(_actor, type), _actor->actorSerialID(), type,
                      false);
}

void HeroInfoEquipSlots::SetEquipExp(const Shared<ActorData>& selectedData) {
    if (_image) _image->LoadActorIcon(selectedData->actorID(), false);
    const Ref<BattleStage> stage = CurStage();
    if (!stage) return;
    for (const auto& [type, slot] : _slots) {
        Helper_UI::SetActive(slot->_button, false);  // a tap reaches the icon, which explains the piece
        const Shared<EquipItem>& item = slot->GetItemData();
        if (!item || !item->_info) continue;
        // This is the starting state: no gain, and a last argument that is true at full
        // experience, such as 500 of 500. A result for the same piece with addexp above 0 then
        // replaces it; one with 0 leaves it.
        slot->SetExp(0, item->_info->exp, item->_info->exp >= item->ItemMaxExp());
        for (const Shared<ServerDefBattleResultItem>& gain : Entries(stage->sectorResult.resultItemList))
            if (gain->itemidx == item->_serialID && gain->addexp > 0)
                slot->SetExp(gain->addexp, gain->exp, false);
    }
}

void HeroInfoEquipSlots::OnSlotClick(GDE_ItemSlotType slotType, Ref<UIEquipSlot> slotUI) {
    if (!_heroInfoWindowItem) return;
    _heroInfoWindowItem->closeDetailWindow();  // a piece chosen for taking apart may be on show
    // An empty slot that isEquipAbleItem accepts narrows the list to its kind of part. Any other
    // empty slot goes on with a null piece, which OnSelectEquipSlotItem ignores.
    if (!slotUI->GetItemData() && EquipItemMgr::Instance()->isEquipAbleItem(_actor, slotType))
        return _heroInfoWindowItem->inven()->FilterPartsType(slotUI->partsType, true);
    _heroInfoWindowItem->OnSelectEquipSlotItem(slotUI->GetItemData(), true, true, slotType);
}

void HeroInfoEquipSlots::OnChangeEquipItem(const Shared<ActorData>& actor, int32_t presetSlot, uint64_t,
                                           uint64_t) {
    // A change to another hero, or to a preset that is not his current one, does not touch these
    // slots.
    if (actor && actor == _actor && presetSlot == actor->presetSlot) Reset(actor);
}
