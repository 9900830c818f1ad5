/*
 * Names the columns of the records for chapters, maps, the tower, daily dungeons, expeditions and
 * spawns, in the order of their structs. The rows refer to each other by plain numbers: a sector
 * names its map and a map its chapter in ParentID, while a tower floor reaches its map through
 * BattleMapGroupID and the GroupID of a GDS_BattleMapGroup. The types do not enforce these links,
 * so an ID cannot be changed alone.
 */
#include "data/tables/BattleTables.h"

// A chapter that nothing has filled in does not read as empty in every column. Its MapType is 0,
// which is None, but its DifficultyType is 0 as well, and there None is -1 and 0 means Normal.
// Code that looks for an unset difficulty cannot go by the default value.
DESCRIBE(GDS_BattleChapter, ID, InName, MapType, DifficultyType, UnlockTeamLevel, UnlockPrevChapterID,
         IntermissionStoryID, BannerPath)

DESCRIBE(GDS_BattleMap, ID, InName, MapType, ParentID, RewardLevel, FirstRewardType, FirstRewardID,
         FirstRewardCount, RewardListS, RewardCountS, RewardListA, RewardCountA, RewardListB, RewardCountB,
         RewardListEtc, RewardCountEtc, AchievementID1, AchievementID2, InstermissionStoryID, ResPath,
         ResFile, MapParam1, ReqTicket)

DESCRIBE(GDS_BattleMapGroup, ID, GroupID, MapID, Prob)

DESCRIBE(GDS_BattleSector, ID, InName, ParentID, Exp, ItemExp, Gold, TimeLimit, BGM, SectorStart, ActorSpawn,
         AfterActorSpawn, BeforeBossSpawn, BossSpawn, AfterBossSpawn, LastWaveActive, BossDie, SectorEnd,
         ResourceID)

DESCRIBE(GDS_BattleTower, ID, InName, MapLevel, MobLevel, AILevel, ReqTeamLevel, SectorCount,
         BattleMapGroupID, RewardRune, RewardLevel, RewardListS, RewardCountS, RewardListA, RewardCountA,
         RewardListB, RewardCountB, RewardListEtc, RewardCountEtc, UpgradeRuneCount, UpgradeRuneBonusS, Exp,
         ItemExp, Gold, TimeLimit, BossHPG)

DESCRIBE(GDS_BattleDailyDungeon, ID, InName, WeekType, DailyEquipExp, DailyTalentPoint, DailyGold,
         MapDailyEquipExp_1, MapDailyEquipExp_2, MapDailyEquipExp_3, MapDailyEquipExp_4, MapDailyEquipExp_5,
         MapDailyEquipExp_6, MapDailyTalentPoint_1, MapDailyTalentPoint_2, MapDailyTalentPoint_3,
         MapDailyTalentPoint_4, MapDailyTalentPoint_5, MapDailyTalentPoint_6, MapDailyGold_1, MapDailyGold_2,
         MapDailyGold_3, MapDailyGold_4, MapDailyGold_5, MapDailyGold_6)

DESCRIBE(GDS_DailyDungeon, ID, InName, DayOfWeek, Difficulty1Map, Difficulty2Map, Difficulty3Map,
         Difficulty4Map, Difficulty5Map, Difficulty6Map, Difficulty7Map, Difficulty8Map, Difficulty9Map,
         Difficulty10Map)

DESCRIBE(GDS_BattleDialogue, ID, InName, Portrait, MapID, SectorID, BDTriggerType, Param1, Param2, Param3,
         Loop)

DESCRIBE(GDS_Explore, ID, InName, ChapterID, ReqLevel, CostGold, Time, RewardID1, RewardCount1, RewardID2,
         RewardCount2, RewardID3, RewardCount3, RewardRareType, RewardRareID, RewardRareCount, RewardRareProb,
         BigWinProb)

DESCRIBE(GDS_Spawner, ID, MapID, SpawnerID, ActorID, ActorLevel, IsBoss, IsMapBoss, PlayReadyCine, AILevel,
         BossHPG, DieAniType)

DESCRIBE(GDS_SpawnerRandom, ID, MapID, SpawnerGroupID, ActorID, ActorLevelDiff, IsBoss, IsMapBoss,
         PlayReadyCine)
