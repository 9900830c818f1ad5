#include "data/GameDB.h"

#include <algorithm>
#include <concepts>
#include <unordered_set>

#include "assets/bundles/AssetBundleType.h"
#include "core/ExceptionHandler.h"
#include "data/DataFiles.h"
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
#include "engine/Random.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "net/ServerTime.h"
#include "net/account/Helper_Account.h"

namespace {

// The records that pass a test, in the order of the file, or the first of them.
template <class Record, class Test>
requires std::predicate<Test, const Record&> DataRef<Record> First(const TableReader<Record>& table,
                                                                   Test test) {
    for (const auto& [id, row] : table.DataList)
        if (test(*row)) return row;
    return nullptr;
}
template <class Record, class Test>
requires std::predicate<Test, const Record&> DataRows<Record> All(const TableReader<Record>& table,
                                                                  Test test) {
    DataRows<Record> found;
    for (const auto& [id, row] : table.DataList)
        if (test(*row)) found.push_back(row);
    return found;
}
template <class Record> DataRows<Record> All(const TableReader<Record>& table) {
    return All(table, [](const Record&) { return true; });
}

// The same for one value in one column.
template <class Record, class Value>
DataRef<Record> First(const TableReader<Record>& table, Value Record::*column, Value value) {
    return First(table, [=](const Record& row) { return row.*column == value; });
}
template <class Record, class Value>
DataRows<Record> All(const TableReader<Record>& table, Value Record::*column, Value value) {
    return All(table, [=](const Record& row) { return row.*column == value; });
}

// The rows of a group; an empty list for none.
template <class Row>
DataRef<DataRows<Row>> ListOf(const DataGroups<int32_t, DataRef<Row>>& groups, int32_t key) {
    static const DataRows<Row> none;
    const auto found = groups.Find(key);
    return found ? found : DataRef<DataRows<Row>>(&none);
}

DataRows<GDS_BattleMap> SortedByID(DataRows<GDS_BattleMap> maps) {
    std::sort(maps.begin(), maps.end(), [](const auto& a, const auto& b) { return a->ID < b->ID; });
    return maps;
}

// The ids that no row names as its next.
template <class Record> DataRef<std::vector<int32_t>> Roots(const TableReader<Record>& table) {
    std::unordered_set<int32_t> next;
    for (const auto& [id, row] : table.DataList) next.insert(row->NextAchieveID);
    std::vector<int32_t>& roots = MakePermanent<std::vector<int32_t>>();
    for (const auto& [id, row] : table.DataList)
        if (!next.contains(id)) roots.push_back(id);
    return DataRef<std::vector<int32_t>>(&roots);
}

bool Contains(const std::vector<int32_t>& ids, int32_t id) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

// The part of an actor's id that all rows of one hero share. In floats, as all the game computes it.
int32_t BundleID(int32_t actorID) { return Math::ToInt(static_cast<float>(actorID) * 0.1f); }

}  // namespace

// Answers made from the tables once, so that lookups need not search.
struct GameDB::Indexes {
    template <class Row> using RowGroups = DataGroups<int32_t, DataRef<Row>>;
    using TalentGroups = DataGroups<GDE_ActorClassType, DataRef<GDS_Actor_Talent>>;

    std::map<int32_t, DataRef<ExpData>> accountExps;  // by level
    OrderedMap<int32_t, DataRef<ProgramSkillScript>> skills;
    OrderedMap<int32_t, DataRef<ProgramItemScript>> items;
    RowGroups<GDS_ShopPackage> shopPackages;
    RowGroups<GDS_SpecialSkill> specialSkills;
    RowGroups<GDS_Spawner> spawners;  // by map
    RowGroups<GDS_Actor_AI> actorAIs;
    RowGroups<ProgramSkillScript> actorSkills;  // by AI group
    DataGroups<int32_t, int32_t> mapSectors;
    TalentGroups classTalents;
    std::map<GDE_SkillTalentType, TalentGroups> classTalentsByType;
    DataGroups<GDE_ItemCraftType, DataRef<GDS_ItemCraft>> itemCrafts;
    DataRows<GDS_BattleTower> towersByFloor;
    DataRef<std::vector<int32_t>> rootWeeklyMissionIDs;  // empty until InitRootWeeklyMissions
    RowGroups<GDS_AbilityGroup> abilityGroups;
    RowGroups<GDS_BattleMap> chapterMaps;
    RowGroups<GDS_SpawnerRandom> randomSpawners;  // by map
    DataRef<std::vector<int32_t>> rootAchieveIDs;
};

GameDB::GameDB() : index(std::make_unique<Indexes>()) {}
GameDB::~GameDB() = default;

