#include <gtest/gtest.h>

#include "data/DataCheck.h"
#include "data/GameDB.h"
#include "support/SampleWorld.h"

TEST(SampleWorldTest, EveryIdLeadsSomewhere) {
    SampleWorld world;
    const Shared<GameDB> game = GameDB::Instance();
    ASSERT_EQ(game->initInstanceError, "");
    const std::vector<std::string> found = DataCheck::Run(*game);
    EXPECT_TRUE(found.empty()) << ::testing::PrintToString(found);
}
