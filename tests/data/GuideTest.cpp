#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/RewardTables.h"
#include "data/tables/SmithyTables.h"
#include "engine/text/Format.h"
#include "support/SampleWorld.h"

namespace {

using Good = std::pair<GDE_RewardType, int32_t>;
using Style = GDE_SkillTalentType;

// Walks the guide as the unluckiest player: he has claimed the steps before and won the maps that they ask for,
// and whatever he could spend, lose or take apart is gone.
struct GuideTest : testing::Test {
    SampleWorld world;
    const GameDB& tables = *GameDB::Instance();

    std::set<int32_t> claimed;
    std::set<GDE_ContentsType> open;
    DataRef<GDS_GuideMission> before;  // claimed last
    int32_t exp = 0;                   // of the claims alone
    int32_t lastMap = 0;               // of the adventure, that he had to win

    GuideTest() {
        for (const auto& [id, row] : tables.DB_ContentsUnlockMgr.DataList)
            if (!tables.FindGuideMissionByUnLockContentID(id)) open.insert(row->ContentsType);
    }

    void Claim(const DataRef<GDS_GuideMission>& step) {
        claimed.insert(step->ID);
        exp += step->Exp;
        if (const auto content = tables.FindContentsUnlock(step->UnlockContentsID))
            open.insert(content->ContentsType);
        if (step->MissionType == GDE_MissionType::CompleteMap)
            lastMap = std::max(lastMap, step->MissionParam);
        before = step;
    }

    int32_t LowestLevel() const {
        int32_t level = 1;
        while (tables.FindAccountExpScript(level + 1)->ReqExp <= exp) ++level;
        return level;
    }

    // ---- What he can get again and again ----

    bool CanPlay(const GDS_BattleMap& map) const {
        if (map.MapType == GDE_MapType::Adventure) return map.ID <= lastMap;
        const bool isDaily = map.MapType == GDE_MapType::DailyEquipExp ||
                             map.MapType == GDE_MapType::DailyTalentPoint ||
                             map.MapType == GDE_MapType::DailyGold;
        return isDaily && open.contains(GDE_ContentsType::DailyDungeon) &&
               !tables.FindBattleMap(map.ID - 1);  // the first of its levels
    }

    std::set<Good> Finds() const {
        std::set<Good> finds{{GDE_RewardType::Gold, 0}};
        const auto add = [&](int32_t list) {
            for (const auto& row : tables.FindRewardList(list))
                if (row->DropProb > 0) finds.emplace(row->RewardType, row->Reward);
        };
        for (const auto& [id, map] : tables.DB_BattleMapMgr.DataList)
            if (CanPlay(*map))
                for (const int32_t list : {map->RewardListS, map->RewardListA, map->RewardListB}) add(list);
        if (open.contains(GDE_ContentsType::Disassemble))
            for (const auto& [type, id] : std::set(finds))
                if (type == GDE_RewardType::ItemEquip) add(300 + tables.FindItem(id)->DisassembleID);
        return finds;
    }

    bool FindsEquipment() const {
        return std::ranges::any_of(Finds(),
                                   [](const Good& good) { return good.first == GDE_RewardType::ItemEquip; });
    }

    // ---- What he was given ----

    bool ComesWithTheStep(const Good& good, int32_t count) const {
        return before && Good(before->ClearRewardType, before->ClearRewardID) == good &&
               before->ClearRewardCount >= count;
    }

    // Nothing but the craft itself takes it from him up to that level.
    bool HasFromTheStart(int32_t material, int32_t count, int32_t level = 1) const {
        return std::ranges::none_of(tables.DB_ItemCraftMaterialMgr.DataList,
                                    [&](const auto& each) {
                                        return each.second->ItemCraftType == GDE_ItemCraftType::Material &&
                                               each.second->Material1 == material &&
                                               each.second->ReqLevel <= level;
                                    }) &&
               std::ranges::any_of(tables.DB_Preset.DataList, [&](const auto& each) {
                   return each.second->ObjectType == GDE_RewardType::Material &&
                          each.second->ObjectID == material && each.second->ObjectValue >= count;
               });
    }

    // ---- What the steps ask for ----

    void ExpectCraft() const {
        for (int32_t level = LowestLevel(); level <= tables.FindLastAccountExpScript()->Level; ++level) {
            SCOPED_TRACE(FormatText("level {0}", level));
            const DataRef<GDS_ItemCraft> recipe = tables.FindItemCraftReqLv(level);
            ASSERT_TRUE(recipe);
            for (const auto& [id, count] : {std::pair{recipe->RecipeID, recipe->RecipeCount},
                                            {recipe->MainMaterial1, recipe->MainMaterialCount1},
                                            {recipe->MainMaterial2, recipe->MainMaterialCount2},
                                            {recipe->MainMaterial3, recipe->MainMaterialCount3}})
                EXPECT_TRUE(HasFromTheStart(id, count, level)) << id;
            EXPECT_EQ(recipe->InstantCompleteCount, 1);  // the lesson finishes it at once
        }
    }

    // Enough for two tries at a good piece, and more of it to be had when they are gone.
    void ExpectMaterial(int32_t id, int32_t count) const {
        const Good good{GDE_RewardType::Material, id};
        EXPECT_TRUE(ComesWithTheStep(good, count)) << id;
        EXPECT_TRUE(Finds().contains(good)) << id;
    }

