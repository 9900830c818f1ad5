#include "engine/Random.h"

#include <limits>
#include <set>

#include <gtest/gtest.h>

using namespace engine;

TEST(Random, RangesReachTheirEndsAndNothingElse) {
    Random::Seed(1);
    std::set<int32_t> seen;
    for (int i = 0; i < 500; ++i) seen.insert(Random::Range(-2, 3));
    EXPECT_EQ(seen, (std::set<int32_t>{-2, -1, 0, 1, 2}));

    constexpr int32_t lowest = std::numeric_limits<int32_t>::min(),
                      highest = std::numeric_limits<int32_t>::max();
    bool below = false, above = false;
    for (int i = 0; i < 100; ++i) (Random::Range(lowest, highest) < 0 ? below : above) = true;
    EXPECT_TRUE(below && above);

    EXPECT_EQ(Random::Range(4, 4), 4);
    EXPECT_EQ(Random::Range(4, 1), 4);
    EXPECT_EQ(Random::Range(0.5f, 0.5f), 0.5f);
    for (int i = 0; i < 1000; ++i) {
        const float value = Random::Range(0.1f, 0.3f);
        EXPECT_TRUE(value >= 0.1f && value <= 0.3f);
    }
}

TEST(Random, TheSameSeedGivesTheSameNumbers) {
    RandomGenerator one(77), other(77);
    Random::Seed(5);
    const int32_t first = Random::Range(0, 1'000'000);
    for (int i = 0; i < 10; ++i) EXPECT_EQ(one.Next(), other.Next());
    Random::Seed(5);
    EXPECT_EQ(Random::Range(0, 1'000'000), first);
}
