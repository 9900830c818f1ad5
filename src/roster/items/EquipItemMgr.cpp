/*
 * Holds the player's equipment in one list and marks each item with its wearer and slot. Items
 * enter through AddItem, either from the server's records or as default pieces made here, and the
 * window and event methods work on those same shared objects. Most lookups by hero go from the
 * hero to a preset, from there to a serial and then to the list, while default pieces are found by
 * their owner mark. Equip and UnEquip change only the mark on the item, so whoever changes a
 * preset must keep the two in step.
 */
#include "roster/items/EquipItemMgr.h"

#include <algorithm>

#include "assets/ResourceMgr.h"
#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"
#include "roster/items/EquipItem.h"
#include "roster/items/ItemList.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

// ---- Items come and go ----

void EquipItemMgr::LoadEquipItem(const ServerList<ServerDefItem>& items) {
    // Everything goes, default pieces included, even if the reply brings no list.
    RemoveAllItems();
    if (!items) return;
    for (const Shared<ServerDefItem>& item : *items) {
        item->Convert();
        // The record gives the hero but no slot is taken from it, so even a worn item starts with
        // None. ResetActorEquipItems sets the slot later from a preset.
        AddItem(item->itemid, item->itemidx, SerialOf(item->heroidx), GDE_ItemSlotType::None, item);
    }
}

EquipItemMgr::Item EquipItemMgr::AddItem(int32_t scriptID, uint64_t itemSerialID, uint64_t ownerActor,
                                         GDE_ItemSlotType slot, const Shared<ServerDefItem>& info) {
    const DataRef<ProgramItemScript> script = GameDB::Instance()->FindEqipItem(scriptID);
    // An item without a script row never enters the list. The other methods rely on this and read
    // _script of a listed item without testing it.
    if (scriptID == 0 || !script) return {};
    const Item item = MakeShared<EquipItem>(script, itemSerialID);
    item->SetOwner(ownerActor, slot);
    item->_info = info;
    _items.push_back(item);
    return item;
}

bool EquipItemMgr::DeleteItem(uint64_t serialID) { return ItemList::Delete(_items, serialID); }

void EquipItemMgr::DeleteItem(const std::vector<uint64_t>& itemidxlist) {
    // Raised after the removal, and only for a serial whose deletion succeeded. Deleting a single
    // item by its serial raises nothing.
    for (const uint64_t serialID : itemidxlist)
        if (DeleteItem(serialID)) eventChangeItemCount.Raise(serialID, 0);
}

void EquipItemMgr::RemoveAllItems() { _items.clear(); }

// ---- Finding them ----

EquipItemMgr::Item EquipItemMgr::GetEquipItem(uint64_t itemSerialID) const {
    return ItemList::Find(_items, itemSerialID);
}

EquipItemMgr::Item EquipItemMgr::GetEquipItem(uint64_t actorID, GDE_ItemSlotType slottype) const {
    return GetEquipItem(ActorDataMgr::Instance()->FindActor(actorID), slottype);
}

EquipItemMgr::Item EquipItemMgr::GetEquipItem(const Shared<ActorData>& actor,
                                              GDE_ItemSlotType slottype) const {
    // Without a preset number, the one the hero has currently chosen counts.
    return actor ? GetEquipItem(actor, actor->presetSlot, slottype) : nullptr;
}

EquipItemMgr::Item EquipItemMgr::GetEquipItem(uint64_t actorID, int32_t presetSlot,
                                              GDE_ItemSlotType slottype) const {
    return GetEquipItem(ActorDataMgr::Instance()->FindActor(actorID), presetSlot, slottype);
}

EquipItemMgr::Item EquipItemMgr::GetEquipItem(const Shared<ActorData>& actor, int32_t presetSlot,
                                              GDE_ItemSlotType slottype) const {
    // A missing hero, a missing preset, a slot that ItemIn has no field for and a serial of 0 all
    // end in an empty result. The serial 0 means that nothing from the list is worn there; Equip
    // turns the same 0 into the default piece.
    const Shared<ServerDefHeroPreset> preset = actor ? actor->GetPreset(presetSlot) : nullptr;
    const uint64_t* serial = preset ? ItemIn(*preset, slottype) : nullptr;
    return serial != nullptr && *serial != 0 ? GetEquipItem(*serial) : nullptr;
}

