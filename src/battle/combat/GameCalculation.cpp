/*
 * Turns a unit's table row, level and abilities into stats, and those into energy gains, hero
 * ratings and item values. Attributes, hit and avoidance start from one exponential level curve;
 * attack, health and defence then build on the attributes. The versions that take a basic stat
 * unpack it and call the row versions, some of them guarding against a missing row first. Nothing
 * is cached and no random number is drawn, so the order of calls does not matter.
 */
#include "battle/combat/GameCalculation.h"

#include <cmath>

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorStatus.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"

namespace {

using enum GDE_AbilityType;

// Turns a percentage of change into a multiplier: 25 gives 1.25, 0 leaves a value as it is and
// -100 wipes it out.
float Factor(float percent) { return percent * 0.01f + 1; }

// The curve of everything that grows with the level.
float Grown(float base, float growth, int32_t level) {
    // Level 1 makes the exponent 0 and yields the base itself. With base 100 and growth 10, level
    // 3 gives 100 * 1.1 * 1.1 = 121.
    return base * std::pow(Factor(growth), static_cast<float>(level - 1));
}

// The row must exist, but the class may not be found, so callers test the answer before they read
// it.
DataRef<GDS_ActorClassDefine> ClassOf(const DataRef<GDS_Actor>& row) {
    return GameDB::Instance()->GetActorClassDefine(row->ActorClassType);
}

float EnergyRegenRateOf(const Actor& actor) {
    return GameCalculation::GetEnergyRegenRate(actor.actorStatus().basicStat, actor.actorAbility().abil());
}

}  // namespace

// ---- Stats from a row and a level ----

float GameCalculation::GetBaseStr(Row row, int32_t level, Abil abil) {
    // Flat points go in before the percentage and are raised by it too: a grown 100 with 20 added
    // and 10 percent gives 132.
    return (Grown(row->BaseStr, row->LevelStr, level) + abil[AddStr]) * Factor(abil[RatioStr]);
}

float GameCalculation::GetBaseDex(Row row, int32_t level, Abil abil) {
    return (Grown(row->BaseDex, row->LevelDex, level) + abil[AddDex]) * Factor(abil[RatioDex]);
}

float GameCalculation::GetBaseInt(Row row, int32_t level, Abil abil) {
    return (Grown(row->BaseInt, row->LevelInt, level) + abil[AddInt]) * Factor(abil[RatioInt]);
}

float GameCalculation::GetBaseVit(Row row, int32_t level, Abil abil) {
    // Vitality has no percentage of its own; RatioHP comes in later, in MaxHP.
    return Grown(row->BaseVit, row->LevelVit, level) + abil[AddVit];
}

float GameCalculation::Atk(Row row, int32_t level, Abil abil) {
    const DataRef<GDS_ActorClassDefine> define = ClassOf(row);
    if (!define) return 0;
    // Needed whatever the primary attribute is, because AddAtkByInt turns a share of it into
    // attack below.
    const float intelligence = GetBaseInt(row, level, abil);
    const float primary = define->PrimaryAbilityType == AddDex   ? GetBaseDex(row, level, abil)
                          : define->PrimaryAbilityType == AddInt ? intelligence
                                                                 : GetBaseStr(row, level, abil);
    // RatioAtk scales the primary part and AddAtk, but not the share from intelligence. If primary
    // * _Atk is 100, AddAtk 50, RatioAtk 20, AddAtkByInt 10 and intelligence 40, the result is 120
    // * 150 * 0.01 + 4 = 184.
    return (abil[RatioAtk] + 100) * (primary * GameDB::_Atk + abil[AddAtk]) * 0.01f +
           abil[AddAtkByInt] * 0.01f * intelligence;
}

int32_t GameCalculation::MaxHP(Row row, int32_t level, Abil abil) {
    return Math::RoundToInt((abil[RatioHP] + 100) * (GetBaseVit(row, level, abil) * GameDB::_Vit) * 0.01f);
}

float GameCalculation::PDef(Row row, int32_t level, Abil abil) {
    const float fromStr = GetBaseStr(row, level, abil) * (row->IsPlayer ? GameDB::_Str : GameDB::_NpcStr);
    // The two percentages are summed before they multiply, so 10 and 20 give 1.3 and not 1.32. The
    // share from intelligence stays outside them.
    return (abil[RatioPdef] + abil[RatioAlldef] + 100) * (abil[AddPdef] + abil[AddAlldef] + fromStr) * 0.01f +
           abil[AddPdefByInt] * 0.01f * GetBaseInt(row, level, abil);
}

float GameCalculation::MDef(Row row, int32_t level, Abil abil) {
    const float fromInt = GetBaseInt(row, level, abil) * (row->IsPlayer ? GameDB::_Int : GameDB::_NpcInt);
    return (abil[RatioMdef] + abil[RatioAlldef] + 100) * (abil[AddMdef] + abil[AddAlldef] + fromInt) * 0.01f;
}

