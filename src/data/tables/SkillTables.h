#pragma once

#include "data/tables/DesignEnums.h"

// Skills, what they leave behind on units, and how loud they are.

// One skill, passive, upgrade or normal attack.
struct GDS_Skill {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ActorClassType ActorClassType{};
    GDE_SkillType SkillType{};
    GDE_SkillType SkillUIType{};  // what the interface calls it
    GDE_SkillOrientType SkillOrientType{};
    GDE_SkillFireType SkillFireType{};
    GDE_TargetType TargetType{};
    GDE_TargetPriorityType TargetPriorityType{};
    // An angle in degrees, despite its name: how far from the direction of a lost target the next one may
    // stand; 0: there is none
    int32_t ChangeTargetRadius = 0;
    int32_t UpgradeSkillID = 0;  // the skills that an upgrade improves
    int32_t UpgradeSkillID2 = 0, UpgradeSkillID3 = 0;
    int32_t UIUpgradeID = 0;  // the skill under which the interface lists it as an upgrade
    float Cooltime = 0;       // seconds
    int32_t EnergyCost = 0;
    float GainEnergy = 0;  // for all hits of one use together
    float SkillRange = 0;
    int32_t ReqAffectID = 0;        // needed by the user, or by the target if IsTargetAffect
    bool ConsumeReqAffect = false;  // uses up to MaxAffectStack stacks of it
    int32_t MinAffectStack = 0;     // 0: of use without the affect, which is then not used up
    int32_t MaxAffectStack = 0;
    bool IsTargetAffect = false;
    int32_t MaxMultiTarget = 0;  // at least 1, or it hits nobody
    // Shots, each with its share of the damage. A clip of the user's counts instead
    int32_t MultiFireCount = 0;
    GDE_SkillResultType SkillResultType{};  // what a hit does beside its damage
    GDE_SkillResultProcType SkillResultProcType{};
    bool IsKnockBack = false;  // counts as a knock-down, which some units block
    GDE_DamageType DamageType{};
    GDE_SkillHitType SkillHitType{};
    float SkillPower = 0;  // 1 is the whole attack power
    float RatioSkillPower = 0;
    float BreakPower = 0;  // taken off the gauge of a unit that can be broken
    GDE_AddDamageType AddDamageType{};
    bool DivideDamageByTarget = false;  // over all units that it hits
    int32_t AffectSkillID1 = 0;         // put on the target
    float AffectProb1 = 0;              // percent
    GDE_AffectProcType AffectProcType1{};
    // Affect that improves the first by the level of the skill; 0: it stays at level 1
    int32_t AffectUpgradeID1 = 0;
    int32_t AffectSkillID2 = 0;
    float AffectProb2 = 0;
    GDE_AffectProcType AffectProcType2{};
    int32_t AffectUpgradeID2 = 0;
    int32_t AffectSkillID3 = 0;
    float AffectProb3 = 0;
    GDE_AffectProcType AffectProcType3{};
    int32_t AffectUpgradeID3 = 0;
    int32_t SelfAffectSkillID = 0;  // put on the user
    float SelfAffectProb = 0;
    GDE_AffectProcType SelfAffectProcType{};
    int32_t SelfAffectUpgradeID = 0;
    GDE_AbilityType PassiveAbilityType1{};  // while the skill is owned
    float PassiveAbility1 = 0;
    GDE_AbilityType PassiveAbilityType2{};
    float PassiveAbility2 = 0;
    GDE_PassiveProcType PassiveProcType{};  // what fires a passive skill
    int32_t PassiveProcReqSkillID = 0;      // only by this skill; 0: by any
    bool OverWriteAffect = false;           // fires even while its own affect is still there
    GDE_ConditionType BadConditionType{};
    int32_t ProcRate = 0;   // chance in ten-thousandths
    float SkillParam1 = 0;  // meaning by SkillResultType, AddDamageType or PassiveProcType
    float SkillParam2 = 0, SkillParam3 = 0;
    std::string StringParam;
    std::string PassiveProcHitEffect;
    std::string PassiveProcSelfEffect;
    std::string IconPath;
    int32_t SkillAniID = 0;  // N of the state SKILL_N, or ATTACK_N of normal attacks; 0: no animation
    float AniSpeed = 0;
    bool IsLoopAni = false;
    int32_t ProjectileMaxPenetration = 0;
    GDE_AreaEffectType AreaEffectType{};
    float AreaEffectRange = 0;  // width of a line
    float AdditionalRange = 0;
    float SplashRange = 0;            // around every unit that it hits
    int32_t AreaEffectMaxTarget = 0;  // of a splash, the first one included
    bool FixRotation = false;         // the user does not turn to its target
};

// A lasting effect on a unit: buff, debuff, crowd control, shield, damage over time.
struct GDS_SkillAffect {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_AffectType AffectType{};
    GDE_ConditionType AffectConditionType{};
    float AffectConditionParam = 0;   // meaning by kind; upgrades add theirs for every level
    float AffectConditionParam2 = 0;  // for time bombs the seconds between two ticks
    GDE_DamageType DamageType{};
    float SkillPower = 0;  // of damage, healing or shield
    float Duration = 0;    // seconds; 0: for good
    int32_t MaxStack = 0;
    GDE_AffectCountType AffectCountType{};
    int32_t AffectCount = 0;  // times that AffectCountType may happen before it ends
    bool IsSeperate = false;  // stays beside others of the same kind instead of taking their place
    GDE_AbilityType AbilityType1{};
    float Ability1 = 0;
    GDE_AbilityType AbilityType2{};
    float Ability2 = 0;
    GDE_AbilityType AbilityType3{};
    float Ability3 = 0;
    std::string EffectName;
    std::string EffectName2, EffectName3;
    std::string OnWorkEffect;  // when it passes a hit on to its caster
    std::string ApplyColor;    // of the model: six hexadecimal digits without "#"
    std::string IconPath;
    bool ShowUI = false;           // among the icons of the unit
    int32_t TriggerAffect = 0;     // follows when this one ends
    int32_t OnWorkAffectID = 0;    // with every tick of damage
    int32_t OnWorkAffectProb = 0;  // percent
    bool ScaleByCollider = false;  // effects grow with the body
    bool CanNotDispell = false;
    bool ScrollTextureOn = false;  // the model wears its enraged materials
    bool OnBossUI = false;         // on the bar of a boss; needs ShowUI
};

// The staging of an ultimate skill.
struct GDS_SpecialSkill {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t BundleID = 0;  // of a hero, see GDS_Actor
    std::string ActionType;
    float RatioPower = 0;
    float PlaySpeed = 0;
    std::string BG_Change;  // effect behind the hero; the first row of a bundle counts
};

// How loud a sound is played.
struct GDS_Sound {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_SoundType SoundType{};
    float VolumePC = 0;
    float VolumeMonster = 0;
    float VolumeBoss = 0;
};
