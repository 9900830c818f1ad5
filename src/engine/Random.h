#pragma once

#include <cstdint>

namespace engine {

// A generator of one's own: the same seed gives the same numbers on every machine.
class RandomGenerator {
public:
    RandomGenerator();  // seeded from the engine-wide generator
    explicit RandomGenerator(uint64_t seed) { Seed(seed); }
    void Seed(uint64_t seed);

    int32_t Next();                               // from 0 to the largest int32_t, that one excluded
    int32_t Range(int32_t minimum, int32_t end);  // `end` excluded; `minimum` when the range is empty
    float Range(float minimum, float maximum);    // both included

private:
    uint64_t NextBits();
    uint64_t state = 0;
};

// The engine-wide generator. Seeded from the device at the start; tests seed it by hand.
class Random {
public:
    static void Seed(uint64_t seed);

    static int32_t Range(int32_t minimum, int32_t end);  // `end` excluded; `minimum` when the range is empty
    static float Range(float minimum, float maximum);    // both included
    static float Value() { return Range(0.0f, 1.0f); }
};

}  // namespace engine
