#pragma once

#include <cstddef>
#include <cstdint>

#include "core/Game.h"

// The generator behind every roll that can change a battle. Nothing else may draw from it: the same seed
// gives the same battle.
class RandomizerBattle {
public:
    static void Init(uint64_t seed);

    // Both ends included. Draws nothing, and answers `maxValue`, unless that lies above `minValue`.
    static int32_t Rand(int32_t minValue, int32_t maxValue);
    static int32_t Rand_10k() { return Rand(1, 10000); }
    static int32_t Rand_Percentage() { return Rand(1, 100); }
    static double FRand_Percentage() { return Rand(10, 100000) * 0.001; }  // 0.01 to 100

    // An index below `count`; 0 for none. For choices among equals: they follow from the seed as well, but
    // have a sequence of their own and leave that of the rolls alone.
    static size_t Pick(size_t count);
};
