#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/DataCheck.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/TableText.h"
#include "support/SampleWorld.h"

TEST(SampleWorldTest, EveryIdLeadsSomewhere) {
    SampleWorld world;
    const Shared<GameDB> game = GameDB::Instance();
    ASSERT_EQ(game->initInstanceError, "");
    const std::vector<std::string> found = DataCheck::Run(*game);
    EXPECT_TRUE(found.empty()) << ::testing::PrintToString(found);
    EXPECT_TRUE(DataCheck::TextKeys(*game).contains("actor_mark_Spec2"));
}

// The check itself must see what is wrong.
TEST(SampleWorldTest, BrokenReferencesAreNamed) {
    SampleWorld world;
    world.tables["ItemRune.bytes"] = TableText::ToBinary(TypeOf<GDS_ItemRune>(), R"(
        ID   | EquipSkillID | PassiveSkillID | UpgradeSkillID
        1011 | 1011         | 7001           | 7001
        2000 | 31           | 7001           | 7002)");
    world.tables["Achieve.bytes"] = TableText::ToBinary(TypeOf<GDS_Achieve>(), R"(
        ID   | MissionType
        1001 | DontUseUltimate)");
    world.tables["GuideMission.bytes"] =
        TableText::ToBinary(TypeOf<GDS_GuideMission>(), "ID | MissionCount\n1 | 255\n2 | 256");
    world.tables["ShopSeason.bytes"] = TableText::ToBinary(
        TypeOf<GDS_ShopSeason>(), "ID | StartTime | EndTime\n2 | 2026-12-20 | 2027-02-29");
    world.tables["Constance_Shop.bytes"] = TableText::ToBinary(TypeOf<GDS_Constance>(), "KeyString");
    world.projectiles.erase("holy_ball.bytes");
    const std::vector<std::string> found = DataCheck::Run(*GameDB::Instance());
    EXPECT_THAT(
        found,
        ::testing::IsSupersetOf(
            {"ItemRune 2000: EquipSkillID = 31 is not in Skill", "Skill 7001: it upgrades itself",
             "RewardPackage 2: RewardID = 2011 is not in ItemRune",
             "Achieve 1001: a trophy cannot have MissionParam = 0",
             "GuideMission 2: MissionCount = 256 is never reached",
             "ShopSeason 2: \"2026-12-20\" to \"2027-02-29\" are no two days",
             "Constance: ArenaCashCost is missing", "Actor 1020: there is no projectile \"holy_ball\""}));
}

// The chance of a critical hit counts in whole percents.
TEST(SampleWorldTest, EveryTopazIsFeltAlsoAtTheHighestLevel) {
    SampleWorld world;
    for (const auto& [id, jewel] : GameDB::Instance()->DB_ItemJewelMgr.DataList) {
        if (jewel->WeaponAbilityType != GDE_AbilityType::AddCritValue) continue;
        const float levels = static_cast<float>(GameDB::MaxAccountLevel);
        EXPECT_GT(jewel->WeaponAbilityValue / (levels * GameDB::_CritPerLevel), 0.5f) << id;
    }
}

TEST(SampleWorldTest, SomeUnitUsesEveryRuleOfBattle) {
    SampleWorld world;
    EXPECT_THAT(DataCheck::UnusedRules(*GameDB::Instance()), ::testing::IsEmpty());
}

TEST(SampleWorldTest, RulesThatNoUnitOfAMapUsesAreNamed) {
    SampleWorld world;
    world.tables["Spawner.bytes"] = TableText::ToBinary(TypeOf<GDS_Spawner>(), "ID | ActorID\n1 | 5150");
    const std::vector<std::string> unused = DataCheck::UnusedRules(*GameDB::Instance());
    EXPECT_THAT(unused, ::testing::IsSupersetOf({"GDE_SkillResultType Pull", "GDE_ConditionType CC_Stone",
                                                 "PROJECTILE_FLY_TYPE TOP_DOWN", "boss with an ultimate"}));
    EXPECT_THAT(unused, ::testing::Not(::testing::Contains("totem")));  // he plants one
}
