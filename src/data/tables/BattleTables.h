#pragma once

#include "data/tables/DesignEnums.h"

// What can be fought: chapters, maps and their sectors, tower, daily dungeons, expeditions, and the
// monsters placed in them.

// A chapter of the adventure. Chapters form a chain by UnlockPrevChapterID.
struct GDS_BattleChapter {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MapType MapType{};
    GDE_DifficultyType DifficultyType{};
    int32_t UnlockTeamLevel = 0;
    int32_t UnlockPrevChapterID = 0;  // 0: it is the first
    int32_t IntermissionStoryID = 0;  // told before the first map
    std::string BannerPath;
};

// One map to play; its MapType decides the kind of battle.
struct GDS_BattleMap {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_MapType MapType{};
    int32_t ParentID = 0;     // chapter
    int32_t RewardLevel = 0;  // of equipment found here
    GDE_RewardType FirstRewardType{};
    int32_t FirstRewardID = 0;
    int32_t FirstRewardCount = 0;  // for equipment its level
    int32_t RewardListS = 0;       // lists shown before the battle; B only when there is no A
    int32_t RewardCountS = 0;
    int32_t RewardListA = 0;
    int32_t RewardCountA = 0;
    int32_t RewardListB = 0;
    int32_t RewardCountB = 0;
    int32_t RewardListEtc = 0;
    int32_t RewardCountEtc = 0;
    int32_t AchievementID1 = 0;  // trophies
    int32_t AchievementID2 = 0;
    int32_t InstermissionStoryID = 0;  // told after the last sector
    std::string ResPath;               // where its scene lies
    std::string ResFile;               // the scene
    int32_t MapParam1 = 0;
    int32_t ReqTicket = 0;  // tickets for daily dungeons
};

// A choice of maps for a floor of the tower. The first row of a group counts.
struct GDS_BattleMapGroup {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t GroupID = 0;  // named by floors of the tower
    int32_t MapID = 0;
    int32_t Prob = 0;
};

// One part of a map, from the first wave to the boss.
struct GDS_BattleSector {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t ParentID = 0;  // map
    int32_t Exp = 0;
    int32_t ItemExp = 0;
    int32_t Gold = 0;
    int32_t TimeLimit = 0;  // seconds
    std::string BGM;
    int32_t SectorStart = 0;
    int32_t ActorSpawn = 0;
    int32_t AfterActorSpawn = 0;
    int32_t BeforeBossSpawn = 0;
    int32_t BossSpawn = 0;
    int32_t AfterBossSpawn = 0;  // not 0: a scene plays when the boss has come
    int32_t LastWaveActive = 0;
    int32_t BossDie = 0;
    int32_t SectorEnd = 0;
    int32_t ResourceID = 0;  // part of the scene where it is fought, from 1
};

// One floor of the tower.
struct GDS_BattleTower {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t MapLevel = 0;  // number of the floor
    int32_t MobLevel = 0;
    int32_t AILevel = 0;
    int32_t ReqTeamLevel = 0;  // of the account
    int32_t SectorCount = 0;
    int32_t BattleMapGroupID = 0;
    int32_t RewardRune = 0;
    int32_t RewardLevel = 0;
    int32_t RewardListS = 0;
    int32_t RewardCountS = 0;
    int32_t RewardListA = 0;
    int32_t RewardCountA = 0;
    int32_t RewardListB = 0;
    int32_t RewardCountB = 0;
    int32_t RewardListEtc = 0;
    int32_t RewardCountEtc = 0;
    int32_t UpgradeRuneCount = 0;
    int32_t UpgradeRuneBonusS = 0;
    int32_t Exp = 0;
    int32_t ItemExp = 0;
    int32_t Gold = 0;
    int32_t TimeLimit = 0;
    int32_t BossHPG = 0;  // bars of health of its boss
};

// Which daily dungeons are open on one day of the week, and their maps by difficulty. ID is the day, Sunday
// 1 to Saturday 7.
struct GDS_BattleDailyDungeon {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_WeekType WeekType{};
    bool DailyEquipExp = false;
    bool DailyTalentPoint = false;
    bool DailyGold = false;
    int32_t MapDailyEquipExp_1 = 0, MapDailyEquipExp_2 = 0, MapDailyEquipExp_3 = 0, MapDailyEquipExp_4 = 0;
    int32_t MapDailyEquipExp_5 = 0, MapDailyEquipExp_6 = 0;
    int32_t MapDailyTalentPoint_1 = 0, MapDailyTalentPoint_2 = 0, MapDailyTalentPoint_3 = 0;
    int32_t MapDailyTalentPoint_4 = 0, MapDailyTalentPoint_5 = 0, MapDailyTalentPoint_6 = 0;
    int32_t MapDailyGold_1 = 0, MapDailyGold_2 = 0, MapDailyGold_3 = 0, MapDailyGold_4 = 0;
    int32_t MapDailyGold_5 = 0, MapDailyGold_6 = 0;
};

// Older layout of a daily dungeon: one map for each difficulty.
struct GDS_DailyDungeon {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t DayOfWeek = 0;
    int32_t Difficulty1Map = 0, Difficulty2Map = 0, Difficulty3Map = 0, Difficulty4Map = 0;
    int32_t Difficulty5Map = 0, Difficulty6Map = 0, Difficulty7Map = 0, Difficulty8Map = 0;
    int32_t Difficulty9Map = 0, Difficulty10Map = 0;
};

// A line spoken during a battle when its trigger fires.
struct GDS_BattleDialogue {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    std::string Portrait;
    int32_t MapID = 0;
    int32_t SectorID = 0;
    GDE_BDTriggerType BDTriggerType{};
    int32_t Param1 = 0;  // meaning by trigger, see GDE_BDTriggerType
    int32_t Param2 = 0, Param3 = 0;
    bool Loop = false;  // false: left out where an old save file lists it as shown
};

// An expedition that a team can be sent on.
struct GDS_Explore {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t ChapterID = 0;
    int32_t ReqLevel = 0;
    int32_t CostGold = 0;
    int32_t Time = 0;       // minutes
    int32_t RewardID1 = 0;  // materials
    int32_t RewardCount1 = 0;
    int32_t RewardID2 = 0;
    int32_t RewardCount2 = 0;
    int32_t RewardID3 = 0;
    int32_t RewardCount3 = 0;
    GDE_RewardType RewardRareType{};  // a material, unless it is MissionToken
    int32_t RewardRareID = 0;
    int32_t RewardRareCount = 0;
    int32_t RewardRareProb = 0;
    int32_t BigWinProb = 0;
};

// A monster placed on a map.
struct GDS_Spawner {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t MapID = 0;
    // 100 × the number of the sector, from 0, plus that of the spawn point; below 0: not listed before the
    // battle
    int32_t SpawnerID = 0;
    int32_t ActorID = 0;  // 0: not listed before the battle
    int32_t ActorLevel = 0;
    bool IsBoss = false;
    bool IsMapBoss = false;      // of the whole map
    bool PlayReadyCine = false;  // wakes up in a scene of its own
    int32_t AILevel = 0;
    int32_t BossHPG = 0;  // bars of health
    GDE_DieAniType DieAniType{};
};

// A monster that can turn up at a spawn point of a map.
struct GDS_SpawnerRandom {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t MapID = 0;
    int32_t SpawnerGroupID = 0;  // spawn point
    int32_t ActorID = 0;
    int32_t ActorLevelDiff = 0;
    bool IsBoss = false;
    bool IsMapBoss = false;
    bool PlayReadyCine = false;
};
