#include <gtest/gtest.h>

#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/ActorLastStat.h"
#include "battle/combat/GameCalculation.h"
#include "battle/flow/BattleDataMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "engine/text/Format.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "support/BattleField.h"

struct StatsInBattleTest : ::testing::Test, BattleField {
    // The abilities that a hero's window counts otherwise than a fight, and his skills.
    std::string Broken(const ActorData& hero) {
        NewFight(1);
        LobbyActor_Status window;
        window.Init(hero.actorScript(), hero.actorSerialID());
        const AbilityMap& shown = window.totalAbility().total_ability();
        const AbilityMap& real = AddHero(hero.actorSerialID(), {})->actorAbility().abil();
        std::string found;
        for (int32_t i = 1; i < ToInt(GDE_AbilityType::End); ++i)
            if (const GDE_AbilityType type{i}; std::abs(shown[type] - real[type]) > 1e-3f)
                found += FormatText("{0} {1} is {2}, ", type, shown[type], real[type]);
        if (!found.empty())
            for (const auto& skill : hero.hasSkills()) found += std::to_string(skill->GetSkillID()) + " ";
        return found;
    }

    uint64_t OwnRune(int32_t id) {
        const auto record = MakeShared<ServerDefItemRune>();
        record->level = 3;
        return RuneItemMgr::Instance()->AddItem(id, ++lastSerial, record)->_serialID;
    }
    uint64_t OwnItem(int32_t id) {
        const auto record = MakeShared<ServerDefItem>();
        record->level = 1;
        return EquipItemMgr::Instance()
            ->AddItem(id, ++lastSerial, 0, GDE_ItemSlotType::None, record)
            ->_serialID;
    }

    uint64_t lastSerial = 100000;
};

TEST_F(StatsInBattleTest, TheLobbyKnowsTheHealthThatAHeroHasInBattle) {
    for (const uint64_t serial : {1, 2, 3}) {
        NewFight(1);
        const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(serial);
        EXPECT_EQ(hero->GetMaxHP(false), AddHero(serial, {})->actorStatus().GetMaxHP());
        EXPECT_GT(hero->GetMaxHP(false), GameCalculation::MaxHP(hero->actorScript(), hero->actorLevel(), {}));
    }
}

// A unit takes each skill once, so the runes of a deck must not share one, and the pieces of an outfit neither.
TEST_F(StatsInBattleTest, EveryRuneOfADeckCountsInBattle) {
    for (const uint64_t owner : {1, 2, 3}) {
        const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(owner);
        std::map<int32_t, std::vector<uint64_t>> runes;  // by their place in the deck
        for (const auto& [id, row] : GameDB::Instance()->DB_ItemRuneMgr.DataList) {
            if (row->ActorClassType != hero->actorClass()) continue;
            const DataRef<ProgramSkillScript> skill = GameDB::Instance()->FindSkill(row->EquipSkillID);
            const bool isUltimate = skill->SkillType == GDE_SkillType::Ultimate;
            runes[isUltimate ? 4 : skill == hero->skill_deck_array()[0] ? 1 : 2].push_back(OwnRune(id));
        }
        for (const uint64_t first : runes.at(1))
            for (const uint64_t second : runes.at(2))
                for (const uint64_t ultimate : runes.at(4)) {
                    for (const auto& [place, rune] : {std::pair{1, first}, {2, second}, {4, ultimate}})
                        hero->ChageRuneInfo(hero->talent_type, place, rune);
                    EXPECT_EQ(Broken(*hero), "");
                }
    }
}

TEST_F(StatsInBattleTest, EveryPieceOfAnOutfitCountsInBattle) {
    for (const uint64_t owner : {1, 2, 3}) {
        const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(owner);
        for (const GDE_ItemGradeType grade : {GDE_ItemGradeType::Legendary, GDE_ItemGradeType::Set}) {
            std::map<GDE_ItemSlotType, std::vector<uint64_t>> pieces;
            size_t outfits = 0;
            for (const auto& [id, each] : GameDB::Instance()->DB_ItemEquipMgr.DataList) {
                const DataRef<ProgramItemScript> row = GameDB::Instance()->FindItem(id);
                if (row->ItemGradeType != grade || !row->CheckActorClassType(hero->actorClass())) continue;
                auto& fitting = pieces[ProgramItemScript::GetSlotType(row->ItemPartsType)];
                fitting.push_back(OwnItem(id));
                outfits = std::max(outfits, fitting.size());
            }
            for (size_t outfit = 0; outfit < outfits; ++outfit) {
                ServerDefHeroPreset& preset = *hero->GetPreset(hero->presetSlot);
                for (const auto& [slot, fitting] : pieces)
                    *ItemIn(preset, slot) = fitting[outfit % fitting.size()];
                preset.ring2 = pieces[GDE_ItemSlotType::Ring1].back();
                hero->ChangeTalentPreset(hero->talent_type);
                EXPECT_EQ(Broken(*hero), "");
            }
        }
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
