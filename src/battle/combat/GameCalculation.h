#pragma once

#include "roster/heroes/ActorBasicStat.h"
#include "battle/combat/AttackTypes.h"
#include "engine/world/Object.h"
#include "roster/AbilityMap.h"

class Actor;
class ActorAffect;
class ActorLastStat;
class ActorStatus;
class AttackInfoBase;
class AttackResultInfo;
struct GDS_AbilityGroup;

// The formulas of the game. They keep nothing: a stat is computed from a unit's row, level and abilities
// whenever somebody asks. A basic stat without a row counts as missing.
struct GameCalculation {
    using Row = const DataRef<GDS_Actor>&;
    using Basic = const ActorBasicStat&;
    using Abil = const AbilityMap&;

    // ---- Stats from a row and a level ----

    static float GetBaseStr(Row row, int32_t level, Abil abil);
    static float GetBaseDex(Row row, int32_t level, Abil abil);
    static float GetBaseInt(Row row, int32_t level, Abil abil);
    static float GetBaseVit(Row row, int32_t level, Abil abil);
    static float Atk(Row row, int32_t level, Abil abil);  // physical and magical; 0 for an unknown class
    static int32_t MaxHP(Row row, int32_t level, Abil abil);
    static float PDef(Row row, int32_t level, Abil abil);
    static float MDef(Row row, int32_t level, Abil abil);
    static float Hit(Row row, int32_t level, Abil abil);
    static float Avoid(Row row, int32_t level, Abil abil);  // without any ability; see GetAvoid
    static float CritValue(Row row, int32_t level, Abil abil);
    static float GetMaxSkillEnergy(Row row, int32_t level, Abil abil);  // the row may be missing
    // In percent:
    static float CritRate(Row row, int32_t level, Abil abil);
    static float CritDmg(Row row, int32_t level, Abil abil);  // of the normal damage
    static float GetHaste(Row row, int32_t level, Abil abil);
    static float GetTenacity(Row row, int32_t level, Abil abil);
    static float GetCooltime(Row row, int32_t level, Abil abil);  // taken off cool-downs
    static float GetResource(Row row, int32_t level, Abil abil);  // added to the gain of energy

    // ---- Stats from a basic stat ----

    static int32_t GetMaxHP(Basic basic, Abil abil);
    static float GetPDefense(Basic basic, Abil abil);
    static float GetMDefense(Basic basic, Abil abil);
    static float GetHit(Basic basic, Abil abil);
    static float GetAvoid(Basic basic, Abil abil);
    // In percent:
    static float GetCriticalRate(Basic basic, Abil abil);
    static float GetCriticalDamageRate(Basic basic, Abil abil);  // 1 for a missing basic stat
    static float GetStruckCriticalRate(Basic basic, Abil abil);  // that attackers gain against this unit
    static float GetEnergyRegenRate(Basic basic, Abil abil);     // 1 for a missing basic stat
    static float GetPhysicalDamageRate(Basic basic, Abil abil);  // these three: 0 for a missing one
    static float GetMagicalDamageRate(Basic basic, Abil abil);
    static float GetDamageRate(Basic basic, Abil abil);

    // ---- Skill energy; 0 for an unknown class ----

    static float GetEnergyRegen_Tick(const Ref<Actor>& actor);  // in a second
    static float GetEnergyRegen_Struck(const Ref<Actor>& victim, float struckDamage);
    static float GetEnergyRegen_Tick(float timeRegen, float ratio) { return (ratio + 100) * timeRegen / 100; }

    // ---- Hits. How often and in which order these draw from RandomizerBattle is part of the result. ----

    using Unit = const Ref<Actor>&;
    // What makes raw damage more, beside the attacker's own abilities.
    struct DamageTerms {
        bool bVictimBreakState = false;
        GDE_SkillType attackSkillType = GDE_SkillType::None;
        float rateAddBySize = 0;
        float rateAddAffect = 0;
        GDE_SkillFireType skillFireType{};
        bool bDmgForBreak = false;  // no bonus depends on it
    };

    // Heals draw nothing; every other hit once, also when its outcome is forced.
    static HitType GetSkillHitType(const ActorLastStat* attackerInfo, const ActorStatus* victimStatus,
                                   GDE_SkillResultType eSkillResultType, bool mustHit, bool mustCritical,
                                   bool mustAvoid);
    static HitType GetHitType(const ActorLastStat* attackerInfo, const ActorStatus* victimStatus,
                              bool mustHit, bool mustCritical, bool mustAvoid);
    // Fills a result whose hit type is set; that becomes Absorb when a shield takes it all. Draws for spending
    // the victim's stacks, then for the main damage, then for the extra hit.
    static void FindSkillAttackDamage(AttackResultInfo& result, Unit victim, GDE_DamageType damage_type,
                                      float skill_power, GDE_DamageType addDmgType, float addDmgPower);
    // What the hit would deal without hit type and shield.
    static float GetSkillDmgForBreakBySRCSB(const AttackResultInfo& result, Unit victim,
                                            GDE_DamageType damage_type, float skill_power);
    static bool IsApplyAffect(float affect_prob);  // exactly 100 draws nothing

    // ---- The steps of a hit's damage ----

