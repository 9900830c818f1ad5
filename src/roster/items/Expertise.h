#pragma once

#include "core/Game.h"

class EquipItem;

// What experience makes of a piece of equipment, as its gauges show it.
struct Expertise {
    static Expertise Of(const EquipItem& item);
    static Expertise Of(const EquipItem& item, int32_t exp);  // 0 is none here, not the item's own

    bool IsMax() const;

    int32_t level = 0;
    float fill = 0;  // the way from this level to the next, 0 to 1
};
