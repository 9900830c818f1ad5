#include "engine/Random.h"

#include <limits>
#include <random>

namespace engine {

namespace {

RandomGenerator& EngineWide() {
    static RandomGenerator generator{(uint64_t{std::random_device{}()} << 32) | std::random_device{}()};
    return generator;
}

}  // namespace

RandomGenerator::RandomGenerator() { Seed(EngineWide().NextBits()); }

void RandomGenerator::Seed(uint64_t seed) { state = seed; }

// SplitMix64: good numbers from any seed, neighbouring ones and 0 included.
uint64_t RandomGenerator::NextBits() {
    uint64_t bits = state += 0x9e3779b97f4a7c15;
    bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
    return bits ^ (bits >> 31);
}

int32_t RandomGenerator::Next() { return Range(0, std::numeric_limits<int32_t>::max()); }

int32_t RandomGenerator::Range(int32_t minimum, int32_t end) {
    if (end <= minimum) return minimum;
    const uint64_t count = static_cast<uint64_t>(int64_t{end} - minimum);
    return static_cast<int32_t>(minimum + static_cast<int64_t>((NextBits() >> 32) * count >> 32));
}

float RandomGenerator::Range(float minimum, float maximum) {
    constexpr double largest = (1 << 24) - 1;
    const double share = static_cast<double>(NextBits() >> 40) / largest;
    return static_cast<float>(minimum + (static_cast<double>(maximum) - minimum) * share);
}

void Random::Seed(uint64_t seed) { EngineWide().Seed(seed); }
int32_t Random::Range(int32_t minimum, int32_t end) { return EngineWide().Range(minimum, end); }
float Random::Range(float minimum, float maximum) { return EngineWide().Range(minimum, maximum); }

}  // namespace engine
