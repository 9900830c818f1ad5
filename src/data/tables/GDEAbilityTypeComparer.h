#pragma once

#include "core/Game.h"

#include <cstddef>

#include "data/tables/DesignEnums.h"

// Compares ability types as plain numbers, for maps that have them as keys.
struct GDEAbilityTypeComparer {
    bool operator()(GDE_AbilityType x, GDE_AbilityType y) const { return x == y; }
    size_t operator()(GDE_AbilityType type) const { return static_cast<size_t>(ToInt(type)); }  // the hash
};
