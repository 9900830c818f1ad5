#pragma once

#include "data/DesignEnums.h"

// What can be fought: chapters, maps and their sectors, tower, daily dungeons, expeditions, and the
// monsters placed in them.

// A chapter of the adventure. Chapters form a chain by UnlockPrevChapterID.
struct GDS_BattleChapter {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // localisation key of the chapter name
    GDE_MapType MapType{};  // kind of content the chapter belongs to (chapters are listed per map type)
    GDE_DifficultyType DifficultyType{};  // Normal 0, Hard 1, Event 2
    int32_t UnlockTeamLevel = 0;          // unused
    // ID of the chapter that must be opened before this one; 0 = first chapter (chapter lists are ordered
    // along this chain)
    int32_t UnlockPrevChapterID = 0;
    // ID of the Story row played as the chapter's intro; a missing row plays nothing
    int32_t IntermissionStoryID = 0;
    std::string BannerPath;               // banner sprite name in the chapter-banner interface bundle
};

// One map to play; its MapType decides the kind of battle.
struct GDS_BattleMap {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // key (map id)
    // localisation key of the map name; the map list shows the banner sprite "mapbanner_" followed by it
    std::string InName;
    // Adventure 1, AdventureHard 2, PersonalStory 3, DailyEquipExp 4, Raid 5, Arena 6, Tower 7,
    // DailyTalentPoint 8, DailyGold 9, Daily 10, Intro 11, KingsTreasure 12; selects the battle handle, load
    // page and rules
    GDE_MapType MapType{};
    int32_t ParentID = 0;                 // ID of the BattleChapter row that holds the map
    // item level of equipment rewards of the map (reward-list rows add their level offset)
    int32_t RewardLevel = 0;
    // reward type of the first-clear reward; None 0 = no first-clear reward
    GDE_RewardType FirstRewardType{};
    int32_t FirstRewardID = 0;            // id of the first-clear reward item
    int32_t FirstRewardCount = 0;  // count of the first-clear reward (equipment shows its level instead)
    int32_t RewardListS = 0;  // reward list shown for the map (ListID of RewardList rows); 0 = none
    int32_t RewardCountS = 0;             // unused
    int32_t RewardListA = 0;              // second reward list shown for the map (ListID); 0 = none
    int32_t RewardCountA = 0;             // unused
    int32_t RewardListB = 0;  // reward list (ListID) shown in place of RewardListA when that is 0; 0 = none
    int32_t RewardCountB = 0;             // unused
    int32_t RewardListEtc = 0;            // unused
    int32_t RewardCountEtc = 0;           // unused
    int32_t AchievementID1 = 0;           // ID of an Achieve row tracked as a trophy of the map; 0 = none
    int32_t AchievementID2 = 0;           // second trophy, as AchievementID1
    int32_t InstermissionStoryID = 0;     // ID of the Story row played after the last sector; 0 = none
    std::string ResPath;                  // asset-bundle path of the map's scene
    std::string ResFile;  // scene name inside ResPath; a restart on the same scene reuses the loaded stage
    int32_t MapParam1 = 0;                // unused
    int32_t ReqTicket = 0;                // daily tickets needed to enter
};

// A choice of maps for a floor of the tower. The first row of a group counts.
struct GDS_BattleMapGroup {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t GroupID = 0;                  // group id named by a "BattleTower" floor
    int32_t MapID = 0;  // ID of a BattleMap row; the first row of a group in file order is the group's map
    int32_t Prob = 0;                     // unused
};

// One part of a map, from the first wave to the boss.
struct GDS_BattleSector {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // GameDB lists the sector ids of a map in ascending order
    std::string InName;                   // unused
    int32_t ParentID = 0;                 // ID of the BattleMap row the sector belongs to
    int32_t Exp = 0;                      // unused
    int32_t ItemExp = 0;                  // unused
    int32_t Gold = 0;                     // unused
    int32_t TimeLimit = 0;                // time limit of the sector, seconds (shown as minutes:seconds)
    std::string BGM;                      // music name played in the sector
    int32_t SectorStart = 0;              // unused
    int32_t ActorSpawn = 0;               // unused
    int32_t AfterActorSpawn = 0;          // unused
    int32_t BeforeBossSpawn = 0;          // unused
    int32_t BossSpawn = 0;                // unused
    // non-zero: a cinematic plays after the boss spawns (skipped for a cleared map when the player skips seen
    // cinematics)
    int32_t AfterBossSpawn = 0;
    int32_t LastWaveActive = 0;           // unused
    int32_t BossDie = 0;                  // unused
    int32_t SectorEnd = 0;                // unused
    // 1-based index of the scene's field sector used for this sector; out of range = none
    int32_t ResourceID = 0;
};

