#include "data/DataCheck.h"

#include <algorithm>
#include <map>
#include <set>
#include <string_view>

#include "core/util/DateTime.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/sync/ActorAnimSyncData.h"
#include "data/sync/AnimSyncIntegratedDataLoader.h"
#include "data/sync/ProjectileIntegratedDataLoader.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/StoryTables.h"
#include "engine/text/Utf.h"

namespace {

// Columns that hold ids of another table: its ID, or the column named behind the dot. 0 is no id.
struct Reference {
    std::string_view table;
    std::string_view columns;  // several, separated by spaces
    std::string_view target;
    // Only in rows where this column has one of these values; there 0 leads nowhere, too.
    std::string_view kindColumn = {};
    std::string_view kinds = {};
};

const Reference references[] = {
    {"Actor", "AIGroupID", "Actor_AI.AIGroupID"},
    {"Actor_AI", "ChainAIID", "Actor_AI"},
    {"Actor_AI", "AIActionParam", "Skill", "AIActionType",
     "UseSkill RegisterSkill PauseSkill RegisterAttack UnregisterSkill"},
    {"Actor_Talent", "SkillID MasterTalentUpID", "Skill"},
    {"Actor_Talent", "LinkTalentID1 LinkTalentID2 LinkTalentID3 LinkTalentID4", "Actor_Talent"},
    {"Actor_Talent_Unlock", "ActorID", "Actor"},
    {"Actor_Talent_Unlock", "ReqGuideMissionID", "GuideMission"},
    {"Skill", "UpgradeSkillID UpgradeSkillID2 UpgradeSkillID3 UIUpgradeID PassiveProcReqSkillID", "Skill"},
    {"Skill", "ReqAffectID AffectSkillID1 AffectSkillID2 AffectSkillID3 SelfAffectSkillID", "SkillAffect"},
    {"Skill", "AffectUpgradeID1 AffectUpgradeID2 AffectUpgradeID3 SelfAffectUpgradeID", "SkillAffect"},
    {"Skill", "SkillParam2", "Actor", "SkillResultType", "Summon"},
    {"Skill", "SkillParam1", "SkillAffect", "SkillResultType",
     "ConsumeStackDmg ConsumeStackAffect ConsumeStackBreakPower"},
    {"SkillAffect", "TriggerAffect OnWorkAffectID", "SkillAffect"},

    {"BattleChapter", "UnlockPrevChapterID", "BattleChapter"},
    {"BattleChapter", "IntermissionStoryID", "Story"},
    {"BattleMap", "ParentID", "BattleChapter"},
    {"BattleMap", "RewardListS RewardListA RewardListB RewardListEtc", "RewardList.ListID"},
    {"BattleMap", "AchievementID1 AchievementID2", "Achieve"},
    {"BattleMap", "InstermissionStoryID", "Story"},
    {"BattleMap", "ID", "BattleSector.ParentID"},
    {"BattleMapGroup", "MapID", "BattleMap"},
    {"BattleSector", "ParentID", "BattleMap"},
    {"BattleSector", "AfterBossSpawn", "Story"},
    {"BattleTower", "BattleMapGroupID", "BattleMapGroup.GroupID"},
    {"BattleTower", "RewardListS RewardListA RewardListB RewardListEtc", "RewardList.ListID"},
    {"BattleDailyDungeon",
     "MapDailyEquipExp_1 MapDailyEquipExp_2 MapDailyEquipExp_3 MapDailyEquipExp_4 MapDailyEquipExp_5 "
     "MapDailyEquipExp_6 MapDailyTalentPoint_1 MapDailyTalentPoint_2 MapDailyTalentPoint_3 "
     "MapDailyTalentPoint_4 "
     "MapDailyTalentPoint_5 MapDailyTalentPoint_6 MapDailyGold_1 MapDailyGold_2 MapDailyGold_3 "
     "MapDailyGold_4 "
     "MapDailyGold_5 MapDailyGold_6",
     "BattleMap"},
    {"DailyDungeon",
     "Difficulty1Map Difficulty2Map Difficulty3Map Difficulty4Map Difficulty5Map Difficulty6Map "
     "Difficulty7Map "
     "Difficulty8Map Difficulty9Map Difficulty10Map",
     "BattleMap"},
    {"BattleDialogue", "MapID", "BattleMap"},
    {"BattleDialogue", "SectorID", "BattleSector"},
    {"BattleDialogue", "Param1", "Actor", "BDTriggerType",
     "EncountEnemy UltimatePowerFull ActorBreak AffectStack Kill ActorUseSkill ChangeBossPhase"},
    {"BattleDialogue", "Param1", "Skill", "BDTriggerType", "UseSkill"},
    {"Spawner", "MapID", "BattleMap"},
    {"Spawner", "ActorID", "Actor"},
    {"SpawnerRandom", "MapID", "BattleMap"},
    {"SpawnerRandom", "ActorID", "Actor"},
    {"Explore", "ChapterID", "BattleChapter"},
    {"Explore", "RewardID1 RewardID2 RewardID3", "ItemMaterial"},
    {"Story", "NextStoryID", "Story"},

    {"ItemEquip", "EnchantID", "ItemEnchant"},
    {"ItemEquip", "ReinforceID", "ItemReinforce"},
    {"ItemEquip", "SocketingID", "ItemSocketing"},
    {"ItemEquip", "MainAbilityGroupID PrimaryAbilityGroupID RandomAbilityGroupID", "AbilityGroup.Group"},
    {"ItemEquip", "PassiveSkillID", "Skill"},
    {"ItemEquip", "SetID", "ItemEquipSet"},
    {"ItemEquipSet", "SetSkillID1 SetSkillID2", "Skill"},
    {"ItemJewel", "PassiveSkillID", "Skill"},
    {"ItemRune", "EquipSkillID PassiveSkillID UpgradeSkillID", "Skill"},
    {"ItemCraft", "RecipeID MainMaterial1 MainMaterial2 MainMaterial3 SubMaterial1 SubMaterial2",
     "ItemMaterial"},
    {"ItemCraft", "InstantCompleteMaterialID", "ItemMaterial"},
    {"ItemCraft", "ResultRewardListID1 ResultRewardListID2 ResultRewardListID3", "RewardList.ListID"},
    {"ItemCraftMaterial", "Material1 ResultItemID", "ItemJewel", "ItemCraftType", "Jewel"},
    {"ItemCraftMaterial", "Material1 ResultItemID", "ItemMaterial", "ItemCraftType", "Material"},
    {"ItemEnchant", "MaterialID1 MaterialID2 MaterialID3", "ItemMaterial"},
    {"ItemReinforce", "MaterialID", "ItemMaterial"},
    {"ItemSocketing", "MaterialID", "ItemMaterial"},
    {"TransMute", "ResultItem MaterialID", "ItemMaterial"},

    {"Shop", "NextID", "Shop"},
    {"ShopGamble", "ReqChapterID", "BattleChapter"},
    {"ShopGamble", "RewardList", "RewardList.ListID"},
    {"ShopSeason", "ShopID1 ShopID2", "Shop"},
    {"GachaItem", "Grade1List Grade2List Grade3List Grade4List Grade5List", "RewardList.ListID"},
    {"WeeklyMission", "NextAchieveID", "WeeklyMission"},
    {"WeeklyMission", "ReqContentsID", "ContentsUnlock"},
    {"GuideMission", "NextMission", "GuideMission"},
    {"GuideMission", "UnlockContentsID", "ContentsUnlock"},
    {"PersonalMission", "ActorID", "Actor"},
    {"PersonalMission", "DialogID", "Story"},
    {"PersonalMission", "NextAchieveID", "PersonalMission"},
    {"Achieve", "NextAchieveID", "Achieve"},
    {"Achieve", "ContentsUnlockID", "ContentsUnlock"},
    {"HelpTooltip", "ContentsUnlockID", "ContentsUnlock"},

    {"TestSetting", "WeaponItemID HeadItemID ChestItemID BackItemID NeckItemID Ring1ItemID Ring2ItemID",
     "ItemEquip"},
    {"TestSetting",
     "WeaponJewelID HeadJewelID ChestJewelID BackJewelID NeckJewelID Ring1JewelID Ring2JewelID", "ItemJewel"},
    {"TestSetting", "ActiveSkill1 ActiveSkill2 ActiveSkill3 UltimateSkill", "Skill"},
    {"TestSetting", "Rune1 Rune2 Rune3 Rune4", "ItemRune"},

    {"Constance", "Val", "Actor", "KeyString", "ActorID_Mark ActorID_Lion ActorID_Scarlet"},
    {"Constance", "Val", "Skill", "KeyString", "BreakStunSkillID"},
    {"Constance", "Val", "ItemEquip", "KeyString", "DefaultHeadID DefaultChestID"},
    {"Constance", "Val", "BattleChapter", "KeyString", "MaxChapterID MaxChapterIDHard"},
    {"Constance", "Val", "ShopGamble.ReqChapterID", "KeyString", "MaxChapterID"},
    {"Constance", "Val", "AccountExp", "KeyString", "MaxAccountLevel"},
};

// Columns that hold keys of texts. Further texts have the same key with one of the suffixes behind it.
struct TextColumn {
    std::string_view table, column;
    std::string_view suffixes = {};
};

const TextColumn textColumns[] = {
    {"Actor", "InName", "_title _story"},
    {"Actor_AI", "AlarmMsg"},
    {"Skill", "InName", "_desc"},
    {"SkillAffect", "InName", "_desc"},
    {"BattleChapter", "InName", "_index _desc"},
    {"BattleMap", "InName"},
    {"BattleDialogue", "InName"},
    {"Explore", "InName"},
    {"Story", "DialogText1"},
    {"Story", "DialogText2"},
    {"LoadingTip", "LocalizeKey"},
    {"HelpTooltip", "InName"},
    {"ItemEquip", "InName", "_desc"},
    {"ItemEquipSet", "InName"},
    {"ItemMaterial", "InName", "_desc"},
    {"ItemJewel", "InName", "_desc"},
    {"ItemRune", "InName"},
    {"ItemCraft", "InName"},
    {"ItemCraftMaterial", "InName"},
    {"Shop", "InName", "_desc"},
    {"Shop", "Desc"},
    {"ShopGamble", "InName"},
    {"Mission", "InName", "_desc"},
    {"WeeklyMission", "InName", "_desc"},
    {"GuideMission", "InName", "_desc"},
    {"PersonalMission", "InName", "_desc"},
    {"Achieve", "InName", "_desc"},
};

// Columns whose meaning depends on a kind of reward or mission.
struct Kind {
    std::string_view kinds;
    std::string_view target;
};
struct KindColumns {
    std::string_view table, kindColumn, column;
};

const Kind rewardKinds[] = {
    {"ItemEquip", "ItemEquip"},
    {"Rune", "ItemRune"},
    {"Actor", "Actor"},
    {"Jewel", "ItemJewel"},
    {"Material", "ItemMaterial"},
    {"ShopPackage", "ShopPackage.PackageID"},
    {"DailyGemPackage", "ShopDailyGemPackage"},
};
const KindColumns rewards[] = {
    {"Preset", "ObjectType", "ObjectID"},
    {"RewardList", "RewardType", "Reward"},
    {"RewardPackage", "RewardType", "RewardID"},
    {"RewardRandom", "RewardType", "RewardID"},
    {"Shop", "RewardType", "RewardID"},
    {"ShopPackage", "RewardType", "RewardID"},
    {"BattleMap", "FirstRewardType", "FirstRewardID"},
    {"Explore", "RewardRareType", "RewardRareID"},
    {"Check_Attendance", "RewardType", "RewardID"},
    {"Beginner_Check_Attendance", "RewardType1", "Reward1"},
    {"Beginner_Check_Attendance", "RewardType2", "Reward2"},
    {"Beginner_Check_Attendance", "RewardType3", "Reward3"},
    {"Beginner_Check_Attendance", "RewardType4", "Reward4"},
    {"Mission", "ClearRewardType", "ClearRewardID"},
    {"WeeklyMission", "ClearRewardType", "ClearRewardID"},
    {"GuideMission", "ClearRewardType", "ClearRewardID"},
    {"PersonalMission", "ClearRewardType", "ClearRewardID"},
    {"Achieve", "ClearRewardType", "ClearRewardID"},
};

const Kind missionKinds[] = {
    {"KillwithActor", "Actor"},
    {"KillwithSkill", "Skill"},
    {"CompleteMap", "BattleMap"},
};
const KindColumns missions[] = {
    {"Mission", "MissionType", "MissionParam"},      {"WeeklyMission", "MissionType", "MissionParam"},
    {"GuideMission", "MissionType", "MissionParam"}, {"PersonalMission", "MissionType", "MissionParam"},
    {"Achieve", "MissionType", "MissionParam"},
};

class Checker {
public:
    explicit Checker(GameDB& game) {
        for (const GameDB::Table& table : game.Tables()) tables.emplace(table.name, &table.reader);
    }