    // He has bought everything else with his points, and fights on to the last level.
    void ExpectTalents(int32_t actor, Style style, int32_t level) const {
        int32_t points = 0;
        for (const auto& [id, row] : tables.DB_AccountExp.DataList) points += row->TalentPoint;
        bool isOpen = false;
        const auto price = [&](Style tree, int32_t upTo) {
            int32_t sum = 0;
            for (int32_t next = 1; next <= upTo; ++next)
                if (const auto row = tables.GetActorTalentPoint(tree, next)) sum += row->ReqTalentPoint;
            return sum;
        };
        points -= price(Style::Basic, INT8_MAX) + price(style, level);
        for (const auto& [id, row] : tables.DB_ActorTalentUnlockMgr.DataList) {
            if (row->ActorID != actor || !claimed.contains(row->ReqGuideMissionID)) continue;
            if (row->UnLockTalentType == style)
                isOpen = true;
            else
                points -= price(row->UnLockTalentType, INT8_MAX);
        }
        EXPECT_TRUE(isOpen);
        EXPECT_GE(points, 0);
    }

    void ExpectTower() const {
        const Good ticket{GDE_RewardType::Material,
                          tables.FindMaterialItmeByType(GDE_ItemMaterialType::TicketTower)->ID};
        EXPECT_TRUE(open.contains(GDE_ContentsType::Tower) && Finds().contains(ticket));
        EXPECT_TRUE(ComesWithTheStep(ticket, 1) || HasFromTheStart(ticket.second, 1));
        EXPECT_TRUE(tables.FindPlayableBattleTower(1, LowestLevel()));
        EXPECT_GT(tables.FindBattleTower(1)->UpgradeRuneCount, 0);
    }

    void ExpectFulfillable(const GDS_GuideMission& step) const {
        using enum GDE_MissionType;
        using Contents = GDE_ContentsType;
        const auto opensWithTheStep = [&](Contents content) {
            return open.contains(content) && before &&
                   before->UnlockContentsID == tables.FindContentsUnlock(content)->ID;
        };
        switch (step.MissionType) {
            case CompleteMap: {
                const DataRef<GDS_BattleMap> map = tables.FindBattleMap(step.MissionParam);
                ASSERT_TRUE(map);
                EXPECT_TRUE(
                    map->MapType == GDE_MapType::Adventure ||
                    (map->MapType == GDE_MapType::AdventureHard && open.contains(Contents::AdventureHard)));
                break;
            }
            case Map_Aventure: break;
            case EquipItem: EXPECT_TRUE(FindsEquipment()); break;
            // Who had learnt the only one before, or used up his tickets, could not go on.
            case LearnSkill: EXPECT_TRUE(opensWithTheStep(Contents::Skill)); break;
            case CraftComplete:
                EXPECT_TRUE(open.contains(Contents::Craft));
                EXPECT_TRUE(open.contains(Contents::Disassemble));  // or a full inventory has no room for it
                ExpectCraft();
                break;
            case Disassemble: EXPECT_TRUE(open.contains(Contents::Disassemble) && FindsEquipment()); break;
            case Map_Daily: EXPECT_TRUE(opensWithTheStep(Contents::DailyDungeon)); break;
            case Enchant: {
                EXPECT_TRUE(open.contains(Contents::Enchant));
                const auto price = tables.FindItemEnchant(ToInt(GDE_ItemGradeType::Rare));
                ExpectMaterial(price->MaterialID1, 2 * price->MaterialCount1);
                break;
            }
            case EquipJewel: {
                EXPECT_TRUE(open.contains(Contents::Jewel));
                const auto price = tables.FindSocketingItem(ToInt(GDE_ItemGradeType::Rare));
                ExpectMaterial(price->MaterialID, price->MaterialCount);
                EXPECT_TRUE(Finds().contains({GDE_RewardType::Jewel, 101}));
                break;
            }
            case ExploreBegin:
                EXPECT_TRUE(open.contains(Contents::Explore));
                EXPECT_LE(tables.FindExploreList(1).at(0)->ReqLevel, LowestLevel());
                break;
            case Map_Tower: EXPECT_TRUE(opensWithTheStep(Contents::Tower)); [[fallthrough]];
            case RuneLevelOver: ExpectTower(); break;
            case Map_Treasure: EXPECT_TRUE(open.contains(Contents::KingsTreasure)); break;
            case MarkSpec1TalentLevel:
                return ExpectTalents(GameDB::ActorID_Mark, Style::Spec1, step.MissionParam);
            case MarkSpec2TalentLevel:
                return ExpectTalents(GameDB::ActorID_Mark, Style::Spec2, step.MissionParam);
            case LionSpec1TalentLevel:
                return ExpectTalents(GameDB::ActorID_Lion, Style::Spec1, step.MissionParam);
            case LionSpec2TalentLevel:
                return ExpectTalents(GameDB::ActorID_Lion, Style::Spec2, step.MissionParam);
            case ScarletSpec1TalentLevel:
                return ExpectTalents(GameDB::ActorID_Scarlet, Style::Spec1, step.MissionParam);
            case ScarletSpec2TalentLevel:
                return ExpectTalents(GameDB::ActorID_Scarlet, Style::Spec2, step.MissionParam);
            default: FAIL() << "Nobody has thought about what this one needs.";
        }
    }
};

TEST_F(GuideTest, EveryStepCanBeFulfilledAtAnyLevelAndAfterAnythingThatWasSpent) {
    for (auto step = tables.FindGuideMissionToID(1); step;
         step = tables.FindGuideMissionToID(step->NextMission)) {
        SCOPED_TRACE(FormatText("step {0}", step->ID));
        ASSERT_FALSE(claimed.contains(step->ID));
        ExpectFulfillable(*step);
        Claim(step);
    }
    EXPECT_EQ(claimed.size(), tables.DB_GuideMissionMgr.DataList.size());
}

}  // namespace