// One floor of the tower.
struct GDS_BattleTower {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // unused
    int32_t MapLevel = 0;                 // floor number; GameDB sorts the floors by MapLevel
    int32_t MobLevel = 0;                 // level of the floor's monsters
    int32_t AILevel = 0;                  // AI level of the floor's monsters
    int32_t ReqTeamLevel = 0;             // account level needed to enter the floor
    int32_t SectorCount = 0;              // unused
    int32_t BattleMapGroupID = 0;         // GroupID of the BattleMapGroup rows that give the floor's map
    int32_t RewardRune = 0;               // unused
    int32_t RewardLevel = 0;              // item level shown for the floor's rewards
    int32_t RewardListS = 0;              // reward list shown before the battle (ListID of RewardList rows)
    int32_t RewardCountS = 0;             // unused
    int32_t RewardListA = 0;              // unused
    int32_t RewardCountA = 0;             // unused
    int32_t RewardListB = 0;              // unused
    int32_t RewardCountB = 0;             // unused
    int32_t RewardListEtc = 0;            // unused
    int32_t RewardCountEtc = 0;           // unused
    int32_t UpgradeRuneCount = 0;         // unused
    int32_t UpgradeRuneBonusS = 0;        // unused
    int32_t Exp = 0;                      // unused
    int32_t ItemExp = 0;                  // unused
    int32_t Gold = 0;                     // unused
    int32_t TimeLimit = 0;                // unused
    int32_t BossHPG = 0;  // value given to the floor's boss spawners as their boss HP-gauge value
};

// Which daily dungeons are open on one day of the week, and their maps by difficulty. ID is the day, Sunday
// 1 to Saturday 7.
struct GDS_BattleDailyDungeon {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // key: the day of the week, Sunday 1 to Saturday 7
    std::string InName;                   // unused
    GDE_WeekType WeekType{};              // unused
    bool DailyEquipExp = false;           // true: the equipment-experience dungeon is open on this day
    bool DailyTalentPoint = false;        // true: the talent-point dungeon is open on this day
    bool DailyGold = false;               // true: the gold dungeon is open on this day
    // ID of the BattleMap row of difficulty 1 of the equipment-experience dungeon
    int32_t MapDailyEquipExp_1 = 0;
    int32_t MapDailyEquipExp_2 = 0;       // map of difficulty 2
    int32_t MapDailyEquipExp_3 = 0;       // map of difficulty 3
    int32_t MapDailyEquipExp_4 = 0;       // map of difficulty 4 (no code reads columns 4 to 6)
    int32_t MapDailyEquipExp_5 = 0;       // map of difficulty 5
    int32_t MapDailyEquipExp_6 = 0;       // map of difficulty 6
    // as the six equipment-experience columns, for the talent-point dungeon
    int32_t MapDailyTalentPoint_1 = 0;
    int32_t MapDailyTalentPoint_2 = 0;    // difficulty 2
    int32_t MapDailyTalentPoint_3 = 0;    // difficulty 3
    int32_t MapDailyTalentPoint_4 = 0;    // difficulty 4
    int32_t MapDailyTalentPoint_5 = 0;    // difficulty 5
    int32_t MapDailyTalentPoint_6 = 0;    // difficulty 6
    int32_t MapDailyGold_1 = 0;           // as the six equipment-experience columns, for the gold dungeon
    int32_t MapDailyGold_2 = 0;           // difficulty 2
    int32_t MapDailyGold_3 = 0;           // difficulty 3
    int32_t MapDailyGold_4 = 0;           // difficulty 4
    int32_t MapDailyGold_5 = 0;           // difficulty 5
    int32_t MapDailyGold_6 = 0;           // difficulty 6
};