EquipItemMgr::Item EquipItemMgr::GetEquipDefaultItem(uint64_t actorID, GDE_ItemSlotType slottype) const {
    const int32_t id = DefaultItemID(slottype);
    // Searches from the back, so the piece added last wins. The owner must match because each hero
    // gets a piece of its own with the same script ID. The test for 0 makes slots without a
    // default piece come out empty.
    const auto found = std::find_if(_items.rbegin(), _items.rend(), [&](const Item& item) {
        return id != 0 && item->_script->ID == id && item->GetOwner() == actorID;
    });
    return found == _items.rend() ? nullptr : *found;
}

int32_t EquipItemMgr::DefaultItemID(GDE_ItemSlotType slot) {
    if (slot == GDE_ItemSlotType::Helmet) return GameDB::DefaultHeadItemID;
    if (slot == GDE_ItemSlotType::Chest) return GameDB::DefaultChestItemID;
    return 0;
}

std::vector<EquipItemMgr::Item> EquipItemMgr::WornItems(uint64_t actorID, int32_t presetSlot,
                                                        std::initializer_list<GDE_ItemSlotType> slots) {
    const Shared<ActorData> actor = ActorDataMgr::Instance()->FindActor(actorID);
    std::vector<Item> items;
    // Empty slots are skipped, so an index in the result does not tell the slot; only the order of
    // the slots is kept.
    for (const GDE_ItemSlotType slot : slots)
        if (const Item item = GetEquipItem(actor, presetSlot, slot)) items.push_back(item);
    return items;
}

std::vector<EquipItemMgr::Item> EquipItemMgr::GetSlotEquipItems(uint64_t actorID, int32_t presetSlot) {
    using enum GDE_ItemSlotType;
    return WornItems(actorID, presetSlot, {Weapon, Helmet, Chest, Back, Neck, Ring1, Ring2});
}

std::vector<EquipItemMgr::Item> EquipItemMgr::GetEquipSetItemList(uint64_t actorID, int32_t presetSlot) {
    using enum GDE_ItemSlotType;
    // Helmet and chest come before the weapon here, unlike in GetSlotEquipItems. Removing the
    // items outside a set keeps that order.
    std::vector<Item> items =
        WornItems(actorID, presetSlot, {Helmet, Chest, Weapon, Back, Neck, Ring1, Ring2});
    std::erase_if(items,
                  [](const Item& item) { return item->_script->ItemGradeType != GDE_ItemGradeType::Set; });
    return items;
}

int32_t EquipItemMgr::SetItemCount(uint64_t actorID, int32_t presetSlot) {
    return static_cast<int32_t>(GetEquipSetItemList(actorID, presetSlot).size());
}

std::vector<EquipItemMgr::Item> EquipItemMgr::GetPartsTypeEquipList(GDE_ItemPartsType partsType,
                                                                    bool is_smithy,
                                                                    GDE_ActorClassType classType,
                                                                    uint64_t actorSerial, bool isOwnerFilter,
                                                                    bool isNew) const {
    // The order of the tests matters, as two of them settle the answer early. Without a parts type
    // only the owner filter counts, and smithy, class, hero and isNew are ignored. For the smithy,
    // class, owner filter and isNew are ignored once the type fits: an accessory always passes,
    // other items need a primary or a random ability.
    return ItemList::Where(_items, [&](const EquipItem& item) {
        if (item._script->IsDefaultItem()) return false;
        if (partsType == GDE_ItemPartsType::None) return !isOwnerFilter || !item.IsOwner();
        // The serial is not compared with the owner: anything but 0 leaves out all worn items,
        // including those of that very hero.
        if (actorSerial != 0 && item.IsOwner()) return false;
        if (item._script->ItemPartsType != partsType) return false;
        // The smithy takes what it can enchant.
        if (is_smithy)
            return item._script->IsAccessory() || (item._info && (item._info->primaryAbilityType != 0 ||
                                                                  item._info->randomAbilityCount > 0));
        if (classType != GDE_ActorClassType::None && !item._script->CheckActorClassType(classType))
            return false;
        return (!isOwnerFilter || !item.IsOwner()) && (!isNew || item.isNew);
    });
}