std::vector<GameDB::Table> GameDB::Tables() {
    return {
        {"Constance", DB_Constance},
        {"Constance_Shop", DB_Constance},
        {"Constance_Guild", DB_Constance},
        {"Actor", DB_Actor},
        {"AccountExp", DB_AccountExp},
        {"Skill", DB_Skill},
        {"SkillAffect", DB_SkillAffect},
        {"Preset", DB_Preset},
        {"RewardList", DB_RewardList},
        {"GachaItem", DB_GachaItem},
        {"AbilityGroup", DB_AbilityGroup},
        {"DailyDungeon", DB_DailyDungeonMgr},
        {"Shop", DB_ShopMgr},
        {"ShopGamble", DB_ShopGambleMgr},
        {"ShopPackage", DB_ShopPackageMgr},
        {"Mail", DB_MailMgr},
        {"SpecialSkill", DB_SpecailSkillMgr},
        {"Check_Attendance", DB_CheckAttendanceMgr},
        {"RandomShop", DB_RandomShopMgr},
        {"RandomShop_Unlock", DB_RandomShopUnlockMgr},
        {"LoadingTip", DB_LoadingTipMgr},
        {"Mission", DB_MissionMgr},
        {"Achieve", DB_AchieveMgr},
        {"WeeklyMission", DB_WeeklyMissionMgr},
        {"GuideMission", DB_GuideMissionMgr},
        {"PersonalMission", DB_PersonalMissionMgr},
        {"ShopDailyGemPackage", DB_ShopDailyGemPackageMgr},
        {"ShopLevelUpPackage", DB_ShopLevelUpPackageMgr},
        {"ContentsUnlock", DB_ContentsUnlockMgr},
        {"Google_Achieve", DB_GoogleAchieveMgr},
        {"RewardPackage", DB_RewardPackageMgr},
        {"Beginner_Check_Attendance", DB_BeginnerAttendanceMgr},
        {"TransMute", DB_TransMuteMgr},
        {"RewardRandom", DB_RewardRandomMgr},
        {"ShopSeason", DB_ShopSeasonMgr},
        {"Spawner", DB_SpawnerMgr},
        {"SpawnerRandom", DB_SpawnerRandomMgr},
        {"ItemRuneUpgrade", DB_ItemRuneUpgradeMgr},
        {"ItemEquip", DB_ItemEquipMgr},
        {"ItemJewel", DB_ItemJewelMgr},
        {"ItemRune", DB_ItemRuneMgr},
        {"ItemMaterial", DB_ItemMaterialMgr},
        {"Actor_AI", DB_ActorAIMgr},
        {"BattleChapter", DB_BattleChapterMgr},
        {"BattleMap", DB_BattleMapMgr},
        {"BattleSector", DB_BattleSectorMgr},
        {"Story", DB_StoryMgr},
        {"BattleTower", DB_BattleTowerMgr},
        {"Actor_Talent", DB_ActorTalentMgr},
        {"ContentsCost", DB_ContentsCostMgr},
        {"TestSetting", DB_TestSettingMgr},
        {"ItemCraft", DB_ItemCraftMgr},
        {"ItemCraftMaterial", DB_ItemCraftMaterialMgr},
        {"ItemSocketing", DB_ItemSocketingMgr},
        {"Actor_Talent_Point", DB_ActorTalentPointMgr},
        {"ActorClassDefine", DB_ActorClassDefineMgr},
        {"ItemEnchant", DB_itemEnchantMgr},
        {"BattleDailyDungeon", DB_BattleDailyDungeonMgr},
        {"Actor_Talent_Unlock", DB_ActorTalentUnlockMgr},
        {"ItemEquipSet", DB_ItemEquipSetMgr},
        {"BattleMapGroup", DB_BattleMapGroupMgr},
        {"ItemReinforce", DB_ItemReinForceMgr},
        {"HelpTooltip", DB_HelpTooltipMgr},
        {"Sound", DB_SoundMgr},
        {"BattleDialogue", DB_BattleDialogueMgr},
        {"Explore", DB_ExploreMgr},
    };
}

bool GameDB::InitInstance() {
    try {
        for (const Table& table : Tables())
            if (!LoadManager(table)) return false;

        CopyConstants([this](std::string_view key) -> std::optional<float> {
            const DataRef<GDS_Constance> constant = DB_Constance.Find(std::string(key));
            return constant ? std::optional(constant->Val) : std::nullopt;
        });
        InitAccountExp();
        InitProgramSkillScript();
        InitProgramItemScript();
        InitAISkills();
        InitBattleMapSector();
        InitActorClassTalents();
        InitBattleTowers();
        InitGroups();
        return true;
    } catch (const std::exception& error) {
        initInstanceError = error.what();
        return false;
    }
}

bool GameDB::LoadManager(const Table& table) {
    const std::string failure = "GameDB Error ==> " + std::string(table.name);
    try {
        if (const std::optional<std::string> bytes =
                DataFiles::Read(AssetBundleType::GameBinData, table.name)) {
            table.reader.LoadDataFromMemory(*bytes);
            return true;
        }
        Log::Error("gamedata stage error");
    } catch (const std::exception& error) {
        const std::string message = failure + ". exception_error:" + error.what();
        ExceptionHandler::Instance()->SendLog(message);
        Log::Error(message);
    }
    initInstanceError = failure;
    return false;
}