// Older layout of a daily dungeon: one map for each difficulty.
struct GDS_DailyDungeon {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // unused
    int32_t DayOfWeek = 0;                // unused
    int32_t Difficulty1Map = 0;           // ID of the BattleMap row of difficulty 1
    int32_t Difficulty2Map = 0;           // map of difficulty 2
    int32_t Difficulty3Map = 0;           // map of difficulty 3
    int32_t Difficulty4Map = 0;           // map of difficulty 4
    int32_t Difficulty5Map = 0;           // map of difficulty 5
    int32_t Difficulty6Map = 0;           // map of difficulty 6 (no code reads columns 6 to 10)
    int32_t Difficulty7Map = 0;           // map of difficulty 7
    int32_t Difficulty8Map = 0;           // map of difficulty 8
    int32_t Difficulty9Map = 0;           // map of difficulty 9
    int32_t Difficulty10Map = 0;          // map of difficulty 10
};

// A line spoken during a battle when its trigger fires.
struct GDS_BattleDialogue {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // also the id under which the player's record marks a line as shown
    std::string InName;                   // localisation key of the line
    std::string Portrait;                 // portrait image name shown with the line
    int32_t MapID = 0;                    // ID of the BattleMap row where the line can appear
    int32_t SectorID = 0;                 // ID of the BattleSector row where the line can appear
    GDE_BDTriggerType BDTriggerType{};    // event that shows the line
    int32_t Param1 = 0;                   // first trigger parameter
    int32_t Param2 = 0;                   // second trigger parameter
    int32_t Param3 = 0;                   // third trigger parameter
    // true: shown every time; false: shown only until the player's record marks it as shown
    bool Loop = false;
};

// An expedition that a team can be sent on.
struct GDS_Explore {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // key (expedition id)
    std::string InName;                   // localisation key of the expedition name
    int32_t ChapterID = 0;                // ID of the BattleChapter row the expedition belongs to
    int32_t ReqLevel = 0;                 // level needed to start it
    int32_t CostGold = 0;                 // gold paid to start it
    int32_t Time = 0;                     // duration in minutes
    int32_t RewardID1 = 0;                // ID of an ItemMaterial row given as reward 1; 0 = none
    int32_t RewardCount1 = 0;             // count of reward 1
    int32_t RewardID2 = 0;                // reward 2, as RewardID1
    int32_t RewardCount2 = 0;             // count of reward 2
    int32_t RewardID3 = 0;                // reward 3, as RewardID1
    int32_t RewardCount3 = 0;             // count of reward 3
    // rare reward: None 0 = none, MissionToken 13 = mission tokens, any other = the ItemMaterial row
    // RewardRareID
    GDE_RewardType RewardRareType{};
    int32_t RewardRareID = 0;             // ID of the rare reward's "ItemMaterial" row
    int32_t RewardRareCount = 0;          // count of the rare reward
    int32_t RewardRareProb = 0;           // unused
    int32_t BigWinProb = 0;               // unused
};

// A monster placed on a map.
struct GDS_Spawner {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t MapID = 0;  // map (BattleMap) the placement belongs to; GameDB groups the rows by it
    // spawn point in the map scene; rows with a negative value are left out of the map's enemy lists
    int32_t SpawnerID = 0;
    int32_t ActorID = 0;  // monster (Actor) spawned; rows with 0 are left out of the map's enemy lists
    int32_t ActorLevel = 0;
    bool IsBoss = false;                  // the monster is a boss
    bool IsMapBoss = false;               // the monster is the boss of the whole map
    bool PlayReadyCine = false;           // the monster plays its wake-up scene when it enters the battle
    int32_t AILevel = 0;                  // AI level of the monster
    int32_t BossHPG = 0;                  // number of HP gauges of a boss
    GDE_DieAniType DieAniType{};          // how the monster dies; 0 plays the normal death animation
};

// A monster that can turn up at a spawn point of a map.
struct GDS_SpawnerRandom {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t MapID = 0;                    // map the pool belongs to
    int32_t SpawnerGroupID = 0;           // number of the spawn point the candidate can fill
    int32_t ActorID = 0;                  // monster (Actor)
    int32_t ActorLevelDiff = 0;           // level difference of the unit; shown in the debug text only
    bool IsBoss = false;                  // the monster is a boss
    bool IsMapBoss = false;               // the monster is the boss of the map
    bool PlayReadyCine = false;           // the monster plays its wake-up scene
};