    void Check(const Reference& reference) {
        const GDS_ManagerReader& table = *tables.at(reference.table);
        const std::set<int32_t>& ids = IdsOf(reference.target);
        const std::vector<std::string_view> kinds = Split(reference.kinds, ' ');
        for (const std::string_view column : Split(reference.columns, ' ')) {
            const FieldInfo& field = Field(table, column);
            for (const void* record : table.AllRecords()) {
                const int32_t id = Number(field, record);
                const bool isOfKind = kinds.empty()
                                          ? id != 0
                                          : std::count(kinds.begin(), kinds.end(),
                                                       Text(Field(table, reference.kindColumn), record));
                if (isOfKind && !ids.contains(id))
                    found.push_back(std::string(reference.table) + " " +
                                    std::to_string(Number(Field(table, "ID"), record)) + ": " +
                                    std::string(column) + " = " + std::to_string(id) + " is not in " +
                                    std::string(reference.target));
            }
        }
    }

    void AddTextKeys(const TextColumn& texts, std::set<std::string>& keys) const {
        const GDS_ManagerReader& table = *tables.at(texts.table);
        const FieldInfo& column = Field(table, texts.column);
        for (const void* record : table.AllRecords()) {
            const std::string key = Text(column, record);
            if (key.empty()) continue;
            keys.insert(key);
            for (const std::string_view suffix : Split(texts.suffixes, ' '))
                keys.insert(key + std::string(suffix));
        }
    }

