#pragma once

#include <vector>

#include "core/managers/SingletonData.h"
#include "engine/world/StaticEvent.h"
#include "net/ServerList.h"
#include "screens/items/equipment/RuneEnhanceTypes.h"

class ActorData;
class RuneItem;
struct ServerDefItemRune;

// The player's runes, in the order in which they came.
class RuneItemMgr : public SingletonData<RuneItemMgr> {
public:
    // Tells success, rune and old level.
    inline static StaticEvent<bool, Shared<RuneItem>, int32_t> eventOnRuneUpgradeResult;

    void LoadRuneItem(const ServerList<ServerDefItemRune>& runes);
    Shared<RuneItem> AddItem(int32_t scriptID, uint64_t serial, const Shared<ServerDefItemRune>& info);
    bool DeleteItem(uint64_t serial);
    void RemoveAllItems();

    Shared<RuneItem> GetRuneItem(uint64_t serial) const;
    std::vector<Shared<RuneItem>> GetRuneItems(RuneEnhanceTab tab) const;
    bool ableEquipRune(int32_t skillid);
    bool IsAbleNewEquipRune(int32_t skillid) const;
    uint64_t CheckEquipRune(const Shared<ActorData>& hero, int32_t runeSlotNum);  // 0 for none
    int32_t GetHighestLevel() const;
    void OnRuneUpgrade(bool success, uint64_t serial, int32_t level);
    void SetIsNew(int32_t skillid = 0);  // the player has seen those for that skill, or all

private:
    std::vector<Shared<RuneItem>> _items;
};
