#pragma once

#include "data/DesignEnums.h"

// Skills, what they leave behind on units, and how loud they are.

// One skill, passive, upgrade or normal attack.
struct GDS_Skill {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // the skill id used by heroes, talents, runes, items and affects
    std::string InName;                   // localisation key of the skill's name
    GDE_ActorClassType ActorClassType{};  // class the skill belongs to
    // kind of skill (Active, Auto, Passive, PassiveProc, Leader, Attack, Ultimate, Upgrade, Master)
    GDE_SkillType SkillType{};
    GDE_SkillType SkillUIType{};          // the kind the interface shows for the skill
    GDE_SkillOrientType SkillOrientType{};  // origin of the skill; shown in the debug text only
    GDE_SkillFireType SkillFireType{};    // how the skill is delivered
    GDE_TargetType TargetType{};          // whom the skill may target
    GDE_TargetPriorityType TargetPriorityType{};  // order in which targets are chosen
    // an angle in degrees, despite its name: how far from the direction of a lost main target its replacement
    // may stand; 0 = no replacement
    int32_t ChangeTargetRadius = 0;
    int32_t UpgradeSkillID = 0;           // the skill this skill upgrades; 0 = none
    int32_t UpgradeSkillID2 = 0;          // a second skill this skill upgrades; 0 = none
    int32_t UpgradeSkillID3 = 0;          // a third skill this skill upgrades; 0 = none
    int32_t UIUpgradeID = 0;              // skill under which the interface lists this skill as an upgrade
    float Cooltime = 0;  // cooldown in seconds, before reduction by the unit's cooldown abilities
    int32_t EnergyCost = 0;               // energy (skill resource) spent on use
    float GainEnergy = 0;  // energy the user gains when the skill fires, spread evenly over the skill's hits
    float SkillRange = 0;                 // range of the skill
    int32_t ReqAffectID = 0;              // affect the user must carry to use the skill; 0 = none
    // using the skill consumes stacks of the required affect, at most MaxAffectStack
    bool ConsumeReqAffect = false;
    // stacks of the required affect needed to use the skill; below 1 the affect need not be present and no
    // stacks are consumed
    int32_t MinAffectStack = 0;
    int32_t MaxAffectStack = 0;           // most stacks one use consumes
    // the required affect is looked for on the current first target instead of the user
    bool IsTargetAffect = false;
    int32_t MaxMultiTarget = 0;           // most targets hit at once
    // number of shots; the final damage of a hit is divided by it. The battle sets it anew for a ProgramSkillScript.
    mutable int32_t MultiFireCount = 0;
    // extra result of a hit (heal, dispel, summon, knock-back, teleport and the like)
    GDE_SkillResultType SkillResultType{};
    GDE_SkillResultProcType SkillResultProcType{};  // when the result is applied
    // a pull or knock-back result also counts as a knock-down, which the victim can block
    bool IsKnockBack = false;
    GDE_DamageType DamageType{};          // kind of damage
    GDE_SkillHitType SkillHitType{};      // kind of hit
    float SkillPower = 0;                 // power as a ratio (1.0 is shown as 100)
    float RatioSkillPower = 0;            // unused
    float BreakPower = 0;                 // damage to the break gauge
    GDE_AddDamageType AddDamageType{};    // kind of additional damage
    bool DivideDamageByTarget = false;    // the damage is also divided by the number of valid targets
    int32_t AffectSkillID1 = 0;           // first affect (SkillAffect) put on the victim; 0 = none
    float AffectProb1 = 0;                // its chance in percent
    GDE_AffectProcType AffectProcType1{};  // when it is applied
    // affect row that upgrades the first affect; 0 = none, and then the affect is at level 1 instead of the
    // skill's level
    int32_t AffectUpgradeID1 = 0;
    int32_t AffectSkillID2 = 0;           // second affect, as AffectSkillID1
    float AffectProb2 = 0;                // as AffectProb1
    GDE_AffectProcType AffectProcType2{};  // as AffectProcType1
    int32_t AffectUpgradeID2 = 0;         // as AffectUpgradeID1
    int32_t AffectSkillID3 = 0;           // third affect, as AffectSkillID1
    float AffectProb3 = 0;                // as AffectProb1
    GDE_AffectProcType AffectProcType3{};  // as AffectProcType1
    int32_t AffectUpgradeID3 = 0;         // as AffectUpgradeID1
    int32_t SelfAffectSkillID = 0;        // affect put on the user; 0 = none
    float SelfAffectProb = 0;             // its chance in percent
    GDE_AffectProcType SelfAffectProcType{};  // when it is applied
    int32_t SelfAffectUpgradeID = 0;      // as AffectUpgradeID1, for the self affect
    GDE_AbilityType PassiveAbilityType1{};  // first ability a passive skill raises on its owner
    float PassiveAbility1 = 0;
    GDE_AbilityType PassiveAbilityType2{};  // second ability
    float PassiveAbility2 = 0;
    GDE_PassiveProcType PassiveProcType{};  // event that triggers a proc skill
    int32_t PassiveProcReqSkillID = 0;    // skill whose use the proc requires; 0 = any
    // the passive proc fires even while one of its own affects is still on the user
    bool OverWriteAffect = false;
    GDE_ConditionType BadConditionType{};  // unused
    int32_t ProcRate = 0;                 // chance of a proc in ten-thousandths
    float SkillParam1 = 0;                // first free parameter, meaning by skill kind
    float SkillParam2 = 0;                // second free parameter
    float SkillParam3 = 0;                // third free parameter
    std::string StringParam;              // free text parameter
    std::string PassiveProcHitEffect;     // effect played on the victim when the proc fires
    std::string PassiveProcSelfEffect;    // effect played on the owner when the proc fires
    std::string IconPath;
    int32_t SkillAniID = 0;  // animation number; with SkillType it selects the animation state of the skill
    float AniSpeed = 0;                   // animation speed factor
    bool IsLoopAni = false;               // unused
    int32_t ProjectileMaxPenetration = 0;  // most units a projectile passes through
    GDE_AreaEffectType AreaEffectType{};  // shape of the area effect
    float AreaEffectRange = 0;            // width of a Line area
    float AdditionalRange = 0;            // extra range
    float SplashRange = 0;                // splash radius around a projectile's hit; 0 = no splash
    int32_t AreaEffectMaxTarget = 0;      // most units an area or splash hits; below 2 disables splash
    bool FixRotation = false;  // the user does not turn to face its target when the skill's attack fires
};