// A level ends where the next one begins. The highest level has no next one and gets a range of two.
void GameDB::InitAccountExp() {
    if (DB_AccountExp.DataList.empty()) Log::Error("GameDB: the table AccountExp is empty");

    std::map<int32_t, DataRef<GDS_AccountExp>> sorted(DB_AccountExp.DataList.begin(),
                                                      DB_AccountExp.DataList.end());
    ExpData* previous = nullptr;
    for (const auto& [id, row] : sorted) {
        const DataRef<GDS_AccountExp> next = DB_AccountExp.Find(row->Level + 1);
        ExpData& exp = MakePermanent<ExpData>();
        exp.curr_level = row->Level;
        exp.curr_min_exp = row->ReqExp;
        exp.curr_max_exp = next ? next->ReqExp - 1 : row->ReqExp + 1;
        exp.next_level = row->Level + 1;
        exp.next_min_exp = exp.curr_max_exp + 1;
        exp.next_max_exp = exp.curr_max_exp + 2;
        if (!index->accountExps.emplace(exp.curr_level, &exp).second)
            throw DuplicateKeyException("AccountExp: two rows of level " + std::to_string(exp.curr_level));

        if (previous != nullptr) previous->next_max_exp = exp.curr_max_exp;
        if (!Helper_Account::IsvalidExpData(&exp))
            Log::DebugError("AccountExp: no room between level " + std::to_string(exp.curr_level) +
                            " and the next");
        previous = &exp;
    }
}

void GameDB::InitProgramSkillScript() {
    for (const auto& [id, row] : DB_Skill.DataList)
        index->skills[id] = DataRef(&MakePermanent<ProgramSkillScript>(*row));
}

void GameDB::InitProgramItemScript() {
    for (const auto& [id, row] : DB_ItemEquipMgr.DataList)
        index->items[id] = DataRef(&MakePermanent<ProgramItemScript>(*row));
}

void GameDB::InitAISkills() {
    for (const auto& [id, row] : DB_ActorAIMgr.DataList) {
        index->actorAIs[row->AIGroupID].push_back(row);
        if (row->AIActionType == GDE_AIActionType::ChangePhase) continue;

        DataRows<ProgramSkillScript>& groupSkills = index->actorSkills[row->AIGroupID];
        const DataRef<ProgramSkillScript> skill = FindProgramSkill(row->AIActionParam);
        if (skill && std::find(groupSkills.begin(), groupSkills.end(), skill) == groupSkills.end())
            groupSkills.push_back(skill);
    }
}

void GameDB::InitBattleMapSector() {
    for (const auto& [id, row] : DB_BattleSectorMgr.DataList) index->mapSectors[row->ParentID].push_back(id);
    for (const auto& [map, sectors] : index->mapSectors) std::sort(sectors->begin(), sectors->end());
}

void GameDB::InitActorClassTalents() {
    for (const auto& [id, row] : DB_ActorTalentMgr.DataList) {
        index->classTalents[row->ActorClassType].push_back(row);
        if (row->SkillTalentType > GDE_SkillTalentType::None &&
            row->SkillTalentType < GDE_SkillTalentType::End)
            index->classTalentsByType[row->SkillTalentType][row->ActorClassType].push_back(row);
    }
}

void GameDB::InitBattleTowers() {
    for (const auto& [id, row] : DB_BattleTowerMgr.DataList) index->towersByFloor.push_back(row);
    std::stable_sort(index->towersByFloor.begin(), index->towersByFloor.end(),
                     [](const auto& a, const auto& b) { return a->MapLevel < b->MapLevel; });
}

void GameDB::InitGroups() {
    for (const auto& [id, row] : DB_ShopPackageMgr.DataList)
        index->shopPackages[row->PackageID].push_back(row);
    for (const auto& [id, row] : DB_SpecailSkillMgr.DataList)
        index->specialSkills[row->BundleID].push_back(row);
    for (const auto& [id, row] : DB_SpawnerMgr.DataList) index->spawners[row->MapID].push_back(row);
    for (const auto& [id, row] : DB_ItemCraftMgr.DataList)
        index->itemCrafts[row->ItemCraftType].push_back(row);
    for (const auto& [id, row] : DB_AbilityGroup.DataList) index->abilityGroups[row->Group].push_back(row);
    for (const auto& [id, row] : DB_SpawnerRandomMgr.DataList)
        index->randomSpawners[row->MapID].push_back(row);
    for (const auto& [id, row] : DB_BattleMapMgr.DataList) index->chapterMaps[row->ParentID].push_back(row);
    for (const auto& [chapter, maps] : index->chapterMaps) *maps = SortedByID(std::move(*maps));
    index->rootAchieveIDs = Roots(DB_AchieveMgr);
}

// ---- Heroes, monsters and classes ----

DataRef<GDS_Actor> GameDB::FindActor(int32_t actorID) const { return DB_Actor.Find(actorID); }

bool GameDB::FindActorBundleList(int32_t bundleID, DataRows<GDS_Actor>& actors) const {
    actors = All(DB_Actor, [=](const GDS_Actor& row) { return BundleID(row.ID) == bundleID; });
    return !actors.empty();
}