// The default pieces are the client's own: the server counts no room for them.
int32_t EquipItemMgr::GetItemCount() const {
    return static_cast<int32_t>(
        std::ranges::count_if(_items, [](const Item& item) { return !item->_script->IsDefaultItem(); }));
}

// ---- Wearing ----

bool EquipItemMgr::Equip(uint64_t actorSerialID, uint64_t itemSerialID, GDE_ItemSlotType slot) {
    // The serial 0 asks for the default piece, so it succeeds for helmet and chest and answers
    // false for slots that have none.
    if (itemSerialID == 0) return static_cast<bool>(EquipDefaultItem(actorSerialID, slot));
    return Equip(actorSerialID, GetEquipItem(itemSerialID), slot);
}

bool EquipItemMgr::Equip(uint64_t actorSerialID, const Item& item, GDE_ItemSlotType slot) {
    if (!item) return false;
    // Only this item is marked. The one worn in that slot before keeps its owner until UnEquip or
    // UnEquipAll clears it.
    item->SetOwner(actorSerialID, slot);
    item->isNew = false;
    return true;
}

EquipItemMgr::Item EquipItemMgr::EquipDefaultItem(uint64_t actorid, GDE_ItemSlotType slot) {
    const int32_t id = DefaultItemID(slot);
    if (id == 0) return {};
    // An existing piece of this hero is used again, so repeated calls do not fill the list with
    // copies. A new one gets a serial made by the client and no server record. If its script row
    // is missing, AddItem returns empty, Equip does nothing and the caller gets an empty item.
    Item item = GetEquipDefaultItem(actorid, slot);
    if (!item) item = AddItem(id, TaviUtil::getNextUniqueID(), actorid, slot, nullptr);
    Equip(actorid, item, slot);
    return item;
}

bool EquipItemMgr::UnEquip(const Item& item, GDE_ItemSlotType slotType) {
    // False means that nothing changed, either because there is no item or because nobody wears
    // it. On success the item keeps the given slot although it has no owner, while UnEquipAll sets
    // the slot to None.
    if (!item || !item->IsOwner()) return false;
    item->SetOwner(0, slotType);
    return true;
}

void EquipItemMgr::UnEquipAll(uint64_t actorID) {
    for (const Item& item : _items)
        if (item->GetOwner() == actorID) item->SetOwner(0, GDE_ItemSlotType::None);
}

void EquipItemMgr::ResetActorEquipItems(uint64_t actorSerialID, const Shared<ServerDefHeroPreset>& preset) {
    using enum GDE_ItemSlotType;
    // A slot holding 0 gets the default piece for helmet and chest and is passed over for the
    // others. Items marked under another preset are not cleared here. UnEquipAll does that and has
    // to run before this loop, because afterwards it would clear the new marks as well.
    for (const GDE_ItemSlotType slot : {Weapon, Chest, Helmet, Back, Neck, Ring1, Ring2})
        Equip(actorSerialID, *ItemIn(*preset, slot), slot);
}

void EquipItemMgr::UnEquipPresetItems(const std::vector<uint64_t>& itemidxlist) {
    for (const uint64_t serialID : itemidxlist) {
        // The hero is found by the owner mark, and then all of its presets are gone through, not
        // just the current one. Items that are unknown or that no hero wears are skipped.
        const Item item = GetEquipItem(serialID);
        const Shared<ActorData> wearer =
            item ? ActorDataMgr::Instance()->FindActor(item->GetOwner()) : nullptr;
        if (!wearer) continue;
        for (const int32_t slot : wearer->GetPresetSlots()) wearer->UnEquipPresets(slot, item);
    }
}