    std::vector<std::string> found;

private:
    static const FieldInfo& Field(const GDS_ManagerReader& table, std::string_view name) {
        const FieldInfo* field = table.RecordType().FindField(name);
        if (field == nullptr) throw std::logic_error("there is no column " + std::string(name));
        return *field;
    }
    static int32_t Number(const FieldInfo& field, const void* record) {
        const TypeInfo& type = field.type();
        if (type.kind == TypeKind::Float)
            return static_cast<int32_t>(*static_cast<const float*>(field.In(record)));
        return static_cast<int32_t>(ReadInteger(type, field.In(record)));
    }
    static std::string Text(const FieldInfo& field, const void* record) {
        const TypeInfo& type = field.type();
        if (type.kind == TypeKind::Text) return *static_cast<const std::string*>(field.In(record));
        return std::string(type.MemberName(ReadInteger(type, field.In(record))));
    }

    const std::set<int32_t>& IdsOf(std::string_view target) {
        const auto [entry, isNew] = idsByTarget.try_emplace(target);
        if (isNew) {
            const size_t dot = target.find('.');
            const GDS_ManagerReader& table = *tables.at(target.substr(0, dot));
            const FieldInfo& field = Field(table, dot == target.npos ? "ID" : target.substr(dot + 1));
            for (const void* record : table.AllRecords()) entry->second.insert(Number(field, record));
        }
        return entry->second;
    }

