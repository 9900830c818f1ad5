#pragma once

#include "core/Game.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "core/managers/SingletonData.h"
#include "data/DataGroups.h"
#include "data/DesignConstants.h"
#include "data/ExpData.h"
#include "data/tables/DesignEnums.h"
#include "data/tables/TableReaders.h"

struct ProgramItemScript;
struct ProgramSkillScript;

// All static game data: the design tables, the constants (see DesignConstants.h) and every question about
// them. The first use reads everything; nothing changes afterwards.
//
// What the lookups answer is shared and lives as long as the process. Where several records fit, the first of
// the file is meant. Nothing found gives an empty DataRef; a lookup that answers a list as a DataRef tells
// "none" from an empty list, one that answers a vector makes a new one for its caller.
class GameDB : public SingletonData<GameDB>, public DesignConstants {
public:
    GameDB();
    ~GameDB() override;

    // All tables by the names of their files, in the order in which they load. The three tables of constants
    // share one reader.
    struct Table {
        std::string_view name;
        GDS_ManagerReader& reader;
    };
    std::vector<Table> Tables();

    // ---- Heroes, monsters and classes ----
    DataRef<GDS_Actor> FindActor(int32_t actorID) const;
    // The rows of one hero: those whose ID is ten times the bundle id and a digit. False when there is none.
    bool FindActorBundleList(int32_t bundleID, DataRows<GDS_Actor>& actors) const;
    DataRef<GDS_Actor> FindActorBundleID(int32_t bundleID, int32_t grade) const;  // whatever the grade
    void GetAllActorIDs(std::vector<int32_t>& ids) const;
    DataRef<GDS_ActorClassDefine> GetActorClassDefine(GDE_ActorClassType type) const;
    DataRef<DataRows<GDS_AbilityGroup>> FindAbilitysGroup(int32_t groupID) const;  // an empty list for none
    DataRef<GDS_AbilityGroup> FindMainAbility(int32_t groupID) const;

    // ---- Talents ----
    DataRef<DataRows<GDS_Actor_Talent>> GetActorClassTalents(GDE_ActorClassType classType) const;
    DataRef<DataRows<GDS_Actor_Talent>> GetActorClassTalentsByType(GDE_ActorClassType classType,
                                                                   GDE_SkillTalentType talentType) const;
    DataRef<GDS_Actor_Talent> FindActorTalent(int32_t talentID) const;
    DataRef<GDS_Actor_Talent> FindActorTalentSkillID(int32_t skillID) const;
    GDE_SkillTalentType FindSkillTalentType(int32_t skillID) const;  // None when no talent teaches it
    DataRef<GDS_Actor_Talent_Unlock> FindTalentUnLock(int32_t actorID, GDE_SkillTalentType type) const;
    DataRef<GDS_Actor_Talent_Point> GetActorTalentPoint(GDE_SkillTalentType talentType,
                                                        int32_t talentLevel) const;

    // ---- Skills and affects ----
    DataRef<ProgramSkillScript> FindSkill(int32_t skillID) const;
    DataRef<ProgramSkillScript> FindProgramSkill(int32_t skillID) const;  // the same
    // The skills that the interface lists as upgrades of this one.
    DataRows<ProgramSkillScript> FindUpgradeSkill(int32_t skillID) const;
    DataRef<GDS_SkillAffect> FindSkillAffect(int32_t affectID) const;
    DataRef<GDS_SpecialSkill> FindSpecialSkill(int32_t id) const;
    DataRef<DataRows<GDS_SpecialSkill>> FindSpecialSkillList(int32_t actorBundleID) const;

    // ---- Behaviour, sound, presets ----
    DataRef<DataRows<GDS_Actor_AI>> GetActorAIs(int32_t groupID) const;
    DataRef<GDS_Actor_AI> GetActorAI(int32_t id) const;
    // Every skill that the rules of a group name, once each.
    DataRef<DataRows<ProgramSkillScript>> GetActorSkills(int32_t groupID) const;
    float GetSoundVolume(GDE_SoundType soundType, GDE_ActorGradeType actorGrade) const;  // 1 by default
    DataRef<GDS_Preset> FindPreset(int32_t id) const;
    DataRef<GDS_TestSetting> FindTestSetting(int32_t id) const;

