/*
 * Adding, finding, equipping and deleting jewels all end in NotBuilt, with the arguments unread.
 * If it returns, the caller gets an empty reference, an empty list or false, and no jewel has been
 * stored or changed.
 */
#include "roster/JewelItemMgr.h"

#include "core/NotBuilt.h"

void JewelItemMgr::LoadJewelItem(const ServerList<ServerDefItemJewel>&) { NotBuilt(); }

Shared<JewelItem> JewelItemMgr::AddItem(int32_t, uint64_t, const Shared<ServerDefItemJewel>&) {
    NotBuilt();
    return {};
}

bool JewelItemMgr::DeleteItem(uint64_t) {
    NotBuilt();
    return false;
}

void JewelItemMgr::RemoveAllItems() { NotBuilt(); }

Shared<JewelItem> JewelItemMgr::GetJewelItem(uint64_t) {
    NotBuilt();
    return {};
}

Shared<JewelItem> JewelItemMgr::GetJewelItemByItemID(int32_t) {
    NotBuilt();
    return {};
}

std::vector<Shared<JewelItem>> JewelItemMgr::GetJewelListByType(GDE_ItemJewelType) {
    NotBuilt();
    return {};
}

Shared<JewelItem> JewelItemMgr::GetEquipJewel(int32_t) {
    NotBuilt();
    return {};
}

void JewelItemMgr::UpdateItemCount(uint64_t, int32_t) { NotBuilt(); }

void JewelItemMgr::EquipJewel(uint64_t, int32_t) { NotBuilt(); }

bool JewelItemMgr::InitInstance() { return true; }

// Does nothing: it does not call RemoveAllItems, so clearing the jewels is a separate step.
void JewelItemMgr::ReleaseInstance() {}
