/*
 * Defines the members of EquipItemMgr, which hand over to NotBuilt() without reading their
 * arguments or keeping any item. If that call returns, those with a result answer with false, 0,
 * an empty Item or an empty vector. InitInstance alone does without the call and reports success.
 */
#include "roster/EquipItemMgr.h"

#include "core/NotBuilt.h"

void EquipItemMgr::LoadEquipItem(const ServerList<ServerDefItem>&) { NotBuilt(); }

// No item is made or stored, and the Item that comes back is empty, so it must be checked before
// use.
EquipItemMgr::Item EquipItemMgr::AddItem(int32_t, uint64_t, uint64_t, GDE_ItemSlotType,
                                         const Shared<ServerDefItem>&) {
    NotBuilt();
    return {};
}

bool EquipItemMgr::DeleteItem(uint64_t) {
    NotBuilt();
    return false;
}

// One answer stands for the whole vector: false does not say which of its entries it concerns.
bool EquipItemMgr::DeleteItem(const std::vector<uint64_t>&) {
    NotBuilt();
    return false;
}

void EquipItemMgr::RemoveAllItems() { NotBuilt(); }

// The four GetEquipItem overloads differ only in how the wearer and slot are given, and the
// argument types pick one. Each returns an empty Item, which callers must be ready for.
EquipItemMgr::Item EquipItemMgr::GetEquipItem(uint64_t) {
    NotBuilt();
    return {};
}

EquipItemMgr::Item EquipItemMgr::GetEquipItem(uint64_t, GDE_ItemSlotType) {
    NotBuilt();
    return {};
}

EquipItemMgr::Item EquipItemMgr::GetEquipItem(uint64_t, int32_t, GDE_ItemSlotType) {
    NotBuilt();
    return {};
}

EquipItemMgr::Item EquipItemMgr::GetEquipItem(const Shared<ActorData>&, GDE_ItemSlotType) {
    NotBuilt();
    return {};
}

EquipItemMgr::Item EquipItemMgr::GetEquipDefaultItem(uint64_t, GDE_ItemSlotType) {
    NotBuilt();
    return {};
}

// The vector is returned by value and is empty, so a caller may loop over it without a check but
// must not take its first element unasked.
std::vector<EquipItemMgr::Item> EquipItemMgr::GetSlotEquipItems(uint64_t, int32_t) {
    NotBuilt();
    return {};
}

std::vector<EquipItemMgr::Item> EquipItemMgr::GetEquipSetItemList(uint64_t, int32_t) {
    NotBuilt();
    return {};
}

int32_t EquipItemMgr::SetItemCount(uint64_t, int32_t) {
    NotBuilt();
    return {};
}

std::vector<EquipItemMgr::Item> EquipItemMgr::GetPartsTypeEquipList(GDE_ItemPartsType, bool,
                                                                    GDE_ActorClassType, uint64_t, bool,
                                                                    bool) {
    NotBuilt();
    return {};
}

int32_t EquipItemMgr::GetItemCount() {
    NotBuilt();
    return {};
}

// The two Equip overloads differ in the second argument, a number here and an Item below. Both
// answer false, and nothing is equipped.
bool EquipItemMgr::Equip(uint64_t, uint64_t, GDE_ItemSlotType) {
    NotBuilt();
    return false;
}

bool EquipItemMgr::Equip(uint64_t, const Item&, GDE_ItemSlotType) {
    NotBuilt();
    return false;
}

EquipItemMgr::Item EquipItemMgr::EquipDefaultItem(uint64_t, GDE_ItemSlotType) {
    NotBuilt();
    return {};
}

bool EquipItemMgr::UnEquip(const Item&, GDE_ItemSlotType) {
    NotBuilt();
    return false;
}

void EquipItemMgr::UnEquipAll(uint64_t) { NotBuilt(); }

void EquipItemMgr::ResetActorEquipItems(uint64_t, const Shared<ServerDefHeroPreset>&) { NotBuilt(); }

void EquipItemMgr::UnEquipPresetItems(const std::vector<uint64_t>&) { NotBuilt(); }

void EquipItemMgr::EquipJewel(uint64_t, int32_t, int32_t) { NotBuilt(); }

void EquipItemMgr::SetIsNew(GDE_ActorClassType) { NotBuilt(); }

std::vector<EquipItemMgr::Item> EquipItemMgr::GetNewItemList() {
    NotBuilt();
    return {};
}

void EquipItemMgr::OnChangeItemData(uint64_t) { NotBuilt(); }

void EquipItemMgr::SocketingEquipItem(const Item&) { NotBuilt(); }

void EquipItemMgr::ReinforceEquipitem(const Item&) { NotBuilt(); }

void EquipItemMgr::SetDisassembList(const std::vector<uint64_t>&) { NotBuilt(); }

bool EquipItemMgr::SelectDiassembleItem(uint64_t) {
    NotBuilt();
    return false;
}

void EquipItemMgr::SetDetailItem(const Ref<UIItemDetail>&) { NotBuilt(); }

void EquipItemMgr::UnloadDetail() { NotBuilt(); }

// Answers false without looking at any item.
bool EquipItemMgr::IsHaveMaxLevelItem() {
    NotBuilt();
    return false;
}

// True without any preparation, so start-up does not hinge on NotBuilt().
bool EquipItemMgr::InitInstance() { return true; }