    // ---- Experience of the account ----
    DataRef<ExpData> FindAccountExp(int32_t exp) const;  // the level that holds it; empty above the highest
    DataRef<GDS_AccountExp> FindAccountExpScript(int32_t level) const;
    DataRef<GDS_AccountExp> FindLastAccountExpScript() const;

    // ---- Chapters, maps and sectors ----
    const GDS_BattleChapterMgr::Records& FindBattleChapterList() const {
        return DB_BattleChapterMgr.DataList;
    }
    const GDS_BattleMapMgr::Records& FindBattleMapList() const { return DB_BattleMapMgr.DataList; }
    DataRef<GDS_BattleChapter> FindBattleChapter(int32_t chapterID) const;
    DataRef<GDS_BattleMap> FindBattleMap(int32_t mapID) const;
    DataRef<GDS_BattleSector> FindBattleSector(int32_t sectorID) const;
    DataRef<DataRows<GDS_BattleMap>> FindMapList(int32_t chapterID) const;    // by ID; an empty list for none
    DataRows<GDS_BattleMap> FindMapListByMapType(GDE_MapType mapType) const;  // by ID
    DataRef<std::vector<int32_t>> GetSectors(int32_t mapID) const;            // ascending

    // ---- Monsters on maps ----
    DataRef<DataRows<GDS_Spawner>> FindSpawnerActorInfo(int32_t mapID) const;
    DataRef<GDS_Spawner> FindSpawnerActorInfo(int32_t mapID, int32_t spawnerID) const;
    OrderedMap<int32_t, int32_t> FindSpawnerID(int32_t mapID) const;  // actor ids by spawner id
    DataRef<GDS_SpawnerRandom> GetSpawnerRandom(int32_t id) const;
    DataRef<DataRows<GDS_SpawnerRandom>> GetMapSpawnerRandom(int32_t mapID) const;  // an empty list for none

    // ---- Daily dungeons and tower ----
    DataRef<GDS_BattleDailyDungeon> FindBattleDailyDungeon(int32_t day) const;  // Sunday 1 to Saturday 7
    DataRef<GDS_DailyDungeon> FindDailyDungeon(int32_t day) const;
    DataRef<GDS_DailyDungeon> FindDailyDungeonMapID(int32_t mapID) const;  // in its first five difficulties
    // The floor of that number, when the account's level suffices for it.
    DataRef<GDS_BattleTower> FindPlayableBattleTower(int32_t floor, int32_t teamLevel) const;
    DataRef<GDS_BattleTower> FindBattleTower(int32_t id) const;
    DataRef<GDS_BattleTower> FindNextBattleTower(int32_t floor) const;  // takes the next floor's number
    DataRef<GDS_BattleMapGroup> FindTowerBattleMapID(int32_t groupID) const;

    // ---- Story, tips and expeditions ----
    DataRef<GDS_Story> GetStory(int32_t id) const;
    // The lines of a sector, without those that are shown only once and were shown already.
    DataRows<GDS_BattleDialogue> BattleDialogues(int32_t mapID, int32_t sectorID) const;
    // Drawn by weight from the tips for that kind of map and those for all; empty when there is none.
    DataRef<GDS_LoadingTip> GetRandomLoadingTooltip(GDE_MapType mapType) const;
    DataRef<GDS_LoadingTip> FindTooltipData(int32_t id) const;
    DataRef<GDS_HelpTooltip> GetHelpTooltip(int32_t id) const;
    DataRows<GDS_Explore> FindExploreList(int32_t chapterID) const;
    DataRef<GDS_Explore> GetExplore(int32_t id) const;

