#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/ItemTables.h"

// A stack of materials, tickets, books or other consumables that the player owns.
class MaterialItem {
public:
    DataRef<GDS_ItemMaterial> _script;
    uint64_t _serialID = 0;
    int32_t _count = 0;
};
