#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/ItemTables.h"

// A rune that the player owns.
class RuneItem {
public:
    bool IsOwner() const { return IsEquipped; }
    uint64_t GetOwner() const { return _ownerID; }
    void SetOwner(uint64_t owner) { _ownerID = owner; }
    // In percent; `maplevel` is how far the account's maps let runes rise. 0: it cannot be upgraded.
    int32_t GetUpgradeProbability(int32_t maplevel) const;

    DataRef<GDS_ItemRune> _script;
    uint64_t _serialID = 0;
    int32_t _level = 0;
    bool IsEquipped = false;
    int32_t skillid = 0;    // its passive skill
    int32_t _heroidx = 0;   // whom the server last named for it: the wearer while it is worn
    uint64_t _ownerID = 0;  // who wore it when it was added
    bool isNew = false;     // since the player last looked
};