DataRef<GDS_Actor> GameDB::FindActorBundleID(int32_t bundleID, int32_t /*grade*/) const {
    return First(DB_Actor, [=](const GDS_Actor& row) { return BundleID(row.ID) == bundleID; });
}

void GameDB::GetAllActorIDs(std::vector<int32_t>& ids) const {
    ids.clear();
    for (const auto& [id, row] : DB_Actor.DataList) ids.push_back(id);
}

DataRef<GDS_ActorClassDefine> GameDB::GetActorClassDefine(GDE_ActorClassType type) const {
    return First(DB_ActorClassDefineMgr, &GDS_ActorClassDefine::ActorClassType, type);
}

DataRef<DataRows<GDS_AbilityGroup>> GameDB::FindAbilitysGroup(int32_t groupID) const {
    return ListOf(index->abilityGroups, groupID);
}

DataRef<GDS_AbilityGroup> GameDB::FindMainAbility(int32_t groupID) const {
    return First(DB_AbilityGroup, &GDS_AbilityGroup::Group, groupID);
}

// ---- Talents ----

DataRef<DataRows<GDS_Actor_Talent>> GameDB::GetActorClassTalents(GDE_ActorClassType classType) const {
    return index->classTalents.Find(classType);
}

DataRef<DataRows<GDS_Actor_Talent>> GameDB::GetActorClassTalentsByType(GDE_ActorClassType classType,
                                                                       GDE_SkillTalentType talentType) const {
    const auto talents = index->classTalentsByType.find(talentType);
    return talents == index->classTalentsByType.end() ? nullptr : talents->second.Find(classType);
}

DataRef<GDS_Actor_Talent> GameDB::FindActorTalent(int32_t talentID) const {
    return DB_ActorTalentMgr.Find(talentID);
}

DataRef<GDS_Actor_Talent> GameDB::FindActorTalentSkillID(int32_t skillID) const {
    return First(DB_ActorTalentMgr, &GDS_Actor_Talent::SkillID, skillID);
}

GDE_SkillTalentType GameDB::FindSkillTalentType(int32_t skillID) const {
    const DataRef<GDS_Actor_Talent> talent = FindActorTalentSkillID(skillID);
    return talent ? talent->SkillTalentType : GDE_SkillTalentType::None;
}

DataRef<GDS_Actor_Talent_Unlock> GameDB::FindTalentUnLock(int32_t actorID, GDE_SkillTalentType type) const {
    return First(DB_ActorTalentUnlockMgr, [=](const GDS_Actor_Talent_Unlock& row) {
        return row.UnLockTalentType == type && row.ActorID == actorID;
    });
}

DataRef<GDS_Actor_Talent_Point> GameDB::GetActorTalentPoint(GDE_SkillTalentType talentType,
                                                            int32_t talentLevel) const {
    return First(DB_ActorTalentPointMgr, [=](const GDS_Actor_Talent_Point& row) {
        return row.SkillTalentType == talentType && row.TalentLevel == talentLevel;
    });
}

// ---- Skills and affects ----

DataRef<ProgramSkillScript> GameDB::FindSkill(int32_t skillID) const { return FindProgramSkill(skillID); }

DataRef<ProgramSkillScript> GameDB::FindProgramSkill(int32_t skillID) const {
    const auto skill = index->skills.find(skillID);
    if (skill != index->skills.end()) return skill->second;
    if (skillID != 0) Log::DebugError("No skill script : " + std::to_string(skillID));
    return nullptr;
}

DataRows<ProgramSkillScript> GameDB::FindUpgradeSkill(int32_t skillID) const {
    DataRows<ProgramSkillScript> found;
    for (const auto& [id, skill] : index->skills)
        if (skill->UIUpgradeID == skillID) found.push_back(skill);
    return found;
}

DataRef<GDS_SkillAffect> GameDB::FindSkillAffect(int32_t affectID) const {
    return DB_SkillAffect.Find(affectID);
}
DataRef<GDS_SpecialSkill> GameDB::FindSpecialSkill(int32_t id) const { return DB_SpecailSkillMgr.Find(id); }

DataRef<DataRows<GDS_SpecialSkill>> GameDB::FindSpecialSkillList(int32_t actorBundleID) const {
    return index->specialSkills.Find(actorBundleID);
}

// ---- Behaviour, sound, presets ----

DataRef<DataRows<GDS_Actor_AI>> GameDB::GetActorAIs(int32_t groupID) const {
    return index->actorAIs.Find(groupID);
}
DataRef<GDS_Actor_AI> GameDB::GetActorAI(int32_t id) const { return DB_ActorAIMgr.Find(id); }

DataRef<DataRows<ProgramSkillScript>> GameDB::GetActorSkills(int32_t groupID) const {
    return index->actorSkills.Find(groupID);
}

