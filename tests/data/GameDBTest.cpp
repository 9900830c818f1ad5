#include <gtest/gtest.h>

#include <set>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/RewardTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SkillTables.h"
#include "data/tables/SmithyTables.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TableText.h"
#include "engine/platform/Log.h"
#include "net/ServerTime.h"
#include "support/SampleWorld.h"

namespace {

template <class Row> std::vector<int32_t> Ids(const std::vector<DataRef<Row>>& rows) {
    std::vector<int32_t> ids;
    for (const DataRef<Row>& row : rows) ids.push_back(row->ID);
    return ids;
}
template <class Row> std::vector<int32_t> Ids(const DataRef<DataRows<Row>>& rows) { return Ids(*rows); }

using IDs = std::vector<int32_t>;

class GameDBTest : public ::testing::Test {
protected:
    // Puts other rows in the place of a table of the sample world.
    template <class Record> void Replace(const std::string& table, std::string_view text) {
        world.tables[table + ".bytes"] = TableText::ToBinary(TypeOf<Record>(), text);
    }

    SampleWorld world;
    LogRecorder log;
};

}  // namespace

// ---- Loading ----

TEST_F(GameDBTest, TheFirstTableThatFailsEndsTheLoadAndIsNamed) {
    const std::string constant = TableText::ToBinary(TypeOf<GDS_Constance>(), "KeyString\nAtk");
    const struct {
        const char* what;
        const char* file;
        std::string bytes;  // empty: the file is missing
        const char* error;
    } cases[] = {
        {"missing", "Skill.bytes", "", "GameDB Error ==> Skill"},
        {"damaged", "TransMute.bytes", world.tables["TransMute.bytes"].substr(0, 20),
         "GameDB Error ==> TransMute"},
        {"a constant twice", "Constance_Guild.bytes", constant, "GameDB Error ==> Constance_Guild"},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        SampleWorld damaged;
        if (test.bytes.empty())
            damaged.tables.erase(test.file);
        else
            damaged.tables[test.file] = test.bytes;

        GameDB::BattleLimitTime = 12;
        const Shared<GameDB> game = GameDB::Instance();
        EXPECT_EQ(game->initInstanceError, test.error);
        EXPECT_TRUE(game->DB_ExploreMgr.DataList.empty());
        EXPECT_EQ(GameDB::BattleLimitTime, 12);
        EXPECT_FALSE(game->Initialize());
    }
    EXPECT_TRUE(log.Contains("gamedata stage error"));
    EXPECT_TRUE(log.Contains("GameDB Error ==> TransMute. exception_error:"));
}

// Pools and caches still point at records when the game starts anew.
TEST_F(GameDBTest, RecordsOutliveARestart) {
    const DataRef<GDS_Actor> mark = GameDB::Instance()->FindActor(1010);
    const auto talents = GameDB::Instance()->GetActorClassTalents(GDE_ActorClassType::Warrior);
    SingletonData<>::ReleaseSingletons();

    const DataRef<GDS_Actor> again = GameDB::Instance()->FindActor(1010);
    EXPECT_NE(again, mark);
    EXPECT_EQ(again->Bundle, mark->Bundle);
    EXPECT_EQ((*talents)[0]->SkillID, 1001);
}