    std::map<std::string_view, const GDS_ManagerReader*> tables;
    std::map<std::string_view, std::set<int32_t>> idsByTarget;
};

// The game reports a trophy that was won by its row's parameter, and any other by 0.
void CheckTrophies(const GameDB& game, std::vector<std::string>& found) {
    std::set<int32_t> trophies;
    for (const auto& [id, map] : game.DB_BattleMapMgr.DataList)
        trophies.insert({map->AchievementID1, map->AchievementID2});
    for (const int32_t id : trophies)
        if (const DataRef<GDS_Achieve> trophy = game.FindAchieveToID(id); trophy && trophy->MissionParam == 0)
            found.push_back("Achieve " + std::to_string(id) + ": a trophy cannot have MissionParam = 0");
}

// A step of the guide counts in one byte.
void CheckGuide(const GameDB& game, std::vector<std::string>& found) {
    for (const auto& [id, step] : game.DB_GuideMissionMgr.DataList)
        if (step->MissionCount > UINT8_MAX)
            found.push_back("GuideMission " + std::to_string(id) +
                            ": MissionCount = " + std::to_string(step->MissionCount) + " is never reached");
}

// Goods whose first or last day is missing or cannot be read would be sold always, or never.
template <class Row>
void CheckDays(const std::string& table, const TableReader<Row>& rows, std::vector<std::string>& found) {
    for (const auto& [id, row] : rows.DataList)
        if (row->StartTime + row->EndTime != "" &&
            !(DateTime::FromText(row->StartTime) && DateTime::FromText(row->EndTime)))
            found.push_back(table + " " + std::to_string(id) + ": \"" + row->StartTime + "\" to \"" +
                            row->EndTime + "\" are no two days");
}

// Each skill adds up the values of those that upgrade it, and would never come to an end. The upgrade of a rune
// upgrades its passive skill.
void CheckUpgrades(const GameDB& game, std::vector<std::string>& found) {
    std::map<int32_t, std::set<int32_t>> upgraded;
    for (const auto& [id, skill] : game.DB_Skill.DataList)
        upgraded[id] = {skill->UpgradeSkillID, skill->UpgradeSkillID2, skill->UpgradeSkillID3};
    for (const auto& [id, rune] : game.DB_ItemRuneMgr.DataList)
        upgraded[rune->UpgradeSkillID].insert(rune->PassiveSkillID);
    for (const auto& [id, first] : upgraded) {
        std::set<int32_t> reached;
        const auto follow = [&](const auto& self, int32_t from) -> void {
            for (const int32_t next : upgraded[from])
                if (next != 0 && reached.insert(next).second) self(self, next);
        };
        follow(follow, id);
        if (reached.contains(id)) found.push_back("Skill " + std::to_string(id) + ": it upgrades itself");
    }
}

// The skills that an actor can come to use, with their animations.
DataRows<ProgramSkillScript> SkillsOf(const GameDB& game, const GDS_Actor& actor) {
    DataRows<ProgramSkillScript> skills;
    if (const auto own = game.GetActorSkills(actor.AIGroupID)) skills = *own;
    if (!actor.IsPlayer) return skills;
    if (const auto talents = game.GetActorClassTalents(actor.ActorClassType))
        for (const DataRef<GDS_Actor_Talent>& talent : *talents)
            if (const auto skill = game.FindSkill(talent->SkillID)) skills.push_back(skill);
    return skills;
}

void CheckFiles(const GameDB& game, std::vector<std::string>& found) {
    for (const auto& [id, actor] : game.DB_Actor.DataList) {
        ActorAnimSyncData data;
        const AnimSyncLoadResult result =
            AnimSyncIntegratedDataLoader::LoadBinSyncData(actor->Bundle, data._syncs);
        const std::string who = "Actor " + std::to_string(id) + ": ";
        if (result != AnimSyncLoadResult::Success) {
            found.push_back(who + "the animations of " + actor->Bundle + ": " +
                            std::string(EnumName(result)));
            continue;
        }
        for (const DataRef<ProgramSkillScript>& skill : SkillsOf(game, *actor)) {
            // A rush only brings its unit to the enemy.
            if (skill->SkillAniID == 0 || skill->SkillResultType == GDE_SkillResultType::RushLoop) continue;
            const ANIM_STATE state = ActorAnimSync::GetSkillAnimState(skill->SkillType, skill->SkillAniID);
            const int32_t syncID = ActorAnimSync::GetAnimSyncID(state, 0);
            if (data.GetNumAnimEvent(state, syncID, ANIMEVENT_TYPE::HIT) +
                    data.GetNumAnimEvent(state, syncID, ANIMEVENT_TYPE::PROJECTILE) ==
                0)
                found.push_back(who + "skill " + std::to_string(skill->ID) + " never hits in " +
                                std::string(EnumName(state)));
        }
        for (const DataRef<AnimEvent>& event : data.GetAllAnimEvents()) {
            DataRef<ProjectileData> projectile;
            if (event->eEventType == ANIMEVENT_TYPE::PROJECTILE &&
                ProjectileIntegratedDataLoader::Load(event->info.sProjectileName, projectile) !=
                    PROJECTILE_LOAD_RESULT::Success)
                found.push_back(who + "there is no projectile \"" + event->info.sProjectileName + "\"");
        }
    }
}

// Notes what units, their skills, affects and projectiles make use of; summoned units count, too.
class RuleUse {
public:
    explicit RuleUse(const GameDB& game) : game(game) {}

