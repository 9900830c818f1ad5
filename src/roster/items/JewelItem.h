#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/ItemTables.h"

// A stack of jewels that the player owns. One that sits in a socket has only its row.
class JewelItem {
public:
    DataRef<GDS_ItemJewel> _script;
    uint64_t _serialID = 0;
    int32_t _count = 0;
};