float GameDB::GetSoundVolume(GDE_SoundType soundType, GDE_ActorGradeType actorGrade) const {
    const DataRef<GDS_Sound> sound = First(DB_SoundMgr, &GDS_Sound::SoundType, soundType);
    if (!sound) return 1;
    switch (actorGrade) {
        case GDE_ActorGradeType::Normal:
        case GDE_ActorGradeType::Elite: return sound->VolumeMonster;
        case GDE_ActorGradeType::Boss: return sound->VolumeBoss;
        case GDE_ActorGradeType::Player: return sound->VolumePC;
        default: return 1;
    }
}

DataRef<GDS_Preset> GameDB::FindPreset(int32_t id) const { return DB_Preset.Find(id); }
DataRef<GDS_TestSetting> GameDB::FindTestSetting(int32_t id) const { return DB_TestSettingMgr.Find(id); }

// ---- Experience of the account ----

DataRef<ExpData> GameDB::FindAccountExp(int32_t exp) const {
    for (const auto& [level, range] : index->accountExps)
        if (range->curr_max_exp >= exp) return range;
    return nullptr;
}

DataRef<GDS_AccountExp> GameDB::FindAccountExpScript(int32_t level) const {
    return DB_AccountExp.Find(level);
}

DataRef<GDS_AccountExp> GameDB::FindLastAccountExpScript() const {
    return DB_AccountExp.DataList.empty() ? nullptr : DB_AccountExp.DataList.back().second;
}

// ---- Chapters, maps and sectors ----

DataRef<GDS_BattleChapter> GameDB::FindBattleChapter(int32_t chapterID) const {
    return DB_BattleChapterMgr.Find(chapterID);
}

DataRef<GDS_BattleMap> GameDB::FindBattleMap(int32_t mapID) const { return DB_BattleMapMgr.Find(mapID); }
DataRef<GDS_BattleSector> GameDB::FindBattleSector(int32_t sectorID) const {
    return DB_BattleSectorMgr.Find(sectorID);
}

DataRef<DataRows<GDS_BattleMap>> GameDB::FindMapList(int32_t chapterID) const {
    return ListOf(index->chapterMaps, chapterID);
}

DataRows<GDS_BattleMap> GameDB::FindMapListByMapType(GDE_MapType mapType) const {
    return SortedByID(All(DB_BattleMapMgr, &GDS_BattleMap::MapType, mapType));
}

DataRef<std::vector<int32_t>> GameDB::GetSectors(int32_t mapID) const {
    return index->mapSectors.Find(mapID);
}

// ---- Monsters on maps ----

DataRef<DataRows<GDS_Spawner>> GameDB::FindSpawnerActorInfo(int32_t mapID) const {
    return index->spawners.Find(mapID);
}

DataRef<GDS_Spawner> GameDB::FindSpawnerActorInfo(int32_t mapID, int32_t spawnerID) const {
    if (const auto ofMap = index->spawners.Find(mapID))
        for (const DataRef<GDS_Spawner>& row : *ofMap)
            if (row->SpawnerID == spawnerID) return row;
    return nullptr;
}

OrderedMap<int32_t, int32_t> GameDB::FindSpawnerID(int32_t mapID) const {
    OrderedMap<int32_t, int32_t> actors;
    if (const auto ofMap = FindSpawnerActorInfo(mapID))
        for (const DataRef<GDS_Spawner>& row : *ofMap) actors.emplace(row->SpawnerID, row->ActorID);
    return actors;
}

DataRef<GDS_SpawnerRandom> GameDB::GetSpawnerRandom(int32_t id) const {
    const DataRef<GDS_SpawnerRandom> found = DB_SpawnerRandomMgr.Find(id);
    if (!found) Log::DebugError("No " + std::to_string(id) + " SpawnerRandom.");
    return found;
}

DataRef<DataRows<GDS_SpawnerRandom>> GameDB::GetMapSpawnerRandom(int32_t mapID) const {
    return ListOf(index->randomSpawners, mapID);
}

// ---- Daily dungeons and tower ----

DataRef<GDS_BattleDailyDungeon> GameDB::FindBattleDailyDungeon(int32_t day) const {
    return DB_BattleDailyDungeonMgr.Find(day);
}

DataRef<GDS_DailyDungeon> GameDB::FindDailyDungeon(int32_t day) const { return DB_DailyDungeonMgr.Find(day); }

DataRef<GDS_DailyDungeon> GameDB::FindDailyDungeonMapID(int32_t mapID) const {
    return First(DB_DailyDungeonMgr, [=](const GDS_DailyDungeon& row) {
        return row.Difficulty1Map == mapID || row.Difficulty2Map == mapID || row.Difficulty3Map == mapID ||
               row.Difficulty4Map == mapID || row.Difficulty5Map == mapID;
    });
}

// Several rows may share a floor; the last one that is open counts.
DataRef<GDS_BattleTower> GameDB::FindPlayableBattleTower(int32_t floor, int32_t teamLevel) const {
    DataRef<GDS_BattleTower> found;
    for (const DataRef<GDS_BattleTower>& tower : index->towersByFloor)
        if (tower->MapLevel == floor && tower->ReqTeamLevel <= teamLevel) found = tower;
    return found;
}

