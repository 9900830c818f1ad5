#include "battle/flow/RandomizerBattle.h"

#include "engine/Random.h"
#include "engine/platform/Log.h"
#include "engine/world/Lasting.h"

namespace {
Lasting<RandomGenerator> generator{RandomGenerator(0)};
Lasting<RandomGenerator> picker{RandomGenerator(1)};
}  // namespace

void RandomizerBattle::Init(uint64_t seed) {
    generator->Seed(seed);
    picker->Seed(~seed);
}

size_t RandomizerBattle::Pick(size_t count) { return picker->Range(0, static_cast<int32_t>(count)); }

int32_t RandomizerBattle::Rand(int32_t minValue, int32_t maxValue) {
    if (maxValue < minValue) Log::Warning("invalid minValue = " + std::to_string(minValue));
    if (maxValue <= minValue) return maxValue;
    return static_cast<int32_t>(minValue + generator->Next() % (int64_t{maxValue} - minValue + 1));
}
