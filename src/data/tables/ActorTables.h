#pragma once

#include "data/tables/DesignEnums.h"

// Heroes and monsters: the units themselves, their classes, talent trees and behaviour.

// One hero or monster. ID / 10 is the bundle id that all rows of one hero share. A stat at level L is its
// Base column × (1 + its Level column / 100)^(L - 1); stats without a Level column do not grow.
struct GDS_Actor {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ActorClassType ActorClassType{};
    GDE_ActorGradeType ActorGradeType{};
    GDE_ActorSizeType ActorSizeType{};
    bool IsPlayer = false;
    float MoveSpeed = 0;  // units a second; practically 0: it never moves
    std::string Bundle;   // of the model; its animations and sounds are named like it, too
    std::string Model;
    float ModelScale = 0;
    float AffectScale = 0;
    float ActorRadius = 0;             // for effects, projectiles and summons placed on it
    float NavObstacleRadius = 0;       // factor of what it carves out of the walkable ground
    std::string IconPath;              // with "_battle" behind it for the one in battle
    GDE_SkillImmuneType ImmuneStun{};  // against each kind of crowd control
    GDE_SkillImmuneType ImmuneControl{};
    GDE_SkillImmuneType ImmuneTaunt{};
    bool NoStruck = false;
    float AttackSpeed = 0;  // seconds between normal attacks, before haste
    float BaseStr = 0;
    float LevelStr = 0;
    float BaseDex = 0;
    float LevelDex = 0;
    float BaseInt = 0;
    float LevelInt = 0;
    float BaseVit = 0;
    float LevelVit = 0;
    float BaseCritRate = 0;
    float BaseCritDmg = 0;
    float BaseHaste = 0;
    float BaseHit = 0;
    float LevelHit = 0;
    float BaseAvd = 0;
    float LevelAvd = 0;
    float BaseTenacity = 0;
    float BaseCooltime = 0;
    float BaseResource = 0;     // percent by which it gains skill energy faster
    float MaxResource = 0;      // skill energy; 0: it has none
    float RatioBreakGauge = 0;  // 0: it cannot be broken
    float RegenBreakGauge = 0;  // percent of the gauge at each tick
    int32_t BreakTime = 0;      // seconds
    int32_t AIGroupID = 0;      // 0: it has no rules
    bool ScrollTextureOff = false;
};

// What all units of one class have in common.
struct GDS_ActorClassDefine {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_ActorClassType ActorClassType{};
    GDE_AbilityType PrimaryAbilityType{};  // AddStr, AddDex or AddInt: what attack derives from
    GDE_SkillResourceType SkillResourceType{};
    float InitSkillResourcePercent = 0;  // at the start of a battle
    float GainSkillResourcePerSec = 0;
    float GainSkillResourcePerHPLoss = 0;  // for each percent of its health that it loses
    float DifficultyBoss = 0;              // weight of a unit on the gauge of difficulty before a battle
    float DifficultyElite = 0;
};

// One talent of a class: a skill in one of its four trees.
struct GDS_Actor_Talent {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ActorClassType ActorClassType{};
    GDE_SkillTalentType SkillTalentType{};
    int32_t SkillID = 0;           // 0: it raises an ability instead
    int32_t MasterTalentUpID = 0;  // skill by which each level of a master talent improves it
    int32_t TreeIdx = 0;           // place in the tree; the ID holds it, too
    int32_t LinkTalentID1 = 0;     // the talents that it opens
    int32_t LinkTalentID2 = 0, LinkTalentID3 = 0, LinkTalentID4 = 0;
    bool IsMasterTalent = false;  // needs all others of its tree
    int32_t MaxTalentLevel = 0;
    bool IsStartingSkill = false;        // known from the start; does not count for the level of the tree
    bool IsSharingSkill = false;         // of use in every style
    bool IsRootSkill = false;            // can be learnt first
    GDE_AbilityType BonusAbilityType{};  // while it is known
    float BonusAbility = 0;
    std::string Desc;
};

// The price of one level of a talent tree.
struct GDS_Actor_Talent_Point {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_SkillTalentType SkillTalentType{};
    int32_t TalentLevel = 0;     // all talents of the tree together
    int32_t ReqTalentPoint = 0;  // for the step to that level
};

