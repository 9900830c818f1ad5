#pragma once

#include "data/DesignEnums.h"

// Heroes and monsters: the units themselves, their classes, talent trees and behaviour.

// One hero or monster. ID / 10 is the bundle id that all rows of one hero share. A stat at level L is its
// Base column × (1 + its Level column / 100)^(L - 1); stats without a Level column do not grow.
struct GDS_Actor {
    DESCRIBED_RECORD
    int32_t ID = 0;  // ID ÷ 10 (truncated) is the hero's bundle id, shared by the rows of one hero
    // localisation key of the unit's name; the key with "_title" appended gives the title shown before the
    // name
    std::string InName;
    GDE_ActorClassType ActorClassType{};  // class; selects the ActorClassDefine row and the talent tree
    // Normal 1, Elite 2, Boss 3 (tested by combat, spawning and kill missions)
    GDE_ActorGradeType ActorGradeType{};
    GDE_ActorSizeType ActorSizeType{};    // Light 1, Medium 2, Heavy 3 (size damage bonuses, kill missions)
    bool IsPlayer = false;                // true for a player hero, false for a monster
    // movement speed in world units per second; below the float epsilon the unit cannot move
    float MoveSpeed = 0;
    // asset-bundle name of the model; also names the unit's animation-sync file and its sound bundle
    std::string Bundle;
    std::string Model;                    // model asset name inside Bundle
    float ModelScale = 0;                 // scale of the model, also applied to effects placed on the unit
    float AffectScale = 0;                // scale of the effects of affects on the unit
    float ActorRadius = 0;                // radius of the unit for placing effects, projectiles and summons
    // factor of the carving obstacle: radius = NavObstacleRadius × 0.3 × navigation-agent radius, at least
    // 0.2
    float NavObstacleRadius = 0;
    std::string IconPath;                 // icon asset name
    GDE_SkillImmuneType ImmuneStun{};     // None 0, Diminishing 1, Immune 2 against stun
    // None 0, Diminishing 1, Immune 2 against control and forced movement
    GDE_SkillImmuneType ImmuneControl{};
    GDE_SkillImmuneType ImmuneTaunt{};    // None 0, Diminishing 1, Immune 2 against taunt
    bool NoStruck = false;                // true: the unit plays no hit reaction
    float AttackSpeed = 0;  // seconds between normal attacks before haste (divided by 1 + haste % / 100)
    float BaseStr = 0;                    // strength at level 1
    // percent growth per level: value at level L = BaseStr × (1 + LevelStr / 100)^(L − 1)
    float LevelStr = 0;
    float BaseDex = 0;                    // dexterity at level 1
    float LevelDex = 0;                   // percent growth per level, as LevelStr
    float BaseInt = 0;                    // intelligence at level 1
    float LevelInt = 0;                   // percent growth per level, as LevelStr
    float BaseVit = 0;                    // vitality at level 1 (maximum HP derives from it)
    float LevelVit = 0;                   // percent growth per level, as LevelStr
    float BaseCritRate = 0;               // base critical rate
    float BaseCritDmg = 0;                // base critical damage
    float BaseHaste = 0;                  // base haste
    float BaseHit = 0;                    // hit at level 1
    float LevelHit = 0;                   // percent growth per level, as LevelStr
    float BaseAvd = 0;                    // avoidance at level 1
    float LevelAvd = 0;                   // percent growth per level, as LevelStr
    float BaseTenacity = 0;               // base tenacity (crowd-control reduction)
    float BaseCooltime = 0;               // base cool-time reduction
    float BaseResource = 0;               // base skill-cost value, lowered by resource-reduction abilities
    float MaxResource = 0;  // maximum skill energy; greater than 0 means the unit has a skill gauge
    float RatioBreakGauge = 0;            // maximum break gauge; greater than 0 means the unit can be broken
    float RegenBreakGauge = 0;  // percent of the maximum break gauge regained at each regeneration tick
    int32_t BreakTime = 0;                // duration of the break state, seconds
    int32_t AIGroupID = 0;                // AIGroupID of the unit's Actor_AI rows; 0 = none
    bool ScrollTextureOff = false;        // unused
};