DataRef<GDS_BattleTower> GameDB::FindBattleTower(int32_t id) const { return DB_BattleTowerMgr.Find(id); }

DataRef<GDS_BattleTower> GameDB::FindNextBattleTower(int32_t floor) const {
    return First(DB_BattleTowerMgr, &GDS_BattleTower::MapLevel, floor);
}

DataRef<GDS_BattleMapGroup> GameDB::FindTowerBattleMapID(int32_t groupID) const {
    return First(DB_BattleMapGroupMgr, &GDS_BattleMapGroup::GroupID, groupID);
}

// ---- Story, tips and expeditions ----

DataRef<GDS_Story> GameDB::GetStory(int32_t id) const { return DB_StoryMgr.Find(id); }

DataRows<GDS_BattleDialogue> GameDB::BattleDialogues(int32_t mapID, int32_t sectorID) const {
    return All(DB_BattleDialogueMgr, [=](const GDS_BattleDialogue& row) {
        if (row.MapID != mapID || row.SectorID != sectorID) return false;
        return row.Loop || !isDialogueShown || !isDialogueShown(row.ID);
    });
}

DataRef<GDS_LoadingTip> GameDB::GetRandomLoadingTooltip(GDE_MapType mapType) const {
    const DataRows<GDS_LoadingTip> tips = All(DB_LoadingTipMgr, [=](const GDS_LoadingTip& row) {
        return row.MapType == mapType || row.MapType == GDE_MapType::None;
    });
    int64_t total = 0;
    for (const DataRef<GDS_LoadingTip>& tip : tips) total += tip->Prob;

    const int64_t roll = Random::Range(1, static_cast<int32_t>(std::min<int64_t>(total, INT32_MAX - 1)) + 1);
    int64_t sum = 0;
    for (const DataRef<GDS_LoadingTip>& tip : tips) {
        sum += tip->Prob;
        if (sum >= roll) return tip;
    }
    return nullptr;
}

DataRef<GDS_LoadingTip> GameDB::FindTooltipData(int32_t id) const { return DB_LoadingTipMgr.Find(id); }
DataRef<GDS_HelpTooltip> GameDB::GetHelpTooltip(int32_t id) const { return DB_HelpTooltipMgr.Find(id); }

DataRows<GDS_Explore> GameDB::FindExploreList(int32_t chapterID) const {
    return All(DB_ExploreMgr, &GDS_Explore::ChapterID, chapterID);
}

DataRef<GDS_Explore> GameDB::GetExplore(int32_t id) const { return DB_ExploreMgr.Find(id); }

// ---- Equipment ----

DataRef<ProgramItemScript> GameDB::FindItem(int32_t itemID) const {
    const auto item = index->items.find(itemID);
    if (item != index->items.end()) return item->second;
    Log::DebugError("-- No equip item script : " + std::to_string(itemID));
    return nullptr;
}

DataRef<ProgramItemScript> GameDB::FindEqipItem(int32_t itemID) const { return FindItem(itemID); }

DataRows<ProgramItemScript> GameDB::FindItemSetList(int32_t setID) const {
    DataRows<ProgramItemScript> found;
    for (const auto& [id, item] : index->items)
        if (item->SetID == setID) found.push_back(item);
    return found;
}

DataRef<GDS_ItemEquipSet> GameDB::GetItemEquipSet(int32_t setID) const {
    return DB_ItemEquipSetMgr.Find(setID);
}

// ---- Smithy, jewels, materials and runes ----

DataRef<DataRows<GDS_ItemCraft>> GameDB::FindItemCraft(GDE_ItemCraftType type) const {
    return index->itemCrafts.Find(type);
}
DataRef<GDS_ItemCraft> GameDB::FindItemCraft(int32_t id) const { return DB_ItemCraftMgr.Find(id); }

// The rows stand by rising level, one for each band.
DataRef<GDS_ItemCraft> GameDB::FindItemCraftReqLv(int32_t level) const {
    DataRef<GDS_ItemCraft> band;
    for (const auto& [id, row] : DB_ItemCraftMgr.DataList) {
        if (row->ReqLevel > level) break;
        band = row;
    }
    return band;
}

DataRef<GDS_ItemJewel> GameDB::FindJewelItem(int32_t jewelID) const { return DB_ItemJewelMgr.Find(jewelID); }

DataRef<GDS_ItemMaterial> GameDB::FindMaterialItem(int32_t materialID) const {
    return DB_ItemMaterialMgr.Find(materialID);
}

DataRef<GDS_ItemMaterial> GameDB::FindMaterialItmeByType(GDE_ItemMaterialType type) const {
    return First(DB_ItemMaterialMgr, &GDS_ItemMaterial::ItemMaterialType, type);
}