float GameCalculation::Hit(Row row, int32_t level, Abil abil) {
    return (Grown(row->BaseHit, row->LevelHit, level) + abil[AddHit]) * Factor(abil[RatioHit]);
}

float GameCalculation::Avoid(Row row, int32_t level, Abil) {
    return Grown(row->BaseAvd, row->LevelAvd, level);
}

float GameCalculation::CritValue(Row, int32_t, Abil abil) { return abil[AddCritValue]; }

float GameCalculation::GetMaxSkillEnergy(Row row, int32_t, Abil abil) {
    return (row ? row->MaxResource : 0) + abil[AddMaxResource];
}

float GameCalculation::CritRate(Row row, int32_t level, Abil abil) {
    // The same critical value is worth less at a higher level: at level 20 it yields half the
    // percentage points of level 10. The level divides here, so it must not be 0.
    return (abil[RatioCritRate] + row->BaseCritRate) +
           CritValue(row, level, abil) / (static_cast<float>(level) * GameDB::_CritPerLevel);
}

float GameCalculation::CritDmg(Row row, int32_t, Abil abil) { return row->BaseCritDmg + abil[RatioCritDmg]; }

float GameCalculation::GetHaste(Row row, int32_t, Abil abil) { return row->BaseHaste + abil[RatioHaste]; }

float GameCalculation::GetTenacity(Row row, int32_t, Abil abil) {
    return row->BaseTenacity + (abil[RatioTenacityReduction] - abil[RatioTenacityReductionMinus]);
}

float GameCalculation::GetCooltime(Row row, int32_t, Abil abil) {
    return row->BaseCooltime + (abil[RatioCooltimeReduction] - abil[RatioCooltimeReductionMinus]);
}

float GameCalculation::GetResource(Row row, int32_t, Abil abil) {
    // The sign is the reverse of GetCooltime: with a base of 0, a reduction of 10 gives -10, which
    // GetEnergyRegen_Tick turns into 90 percent of the normal gain.
    return row->BaseResource - (abil[RatioResourceReduction] - abil[RatioResourceReductionMinus]);
}

float GameCalculation::Haste(Row row, int32_t) { return row->BaseHaste; }

// ---- Stats from a basic stat ----

int32_t GameCalculation::GetMaxHP(Basic basic, Abil abil) { return MaxHP(basic._script, basic._level, abil); }

float GameCalculation::GetPDefense(Basic basic, Abil abil) { return PDef(basic._script, basic._level, abil); }

float GameCalculation::GetMDefense(Basic basic, Abil abil) { return MDef(basic._script, basic._level, abil); }

float GameCalculation::GetHit(Basic basic, Abil abil) { return Hit(basic._script, basic._level, abil); }

float GameCalculation::GetAvoid(Basic basic, Abil abil) {
    const auto& [row, level] = basic;
    const float fromDex = GetBaseDex(row, level, abil) * (row->IsPlayer ? GameDB::_Dex : GameDB::_NpcDex);
    return Factor(abil[RatioAvd]) * ((Avoid(row, level, abil) + abil[AddAvd]) + fromDex);
}

float GameCalculation::GetCriticalRate(Basic basic, Abil abil) {
    return CritRate(basic._script, basic._level, abil);
}

float GameCalculation::GetCriticalDamageRate(Basic basic, Abil abil) {
    return basic._script ? CritDmg(basic._script, basic._level, abil) : 1;
}

float GameCalculation::GetStruckCriticalRate(Basic, Abil abil) { return abil[RatioStruckCritRate]; }

float GameCalculation::GetEnergyRegenRate(Basic basic, Abil abil) {
    return basic._script ? GetResource(basic._script, basic._level, abil) : 1;
}

float GameCalculation::GetPhysicalDamageRate(Basic basic, Abil abil) {
    return basic._script ? abil[RatioDmg] + abil[RatioPDmg] : 0;
}

float GameCalculation::GetMagicalDamageRate(Basic basic, Abil abil) {
    return basic._script ? abil[RatioDmg] + abil[RatioMDmg] : 0;
}

float GameCalculation::GetDamageRate(Basic basic, Abil abil) { return basic._script ? abil[RatioDmg] : 0; }

// ---- Skill energy ----

float GameCalculation::GetEnergyRegen_Tick(const Ref<Actor>& actor) {
    if (!actor) return 0;
    const DataRef<GDS_ActorClassDefine> define = ClassOf(actor->actorScript());
    return define ? GetEnergyRegen_Tick(define->GainSkillResourcePerSec, EnergyRegenRateOf(*actor)) : 0;
}

float GameCalculation::GetEnergyRegen_Struck(const Ref<Actor>& victim, float struckDamage) {
    const DataRef<GDS_ActorClassDefine> define = ClassOf(victim->actorScript());
    if (!define) return 0;
    const auto maxHP = static_cast<float>(victim->actorStatus().GetMaxHP());
    // Multiplying by 100 and dividing by the maximum health makes the class's gain count per
    // percent of health lost. At 1000 health, 50 damage, a gain of 2 and a rate of 0 this gives
    // 100 * 0.1 = 10.
    return (EnergyRegenRateOf(*victim) + 100) * (struckDamage * define->GainSkillResourcePerHPLoss / maxHP);
}

