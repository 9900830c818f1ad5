#include "data/tables/SkillTables.h"

DESCRIBE(GDS_Skill, ID, InName, ActorClassType, SkillType, SkillUIType, SkillOrientType, SkillFireType,
         TargetType, TargetPriorityType, ChangeTargetRadius, UpgradeSkillID, UpgradeSkillID2, UpgradeSkillID3,
         UIUpgradeID, Cooltime, EnergyCost, GainEnergy, SkillRange, ReqAffectID, ConsumeReqAffect,
         MinAffectStack, MaxAffectStack, IsTargetAffect, MaxMultiTarget, MultiFireCount, SkillResultType,
         SkillResultProcType, IsKnockBack, DamageType, SkillHitType, SkillPower, RatioSkillPower, BreakPower,
         AddDamageType, DivideDamageByTarget, AffectSkillID1, AffectProb1, AffectProcType1, AffectUpgradeID1,
         AffectSkillID2, AffectProb2, AffectProcType2, AffectUpgradeID2, AffectSkillID3, AffectProb3,
         AffectProcType3, AffectUpgradeID3, SelfAffectSkillID, SelfAffectProb, SelfAffectProcType,
         SelfAffectUpgradeID, PassiveAbilityType1, PassiveAbility1, PassiveAbilityType2, PassiveAbility2,
         PassiveProcType, PassiveProcReqSkillID, OverWriteAffect, BadConditionType, ProcRate, SkillParam1,
         SkillParam2, SkillParam3, StringParam, PassiveProcHitEffect, PassiveProcSelfEffect, IconPath,
         SkillAniID, AniSpeed, IsLoopAni, ProjectileMaxPenetration, AreaEffectType, AreaEffectRange,
         AdditionalRange, SplashRange, AreaEffectMaxTarget, FixRotation)

DESCRIBE(GDS_SkillAffect, ID, InName, AffectType, AffectConditionType, AffectConditionParam,
         AffectConditionParam2, DamageType, SkillPower, Duration, MaxStack, AffectCountType, AffectCount,
         IsSeperate, AbilityType1, Ability1, AbilityType2, Ability2, AbilityType3, Ability3, EffectName,
         EffectName2, EffectName3, OnWorkEffect, ApplyColor, IconPath, ShowUI, TriggerAffect, OnWorkAffectID,
         OnWorkAffectProb, ScaleByCollider, CanNotDispell, ScrollTextureOn, OnBossUI)

DESCRIBE(GDS_SpecialSkill, ID, BundleID, ActionType, RatioPower, PlaySpeed, BG_Change)

DESCRIBE(GDS_Sound, ID, SoundType, VolumePC, VolumeMonster, VolumeBoss)