    void AddActor(int32_t id) {
        const DataRef<GDS_Actor> actor = game.FindActor(id);
        if (!actor || !used.insert("actor " + std::to_string(id)).second) return;
        if (actor->ActorClassType == GDE_ActorClassType::Totem) used.insert("totem");
        ActorAnimSyncData clips;
        AnimSyncIntegratedDataLoader::LoadBinSyncData(actor->Bundle, clips._syncs);
        for (const DataRef<ProgramSkillScript>& skill : SkillsOf(game, *actor)) {
            AddSkill(*skill);
            AddShots(*skill, clips);
            if (actor->ActorGradeType == GDE_ActorGradeType::Boss &&
                skill->SkillType == GDE_SkillType::Ultimate)
                used.insert("boss with an ultimate");
        }
        if (actor->RatioBreakGauge > 0)
            if (const auto skill = game.FindSkill(GameDB::BreakStunSkillID)) AddSkill(*skill);
    }

    // All members of the enum, or those of `names`.
    template <class E> void Expect(std::string_view names = {}) {
        const std::vector<std::string_view> wanted = Split(names, ' ');
        for (const EnumMember& member : TypeOf<E>().members)
            if (wanted.empty() ? member.name != "None" && member.name != "End"
                               : std::ranges::count(wanted, member.name) > 0)
                Expect(NameOf(static_cast<E>(member.value)));
    }
    void Expect(const std::string& rule) {
        if (!used.contains(rule)) missing.push_back(rule);
    }