// What all units of one class have in common.
struct GDS_ActorClassDefine {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_ActorClassType ActorClassType{};  // the class this row defines (looked up by class)
    GDE_AbilityType PrimaryAbilityType{};  // primary stat of the class; attack derives from it
    GDE_SkillResourceType SkillResourceType{};  // kind of skill energy: Rage 0, Mana 1, Energy 2
    float InitSkillResourcePercent = 0;   // skill energy at battle start, percent of the maximum
    // skill energy gained per second, scaled by (100 + energy-regen rate) / 100
    float GainSkillResourcePerSec = 0;
    // skill energy gained when struck: (100 + regen rate) × damage × this ÷ maximum HP
    float GainSkillResourcePerHPLoss = 0;
    // difficulty weight of a boss of this class on the battle-preparation difficulty gauge
    float DifficultyBoss = 0;
    float DifficultyElite = 0;            // difficulty weight of a non-boss of this class on that gauge
};

// One talent of a class: a skill in one of its four trees.
struct GDS_Actor_Talent {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;                   // unused
    GDE_ActorClassType ActorClassType{};  // class whose talent tree holds the row
    GDE_SkillTalentType SkillTalentType{};  // tree: Basic 1, Spec1 2, Spec2 3, Spec3 4
    int32_t SkillID = 0;                  // ID of the Skill row the talent grants
    int32_t MasterTalentUpID = 0;  // ID of a Skill row added as the upgrade of a master talent; 0 = none
    int32_t TreeIdx = 0;                  // unused
    // ID of a talent this one links to; a talent can be learnt only from a linked one
    int32_t LinkTalentID1 = 0;
    int32_t LinkTalentID2 = 0;            // as LinkTalentID1
    int32_t LinkTalentID3 = 0;            // as LinkTalentID1
    int32_t LinkTalentID4 = 0;            // as LinkTalentID1
    bool IsMasterTalent = false;          // true for the tree's master talent
    int32_t MaxTalentLevel = 0;           // highest level of the talent
    bool IsStartingSkill = false;         // true: learnt from the start; not counted in the tree's level
    bool IsSharingSkill = false;          // true: usable whatever tree the hero follows
    bool IsRootSkill = false;             // true for the root slot of the tree display
    GDE_AbilityType BonusAbilityType{};   // ability raised while learnt; None 0 = none
    float BonusAbility = 0;               // amount added to that ability
    std::string Desc;                     // unused
};

// The price of one level of a talent tree.
struct GDS_Actor_Talent_Point {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_SkillTalentType SkillTalentType{};  // tree the row applies to
    int32_t TalentLevel = 0;              // the tree level that this row prices
    int32_t ReqTalentPoint = 0;           // talent points needed to reach that level
};

// When a hero's further talent tree opens.
struct GDS_Actor_Talent_Unlock {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ActorID = 0;                  // hero (ID of an Actor row)
    GDE_SkillTalentType UnLockTalentType{};  // tree that this row unlocks
    GDE_SkillTalentType ReqTalentType{};  // tree whose level is required
    int32_t ReqTalentLevel = 0;           // level of that tree required
    int32_t ReqGuideMissionID = 0;        // unused
};

// One rule of behaviour of a monster.
struct GDS_Actor_AI {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // also the target of ChainAIID
    std::string InName;                   // unused
    int32_t AIGroupID = 0;  // group; the rows of one group drive one unit (AIGroupID of "Actor")
    int32_t ReqAILevel = 0;               // lowest AI level at which the row works
    bool OnlyWorkThisLevel = false;       // true: the row works only at exactly ReqAILevel
    int32_t Phase = 0;                    // boss phase in which the row works; 0 = any
    // None 0 always, BelowHP 1, SpawnTime 2, Chain 3, OnRageFull 4, OnBreak 5
    GDE_AIConditionType AIConditionType{};
    // BelowHP: HP percent at or below which the row works; SpawnTime: seconds of battle time after the unit's
    // spawn from which it works; OnRageFull: skill energy at or above which it works
    int32_t AIConditionParam = 0;
    // UseSkill 1, ChangePhase 2, RegisterSkill 3, PauseSkill 4, RegisterAttack 5, AlarmMsg 6, UnregisterSkill
    // 7
    GDE_AIActionType AIActionType{};
    // ID of a Skill row for the skill actions; the new phase for ChangePhase; for OnBreak rows a skill whose
    // passive abilities apply during the break
    int32_t AIActionParam = 0;
    int32_t ChainAIID = 0;                // ID of the row armed when this row's skill starts; 0 = none
    bool IsRepeatable = false;            // false: the row works once
    int32_t Priority = 0;                 // a unit's rows are sorted by ascending Priority
    bool ShowUI = false;                  // true: the skill is listed in the unit's skill information
    std::string AlarmMsg;                 // localisation key of a battle alarm text; empty = none
    bool AlarmRepeatable = false;         // false: the alarm is shown once
    std::string Desc;                     // unused
};