void EquipItemMgr::EquipJewel(uint64_t itemidx, int32_t jewelSlot, int32_t jewelid) {
    const Item item = GetEquipItem(itemidx);
    // This test also protects the lines below: an item without a record counts 0 sockets, so _info
    // is set whenever the switch is reached. A socket number outside 1 to 3 changes nothing, and
    // no event is raised.
    if (!item || !item->IsOpenJewelSocket()) return;
    switch (jewelSlot) {
        case 1: item->_info->jewelSlotID1 = jewelid; break;
        case 2: item->_info->jewelSlotID2 = jewelid; break;
        case 3: item->_info->jewelSlotID3 = jewelid; break;
        default: break;
    }
}

// ---- For the item screens ----

void EquipItemMgr::SetIsNew(GDE_ActorClassType classType) {
    for (const Item& item : _items) {
        if (item->_script->IsDefaultItem()) continue;
        // None stands for every class. Otherwise items that this class cannot wear stay marked as
        // new.
        if (classType == GDE_ActorClassType::None || item->_script->CheckActorClassType(classType))
            item->isNew = false;
    }
}

std::vector<EquipItemMgr::Item> EquipItemMgr::GetNewItemList() const {
    return ItemList::Where(_items, [](const EquipItem& item) { return item.isNew; });
}

void EquipItemMgr::OnChangeItemData(uint64_t itemidx) { eventChangeItemData.Raise(itemidx); }

void EquipItemMgr::SocketingEquipItem(const Item& item) {
    if (item->IsOpenJewelSocket()) {
        Tell("ui_msg_equip_socketing_none");
        return;
    }
    // Set before the window opens, so that the window can already read it while opening. The same
    // holds for _reinForceItem and the list for taking apart.
    _socketItem = item;
    UIMgr::Instance()->OpenHere(SubWindowType::socketing);
}

void EquipItemMgr::ReinforceEquipitem(const Item& item) {
    _reinForceItem = item;
    UIMgr::Instance()->OpenHere(SubWindowType::Reinforce);
}

void EquipItemMgr::SetDisassembList(const SerialList& list) {
    if (list && list->empty()) return;
    // A copy, because SelectDiassembleItem adds and removes entries and must not change the
    // caller's list.
    if (list) _disassemblItemlist = MakeShared<std::vector<uint64_t>>(*list);
    UIMgr::Instance()->OpenHere(SubWindowType::dissassemble);
}

bool EquipItemMgr::SelectDiassembleItem(uint64_t idx) {
    if (!_disassemblItemlist) return false;
    // Works as a switch: with 5 and 7 selected, choosing 7 leaves 5 and answers true, and choosing
    // 7 again adds it back and answers false. Before any list was set, the answer is false and
    // nothing is selected.
    const bool wasSelected = std::erase(*_disassemblItemlist, idx) > 0;
    if (!wasSelected) _disassemblItemlist->push_back(idx);
    return wasSelected;
}

void EquipItemMgr::SetDetailItem(const Ref<UIItemDetail>& panel) {
    // An empty panel is ignored, so the known one stays until UnloadDetail releases it.
    if (panel) _disassembleDetail = panel;
}

void EquipItemMgr::UnloadDetail() {
    if (_disassembleDetail) ResourceMgr::Instance()->UnloadItemDatail(_disassembleDetail);
    // Dropped after unloading, so that a second call does not unload the same panel again.
    _disassembleDetail = nullptr;
}

bool EquipItemMgr::IsHaveMaxLevelItem() const {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    // The bonus from experience decides, not the item's level, and the 0 passed in stands for the
    // item's own experience. A default piece has no record and so a bonus of 0. Without a selected
    // hero the answer is false.
    return hero && std::ranges::any_of(_items, [&](const Item& item) {
               return item->GetOwner() == hero->actorSerialID() &&
                      item->GetExpBonus(0) == GameDB::ItemExpertiseMaxLevel;
           });
}
