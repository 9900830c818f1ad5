#include <gtest/gtest.h>

#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/ActorLastStat.h"
#include "battle/combat/GameCalculation.h"
#include "battle/flow/BattleDataMgr.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "support/BattleField.h"

struct StatsInBattleTest : ::testing::Test, BattleField {};

TEST_F(StatsInBattleTest, TheLobbyKnowsTheHealthThatAHeroHasInBattle) {
    for (const uint64_t serial : {1, 2, 3}) {
        NewFight(1);
        const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(serial);
        EXPECT_EQ(hero->GetMaxHP(false), AddHero(serial, {})->actorStatus().GetMaxHP());
        EXPECT_GT(hero->GetMaxHP(false), GameCalculation::MaxHP(hero->actorScript(), hero->actorLevel(), {}));
    }
}

TEST_F(StatsInBattleTest, AndThatOfTheEnemiesOfEveryMap) {
    for (const auto& [id, map] : GameDB::Instance()->FindBattleMapList())
        for (const BattleActorData& enemy : BattleDataMgr::Instance()->FindFildeEneymy(map->ID)) {
            NewFight(1);
            EXPECT_EQ(enemy._status->GetMaxHP(), Add(ActorType::Enemy, enemy)->actorStatus().GetMaxHP())
                << enemy.actorID << " of map " << map->ID;
        }
}

TEST_F(StatsInBattleTest, EnergyComesWithTimeAndWithWounds) {
    const Ref<Actor> mark = AddHero(1, {});
    const auto define = GameDB::Instance()->GetActorClassDefine(GDE_ActorClassType::Warrior);
    mark->actorAbility().IncAbility(AbilityFromType::Affect_Self,
                                    GDE_AbilityType::RatioResourceReductionMinus, 50);
    const auto tenth = static_cast<float>(mark->actorStatus().GetMaxHP()) / 10;
    EXPECT_NEAR(GameCalculation::GetEnergyRegen_Tick(mark), define->GainSkillResourcePerSec * 1.5f, 1e-3);
    EXPECT_NEAR(GameCalculation::GetEnergyRegen_Struck(mark, tenth), define->GainSkillResourcePerHPLoss * 15,
                1e-3);
}

TEST_F(StatsInBattleTest, ASnapshotOutlivesItsUnit) {
    const Ref<Actor> raider = AddMonster(5010, {}, 4);
    raider->actorAbility().IncAbility(AbilityFromType::Affect_Self, GDE_AbilityType::RatioAtk, 20);
    ActorLastStat snapshot;
    ASSERT_TRUE(snapshot.Init(raider));
    stage->RemoveActor(raider);
    AddMonster(5010, {}, 9);  // the same one again, from the pool

    snapshot.ReCapture();
    EXPECT_FALSE(snapshot.Init(raider));
    EXPECT_FALSE(snapshot.IsValidActor(false, false));
    EXPECT_EQ(snapshot.basicStat._level, 4);
    EXPECT_EQ(snapshot.GetAbil(GDE_AbilityType::RatioAtk), 20);
    snapshot.Clear();
    EXPECT_EQ(snapshot.abil(), AbilityMap());
}