// One ability that a piece of equipment can roll. At level L it is worth BaseAbility × (1 + LevelAbility /
// 100)^(L - 1), give or take the rolled percentage.
struct GDS_AbilityGroup {
    DESCRIBED_RECORD
    int32_t ID = 0;
    // ability group id (items name it); the rows of one group are its choices, in file order
    int32_t Group = 0;
    GDE_AbilityType AbilityType{};        // ability of this choice
    float BaseAbility = 0;                // value at level 1
    // percent growth per level: value at level L = BaseAbility × (1 + LevelAbility / 100)^(L − 1) × (1 + r /
    // 100), r the rolled random percent
    float LevelAbility = 0;
    int32_t RandomRange = 0;              // r lies within ±RandomRange percent
    float Prob = 0;                       // unused
};

// A ready-made set of equipment, talents and skills, to try heroes with.
struct GDS_TestSetting {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t ItemLevel = 0;
    int32_t RandomRange = 0;
    int32_t WeaponItemID = 0;
    GDE_AbilityType WeaponPrimary{};
    GDE_AbilityType WeaponRandom1{};
    GDE_AbilityType WeaponRandom2{};
    GDE_AbilityType WeaponRandom3{};
    int32_t WeaponJewelID = 0;
    int32_t WeaponColor = 0;
    int32_t HeadItemID = 0;
    GDE_AbilityType HeadPrimary{};
    GDE_AbilityType HeadRandom1{};
    GDE_AbilityType HeadRandom2{};
    GDE_AbilityType HeadRandom3{};
    int32_t HeadJewelID = 0;
    int32_t HeadColor = 0;
    int32_t ChestItemID = 0;
    GDE_AbilityType ChestPrimary{};
    GDE_AbilityType ChestRandom1{};
    GDE_AbilityType ChestRandom2{};
    GDE_AbilityType ChestRandom3{};
    int32_t ChestJewelID = 0;
    int32_t ChestColor = 0;
    int32_t BackItemID = 0;
    GDE_AbilityType BackPrimary{};
    GDE_AbilityType BackRandom1{};
    GDE_AbilityType BackRandom2{};
    GDE_AbilityType BackRandom3{};
    int32_t BackJewelID = 0;
    int32_t BackColor = 0;
    int32_t NeckItemID = 0;
    GDE_AbilityType NeckPrimary{};
    GDE_AbilityType NeckRandom1{};
    GDE_AbilityType NeckRandom2{};
    GDE_AbilityType NeckRandom3{};
    int32_t NeckJewelID = 0;
    int32_t Ring1ItemID = 0;
    GDE_AbilityType Ring1Primary{};
    GDE_AbilityType Ring1Random1{};
    GDE_AbilityType Ring1Random2{};
    GDE_AbilityType Ring1Random3{};
    int32_t Ring1JewelID = 0;
    int32_t Ring2ItemID = 0;
    GDE_AbilityType Ring2Primary{};
    GDE_AbilityType Ring2Random1{};
    GDE_AbilityType Ring2Random2{};
    GDE_AbilityType Ring2Random3{};
    int32_t Ring2JewelID = 0;
    GDE_SkillTalentType CurrentTalent{};
    std::string Talent;
    int32_t MasterTalentLevel = 0;
    int32_t ActiveSkill1 = 0;
    int32_t ActiveSkill2 = 0;
    int32_t ActiveSkill3 = 0;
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