TEST_F(GameDBTest, ConstantsAreConvertedAndMissingOnesReadZero) {
    Replace<GDS_Constance>("Constance", R"(
        KeyString         | Val
        MaxChapterID      | 2.5
        MaxChapterIDDev   | 3.5
        FatigueRecoverTick | 59.9
        ActorID_Lion      | 21.5
        BaseCraftSlot     | -2.9)");
    Replace<GDS_Constance>("Constance_Guild", "KeyString | Val \n MaxMember | 29.2 \n WildCard | 2.5");
    Replace<GDS_Constance>("Constance_Shop", "KeyString | Val \n ArenaCashCost | -1.5");
    GameDB::BattleLimitTime = 300;
    GameDB::MaxMissionCount = 3;
    const Shared<GameDB> game = GameDB::Instance();

    EXPECT_EQ(GameDB::MaxChapterID, 2);
    EXPECT_EQ(GameDB::MaxChapterIDDev, 4);
    EXPECT_EQ(GameDB::RecoverStaminaTime, 59.0f);
    EXPECT_EQ(GameDB::ActorID_Lion, 22);
    EXPECT_EQ(GameDB::BaseCraftSlot, -2);
    EXPECT_EQ(GameDB::Guild::MaxMember, 30);
    EXPECT_EQ(GameDB::Guild::WildCard, 2);
    EXPECT_EQ(GameDB::ShopConst::ArenaCashCost, -1);
    EXPECT_EQ(GameDB::BattleLimitTime, 0);
    EXPECT_EQ(GameDB::MaxMissionCount, 3);  // one of the few that keep their value
    EXPECT_EQ(game->FindConstance("BaseCraftSlot"), -2.9f);
    EXPECT_EQ(game->FindConstance("basecraftslot", 7), 7);
}

// ---- Experience ----

TEST_F(GameDBTest, LevelsOfTheAccountFollowOneAnother) {
    Replace<GDS_AccountExp>("AccountExp", "ID | Level | ReqExp \n 3 | 3 | 250 \n 1 | 1 | 0 \n 2 | 2 | 100");
    const Shared<GameDB> game = GameDB::Instance();
    const struct {
        int32_t exp, level, min, max, nextMin, nextMax;
    } cases[] = {{0, 1, 0, 99, 100, 249},
                 {99, 1, 0, 99, 100, 249},
                 {100, 2, 100, 249, 250, 251},
                 {251, 3, 250, 251, 252, 253}};
    for (const auto& test : cases) {
        SCOPED_TRACE(test.exp);
        const DataRef<ExpData> found = game->FindAccountExp(test.exp);
        EXPECT_EQ(found->curr_level, test.level);
        EXPECT_EQ(found->curr_min_exp, test.min);
        EXPECT_EQ(found->curr_max_exp, test.max);
        EXPECT_EQ(found->next_min_exp, test.nextMin);
        EXPECT_EQ(found->next_max_exp, test.nextMax);
    }
    EXPECT_EQ(game->FindAccountExp(252), nullptr);
    EXPECT_EQ(game->FindLastAccountExpScript()->Level, 2);  // by place in the file
}

TEST_F(GameDBTest, LevelsThatCannotBe) {
    Replace<GDS_AccountExp>("AccountExp", "ID | Level \n 1 | 1 \n 2 | 1");
    EXPECT_NE(GameDB::Instance()->initInstanceError, "");

    SingletonData<>::ReleaseSingletons();
    Replace<GDS_AccountExp>("AccountExp", "");
    EXPECT_EQ(GameDB::Instance()->FindLastAccountExpScript(), nullptr);
    EXPECT_TRUE(log.Contains("AccountExp is empty"));
}

// ---- Lookups, group by group, over the sample world ----

