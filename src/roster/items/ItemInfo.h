/*
 * Pairs an item definition with a count that its own methods keep from being set or decreased
 * below 0.
 */
#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"

struct ProgramItemScript;

// A counted item.
class ItemInfo {
public:
    explicit ItemInfo(const DataRef<ProgramItemScript>& script) : item_script(script) {}

    int32_t ItemCount() const { return item_count; }
    void Increase(int32_t count) { item_count += count; }
    // Taking 7 from 5 leaves 0, not -2.
    void Decrease(int32_t count) { item_count = count < item_count ? item_count - count : 0; }
    void SetFinalCount(int32_t count) {  // a negative count changes nothing
        if (count >= 0) item_count = count;
    }

    // Const, so an entry keeps its definition for life and cannot be assigned over.
    const DataRef<ProgramItemScript> item_script;

private:
    int32_t item_count = 0;
};