// A lasting effect on a unit: buff, debuff, crowd control, shield, damage over time.
struct GDS_SkillAffect {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;  // localisation key of the name; with "_desc" appended, of the description
    GDE_AffectType AffectType{};          // what the affect does
    GDE_ConditionType AffectConditionType{};  // condition the affect imposes or checks
    // parameter of the condition; upgrade rows add their value times the affect level
    float AffectConditionParam = 0;
    float AffectConditionParam2 = 0;      // second parameter of the condition
    GDE_DamageType DamageType{};          // kind of damage the affect deals
    float SkillPower = 0;                 // power as a ratio
    float Duration = 0;                   // duration in seconds
    int32_t MaxStack = 0;                 // most stacks
    GDE_AffectCountType AffectCountType{};  // what uses up the affect's count
    // how many times the affect works before it ends; an upgrade row's non-zero value times the affect level
    // replaces it
    int32_t AffectCount = 0;
    // false: when the unit already carries an affect of the same AffectType and AffectConditionType, the new
    // affect is not added beside it (it is dropped or takes the existing one's place); true: it is added
    // alongside
    bool IsSeperate = false;
    GDE_AbilityType AbilityType1{};       // first ability changed while the affect lasts
    float Ability1 = 0;
    GDE_AbilityType AbilityType2{};       // second ability
    float Ability2 = 0;
    GDE_AbilityType AbilityType3{};       // third ability
    float Ability3 = 0;
    std::string EffectName;               // effect shown on the unit
    std::string EffectName2;              // second effect
    std::string EffectName3;              // third effect
    // effect played on the holder when the affect passes a hit on to its caster; empty = none
    std::string OnWorkEffect;
    // colour as six hexadecimal digits without "#"; while the affect lasts the unit's model is tinted with
    // it, and the colour is restored when it ends; empty or unreadable = no tint
    std::string ApplyColor;
    std::string IconPath;
    bool ShowUI = false;                  // the affect is shown in the interface
    int32_t TriggerAffect = 0;            // affect put on the holder when this one is removed; 0 = none
    // affect put on the holder each time this one's damage over time hits; 0 = none
    int32_t OnWorkAffectID = 0;
    int32_t OnWorkAffectProb = 0;  // its chance in percent; an upgrade row's non-zero value replaces it
    bool ScaleByCollider = false;  // the affect's effects are scaled to the size of the unit's body box
    bool CanNotDispell = false;           // dispelling does not remove the affect
    // while the affect lasts the unit's model uses its alternate (enraged) materials
    bool ScrollTextureOn = false;
    bool OnBossUI = false;                // the affect is shown on the boss's bar (together with ShowUI)
};

// The staging of an ultimate skill.
struct GDS_SpecialSkill {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t BundleID = 0;  // the bundle the row belongs to; the rows of a bundle keep file order
    std::string ActionType;               // name of the action; not used
    float RatioPower = 0;                 // power ratio of the action; not used
    float PlaySpeed = 0;                  // play speed of the action; not used
    std::string BG_Change;  // background effect of the special skill; the first row of a bundle gives it
};

// How loud a sound is played.
struct GDS_Sound {
    DESCRIBED_RECORD
    int32_t ID = 0;
    GDE_SoundType SoundType{};            // sound type; the first row of a type applies
    float VolumePC = 0;                   // volume factor for player units
    float VolumeMonster = 0;              // volume factor for normal and elite monsters
    float VolumeBoss = 0;                 // volume factor for bosses
};