// ---- Ratings ----

float GameCalculation::GetCombatDmg(Basic basic, Abil abil, float difficultAvoidValue) {
    using Weights = GameDB::CombatConst;
    const auto& [row, level] = basic;
    if (!row) return 0;
    const float avoid = difficultAvoidValue != 0 ? difficultAvoidValue : Weights::BD_Avoid;
    const float hit = 1 - avoid / (GetHit(basic, abil) + avoid) * GameDB::_AvoidDamage;
    // The average effect of criticals over many hits: a rate of 20 percent and critical damage of
    // 150 percent give 0.2 * 0.5 + 1 = 1.1.
    const float critical =
        GetCriticalRate(basic, abil) * 0.01f * (GetCriticalDamageRate(basic, abil) * 0.01f - 1) + 1;
    const float haste = Factor(GetHaste(row, level, abil));
    const float cooltime = GetCooltime(row, level, abil) * 0.01f * Weights::BD_Cooltime + 1;
    const float resource = GetEnergyRegenRate(basic, abil) * 0.01f * Weights::BD_Resource + 1;
    return Math::Round(Factor(GetDamageRate(basic, abil)) *
                       ((Atk(row, level, abil) * critical * haste) * (hit * cooltime * resource)));
}

float GameCalculation::GetCombatArmor(Basic basic, Abil abil, float difficultHitValue) {
    using Weights = GameDB::CombatConst;
    const auto& [row, level] = basic;
    // Both kinds of defence count equally. The curve below is taken at the unit's own level, while
    // a real hit uses the level of the attacker.
    const float defense = (GetPDefense(basic, abil) + GetMDefense(basic, abil)) * 0.5f;
    const float divisor = Grown((GameDB::PdefBase + GameDB::MdefBase) * 0.5f,
                                (GameDB::PdefRaise + GameDB::MdefRaise) * 0.5f, level);
    const float defended = defense / (defense + divisor);
    const float avoid = GetAvoid(basic, abil);
    const float hit = difficultHitValue != 0 ? difficultHitValue : Weights::BA_Hit;
    const float avoided = avoid / (avoid + hit) * (1 - GameDB::_AvoidDamage);
    const float cooltime = GetCooltime(row, level, abil) * 0.01f * Weights::BA_Cooltime + 1;
    const float resource = GetResource(row, level, abil) * 0.01f * Weights::BA_Resource + 1;
    const auto hp = static_cast<float>(GetMaxHP(basic, abil));
    // Health is divided by the share that gets through, which gives the raw damage the unit can
    // take: 1000 health with 0.75 defended counts as 4000.
    return Math::Round((hp / (1 - defended) / (1 - avoided) * cooltime) * resource *
                       (avoided * Weights::BA_Avoid + 1));
}

// ---- Items ----

float GameCalculation::GetBaseLevelAbility(int32_t abilityGroupID, GDE_AbilityType abilityType, int32_t level,
                                           int32_t randomRange) {
    // If a group lists the type twice, the first row wins.
    for (const DataRef<GDS_AbilityGroup>& row : *GameDB::Instance()->FindAbilitysGroup(abilityGroupID))
        if (row->AbilityType == abilityType) return GetBaseLevelAbility(*row, level, randomRange);
    return 0;
}

float GameCalculation::GetBaseLevelAbility(const GDS_AbilityGroup& row, int32_t level, int32_t randomRange) {
    return Factor(static_cast<float>(randomRange)) * Grown(row.BaseAbility, row.LevelAbility, level);
}

float GameCalculation::GetRuneAbility(float finalValue, float increment, int32_t enchantLevel,
                                      float maxEnchantFactor) {
    constexpr int32_t maxEnchantLevel = 15;
    // The factor belongs to level 15 alone. With value 100, increment 10 and factor 1.2, level 14
    // gives 240 and level 15 gives 250 * 1.2 = 300.
    return (finalValue + static_cast<float>(enchantLevel) * increment) *
           (enchantLevel == maxEnchantLevel ? maxEnchantFactor : 1);
}

float GameCalculation::GetRoundedFloat(float value, int32_t digits) {
    if (digits == 0) return Math::Round(value);
    // Shifting by half toward zero and then rounding away from it is what settles the halves: 0.25
    // with one digit becomes 2.5, then ceil(2.0) = 2 and so 0.2, while 0.26 gives 0.3.
    const double scale = std::pow(10.0, digits), scaled = value * scale;
    // Adding 0 turns a negative zero, which would be written "-0", into 0.
    return static_cast<float>((scaled >= 0 ? std::ceil(scaled - 0.5) : std::floor(scaled + 0.5)) / scale +
                              0.0);
}
