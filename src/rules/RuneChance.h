#pragma once

#include <cstdint>

#include "data/tables/DataRef.h"

class GameDB;
struct GDS_ItemRune;

// How likely a try raises a rune. The screens show it, and the stand-in server draws by it.
struct RuneChance {
    // In percent; 0: it cannot be upgraded. `mapLevel` is how far the account's maps let runes rise.
    static int32_t Get(const GameDB& tables, const DataRef<GDS_ItemRune>& row, int32_t level,
                       int32_t mapLevel);
};