    // ---- Equipment ----
    DataRef<ProgramItemScript> FindItem(int32_t itemID) const;
    DataRef<ProgramItemScript> FindEqipItem(int32_t itemID) const;  // the same
    DataRows<ProgramItemScript> FindItemSetList(int32_t setID) const;
    DataRef<GDS_ItemEquipSet> GetItemEquipSet(int32_t setID) const;

    // ---- Smithy, jewels, materials and runes ----
    DataRef<DataRows<GDS_ItemCraft>> FindItemCraft(GDE_ItemCraftType type) const;
    DataRef<GDS_ItemCraft> FindItemCraft(int32_t id) const;
    // The recipe band for a level of the account; empty below the first band.
    DataRef<GDS_ItemCraft> FindItemCraftReqLv(int32_t level) const;
    DataRef<GDS_ItemJewel> FindJewelItem(int32_t jewelID) const;
    DataRef<GDS_ItemMaterial> FindMaterialItem(int32_t materialID) const;
    DataRef<GDS_ItemMaterial> FindMaterialItmeByType(GDE_ItemMaterialType type) const;
    DataRef<GDS_ItemSocketing> FindSocketingItem(int32_t id) const;
    DataRef<GDS_ItemEnchant> FindItemEnchant(int32_t id) const;
    DataRef<GDS_ItemReinforce> FindItemItemReinforce(int32_t id) const;
    DataRef<GDS_ItemRune> FindRuneItem(int32_t runeID) const;
    DataRows<GDS_ItemRune> FindRuneList(int32_t skillID) const;
    DataRef<GDS_Transmute> FindTransmuteInfoByMaterialID(int32_t materialID) const;

    // ---- Shops ----
    DataRef<GDS_Shop> FindShopItem(int32_t shopID) const;
    DataRef<GDS_ShopGamble> FindShopGambleItem(int32_t shopID) const;
    DataRef<GDS_ShopGamble> FindShopGambleItemByParts(GDE_ItemPartsType partsType, int32_t chapterID) const;
    DataRef<DataRows<GDS_ShopPackage>> FindShopPackageItem(int32_t packageID) const;
    DataRef<GDS_RandomShop> FindRandomShop(int32_t id) const;
    DataRef<GDS_RandomShop_Unlock> FindRandomShopUnlock(int32_t id) const;
    DataRef<GDS_ShopDailyGemPackage> FindShopDailyGemPackage(int32_t id) const;
    DataRows<GDS_ShopDailyGemPackage> FindShopDailyGemPackageList() const;
    DataRef<GDS_ShopLevelUpPackage> FindShopLevelUpPackage(int32_t id) const;
    DataRows<GDS_ShopLevelUpPackage> FindShopLevelUpPackageList() const;
    // A HolidayPack is the offer that runs now, of whatever type; the others are found by their type alone.
    DataRef<GDS_ShopSeason> GetSeasonShopItem(GDE_ShopSeasonType seasonType) const;
    DataRef<GDS_GachaItem> FindGachaItem(int32_t id) const;

    // ---- Rewards ----
    DataRef<GDS_RewardList> FindRewardItem(int32_t listID) const;
    DataRef<GDS_RewardList> FindRewardItem(int32_t listID, int32_t rewardID) const;
    DataRows<GDS_RewardList> FindRewardList(int32_t listID) const;
    // What a list can give: the ids of one kind; the ids by kind, once each, added to what the caller has; or
    // the entries, added likewise. False when the result holds nothing in the end.
    bool FindRewardIDList(int32_t listID, GDE_RewardType type, std::vector<int32_t>& rewardIDs) const;
    bool FindRewardIDList(int32_t listID, OrderedMap<GDE_RewardType, std::vector<int32_t>>& rewards) const;
    bool FindRewardIDList(int32_t listID, DataRows<GDS_RewardList>& rewards) const;
    bool FindRewardPackageList(int32_t packageID, DataRows<GDS_RewardPackage>& rewards) const;
    DataRef<GDS_RewardPackage> GetRuneIDRewardPackage(int32_t rewardID) const;
    DataRef<GDS_RewardRandom> FindRandomReward(int32_t listID) const;

