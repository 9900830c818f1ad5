#pragma once

#include "data/tables/DataRef.h"

struct GDS_ShopGamble;

// One offer of the random shop.
class ShopGambleItemInfo {
public:
    void Init(const DataRef<GDS_ShopGamble>& row) { _script = row; }

    DataRef<GDS_ShopGamble> _script;
};
