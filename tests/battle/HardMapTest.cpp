#include <set>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/actor/ActorStatus.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/projectiles/ProjectileMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/BattleTables.h"
#include "support/BattleField.h"

namespace {

// The sample player's heroes, or monsters, whole or wounded, who push and curse as those heroes cannot, and who die.
void AddChallengers(BattleField& field, uint64_t seed) {
    const int32_t rivals[] = {5130, 5110, 5050};
    for (int32_t i = 0; i < 3; ++i) {
        const Vector3 place{-1.5f * static_cast<float>(i), 0, static_cast<float>(i - 1)};
        if (seed % 3 == 0)
            field.AddHero(static_cast<uint64_t>(i + 1), place);
        else
            field.Add(ActorType::Player, {.actorID = rivals[i],
                                          .actorLevel = 12,
                                          .defaultHealth = seed % 3 == 1 ? BattleActorData::fullHealth : 200,
                                          .spawnPos = place});
    }
}

}  // namespace

// The monsters of the first hard map know nearly every trick. In whole fights each of them has to come up, without a
// complaint in the log and without a descriptor that stays behind.
TEST(HardMapTest, ItsMonstersUseAllTheirSkills) {
    BattleField field;
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Auto);
    std::set<int32_t> known, used, affects;
    const auto watch = [&] {
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : field.stage->GetActorList(side))
                for (const Shared<Affect>& affect : unit->actorAffect().affectList())
                    affects.insert(affect->affect_script->ID);
        for (const Ref<Actor>& monster : field.stage->GetActorList(ActorType::Enemy))
            for (const Shared<SkillInfo>& skill : monster->actorSkill().GetAllSkill(true))
                (skill->_firedSkillInstID == 0 ? known : used).insert(skill->Script->ID);
        return field.IsDecided();
    };

    for (uint64_t seed = 1; seed <= 30; ++seed) {
        std::map<int32_t, DataRows<GDS_Spawner>> waves;
        for (const DataRef<GDS_Spawner>& row : *GameDB::Instance()->FindSpawnerActorInfo(101))
            waves[row->SpawnerID / 10].push_back(row);
        for (const auto& [number, wave] : waves) {
            field.NewFight(seed);
            AddChallengers(field, seed);
            float z = -2;
            for (const DataRef<GDS_Spawner>& row : wave)
                field.AddMonster(row->ActorID, {8, 0, std::exchange(z, z + 2)}, row->ActorLevel,
                                 row->IsBoss ? ActorFlag::Boss : ActorFlag::None);
            EXPECT_TRUE(field.RunUntil(watch, 300)) << "wave " << number << ", seed " << seed;
        }
    }

    std::erase_if(known, [&](int32_t id) { return used.contains(id); });
    EXPECT_THAT(known, ::testing::ElementsAre(51317, 51318));  // nothing raises their triggers
    for (const auto& [first, last] : {std::pair(106, 108), {207, 212}, {309, 324}})
        for (int32_t id = first; id <= last; ++id) EXPECT_TRUE(affects.contains(id)) << "affect " << id;
    field.NewFight(1);
    ProjectileMgr::Instance()->ReleaseProjectileAll();
    EXPECT_EQ(SelfPoolObjectMgr::Instance()->useCount(), 0);
    EXPECT_EQ(field.Errors(), "");
}
