/*
 * Holds the player's jewel stacks in one list, which the shared ItemList functions search by
 * serial, id or type. Loading empties the list and adds a stack for each record with a known
 * definition. Later changes arrive through UpdateItemCount as new totals, and a stack that runs
 * out leaves the list.
 */
#include "roster/items/JewelItemMgr.h"

#include "data/GameDB.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/ItemList.h"
#include "roster/items/JewelItem.h"

void JewelItemMgr::LoadJewelItem(const ServerList<ServerDefItemJewel>& jewels) {
    RemoveAllItems();
    if (!jewels) return;
    for (const Shared<ServerDefItemJewel>& jewel : *jewels) {
        // Has to come before the fields of the record are read.
        jewel->Convert();
        AddItem(jewel->jewelid, jewel->jewelidx, jewel);
    }
}

Shared<JewelItem> JewelItemMgr::AddItem(int32_t scriptID, uint64_t serial,
                                        const Shared<ServerDefItemJewel>& info) {
    const Shared<JewelItem> jewel = GetEquipJewel(scriptID);
    // GetEquipJewel returns a jewel even for an id without a definition, so _script is tested too.
    // The searches below read it unchecked and rely on this.
    if (!jewel || !jewel->_script) return {};
    jewel->_serialID = serial;
    jewel->_count = info->count;
    _items.push_back(jewel);
    return jewel;
}

bool JewelItemMgr::DeleteItem(uint64_t serial) { return ItemList::Delete(_items, serial); }

void JewelItemMgr::RemoveAllItems() { _items.clear(); }

Shared<JewelItem> JewelItemMgr::GetJewelItem(uint64_t serial) const { return ItemList::Find(_items, serial); }

Shared<JewelItem> JewelItemMgr::GetJewelItemByItemID(int32_t id) const {
    return ItemList::First(_items, [&](const JewelItem& jewel) { return jewel._script->ID == id; });
}

std::vector<Shared<JewelItem>> JewelItemMgr::GetJewelListByType(GDE_ItemJewelType type) const {
    return ItemList::Where(_items, [&](const JewelItem& jewel) {
        return type == GDE_ItemJewelType::None || jewel._script->ItemJewelType == type;
    });
}

// Makes a new object at each call, with serial and count 0. Only id 0 gives null.
Shared<JewelItem> JewelItemMgr::GetEquipJewel(int32_t scriptID) const {
    if (scriptID == 0) return {};
    const Shared<JewelItem> jewel = MakeShared<JewelItem>();
    jewel->_script = GameDB::Instance()->FindJewelItem(scriptID);
    return jewel;
}

void JewelItemMgr::UpdateItemCount(uint64_t serial, int32_t count) {
    const Shared<JewelItem> jewel = GetJewelItem(serial);
    if (serial == 0 || !jewel) return;
    jewel->_count = count;
    // Anyone who still holds the pointer sees the final count, though the stack is gone from the
    // list.
    if (count < 1) DeleteItem(serial);
}

void JewelItemMgr::EquipJewel(uint64_t jewelidx, int32_t jewelCount) {
    // jewelCount is what remains in the stack, not the number used.
    UpdateItemCount(jewelidx, jewelCount);
}