DataRef<GDS_ItemSocketing> GameDB::FindSocketingItem(int32_t id) const {
    return DB_ItemSocketingMgr.Find(id);
}
DataRef<GDS_ItemEnchant> GameDB::FindItemEnchant(int32_t id) const { return DB_itemEnchantMgr.Find(id); }
DataRef<GDS_ItemReinforce> GameDB::FindItemItemReinforce(int32_t id) const {
    return DB_ItemReinForceMgr.Find(id);
}
DataRef<GDS_ItemRune> GameDB::FindRuneItem(int32_t runeID) const { return DB_ItemRuneMgr.Find(runeID); }

DataRows<GDS_ItemRune> GameDB::FindRuneList(int32_t skillID) const {
    return All(DB_ItemRuneMgr, &GDS_ItemRune::EquipSkillID, skillID);
}

DataRef<GDS_Transmute> GameDB::FindTransmuteInfoByMaterialID(int32_t materialID) const {
    return First(DB_TransMuteMgr, &GDS_Transmute::MaterialID, materialID);
}

// ---- Shops ----

DataRef<GDS_Shop> GameDB::FindShopItem(int32_t shopID) const { return DB_ShopMgr.Find(shopID); }
DataRef<GDS_ShopGamble> GameDB::FindShopGambleItem(int32_t shopID) const {
    return DB_ShopGambleMgr.Find(shopID);
}

DataRef<GDS_ShopGamble> GameDB::FindShopGambleItemByParts(GDE_ItemPartsType partsType,
                                                          int32_t chapterID) const {
    return First(DB_ShopGambleMgr, [=](const GDS_ShopGamble& row) {
        return row.ItemPartsType == partsType && row.ReqChapterID == chapterID;
    });
}

DataRef<DataRows<GDS_ShopPackage>> GameDB::FindShopPackageItem(int32_t packageID) const {
    return index->shopPackages.Find(packageID);
}

DataRef<GDS_RandomShop> GameDB::FindRandomShop(int32_t id) const { return DB_RandomShopMgr.Find(id); }

DataRef<GDS_RandomShop_Unlock> GameDB::FindRandomShopUnlock(int32_t id) const {
    return DB_RandomShopUnlockMgr.Find(id);
}

DataRef<GDS_ShopDailyGemPackage> GameDB::FindShopDailyGemPackage(int32_t id) const {
    return DB_ShopDailyGemPackageMgr.Find(id);
}

DataRows<GDS_ShopDailyGemPackage> GameDB::FindShopDailyGemPackageList() const {
    return All(DB_ShopDailyGemPackageMgr);
}

DataRef<GDS_ShopLevelUpPackage> GameDB::FindShopLevelUpPackage(int32_t id) const {
    return DB_ShopLevelUpPackageMgr.Find(id);
}

DataRows<GDS_ShopLevelUpPackage> GameDB::FindShopLevelUpPackageList() const {
    return All(DB_ShopLevelUpPackageMgr);
}

DataRef<GDS_ShopSeason> GameDB::GetSeasonShopItem(GDE_ShopSeasonType seasonType) const {
    if (seasonType != GDE_ShopSeasonType::HolidayPack)
        return First(DB_ShopSeasonMgr, &GDS_ShopSeason::SeasonType, seasonType);

    const DateTime now = ServerTime::Instance()->Now();
    return First(DB_ShopSeasonMgr, [=](const GDS_ShopSeason& row) {
        const std::optional<DateTime> start = DateTime::FromText(row.StartTime),
                                      end = DateTime::FromText(row.EndTime);
        return start && end && *start < now && now < *end;
    });
}

DataRef<GDS_GachaItem> GameDB::FindGachaItem(int32_t id) const { return DB_GachaItem.Find(id); }

// ---- Rewards ----

DataRef<GDS_RewardList> GameDB::FindRewardItem(int32_t listID) const {
    return First(DB_RewardList, &GDS_RewardList::ListID, listID);
}

DataRef<GDS_RewardList> GameDB::FindRewardItem(int32_t listID, int32_t rewardID) const {
    return First(DB_RewardList,
                 [=](const GDS_RewardList& row) { return row.ListID == listID && row.Reward == rewardID; });
}

DataRows<GDS_RewardList> GameDB::FindRewardList(int32_t listID) const {
    return All(DB_RewardList, &GDS_RewardList::ListID, listID);
}

bool GameDB::FindRewardIDList(int32_t listID, GDE_RewardType type, std::vector<int32_t>& rewardIDs) const {
    rewardIDs.clear();
    for (const DataRef<GDS_RewardList>& row : FindRewardList(listID))
        if (row->RewardType == type) rewardIDs.push_back(row->Reward);
    return !rewardIDs.empty();
}

bool GameDB::FindRewardIDList(int32_t listID,
                              OrderedMap<GDE_RewardType, std::vector<int32_t>>& rewards) const {
    for (const DataRef<GDS_RewardList>& row : FindRewardList(listID)) {
        std::vector<int32_t>& ids = rewards[row->RewardType];
        if (std::find(ids.begin(), ids.end(), row->Reward) == ids.end()) ids.push_back(row->Reward);
    }
    return !rewards.empty();
}

