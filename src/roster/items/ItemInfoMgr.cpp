/*
 * Keeps the counted items in two indexes, by id and by type, which share the same ItemInfo
 * objects, so a changed count shows in both. LoadItem rebuilds them from the server's list, and
 * the increase, decrease and set methods adjust single entries afterwards. The marks for new items
 * are a separate list with its own methods.
 */
#include "roster/items/ItemInfoMgr.h"

#include <algorithm>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/platform/Log.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/ItemInfo.h"

namespace {

void LogMissing(const char* what, int32_t item_id) {
    if (Log::IsDebugBuild())
        Log::Error(std::string(what) + " used item id='" + std::to_string(item_id) + "'");
}

}  // namespace

void ItemInfoMgr::Clear() {
    // The marks in _newItemList are not touched, so they outlive a reload.
    _itemAll.clear();
    for (int32_t type = 0; type < ToInt(GDE_ItemType::End); ++type)
        _item_by_type[static_cast<GDE_ItemType>(type)].clear();
}

void ItemInfoMgr::LoadItem(const ServerList<ServerDefItem>& items) {
    Clear();
    if (items) {
        for (const Shared<ServerDefItem>& item : *items) {
            if (!item) continue;
            // In these records the level field carries the count. Records with the same id add up:
            // levels 3 and 4 give one entry of 7.
            if (const Shared<ItemInfo> known = GetItem(item->itemid))
                known->Increase(item->level);
            else
                CreateItem(item->itemid, item->level);
        }
    }
    // Runs even when the server sent no list.
    AddActorSummonItem();
}

Shared<ItemInfo> ItemInfoMgr::GetItem(int32_t item_id) const {
    const auto found = _itemAll.find(item_id);
    return found == _itemAll.end() ? nullptr : found->second;
}

// Meant for an id that GetItem does not find, which the callers here check. A second call would
// replace the entry in _itemAll but leave the older one in its type's list.
Shared<ItemInfo> ItemInfoMgr::CreateItem(int32_t item_id, int32_t count) {
    const DataRef<ProgramItemScript> script = GameDB::Instance()->FindItem(item_id);
    if (!script) {
        LogMissing("invalid item id.", item_id);
        return {};
    }
    const Shared<ItemInfo> item = MakeShared<ItemInfo>(script);
    // A negative count is ignored by the new entry, which then stays at 0.
    item->SetFinalCount(count);
    _itemAll[item_id] = item;
    _item_by_type[script->ItemType].push_back(item);
    return item;
}

void ItemInfoMgr::AddActorSummonItem() {
    // These two get an entry with count 0 if the player has none, so that lists by type include
    // them.
    for (const int32_t item_id : {2001, 2002})
        if (!GetItem(item_id)) CreateItem(item_id, 0);
}

int32_t ItemInfoMgr::GetItemCount(int32_t item_id) const {
    const Shared<ItemInfo> item = GetItem(item_id);
    return item ? item->ItemCount() : 0;
}

bool ItemInfoMgr::IsItemCount(int32_t item_id, int32_t item_count) const {
    // An unknown id counts as 0, so it still meets a demand of 0.
    return GetItemCount(item_id) >= item_count;
}

std::vector<Shared<ItemInfo>> ItemInfoMgr::GetItemListByTypeID(GDE_ItemType itemType) const {
    const auto found = _item_by_type.find(itemType);
    // The vector is a copy but its entries are shared: later counts show through, later additions
    // do not.
    return found == _item_by_type.end() ? std::vector<Shared<ItemInfo>>() : found->second;
}

void ItemInfoMgr::IncreaseItem(int32_t item_id, int32_t count) {
    if (item_id < 1) return;
    if (const Shared<ItemInfo> item = GetItem(item_id))
        item->Increase(count);
    else
        CreateItem(item_id, count);
}

void ItemInfoMgr::DecreaseItem(int32_t item_id, int32_t count) {
    if (const Shared<ItemInfo> item = GetItem(item_id))
        item->Decrease(count);
    else
        LogMissing("not found item.", item_id);
}

void ItemInfoMgr::SetFinalCount(int32_t item_id, int32_t count) {
    if (const Shared<ItemInfo> item = GetItem(item_id))
        item->SetFinalCount(count);
    else
        LogMissing("not found item.", item_id);
}

void ItemInfoMgr::SetNewItem(int32_t item_id) {
    if (GameDB::Instance()->FindItem(item_id)) _newItemList.push_back(item_id);
}

bool ItemInfoMgr::IsNewItem(int32_t item_id) const {
    return std::ranges::find(_newItemList, item_id) != _newItemList.end();
}

void ItemInfoMgr::RemoveNewItem(int32_t item_id) {
    const auto found = std::ranges::find(_newItemList, item_id);
    // Removes one mark only; an id marked twice is still new after the first call.
    if (found != _newItemList.end()) _newItemList.erase(found);
}

void ItemInfoMgr::ClearNewItemList() { _newItemList.clear(); }

bool ItemInfoMgr::InitInstance() {
    Clear();
    return true;
}