    // ---- Missions and achievements ----
    // Rows form chains by NextAchieveID. A root is a row that no other names as its next.
    DataRef<GDS_Mission> FindMission(int32_t missionID) const;
    DataRef<GDS_Achieve> FindAchieveToID(int32_t id) const;
    bool IsNextAchieve(int32_t id) const;
    bool IsRootAchieve(int32_t id) const;
    DataRef<GDS_Achieve> GetPrevAchieve(int32_t id) const;
    DataRef<GDS_WeeklyMission> FindWeeklyMission(int32_t missionID) const;
    void InitRootWeeklyMissions();
    DataRef<std::vector<int32_t>> rootWeeklyMissions() const;  // empty before that
    bool IsNextWeeklyMission(int32_t id) const;
    bool IsRootWeeklyMission(int32_t id);
    DataRef<GDS_WeeklyMission> GetPrevWeeklyMission(int32_t id) const;
    DataRef<GDS_PersonalMission> FindPersonalMission(int32_t missionID) const;
    DataRef<GDS_PersonalMission> GetPrevPersonalMission(int32_t id) const;
    DataRef<GDS_GuideMission> FindGuideMissionToID(int32_t id) const;
    DataRef<GDS_GuideMission> FindGuideMissionByUnLockContentID(int32_t contentsUnlockID) const;
    DataRef<GDS_Google_Achieve> FindGoogleAchieve(int32_t id) const;
    DataRows<GDS_Google_Achieve> GoogleAchieves() const;

    // ---- Contents, attendance and mail ----
    // `step` is the number of the purchase, from 1; 0 where the price stays the same.
    DataRef<GDS_ContentsCost> FindContentsCost(GDE_ContentsCostType type, int32_t step) const;
    DataRef<GDS_ContentsUnlock> FindContentsUnlock(int32_t id) const;
    DataRef<GDS_ContentsUnlock> FindContentsUnlock(GDE_ContentsType contentsType) const;
    DataRef<GDS_Check_Attendance> FindCheckAttendanceMgr(int32_t day) const;
    DataRef<GDS_Mail> FindMail(GDE_MailType mailType) const;

    // ---- Constants by key ----
    float FindConstance(std::string_view key, float defaultValue = 0) const;
    // A chance that is stored in thousandths.
    static float Convert_DB_Probability(int32_t DB_Prob) { return static_cast<float>(DB_Prob) * 0.001f; }

