/*
 * Each operation on item records and counts goes straight to NotBuilt, and this code reads none of
 * its arguments. Should that call return, lookups answer with an empty Shared, an empty list, 0 or
 * false, and the void methods change nothing.
 */
#include "roster/ItemInfoMgr.h"

#include "core/NotBuilt.h"

void ItemInfoMgr::Clear() { NotBuilt(); }

void ItemInfoMgr::LoadItem(const ServerList<ServerDefItem>&) { NotBuilt(); }

// The fallback is an empty reference, so a caller has to test the result before using it.
Shared<ItemInfo> ItemInfoMgr::GetItem(int32_t) {
    NotBuilt();
    return {};
}

Shared<ItemInfo> ItemInfoMgr::CreateItem(int32_t, int32_t) {
    NotBuilt();
    return {};
}

void ItemInfoMgr::AddActorSummonItem() { NotBuilt(); }

int32_t ItemInfoMgr::GetItemCount(int32_t) {
    NotBuilt();
    return {};
}

bool ItemInfoMgr::IsItemCount(int32_t, int32_t) {
    NotBuilt();
    return false;
}

std::vector<Shared<ItemInfo>> ItemInfoMgr::GetItemListByTypeID(GDE_ItemType) {
    NotBuilt();
    return {};
}

void ItemInfoMgr::IncreaseItem(int32_t, int32_t) { NotBuilt(); }

void ItemInfoMgr::DecreaseItem(int32_t, int32_t) { NotBuilt(); }

void ItemInfoMgr::SetFinalCount(int32_t, int32_t) { NotBuilt(); }

void ItemInfoMgr::SetNewItem(int32_t) { NotBuilt(); }

bool ItemInfoMgr::IsNewItem(int32_t) {
    NotBuilt();
    return false;
}

void ItemInfoMgr::RemoveNewItem(int32_t) { NotBuilt(); }

void ItemInfoMgr::ClearNewItemList() { NotBuilt(); }

// Reports success without preparing anything.
bool ItemInfoMgr::InitInstance() { return true; }