TEST_F(GameDBTest, HeroesTalentsAndSkills) {
    const Shared<GameDB> game = GameDB::Instance();
    EXPECT_EQ(game->FindActor(1010)->InName, "actor_mark");
    EXPECT_EQ(game->FindActor(1), nullptr);
    DataRows<GDS_Actor> bundle;
    EXPECT_TRUE(game->FindActorBundleList(111, bundle));
    EXPECT_EQ(Ids(bundle), (IDs{1111, 1112}));
    EXPECT_FALSE(game->FindActorBundleList(112, bundle));
    EXPECT_TRUE(bundle.empty());
    EXPECT_EQ(game->GetActorClassDefine(GDE_ActorClassType::Cleric)->PrimaryAbilityType,
              GDE_AbilityType::AddInt);
    EXPECT_EQ(game->FindAbilitysGroup(10)->size(), 4);
    EXPECT_TRUE(game->FindAbilitysGroup(99)->empty());
    EXPECT_EQ(game->FindAbilitysGroup(99), game->FindAbilitysGroup(99));

    using enum GDE_SkillTalentType;
    const GDE_ActorClassType warrior = GDE_ActorClassType::Warrior;
    EXPECT_EQ(game->GetActorClassTalents(warrior)->size(), 25);
    EXPECT_EQ(Ids(game->GetActorClassTalentsByType(warrior, Spec3)), (IDs{112, 113, 114, 115, 116, 117}));
    EXPECT_EQ(game->GetActorClassTalentsByType(warrior, None), nullptr);
    EXPECT_EQ(game->GetActorClassTalentsByType(GDE_ActorClassType::Witch, Basic), nullptr);
    EXPECT_EQ(game->FindSkillTalentType(1034), Spec2);
    EXPECT_EQ(game->FindSkillTalentType(5011), None);
    EXPECT_EQ(game->FindTalentUnLock(1020, Spec2)->ReqTalentType, Spec1);
    EXPECT_EQ(game->GetActorTalentPoint(Spec1, 10)->ReqTalentPoint, 5);
    EXPECT_EQ(game->GetActorTalentPoint(Spec1, 11), nullptr);

    EXPECT_EQ(game->FindSkill(1011)->UISkillType, GDE_SkillType::Active);
    EXPECT_EQ(Ids(game->FindUpgradeSkill(1011)), (IDs{1023, 1033}));
    EXPECT_EQ(game->FindSkillAffect(206)->AffectType, GDE_AffectType::CC_Break);
    EXPECT_EQ((*game->FindSpecialSkillList(101))[0]->BG_Change, "bg_effect_test_1");

    Log::SetDebugBuild(true);
    EXPECT_EQ(game->FindSkill(0), nullptr);
    EXPECT_EQ(log.Count(LogLevel::Error), 0);
    EXPECT_EQ(game->FindSkill(77), nullptr);
    EXPECT_TRUE(log.Contains("No skill script : 77"));
}

TEST_F(GameDBTest, BehaviourAndSound) {
    Replace<GDS_Actor_AI>("Actor_AI", R"(
        ID | AIGroupID | AIActionType | AIActionParam
        1  | 1 | UseSkill      | 5012
        2  | 1 | ChangePhase   | 5011
        3  | 1 | RegisterSkill | 5011
        4  | 1 | UseSkill      | 5012
        5  | 2 | ChangePhase   | 5011
        6  | 3 | UseSkill      | 99999)");
    const Shared<GameDB> game = GameDB::Instance();
    EXPECT_EQ(Ids(game->GetActorAIs(1)), (IDs{1, 2, 3, 4}));
    EXPECT_EQ(Ids(game->GetActorSkills(1)), (IDs{5012, 5011}));
    EXPECT_EQ(game->GetActorSkills(2), nullptr);
    EXPECT_TRUE(game->GetActorSkills(3)->empty());

    EXPECT_EQ(game->GetSoundVolume(GDE_SoundType::Attack, GDE_ActorGradeType::Elite), 0.25f);
    EXPECT_EQ(game->GetSoundVolume(GDE_SoundType::Attack, GDE_ActorGradeType::None), 1);
    EXPECT_EQ(game->GetSoundVolume(GDE_SoundType::None, GDE_ActorGradeType::Boss), 1);
}