    static float GetSkillAttackPhysicalDamage(const ActorLastStat& attackerInfo, Unit victim,
                                              float skill_damage, const DamageTerms& terms);
    static float GetSkillAttackMagicalDamage(const ActorLastStat& attackerInfo, Unit victim,
                                             float skill_damage, const DamageTerms& terms);
    // These three in percent.
    static float GetCommonDamageRatio(const ActorLastStat& attackerInfo, Unit victim,
                                      const DamageTerms& terms);
    static float GetTargetSizeAddDmg(GDE_ActorSizeType targetSize, const AttackInfoBase& info);
    static float GetRatioPoisonDmg(const ActorLastStat& attackerInfo, Unit victim);
    static float GetCriticalDamage(Basic basicStat, Abil abil, float basicDamage, Unit victim);
    static float GetAvoidDamage(const ActorLastStat* attackerInfo, float basicDamage);
    // With the skill's own bonus; without it once the attacker is dead or gone.
    static float GetAddDamage(float damage, const AttackResultInfo& result, Unit victim);
    // The share that does not get through, 0 to 1.
    static float GetPhysicalReduction(const AttackResultInfo& result, const ActorStatus& victimStatus);
    static float GetMagicalReduction(const AttackResultInfo& result, const ActorStatus& victimStatus);
    static float GetPhysicalReduction(int32_t attacker_level, float victim_defense,
                                      float victim_ratioDamageReduction, float victim_ratioPhysicalReduction,
                                      float ratioFireTypeReduction, float ratioDragonClassTypeReduction);
    static float GetMagicalReduction(int32_t attacker_level, float victim_resist,
                                     float victim_ratioDamageReduction, float victim_ratioMagicalReduction,
                                     float ratioFireTypeReduction, float ratioDragonClassTypeReduction);
    static int32_t GetFinalDamage(GDE_DamageType damage_type, float damage, int32_t damageDivideCount,
                                  const AttackResultInfo& result, Unit victim, bool bAddDmg);
    // At least 1 and one draw, unless nothing gets through.
    static int32_t GetFinalDamage_impl(float damage, int32_t damageDivideCount, float damageReduction);
    // What the shield lets through. It only computes: the shield stays as it is.
    static int32_t GetAbsorbDamage(int32_t totalDamage, GDE_DamageType damage_type,
                                   const ActorAffect& victim_affect, bool& isChangedShieldEnergy,
                                   int32_t& iFinalShieldEnergy);
    static void SetCombatPoint(AttackResultInfo& result, Unit victim);
    // The part of `damage` that is owed to a factor above 1, and what one below 1 took off.
    static int32_t FindPositionBonusDamage(int32_t damage, float factor);
    static int32_t FindPositionBonusReduction(int32_t damage, float factor);
    static int32_t FindElementBonusDamage(int32_t damage, float factor);
    static int32_t FindElementBonusReduction(int32_t damage, float factor);

    // ---- Healing and shields; the first two are at least 1 ----

    static int32_t GetFinalHeal(float attackOrMagicPower, int32_t damageDivideCount, float skillPower,
                                float ratioHeal);
    static int32_t GetFinalShield(float magicPower, float skillPower, float ratioHeal);
    static int32_t GetLifeSteal_ForSkillResult(int32_t _final_damage, float _percent, float ratioHeal);
    static int32_t GetHealDamageByMaxHP(int32_t maxHP, float percentage, float ratioHeal);

    // ---- The ratings of the hero screens: whole numbers. Difficulty 0 stands for the usual opponent. ----

    static float GetCombatDmg(Basic basic, Abil abil, float difficultAvoidValue);
    static float GetCombatArmor(Basic basic, Abil abil, float difficultHitValue);

    // ---- Items ----

    // What an ability of a group is worth at a level, changed by `randomRange` percent; 0 when the group
    // lacks it.
    static float GetBaseLevelAbility(int32_t abilityGroupID, GDE_AbilityType abilityType, int32_t level,
                                     int32_t randomRange);
    static float GetBaseLevelAbility(const GDS_AbilityGroup& row, int32_t level, int32_t randomRange);
    static float GetRuneAbility(float finalValue, float increment, int32_t enchantLevel,
                                float maxEnchantFactor);
    // Halves go toward zero; without decimals to the even neighbour.
    static float GetRoundedFloat(float value, int32_t digits);

    // ---- No battle asks for these ----

    static float Haste(Row row, int32_t level);
    static float GetBasePDefense(Row row, int32_t level, Abil abil) { return GetBaseStr(row, level, abil); }
    static float GetBaseMDefense(Row row, int32_t level, Abil abil) { return GetBaseInt(row, level, abil); }
    // A percentage of the victim's current, and of his maximum health.
    static void FindDamage_Dot_CopiousBleed(AttackResultInfo& result, Unit victim, GDE_DamageType damage_type,
                                            float affectConditionParam);
    static void FindDamage_Dot_DeadlyPoison(AttackResultInfo& result, Unit victim, GDE_DamageType damage_type,
                                            float affectConditionParam);
    static int32_t GetReflectionDamage(int32_t /*finalDamage*/, Unit) { return 0; }
    static int32_t GetLifeSteal() { return 0; }
    static bool IsIgnoreStructMotion() { return false; }
    static float GetPositionBonusDamage() { return 1; }
    static float GetPositionBonusReduction() { return 1; }
    static float GetBaseAttack() { return 0; }
    static float GetBaseMaxHP() { return 0; }
    static float GetBaseDefense() { return 0; }
    static float GetLifeStealRate(Basic basic, Abil) { return basic._script ? 0 : 1; }
    static float GetHealRate(Basic basic, Abil) { return basic._script ? 0 : 1; }
};
