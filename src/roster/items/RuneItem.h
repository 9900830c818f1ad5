#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/ItemTables.h"

// A rune that the player owns.
class RuneItem {
public:
    uint64_t GetOwner() const;  // the hero who wears it, by the talent presets of all; 0 for none
    bool IsOwner() const { return GetOwner() != 0; }
    // In percent; `maplevel` is how far the account's maps let runes rise. 0: it cannot be upgraded.
    int32_t GetUpgradeProbability(int32_t maplevel) const;

    DataRef<GDS_ItemRune> _script;
    uint64_t _serialID = 0;
    int32_t _level = 0;
    int32_t skillid = 0;  // its passive skill
    bool isNew = false;   // since the player last looked
};