// When a hero's further talent tree opens.
struct GDS_Actor_Talent_Unlock {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ActorID = 0;
    GDE_SkillTalentType UnLockTalentType{};
    GDE_SkillTalentType ReqTalentType{};
    int32_t ReqTalentLevel = 0;
    int32_t ReqGuideMissionID = 0;
};

// One rule of behaviour of a monster.
struct GDS_Actor_AI {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t AIGroupID = 0;
    int32_t ReqAILevel = 0;          // the lowest on which the rule works
    bool OnlyWorkThisLevel = false;  // and no higher
    int32_t Phase = 0;               // 0: in all
    GDE_AIConditionType AIConditionType{};
    int32_t AIConditionParam = 0;  // percent of health, seconds since the spawn, or skill energy
    GDE_AIActionType AIActionType{};
    int32_t AIActionParam = 0;  // a skill, or the new phase
    int32_t ChainAIID = 0;      // rule to try next, once the skill of this one has begun
    bool IsRepeatable = false;  // false: once in a battle
    int32_t Priority = 0;       // low ones are tried first
    bool ShowUI = false;        // its skill is listed among those of the unit
    std::string AlarmMsg;       // text for all to see when it works
    bool AlarmRepeatable = false;
    std::string Desc;
};

// One ability that a piece of equipment can roll. At level L it is worth BaseAbility × (1 + LevelAbility /
// 100)^(L - 1), give or take the rolled percentage.
struct GDS_AbilityGroup {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t Group = 0;
    GDE_AbilityType AbilityType{};
    float BaseAbility = 0;
    float LevelAbility = 0;
    int32_t RandomRange = 0;  // percent up or down
    float Prob = 0;
};

// A ready-made set of equipment, talents and skills, to try heroes with.
struct GDS_TestSetting {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t ItemLevel = 0;  // of all items
    int32_t RandomRange = 0;
    int32_t WeaponItemID = 0;
    GDE_AbilityType WeaponPrimary{};
    GDE_AbilityType WeaponRandom1{}, WeaponRandom2{}, WeaponRandom3{};
    int32_t WeaponJewelID = 0;
    int32_t WeaponColor = 0;
    int32_t HeadItemID = 0;
    GDE_AbilityType HeadPrimary{};
    GDE_AbilityType HeadRandom1{}, HeadRandom2{}, HeadRandom3{};
    int32_t HeadJewelID = 0;
    int32_t HeadColor = 0;
    int32_t ChestItemID = 0;
    GDE_AbilityType ChestPrimary{};
    GDE_AbilityType ChestRandom1{}, ChestRandom2{}, ChestRandom3{};
    int32_t ChestJewelID = 0;
    int32_t ChestColor = 0;
    int32_t BackItemID = 0;
    GDE_AbilityType BackPrimary{};
    GDE_AbilityType BackRandom1{}, BackRandom2{}, BackRandom3{};
    int32_t BackJewelID = 0;
    int32_t BackColor = 0;
    int32_t NeckItemID = 0;
    GDE_AbilityType NeckPrimary{};
    GDE_AbilityType NeckRandom1{}, NeckRandom2{}, NeckRandom3{};
    int32_t NeckJewelID = 0;
    int32_t Ring1ItemID = 0;
    GDE_AbilityType Ring1Primary{};
    GDE_AbilityType Ring1Random1{}, Ring1Random2{}, Ring1Random3{};
    int32_t Ring1JewelID = 0;
    int32_t Ring2ItemID = 0;
    GDE_AbilityType Ring2Primary{};
    GDE_AbilityType Ring2Random1{}, Ring2Random2{}, Ring2Random3{};
    int32_t Ring2JewelID = 0;
    GDE_SkillTalentType CurrentTalent{};
    std::string Talent;             // ids with commas between them
    int32_t MasterTalentLevel = 0;  // the others are at level 1
    int32_t ActiveSkill1 = 0, ActiveSkill2 = 0, ActiveSkill3 = 0;
    int32_t UltimateSkill = 0;
    int32_t Rune1 = 0;
    int32_t Rune1Level = 0;
    int32_t Rune2 = 0;
    int32_t Rune2Level = 0;
    int32_t Rune3 = 0;
    int32_t Rune3Level = 0;
    int32_t Rune4 = 0;
    int32_t Rune4Level = 0;
};

// The same columns again, for presets of heroes; not loaded.
struct GDS_ActorPreset : GDS_TestSetting {
    DESCRIBED_RECORD
};
