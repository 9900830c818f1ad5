#pragma once

#include <vector>

#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"
#include "net/ServerList.h"

class JewelItem;
struct ServerDefItemJewel;

// The player's stacks of jewels, in the order in which they came. Sockets hold ids of definitions, not
// stacks.
class JewelItemMgr : public SingletonData<JewelItemMgr> {
public:
    void LoadJewelItem(const ServerList<ServerDefItemJewel>& jewels);
    Shared<JewelItem> AddItem(int32_t scriptID, uint64_t serial, const Shared<ServerDefItemJewel>& info);
    bool DeleteItem(uint64_t serial);
    void RemoveAllItems();

    Shared<JewelItem> GetJewelItem(uint64_t serial) const;
    Shared<JewelItem> GetJewelItemByItemID(int32_t id) const;
    std::vector<Shared<JewelItem>> GetJewelListByType(GDE_ItemJewelType type) const;  // None: all
    Shared<JewelItem> GetEquipJewel(int32_t scriptID) const;                          // for show; in no stack

    void UpdateItemCount(uint64_t serial, int32_t count);
    void EquipJewel(uint64_t jewelidx, int32_t jewelCount);

private:
    std::vector<Shared<JewelItem>> _items;
};