    // ---- The tables themselves ----
    GDS_ConstanceMgr DB_Constance;
    GDS_ActorMgr DB_Actor;
    GDS_AccountExpMgr DB_AccountExp;
    GDS_SkillMgr DB_Skill;
    GDS_SkillAffectMgr DB_SkillAffect;
    GDS_PresetMgr DB_Preset;
    GDS_RewardListMgr DB_RewardList;
    GDS_GachaItemMgr DB_GachaItem;
    GDS_AbilityGroupMgr DB_AbilityGroup;
    GDS_DailyDungeonMgr DB_DailyDungeonMgr;
    GDS_ShopMgr DB_ShopMgr;
    GDS_ShopGambleMgr DB_ShopGambleMgr;
    GDS_ShopPackageMgr DB_ShopPackageMgr;
    GDS_MailMgr DB_MailMgr;
    GDS_SpecialSkillMgr DB_SpecailSkillMgr;
    GDS_Check_AttendanceMgr DB_CheckAttendanceMgr;
    GDS_RandomShopMgr DB_RandomShopMgr;
    GDS_RandomShop_UnlockMgr DB_RandomShopUnlockMgr;
    GDS_LoadingTipMgr DB_LoadingTipMgr;
    GDS_MissionMgr DB_MissionMgr;
    GDS_AchieveMgr DB_AchieveMgr;
    GDS_WeeklyMissionMgr DB_WeeklyMissionMgr;
    GDS_GuideMissionMgr DB_GuideMissionMgr;
    GDS_PersonalMissionMgr DB_PersonalMissionMgr;
    GDS_ShopDailyGemPackageMgr DB_ShopDailyGemPackageMgr;
    GDS_ShopLevelUpPackageMgr DB_ShopLevelUpPackageMgr;
    GDS_ContentsUnlockMgr DB_ContentsUnlockMgr;
    GDS_Google_AchieveMgr DB_GoogleAchieveMgr;
    GDS_RewardPackageMgr DB_RewardPackageMgr;
    GDS_Beginner_Check_AttendanceMgr DB_BeginnerAttendanceMgr;
    GDS_TransmuteMgr DB_TransMuteMgr;
    GDS_RewardRandomMgr DB_RewardRandomMgr;
    GDS_ShopSeasonMgr DB_ShopSeasonMgr;
    GDS_SpawnerMgr DB_SpawnerMgr;
    GDS_SpawnerRandomMgr DB_SpawnerRandomMgr;
    GDS_ItemRuneUpgradeMgr DB_ItemRuneUpgradeMgr;
    GDS_ItemEquipMgr DB_ItemEquipMgr;
    GDS_ItemJewelMgr DB_ItemJewelMgr;
    GDS_ItemRuneMgr DB_ItemRuneMgr;
    GDS_ItemMaterialMgr DB_ItemMaterialMgr;
    GDS_Actor_AIMgr DB_ActorAIMgr;
    GDS_BattleChapterMgr DB_BattleChapterMgr;
    GDS_BattleMapMgr DB_BattleMapMgr;
    GDS_BattleSectorMgr DB_BattleSectorMgr;
    GDS_StoryMgr DB_StoryMgr;
    GDS_BattleTowerMgr DB_BattleTowerMgr;
    GDS_Actor_TalentMgr DB_ActorTalentMgr;
    GDS_ContentsCostMgr DB_ContentsCostMgr;
    GDS_TestSettingMgr DB_TestSettingMgr;
    GDS_ItemCraftMgr DB_ItemCraftMgr;
    GDS_ItemCraftMaterialMgr DB_ItemCraftMaterialMgr;
    GDS_ItemSocketingMgr DB_ItemSocketingMgr;
    GDS_Actor_Talent_PointMgr DB_ActorTalentPointMgr;
    GDS_ActorClassDefineMgr DB_ActorClassDefineMgr;
    GDS_ItemEnchantMgr DB_itemEnchantMgr;
    GDS_BattleDailyDungeonMgr DB_BattleDailyDungeonMgr;
    GDS_Actor_Talent_UnlockMgr DB_ActorTalentUnlockMgr;
    GDS_ItemEquipSetMgr DB_ItemEquipSetMgr;
    GDS_BattleMapGroupMgr DB_BattleMapGroupMgr;
    GDS_ItemReinforceMgr DB_ItemReinForceMgr;
    GDS_HelpTooltipMgr DB_HelpTooltipMgr;
    GDS_SoundMgr DB_SoundMgr;
    GDS_BattleDialogueMgr DB_BattleDialogueMgr;
    GDS_ExploreMgr DB_ExploreMgr;

    // Whether the player has seen a line of battle dialogue before. The owner of the player's save file sets
    // it.
    inline static std::function<bool(int32_t dialogueID)> isDialogueShown;

protected:
    // Reads all tables. False at the first one that fails, which initInstanceError then names.
    bool InitInstance() override;

private:
    struct Indexes;

    bool LoadManager(const Table& table);

    // The steps after the tables, in this order.
    void InitAccountExp();
    void InitProgramSkillScript();
    void InitProgramItemScript();
    void InitAISkills();
    void InitBattleMapSector();
    void InitActorClassTalents();
    void InitBattleTowers();
    void InitGroups();

    std::unique_ptr<Indexes> index;  // answers made from the tables
};