    std::vector<std::string> missing;

private:
    template <class E> static std::string NameOf(E value) {
        return std::string(TypeOf<E>().name) + " " + std::string(EnumName(value));
    }
    template <class... E> void Use(E... values) { (used.insert(NameOf(values)), ...); }

    void AddSkill(const GDS_Skill& skill) {
        Use(skill.SkillResultType, skill.PassiveProcType, skill.TargetType, skill.TargetPriorityType,
            skill.AreaEffectType);
        for (const int32_t id : {skill.AffectSkillID1, skill.AffectSkillID2, skill.AffectSkillID3,
                                 skill.SelfAffectSkillID, skill.AffectUpgradeID1})
            AddAffect(id);
        if (skill.SkillResultType == GDE_SkillResultType::Summon)
            AddActor(static_cast<int32_t>(skill.SkillParam2));
    }

    void AddAffect(int32_t id) {
        const DataRef<GDS_SkillAffect> affect = game.FindSkillAffect(id);
        if (!affect || !used.insert("affect " + std::to_string(id)).second) return;
        Use(affect->AffectType, affect->AffectConditionType, affect->AffectCountType);
        if (affect->AffectType == GDE_AffectType::Shield && affect->AffectConditionParam == -1)
            used.insert("absolute shield");
        if (affect->TriggerAffect != 0) used.insert("follow-up affect");
        if (affect->OnWorkAffectID != 0) used.insert("affect with each tick");
        AddAffect(affect->TriggerAffect);
        AddAffect(affect->OnWorkAffectID);
    }

    void AddShots(const GDS_Skill& skill, const ActorAnimSyncData& clips) {
        if (skill.SkillFireType != GDE_SkillFireType::Projectile) return;
        const ANIM_STATE state = ActorAnimSync::GetSkillAnimState(skill.SkillType, skill.SkillAniID);
        for (const DataRef<AnimEvent>& event : clips.GetAllAnimEvents()) {
            if (event->eAnimState != state || event->eEventType != ANIMEVENT_TYPE::PROJECTILE) continue;
            const DataRef<ProjectileData> shot =
                ProjectileIntegratedDataLoader::Load(event->info.sProjectileName);
            Use(shot->eFlyType, shot->_hitType);
            if (shot->info.copy_count > 0) used.insert("projectile with copies");
        }
    }

    const GameDB& game;
    std::set<std::string> used;
};

}  // namespace