bool GameDB::FindRewardIDList(int32_t listID, DataRows<GDS_RewardList>& rewards) const {
    for (const DataRef<GDS_RewardList>& row : FindRewardList(listID)) rewards.push_back(row);
    return !rewards.empty();
}

bool GameDB::FindRewardPackageList(int32_t packageID, DataRows<GDS_RewardPackage>& rewards) const {
    rewards = All(DB_RewardPackageMgr, &GDS_RewardPackage::PackageID, packageID);
    return !rewards.empty();
}

DataRef<GDS_RewardPackage> GameDB::GetRuneIDRewardPackage(int32_t rewardID) const {
    return First(DB_RewardPackageMgr, &GDS_RewardPackage::RewardID, rewardID);
}

DataRef<GDS_RewardRandom> GameDB::FindRandomReward(int32_t listID) const {
    return First(DB_RewardRandomMgr, &GDS_RewardRandom::ListID, listID);
}

// ---- Missions and achievements ----

DataRef<GDS_Mission> GameDB::FindMission(int32_t missionID) const { return DB_MissionMgr.Find(missionID); }
DataRef<GDS_Achieve> GameDB::FindAchieveToID(int32_t id) const { return DB_AchieveMgr.Find(id); }
bool GameDB::IsNextAchieve(int32_t id) const { return static_cast<bool>(GetPrevAchieve(id)); }

bool GameDB::IsRootAchieve(int32_t id) const { return Contains(*index->rootAchieveIDs, id); }

DataRef<GDS_Achieve> GameDB::GetPrevAchieve(int32_t id) const {
    return First(DB_AchieveMgr, &GDS_Achieve::NextAchieveID, id);
}

DataRef<GDS_WeeklyMission> GameDB::FindWeeklyMission(int32_t missionID) const {
    return DB_WeeklyMissionMgr.Find(missionID);
}

DataRef<std::vector<int32_t>> GameDB::rootWeeklyMissions() const { return index->rootWeeklyMissionIDs; }

void GameDB::InitRootWeeklyMissions() {
    if (!index->rootWeeklyMissionIDs) index->rootWeeklyMissionIDs = Roots(DB_WeeklyMissionMgr);
}

bool GameDB::IsNextWeeklyMission(int32_t id) const { return static_cast<bool>(GetPrevWeeklyMission(id)); }

bool GameDB::IsRootWeeklyMission(int32_t id) {
    InitRootWeeklyMissions();
    return Contains(*index->rootWeeklyMissionIDs, id);
}

DataRef<GDS_WeeklyMission> GameDB::GetPrevWeeklyMission(int32_t id) const {
    return First(DB_WeeklyMissionMgr, &GDS_WeeklyMission::NextAchieveID, id);
}

DataRef<GDS_PersonalMission> GameDB::FindPersonalMission(int32_t missionID) const {
    return DB_PersonalMissionMgr.Find(missionID);
}

DataRef<GDS_PersonalMission> GameDB::GetPrevPersonalMission(int32_t id) const {
    return First(DB_PersonalMissionMgr, &GDS_PersonalMission::NextAchieveID, id);
}

DataRef<GDS_GuideMission> GameDB::FindGuideMissionToID(int32_t id) const {
    return DB_GuideMissionMgr.Find(id);
}

DataRef<GDS_GuideMission> GameDB::FindGuideMissionByUnLockContentID(int32_t contentsUnlockID) const {
    return First(DB_GuideMissionMgr, &GDS_GuideMission::UnlockContentsID, contentsUnlockID);
}

DataRef<GDS_Google_Achieve> GameDB::FindGoogleAchieve(int32_t id) const {
    return DB_GoogleAchieveMgr.Find(id);
}
DataRows<GDS_Google_Achieve> GameDB::GoogleAchieves() const { return All(DB_GoogleAchieveMgr); }

// ---- Contents, attendance and mail ----

DataRef<GDS_ContentsCost> GameDB::FindContentsCost(GDE_ContentsCostType type, int32_t step) const {
    return First(DB_ContentsCostMgr, [=](const GDS_ContentsCost& row) {
        return row.ContentsCostType == type && row.Param == step;
    });
}

DataRef<GDS_ContentsUnlock> GameDB::FindContentsUnlock(int32_t id) const {
    return DB_ContentsUnlockMgr.Find(id);
}

DataRef<GDS_ContentsUnlock> GameDB::FindContentsUnlock(GDE_ContentsType contentsType) const {
    return First(DB_ContentsUnlockMgr, &GDS_ContentsUnlock::ContentsType, contentsType);
}

DataRef<GDS_Check_Attendance> GameDB::FindCheckAttendanceMgr(int32_t day) const {
    return DB_CheckAttendanceMgr.Find(day);
}

DataRef<GDS_Mail> GameDB::FindMail(GDE_MailType mailType) const {
    return First(DB_MailMgr, &GDS_Mail::MailType, mailType);
}

// ---- Constants by key ----

float GameDB::FindConstance(std::string_view key, float defaultValue) const {
    const DataRef<GDS_Constance> constant = DB_Constance.Find(std::string(key));
    return constant ? constant->Val : defaultValue;
}
