/*
 * Declares the store of counted items, which looks them up by id or type and remembers which ids
 * are marked as new.
 */
#pragma once

#include <map>
#include <vector>

#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"
#include "net/ServerList.h"

class ItemInfo;
struct ServerDefItem;

// Counted items by the id of their definition.
class ItemInfoMgr : public SingletonData<ItemInfoMgr> {
public:
    void Clear();
    void LoadItem(const ServerList<ServerDefItem>& items);
    Shared<ItemInfo> GetItem(int32_t item_id) const;
    // Null, with nothing stored, if the id has no definition.
    Shared<ItemInfo> CreateItem(int32_t item_id, int32_t count);
    void AddActorSummonItem();
    int32_t GetItemCount(int32_t item_id) const;  // 0 for an unknown one
    bool IsItemCount(int32_t item_id, int32_t item_count) const;
    std::vector<Shared<ItemInfo>> GetItemListByTypeID(GDE_ItemType itemType) const;

    // Creates the entry if there is none, whereas the two methods below only log an unknown id.
    void IncreaseItem(int32_t item_id, int32_t count);
    void DecreaseItem(int32_t item_id, int32_t count);  // not below 0
    void SetFinalCount(int32_t item_id, int32_t count);

    void SetNewItem(int32_t item_id);
    bool IsNewItem(int32_t item_id) const;
    void RemoveNewItem(int32_t item_id);
    void ClearNewItemList();

protected:
    bool InitInstance() override;

private:
    // Holds the same objects as _item_by_type, so an entry has to be added to both.
    std::map<int32_t, Shared<ItemInfo>> _itemAll;
    // Within a type the entries stand in the order in which they were created.
    std::map<GDE_ItemType, std::vector<Shared<ItemInfo>>> _item_by_type;
    std::vector<int32_t> _newItemList;  // an id may be there more than once
};