std::vector<std::string> DataCheck::UnusedRules(const GameDB& game) {
    RuleUse use(game);
    for (const auto& [id, actor] : game.DB_Actor.DataList)
        if (actor->IsPlayer) use.AddActor(id);
    for (const auto& [id, spawner] : game.DB_SpawnerMgr.DataList) use.AddActor(spawner->ActorID);

    use.Expect<GDE_SkillResultType>();
    use.Expect<GDE_PassiveProcType>();
    use.Expect<GDE_TargetType>();
    use.Expect<GDE_AreaEffectType>();
    // The other orders find nobody.
    use.Expect<GDE_TargetPriorityType>(
        "Random Distance DistanceDesc TargetDefense TargetDefenseDesc TargetHP TargetHPDesc PrevTarget "
        "TargetAttackPower TargetAttackPowerDesc RandomRepeatable TargetMagicPower TargetMagicPowerDesc "
        "TargetMoveSpeed TargetMoveSpeedDesc");
    use.Expect<GDE_AffectType>();
    use.Expect<GDE_AffectCountType>();
    // The other conditions only name the abilities of their affect.
    use.Expect<GDE_ConditionType>(
        "DoT_Poison DoT_Bleed DoT_Burn DoT_TimeBomb DoT_Area_Stack CC_Stun CC_Airborne CC_Silence CC_Sleep "
        "CC_Charm CC_Root CC_Polymorph CC_Stone CC_Freezing CC_Taunt CC_KnockDown CC_Break Shield_All "
        "Shield_Physic Shield_Magic Shield_All_HitCount Shield_All_Stack Buff_Berserk Buff_RageOfSlain "
        "Buff_Protect Buff_Immortal Buff_ImmuneAll Buff_ImmuneDebuff Buff_PerfectAvd Buff_OverCharge "
        "Heal_Energy HealByMaxHP Debuff_Frostbite Proc_Attack_Dmg");
    use.Expect<PROJECTILE_FLY_TYPE>();
    use.Expect<PROJECTILE_HIT_TYPE>();
    for (const char* rule : {"absolute shield", "follow-up affect", "affect with each tick",
                             "projectile with copies", "totem", "boss with an ultimate"})
        use.Expect(rule);
    return use.missing;
}

std::vector<std::string> DataCheck::Run(GameDB& game) {
    Checker checker(game);
    for (const Reference& reference : references) checker.Check(reference);
    for (const KindColumns& at : rewards)
        for (const Kind& kind : rewardKinds)
            checker.Check({at.table, at.column, kind.target, at.kindColumn, kind.kinds});
    for (const KindColumns& at : missions)
        for (const Kind& kind : missionKinds)
            checker.Check({at.table, at.column, kind.target, at.kindColumn, kind.kinds});
    for (const std::string_view key : GameDB::Keys())
        if (!game.DB_Constance.Find(std::string(key)))
            checker.found.push_back("Constance: " + std::string(key) + " is missing");
    CheckTrophies(game, checker.found);
    CheckGuide(game, checker.found);
    CheckDays("Shop", game.DB_ShopMgr, checker.found);
    CheckDays("ShopSeason", game.DB_ShopSeasonMgr, checker.found);
    CheckUpgrades(game, checker.found);
    CheckFiles(game, checker.found);
    return checker.found;
}

std::set<std::string> DataCheck::TextKeys(GameDB& game) {
    std::set<std::string> keys;
    const Checker checker(game);
    for (const TextColumn& texts : textColumns) checker.AddTextKeys(texts, keys);

    // Skills that heroes learn have a text for their tooltip, and those that runes add a second description.
    const auto addSkill = [&](int32_t id, const char* suffix) {
        if (const DataRef<ProgramSkillScript> skill = game.FindSkill(id)) keys.insert(skill->InName + suffix);
    };
    for (const auto& [id, talent] : game.DB_ActorTalentMgr.DataList) addSkill(talent->SkillID, "_tooltip");
    for (const auto& [id, rune] : game.DB_ItemRuneMgr.DataList) addSkill(rune->PassiveSkillID, "_desc2");
    // The icon of an affect tells what that does.
    for (const auto& [id, affect] : game.DB_SkillAffect.DataList)
        if (affect->ShowUI) keys.insert(affect->IconPath + "_desc");
    // Heroes have a name for each of their styles, and some tips a title.
    for (const auto& [id, actor] : game.DB_Actor.DataList)
        if (actor->IsPlayer)
            for (const EnumMember& style : TypeOf<GDE_SkillTalentType>().members)
                if (style.name != "None" && style.name != "End")
                    keys.insert(actor->InName + "_" + std::string(style.name));
    for (const auto& [id, tip] : game.DB_LoadingTipMgr.DataList)
        if (tip->LoadingTipType == GDE_LoadingTipType::Lore) keys.insert(tip->LocalizeKey + "_title");
    return keys;
}