TEST_F(GameDBTest, MapsMonstersAndTowers) {
    Replace<GDS_BattleSector>("BattleSector", "ID | ParentID \n 503 | 5 \n 501 | 5 \n 502 | 5");
    Replace<GDS_BattleTower>("BattleTower", R"(
        ID | MapLevel | ReqTeamLevel
        1  | 3        | 1
        2  | 1        | 1
        3  | 3        | 12
        4  | 2        | 12)");
    const Shared<GameDB> game = GameDB::Instance();
    EXPECT_EQ(Ids(game->FindMapList(1)), (IDs{1, 2, 3}));
    EXPECT_EQ(game->FindMapList(1), game->FindMapList(1));
    EXPECT_TRUE(game->FindMapList(9)->empty());
    EXPECT_EQ(Ids(game->FindMapListByMapType(GDE_MapType::KingsTreasure)), (IDs{1501, 1502}));
    EXPECT_EQ(*game->GetSectors(5), (IDs{501, 502, 503}));
    EXPECT_EQ(game->GetSectors(6), nullptr);

    EXPECT_EQ(game->FindSpawnerActorInfo(3, 150)->ActorID, 6010);
    EXPECT_EQ(game->FindSpawnerActorInfo(3, 151), nullptr);
    EXPECT_EQ(game->FindSpawnerActorInfo(501), nullptr);
    EXPECT_EQ(game->GetMapSpawnerRandom(601)->size(), 14);
    EXPECT_TRUE(game->GetMapSpawnerRandom(1)->empty());

    EXPECT_TRUE(game->FindBattleDailyDungeon(1)->DailyGold);
    EXPECT_EQ(game->FindDailyDungeonMapID(322)->ID, 2);
    EXPECT_EQ(game->FindPlayableBattleTower(2, 10), nullptr);
    EXPECT_EQ(game->FindPlayableBattleTower(2, 12)->ID, 4);
    EXPECT_EQ(game->FindPlayableBattleTower(3, 12)->ID, 3);  // of several open ones the last
    EXPECT_EQ(game->FindNextBattleTower(3)->ID, 1);
    EXPECT_EQ(game->FindTowerBattleMapID(2)->MapID, 602);
}

TEST_F(GameDBTest, StoriesDialoguesAndTips) {
    const Shared<GameDB> game = GameDB::Instance();
    EXPECT_EQ(game->GetStory(111001)->NextStoryID, 1002);
    EXPECT_EQ(Ids(game->FindExploreList(2)), (IDs{3, 4, 6}));
    EXPECT_EQ(game->GetHelpTooltip(3)->InName, "help_skill");

    GameDB::isDialogueShown = [](int32_t id) { return id == 1 || id == 3; };
    EXPECT_EQ(Ids(game->BattleDialogues(1, 11)), (IDs{2}));
    EXPECT_EQ(Ids(game->BattleDialogues(3, 32)), (IDs{3, 4, 6}));  // these are shown every time
    GameDB::isDialogueShown = nullptr;

    const auto draw = [&](GDE_MapType mapType) {
        std::set<int32_t> drawn;
        for (int i = 0; i < 1000; i++) drawn.insert(game->GetRandomLoadingTooltip(mapType)->ID);
        return drawn;
    };
    EXPECT_EQ(draw(GDE_MapType::None), (std::set<int32_t>{1, 2, 3, 4, 5, 21, 22}));
    EXPECT_EQ(draw(GDE_MapType::Tower), (std::set<int32_t>{1, 2, 3, 4, 5, 12, 21, 22}));

    SingletonData<>::ReleaseSingletons();
    Replace<GDS_LoadingTip>("LoadingTip", "ID | MapType | Prob \n 1 | Tower | 10 \n 2 | None | 0");
    EXPECT_EQ(GameDB::Instance()->GetRandomLoadingTooltip(GDE_MapType::Adventure), nullptr);
}

TEST_F(GameDBTest, ItemsAndSmithy) {
    Replace<GDS_ItemCraft>("ItemCraft", "ID | ReqLevel \n 1 | 1 \n 2 | 10 \n 3 | 20 \n 4 | 30");
    const Shared<GameDB> game = GameDB::Instance();
    EXPECT_EQ(game->FindItem(20105)->PassiveSkillID, 8001);
    EXPECT_TRUE(game->FindItem(10001)->IsDefaultItem());
    EXPECT_EQ(Ids(game->FindItemSetList(1)), (IDs{21006, 22006, 23006}));
    EXPECT_EQ(game->GetItemEquipSet(2)->SetSkillID2, 8014);

    const struct {
        int32_t level, recipe;
    } bands[] = {{0, 0}, {1, 1}, {9, 1}, {10, 2}, {15, 2}, {29, 3}, {30, 4}, {99, 4}};
    for (const auto& band : bands) {
        const DataRef<GDS_ItemCraft> found = game->FindItemCraftReqLv(band.level);
        EXPECT_EQ(found ? found->ID : 0, band.recipe) << "level " << band.level;
    }
    EXPECT_EQ(game->FindItemCraft(GDE_ItemCraftType::None)->size(), 4);
    EXPECT_EQ(game->FindItemCraft(GDE_ItemCraftType::Jewel), nullptr);

    EXPECT_EQ(game->FindJewelItem(402)->ItemJewelType, GDE_ItemJewelType::Topaz);
    EXPECT_EQ(game->FindMaterialItmeByType(GDE_ItemMaterialType::Craft)->ID, 101);
    EXPECT_EQ(Ids(game->FindRuneList(2011)), (IDs{2011}));
    EXPECT_EQ(game->FindItemEnchant(5)->MaterialID2, 108);
    EXPECT_EQ(game->FindItemItemReinforce(1)->MaterialID, 5);
    EXPECT_EQ(game->FindSocketingItem(2)->Cost, 2000);
    EXPECT_EQ(game->FindTransmuteInfoByMaterialID(107)->ResultItem, 108);
}

