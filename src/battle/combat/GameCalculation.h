#pragma once

#include "roster/ActorBasicStat.h"
#include "engine/Object.h"
#include "roster/AbilityMap.h"

class Actor;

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

    // ---- The ratings of the hero screens: whole numbers. Difficulty 0 stands for the usual opponent. ----

    static float GetCombatDmg(Basic basic, Abil abil, float difficultAvoidValue);
    static float GetCombatArmor(Basic basic, Abil abil, float difficultHitValue);

    // ---- Items ----

    // What an ability of a group is worth at a level, changed by `randomRange` percent; 0 when the group
    // lacks it.
    static float GetBaseLevelAbility(int32_t abilityGroupID, GDE_AbilityType abilityType, int32_t level,
                                     int32_t randomRange);
    static float GetRuneAbility(float finalValue, float increment, int32_t enchantLevel,
                                float maxEnchantFactor);
    // Halves go toward zero; without decimals to the even neighbour.
    static float GetRoundedFloat(float value, int32_t digits);

    // ---- No battle asks for these ----

    static float Haste(Row row, int32_t level);
    static float GetBasePDefense(Row row, int32_t level, Abil abil) { return GetBaseStr(row, level, abil); }
    static float GetBaseMDefense(Row row, int32_t level, Abil abil) { return GetBaseInt(row, level, abil); }
    static float GetBaseAttack() { return 0; }
    static float GetBaseMaxHP() { return 0; }
    static float GetBaseDefense() { return 0; }
    static float GetLifeStealRate(Basic basic, Abil) { return basic._script ? 0 : 1; }
    static float GetHealRate(Basic basic, Abil) { return basic._script ? 0 : 1; }
};
