/*
 * Names the columns of the hero and monster records, so that code working from a description can
 * reach the members without knowing the struct. Each list keeps the order in which the header
 * declares them, and ReadVersionedRecord and WriteVersionedRecord go by that order for a type
 * given to them, so a list and its struct have to change together. GDS_ActorPreset names no column
 * of its own: it inherits those of GDS_TestSetting, and a column added there belongs to both.
 */
#include "data/tables/ActorTables.h"

// Str, Dex, Int, Vit, Hit and Avd have a Base column followed by a Level column; the crit, haste,
// tenacity, cooltime and resource stats have a Base alone. All of these are floats, so two swapped
// names would still compile and, in a positional format, put each number into the wrong stat.
DESCRIBE(GDS_Actor, ID, InName, ActorClassType, ActorGradeType, ActorSizeType, IsPlayer, MoveSpeed, Bundle,
         Model, ModelScale, AffectScale, ActorRadius, NavObstacleRadius, IconPath, ImmuneStun, ImmuneControl,
         ImmuneTaunt, NoStruck, AttackSpeed, BaseStr, LevelStr, BaseDex, LevelDex, BaseInt, LevelInt, BaseVit,
         LevelVit, BaseCritRate, BaseCritDmg, BaseHaste, BaseHit, LevelHit, BaseAvd, LevelAvd, BaseTenacity,
         BaseCooltime, BaseResource, MaxResource, RatioBreakGauge, RegenBreakGauge, BreakTime, AIGroupID,
         ScrollTextureOff)

DESCRIBE(GDS_ActorClassDefine, ID, ActorClassType, PrimaryAbilityType, SkillResourceType,
         InitSkillResourcePercent, GainSkillResourcePerSec, GainSkillResourcePerHPLoss, DifficultyBoss,
         DifficultyElite)

DESCRIBE(GDS_Actor_Talent, ID, InName, ActorClassType, SkillTalentType, SkillID, MasterTalentUpID, TreeIdx,
         LinkTalentID1, LinkTalentID2, LinkTalentID3, LinkTalentID4, IsMasterTalent, MaxTalentLevel,
         IsStartingSkill, IsSharingSkill, IsRootSkill, BonusAbilityType, BonusAbility, Desc)

DESCRIBE(GDS_Actor_Talent_Point, ID, SkillTalentType, TalentLevel, ReqTalentPoint)

DESCRIBE(GDS_Actor_Talent_Unlock, ID, ActorID, UnLockTalentType, ReqTalentType, ReqTalentLevel,
         ReqGuideMissionID)

DESCRIBE(GDS_Actor_AI, ID, InName, AIGroupID, ReqAILevel, OnlyWorkThisLevel, Phase, AIConditionType,
         AIConditionParam, AIActionType, AIActionParam, ChainAIID, IsRepeatable, Priority, ShowUI, AlarmMsg,
         AlarmRepeatable, Desc)

DESCRIBE(GDS_AbilityGroup, ID, Group, AbilityType, BaseAbility, LevelAbility, RandomRange, Prob)

DESCRIBE(GDS_TestSetting, ID, InName, ItemLevel, RandomRange, WeaponItemID, WeaponPrimary, WeaponRandom1,
         WeaponRandom2, WeaponRandom3, WeaponJewelID, WeaponColor, HeadItemID, HeadPrimary, HeadRandom1,
         HeadRandom2, HeadRandom3, HeadJewelID, HeadColor, ChestItemID, ChestPrimary, ChestRandom1,
         ChestRandom2, ChestRandom3, ChestJewelID, ChestColor, BackItemID, BackPrimary, BackRandom1,
         BackRandom2, BackRandom3, BackJewelID, BackColor, NeckItemID, NeckPrimary, NeckRandom1, NeckRandom2,
         NeckRandom3, NeckJewelID, Ring1ItemID, Ring1Primary, Ring1Random1, Ring1Random2, Ring1Random3,
         Ring1JewelID, Ring2ItemID, Ring2Primary, Ring2Random1, Ring2Random2, Ring2Random3, Ring2JewelID,
         CurrentTalent, Talent, MasterTalentLevel, ActiveSkill1, ActiveSkill2, ActiveSkill3, UltimateSkill,
         Rune1, Rune1Level, Rune2, Rune2Level, Rune3, Rune3Level, Rune4, Rune4Level)

DESCRIBE_DERIVED(GDS_ActorPreset, GDS_TestSetting)