TEST_F(GameDBTest, ShopsAndRewards) {
    const Shared<GameDB> game = GameDB::Instance();
    EXPECT_EQ(game->FindShopItem(41)->NextID, 42);
    EXPECT_EQ(game->FindShopGambleItemByParts(GDE_ItemPartsType::Ring, 2)->ID, 12);
    EXPECT_EQ(Ids(game->FindShopPackageItem(2)), (IDs{4, 5, 6, 7}));
    EXPECT_EQ(game->FindShopPackageItem(9), nullptr);
    EXPECT_EQ(game->FindShopLevelUpPackageList().size(), 3);

    EXPECT_EQ(game->FindRewardItem(13)->Reward, 107);
    EXPECT_EQ(game->FindRewardItem(13, 204)->DropProb, 200);
    EXPECT_EQ(game->FindRewardItem(13, 5), nullptr);

    IDs ids{7};
    EXPECT_TRUE(game->FindRewardIDList(11, GDE_RewardType::Jewel, ids));
    EXPECT_EQ(ids, (IDs{101, 201, 301, 401}));
    EXPECT_FALSE(game->FindRewardIDList(11, GDE_RewardType::Rune, ids));

    OrderedMap<GDE_RewardType, IDs> byType{{GDE_RewardType::Material, {101}}};
    EXPECT_TRUE(game->FindRewardIDList(99, byType));  // what the caller had counts
    EXPECT_TRUE(game->FindRewardIDList(11, byType));
    EXPECT_EQ(byType[GDE_RewardType::Material], (IDs{101, 102, 103}));
    EXPECT_EQ(byType[GDE_RewardType::Jewel], (IDs{101, 201, 301, 401}));

    DataRows<GDS_RewardList> rows;
    game->FindRewardIDList(13, rows);
    game->FindRewardIDList(13, rows);
    EXPECT_EQ(rows.size(), 4);
}

TEST_F(GameDBTest, HolidayPacksAreFoundByTheirDays) {
    Replace<GDS_ShopSeason>("ShopSeason", R"(
        ID | SeasonType  | StartTime  | EndTime
        1  | HolidayPack | 2026-13-01 | 2027-01-06
        2  | HolidayPack |            | 2027-01-06
        3  | HolidayPack | 2026-12-24 | 2027-01-06
        4  | MonthlyPack | 2026-12-01 | 2026-12-25)");
    const Shared<GameDB> game = GameDB::Instance();
    const Ref<ServerTime> clock = ServerTime::Instance();
    const auto packOn = [&](const DateTime& now) {
        clock->SetServerTime(now.ToUnixSeconds(), 0);
        const DataRef<GDS_ShopSeason> pack = game->GetSeasonShopItem(GDE_ShopSeasonType::HolidayPack);
        return pack ? pack->ID : 0;
    };
    EXPECT_EQ(packOn({2026, 12, 23, 12}), 4);
    EXPECT_EQ(packOn({2026, 12, 24, 12}), 3);
    EXPECT_EQ(packOn({2027, 1, 6}), 0);
    EXPECT_EQ(game->GetSeasonShopItem(GDE_ShopSeasonType::MonthlyPack)->ID, 4);  // long over, all the same
}

TEST_F(GameDBTest, MissionChainsContentsAndMail) {
    Replace<GDS_Achieve>("Achieve", "ID | NextAchieveID \n 2 | 3 \n 1 | 2 \n 3 | 0 \n 10 | 11 \n 11 | 0");
    const Shared<GameDB> game = GameDB::Instance();
    EXPECT_TRUE(game->IsRootAchieve(1));
    EXPECT_FALSE(game->IsRootAchieve(2));
    EXPECT_EQ(game->GetPrevAchieve(3)->ID, 2);
    EXPECT_EQ(game->GetPrevAchieve(1), nullptr);
    EXPECT_TRUE(game->IsNextAchieve(11));

    EXPECT_EQ(game->rootWeeklyMissions(), nullptr);
    game->InitRootWeeklyMissions();
    EXPECT_EQ(*game->rootWeeklyMissions(), (IDs{1, 11, 21}));
    EXPECT_EQ(game->GetPrevPersonalMission(102)->ID, 101);
    EXPECT_EQ(game->FindGuideMissionByUnLockContentID(10)->ID, 4);

    EXPECT_EQ(game->FindContentsCost(GDE_ContentsCostType::ExploreSlot, 4)->Cost, 200);
    EXPECT_EQ(game->FindContentsCost(GDE_ContentsCostType::ExploreSlot, 5), nullptr);
    EXPECT_EQ(game->FindContentsUnlock(GDE_ContentsType::Tower)->ID, 8);
    EXPECT_EQ(game->FindCheckAttendanceMgr(28)->RewardCount, 200);
    EXPECT_EQ(game->FindMail(GDE_MailType::Mail_GM)->Icon, "icon_mail_notice");
}

// ---- Definitions made from rows ----

TEST_F(GameDBTest, PartsAndSlotsOfEquipment) {
    using Slot = GDE_ItemSlotType;
    using Part = GDE_ItemPartsType;
    const struct {
        Slot slot;
        Part part;
        Slot back;
    } cases[] = {{Slot::Helmet, Part::Helmet, Slot::Helmet}, {Slot::Ring2, Part::Ring, Slot::Ring1},
                 {Slot::Rune3, Part::Rune, Slot::None},      {Slot::Costume, Part::Costume, Slot::Costume},
                 {Slot::Legs, Part::None, Slot::None},       {Slot::Head, Part::None, Slot::None}};
    for (const auto& test : cases) {
        EXPECT_EQ(ProgramItemScript::GetPartsType(test.slot), test.part) << EnumName(test.slot);
        EXPECT_EQ(ProgramItemScript::GetSlotType(test.part), test.back) << EnumName(test.part);
    }
    EXPECT_TRUE(ProgramItemScript::IsArmor(Part::Back));
    EXPECT_FALSE(ProgramItemScript::IsArmor(Part::Legs));
    EXPECT_TRUE(ProgramItemScript::IsAccessory(Part::Ring));

    const DataRef<ProgramItemScript> bow = GameDB::Instance()->FindItem(20301);
    EXPECT_EQ(bow->GetModelFile(GDE_ActorClassType::Ranger), "bow_1");
    EXPECT_FALSE(bow->CheckActorClassType(GDE_ActorClassType::Warrior));
    EXPECT_FALSE(bow->CheckActorClassType(GDE_ActorClassType::Fighter));
}

TEST_F(GameDBTest, SkillTextsNameValuesExactly) {
    const struct {
        const char* name;
        int32_t value;
    } cases[] = {{"id", 0}, {"skillpower", 25}, {"skillparam3_100", 84}, {"SkillPower", -1},
                 {"", -1},  {"end", -1},        {"unknown", -1}};
    for (const auto& test : cases)
        EXPECT_EQ(ToInt(ProgramSkillScript::GetLocalizeSkillParam(test.name)), test.value) << test.name;
}
