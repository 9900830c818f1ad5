/*
 * Decides whether a hit lands, how much it deals or heals and what a shield leaves of it. Raw
 * damage comes from attack, skill power and one sum of percentages; a critical raises it or a
 * dodge cuts it. Then follow the skill's own bonus, the reductions, the split over shots and
 * targets, the random spread and the shield. Results go into the AttackResultInfo and its attack
 * info, while the victim loses at most affect stacks here. Adding, dropping or moving a random
 * draw changes the outcome of what follows.
 */
#include <algorithm>
#include <cmath>

#include "battle/actor/ActorStatus.h"
#include "battle/combat/AttackInfoBase.h"
#include "battle/combat/AttackResultInfo.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/flow/RandomizerBattle.h"
#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

using enum GDE_AbilityType;
using Calc = GameCalculation;

bool Has(const Ref<Actor>& unit, GDE_ConditionType condition) {
    return unit->actorAffect().HasConditionByConditionType(condition);
}

bool IsRanged(GDE_SkillFireType type) {
    return type == GDE_SkillFireType::Projectile || type == GDE_SkillFireType::InstantRange;
}

bool IsFullHit(HitType type) { return Helper_Skill::IsValidHit(type, false); }

float AttackPower(const ActorLastStat& attacker) {
    // Works from the stats held in the attack and not from the live unit, so raw damage does not
    // need an attacker who is still there.
    return Calc::Atk(attacker.basicStat._script, attacker.basicStat._level, attacker.abil());
}

// Expects a victim, a skill and an attack that exist; both callers test victim and attack first.
// rateAddAffect stays 0, and FindSkillAttackDamage fills it in for the main damage only.
Calc::DamageTerms TermsOf(const AttackResultInfo& result, const Ref<Actor>& victim) {
    return {.bVictimBreakState = Has(victim, GDE_ConditionType::CC_Break),
            .attackSkillType = result._skilldata->GetSkillType(),
            .rateAddBySize =
                Calc::GetTargetSizeAddDmg(victim->actorScript()->ActorSizeType, *result.curAttackInfo),
            .skillFireType = result._skilldata->GetSkillFireType()};
}

float RawDamage(GDE_DamageType type, const ActorLastStat& attacker, const Ref<Actor>& victim, float power,
                const Calc::DamageTerms& terms) {
    if (type == GDE_DamageType::Magic)
        return Calc::GetSkillAttackMagicalDamage(attacker, victim, power, terms);
    if (type == GDE_DamageType::Physic)
        return Calc::GetSkillAttackPhysicalDamage(attacker, victim, power, terms);
    // A type that is neither magical nor physical yields 0. GetFinalDamage then returns 0 without
    // a draw, so a skill without extra damage leaves the random sequence alone.
    return 0;
}

// The bonus of a skill that feeds on the stacks of one of the victim's affects; by chance it uses them up.
float SpendStacks(const AttackResultInfo& result, Actor& victim) {
    const ActorSkillData& skill = *result._skilldata;
    // These tests come before the draw, so a hit that cannot feed on stacks uses up no random
    // number; nor does a victim without the affect.
    if (result.curAttackInfo->isFromPassiveProc || !IsFullHit(result.hitType) ||
        skill.GetSkillResultType() != GDE_SkillResultType::ConsumeStackDmg)
        return 0;
    const Shared<Affect> affect = victim.actorAffect().GetAffect(Math::RoundToInt(skill.GetSkillParam1()));
    if (!affect) return 0;
    // Read before the stacks are used up. The bonus is in percentage points: 4 stacks at 15 each
    // add 60 to the sum in GetCommonDamageRatio, whether or not the draw then removes them.
    const float bonus = static_cast<float>(affect->stack()) * skill.GetSkillParam2();
    if (RandomizerBattle::Rand_Percentage() <= Math::RoundToInt(skill.GetSkillParam3()))
        victim.actorAffect().UseAffectStack(affect, affect->stack());
    return bonus;
}

// False when the victim's shield takes it all.
bool PassShield(AttackResultInfo& result, const Ref<Actor>& victim, GDE_DamageType type, int32_t damage) {
    // The damage must be stored before SetCombatPoint, which reads it back from the result. A hit
    // already worth 0 ends as Absorb too, with or without a shield.
    result.finalDamage = Calc::GetAbsorbDamage(damage, type, victim->actorAffect(),
                                               result.isChangedShieldEnergy, result.victim_finalAbsorb);
    if (result.finalDamage > 0)
        Calc::SetCombatPoint(result, victim);
    else
        result.hitType = HitType::Absorb;
    return result.finalDamage > 0;
}

float BonusOfSkill(const AttackResultInfo& result, const Actor& attacker, const Actor& victim) {
    const ActorSkillData& skill = *result._skilldata;
    const ActorAffect& affects = victim.actorAffect();
    const float p = skill.GetSkillParam2() * 0.01f;
    // Scales the bonus with current or lost health. With p at 0.5 and 300 of 1000 health left,
    // current health gives 0.15 and lost health 0.35.
    const auto byHealth = [p](const Actor& unit, bool lost) {
        const int32_t max = unit.actorStatus().GetMaxHP(), current = unit.actorStatus().GetCurHP();
        return p * static_cast<float>(lost ? max - current : current) / static_cast<float>(max);
    };
    const auto bySize = [&](GDE_ActorSizeType size) {
        return victim.actorScript()->ActorSizeType == size ? p : 0;
    };

    switch (skill.GetAddDamageType()) {
        case GDE_AddDamageType::TargetCurHP: return byHealth(victim, false);
        case GDE_AddDamageType::TargetLostHP: return byHealth(victim, true);
        case GDE_AddDamageType::SelfCurHP: return byHealth(attacker, false);
        case GDE_AddDamageType::SelfLostHP: return byHealth(attacker, true);
        case GDE_AddDamageType::Berserk:
            return attacker.actorAffect().HasConditionByConditionType(GDE_ConditionType::Buff_Berserk) ? p
                                                                                                       : 0;
        case GDE_AddDamageType::Bleed:
            // The third parameter caps how many bleeds count: 5 bleeds with a cap of 3 and p at
            // 0.2 give 0.6.
            return p * static_cast<float>(std::min(affects.GetNumAffectOf(GDE_ConditionType::DoT_Bleed),
                                                   TaviUtil::GetCastingInt(skill.GetSkillParam3())));
        case GDE_AddDamageType::BadCondition: return affects.GetNumBadCondtion() >= 1 ? p : 0;
        case GDE_AddDamageType::CC: return affects.HasCC() ? p : 0;
        case GDE_AddDamageType::ConsumeEnergy:
            return IsFullHit(result.hitType) ? p * static_cast<float>(result.curAttackInfo->_usedEnergy) : 0;
        case GDE_AddDamageType::Light: return bySize(GDE_ActorSizeType::Light);
        case GDE_AddDamageType::Medium: return bySize(GDE_ActorSizeType::Medium);
        case GDE_AddDamageType::Heavy: return bySize(GDE_ActorSizeType::Heavy);
        case GDE_AddDamageType::Distance:
            // Measured between the edges of the two units and rounded: centres 7.4 apart with
            // radii of 0.5 and 0.9 count as 6.
            return p * Math::Round(Vector3::Distance(attacker.position(), victim.position()) -
                                   attacker.GetRadius() - victim.GetRadius());
        // PrevDmgPercent ends here too, since FindSkillAttackDamage has already replaced the raw
        // damage for it.
        default: return 0;
    }
}

float Reduction(const AttackResultInfo& result, const ActorStatus& victim, bool magical) {
    const ActorLastStat* attacker = result.attackerInfo();
    // Without attacker info nothing is held back, not even by defence.
    if (attacker == nullptr) return 0;
    // The two abilities offset each other: 30 against 10 leaves 0.2. A negative share is possible
    // and makes the hit stronger.
    const auto share = [&](GDE_AbilityType plus, GDE_AbilityType minus) {
        return victim.GetAbil(plus) * 0.01f - victim.GetAbil(minus) * 0.01f;
    };

    const float all = share(RatioDmgReduction, RatioDmgReductionMinus);
    const GDE_SkillFireType fireType = result._skilldata->GetSkillFireType();
    float fire = 0;
    if (IsRanged(fireType)) fire = share(RatioRangedDmgReduction, RatioRangedDmgReductionMinus);
    if (fireType == GDE_SkillFireType::Melee)
        fire = share(RatioMeleeDmgReduction, RatioMeleeDmgReductionMinus);
    const bool isDragon = attacker->basicStat._script->ActorClassType == GDE_ActorClassType::Dragon;
    const float dragon = isDragon ? share(RatioDragonDmgRediction, RatioDragonDmgRedictionMinus) : 0;

    const int32_t level = attacker->basicStat._level;
    if (magical) {
        // Ignoring defence removes the resistance only; the percentage reductions still apply.
        const float resist = result.isIgnoreDefense ? 0 : Calc::GetMDefense(victim.basicStat, victim.abil());
        return Calc::GetMagicalReduction(level, resist, all,
                                         share(RatioMDmgReduction, RatioMDmgReductionMinus), fire, dragon);
    }
    const float defense = result.isIgnoreDefense ? 0 : Calc::GetPDefense(victim.basicStat, victim.abil());
    return Calc::GetPhysicalReduction(level, defense, all, share(RatioPDmgReduction, RatioPDmgReductionMinus),
                                      fire, dragon);
}

float ReductionOnCurve(float base, float raise, int32_t level, float defense, float all, float kind,
                       float fire, float dragon) {
    const float curve = base * std::pow(raise * 0.01f + 1, static_cast<float>(level - 1));
    // Each layer takes its share of what the others let through, so shares multiply instead of
    // adding up. With a curve of 300, defence 100 and all at 0.2, 0.75 * 0.8 = 0.6 gets through
    // and the result is 0.4, not 0.45. The curve rises with the attacker's level, which makes the
    // same defence worth less.
    return 1 - (1 - dragon) * ((1 - fire) * ((1 - kind) * ((1 - all) * (1 - defense / (curve + defense)))));
}

void DamageByShare(AttackResultInfo& result, Actor& victim, GDE_DamageType type, float percent,
                   int32_t health) {
    // Rounding up lets even a tiny share cost 1: 5 percent of 130 health is 6.5 and becomes 7.
    // Defence and random spread play no part, and the hit type stays as it was even if the shield
    // takes it all.
    result.finalDamage =
        Calc::GetAbsorbDamage(Math::CeilToInt(percent * 0.01f * static_cast<float>(health)), type,
                              victim.actorAffect(), result.isChangedShieldEnergy, result.victim_finalAbsorb);
}

}  // namespace

HitType GameCalculation::GetSkillHitType(const ActorLastStat* attackerInfo, const ActorStatus* victimStatus,
                                         GDE_SkillResultType eSkillResultType, bool mustHit,
                                         bool mustCritical, bool mustAvoid) {
    if (eSkillResultType == GDE_SkillResultType::Heal) return HitType::Heal;
    return GetHitType(attackerInfo, victimStatus, mustHit, mustCritical, mustAvoid);
}

HitType GameCalculation::GetHitType(const ActorLastStat* attackerInfo, const ActorStatus* victimStatus,
                                    bool mustHit, bool mustCritical, bool mustAvoid) {
    // Returns before the draw, so a missing side uses up no random number.
    if (attackerInfo == nullptr || victimStatus == nullptr) return HitType::Miss;
    // Has to stay ahead of the forced outcomes: a forced dodge that skipped the draw would shift
    // the later ones. The roll is a percentage with two decimals.
    const float roll = static_cast<float>(RandomizerBattle::Rand_10k()) * 0.01f;

    const float avoid = GetAvoid(victimStatus->basicStat, victimStatus->abil());
    const float hit = GetHit(attackerInfo->basicStat, attackerInfo->abil());
    // The test for 0 avoids 0 / 0 when hit is 0 as well. Avoidance 50 against hit 150 gives 25
    // percent, and DodgeMax caps the chance however high avoidance climbs.
    const float avoidPct =
        avoid == 0 ? 0 : std::min(avoid / (avoid + hit) * 100, static_cast<float>(GameDB::DodgeMax));
    const float critPct = Math::Round(GetCriticalRate(attackerInfo->basicStat, attackerInfo->abil()) +
                                      GetStruckCriticalRate(victimStatus->basicStat, victimStatus->abil()));

    // When both are set, mustHit beats mustAvoid.
    if (mustAvoid && !mustHit) return HitType::Dodge;
    // One roll answers both questions: with 25 percent dodge and 20 percent critical, up to 25 is
    // a dodge, up to 45 a critical and the rest normal. A roll in the dodge range that mustHit
    // rescues stays Normal even when mustCritical is set.
    if (avoidPct >= roll) return mustHit ? HitType::Normal : HitType::Dodge;
    return mustCritical || roll <= avoidPct + critPct ? HitType::Critical : HitType::Normal;
}

void GameCalculation::FindSkillAttackDamage(AttackResultInfo& result, Unit victim, GDE_DamageType damage_type,
                                            float skill_power, GDE_DamageType addDmgType, float addDmgPower) {
    if (!Stands(victim) || !result.curAttackInfo) return;
    AttackInfoBase& attack = *result.curAttackInfo;
    const ActorLastStat& attacker = attack.attackerInfo;
    const ActorSkillData& skill = *result._skilldata;

    const DamageTerms terms = TermsOf(result, victim);
    // A copy, so that the extra damage below keeps terms without the stack bonus. Stacks are spent
    // before RawDamage checks the victim's conditions, so it sees him as he is afterwards.
    DamageTerms mainTerms = terms;
    mainTerms.rateAddAffect = SpendStacks(result, *victim);
    float main = RawDamage(damage_type, attacker, victim, skill_power, mainTerms);
    // The previous damage replaces the computed one, so attack, skill power and stack bonus drop
    // out: 400 at 25 percent gives 100. Critical, reductions and split still follow.
    if (skill.GetAddDamageType() == GDE_AddDamageType::PrevDmgPercent)
        main = result._prevDmg * (skill.GetSkillParam3() * 0.01f);
    // addDmgPower is a part of the skill's power: 2 and 0.3 make 0.6.
    const float extra = RawDamage(addDmgType, attacker, victim, skill_power * addDmgPower, terms);
    attack._basicDmg = main;
    attack._basicADmg = extra;

    const int32_t shots = skill.GetMultiFireCount();
    if (result.hitType == HitType::Dodge) {
        // A dodge still grazes: the main damage is cut and goes on through reductions and shield,
        // while the extra damage is dropped without a draw.
        const float grazed = GetAvoidDamage(&attacker, main);
        PassShield(result, victim, damage_type,
                   GetFinalDamage(damage_type, grazed, shots, result, victim, false));
    } else if (IsFullHit(result.hitType)) {
        // Only the main damage can be critical; the extra damage keeps its raw value.
        if (result.hitType == HitType::Critical)
            main = attack._criDmg = GetCriticalDamage(attacker.basicStat, attacker.abil(), main, victim);
        // Both amounts are computed before the shield is asked, main first, so the number and
        // order of draws do not depend on the shield. The extra damage is not weakened by it: it
        // counts in full or, when the main damage is absorbed, not at all.
        const int32_t finalMain = GetFinalDamage(damage_type, main, shots, result, victim, false);
        const int32_t finalExtra = GetFinalDamage(addDmgType, extra, shots, result, victim, false);
        if (PassShield(result, victim, damage_type, finalMain)) result._finalAddDmg = finalExtra;
    } else if (result.hitType == HitType::Heal) {
        SetCombatPoint(result, victim);
        result.finalDamage = GetFinalHeal(AttackPower(attacker), shots, skill_power, 0);
    }
}

float GameCalculation::GetSkillDmgForBreakBySRCSB(const AttackResultInfo& result, Unit victim,
                                                  GDE_DamageType damage_type, float skill_power) {
    if (!Stands(victim) || !result.curAttackInfo) return 0;
    DamageTerms terms = TermsOf(result, victim);
    terms.bDmgForBreak = true;
    // Stacks and shots play no part, but a skill that divides its damage by targets still does so.
    // The spread costs one random draw whenever damage gets through, so even asking moves the
    // sequence on.
    const float raw = RawDamage(damage_type, result.curAttackInfo->attackerInfo, victim, skill_power, terms);
    return static_cast<float>(GetFinalDamage(damage_type, raw, 1, result, victim, false));
}

bool GameCalculation::IsApplyAffect(float affect_prob) {
    // The exact comparison matters: 0 and values above 100 do draw, and a wider test would shift
    // the random sequence.
    return affect_prob == 100 || RandomizerBattle::FRand_Percentage() <= affect_prob;
}

float GameCalculation::GetSkillAttackPhysicalDamage(const ActorLastStat& attackerInfo, Unit victim,
                                                    float skill_damage, const DamageTerms& terms) {
    const float rate = GetPhysicalDamageRate(attackerInfo.basicStat, attackerInfo.abil());
    // The percentages are added up before they multiply: attack 200, skill 1.5, rate 20 and common
    // ratio 30 give 300 * 1.5 = 450.
    return (AttackPower(attackerInfo) * skill_damage) *
           ((rate + 100 + GetCommonDamageRatio(attackerInfo, victim, terms)) / 100);
}

float GameCalculation::GetSkillAttackMagicalDamage(const ActorLastStat& attackerInfo, Unit victim,
                                                   float skill_damage, const DamageTerms& terms) {
    const float rate = GetMagicalDamageRate(attackerInfo.basicStat, attackerInfo.abil());
    return (AttackPower(attackerInfo) * skill_damage) *
           ((rate + 100 + GetCommonDamageRatio(attackerInfo, victim, terms)) / 100);
}

float GameCalculation::GetCommonDamageRatio(const ActorLastStat& attackerInfo, Unit victim,
                                            const DamageTerms& terms) {
    const auto when = [&](bool applies, GDE_AbilityType type) {
        return applies ? attackerInfo.GetAbil(type) : 0;
    };
    // When Stands says no, the bonuses read from the victim are left out, while those carried in
    // the terms still count.
    const bool isLiving = Stands(victim);
    const GDE_SkillType type = terms.attackSkillType;

    const float poison = GetRatioPoisonDmg(attackerInfo, victim);
    const float broken = when(terms.bVictimBreakState, RatioBreakDmg);
    const float skill = when(type != GDE_SkillType::None && type != GDE_SkillType::Attack, RatioSkillDmg);
    const float fire = IsRanged(terms.skillFireType)
                           ? attackerInfo.GetAbil(RatioRangedDmg)
                           : when(terms.skillFireType == GDE_SkillFireType::Melee, RatioMeleeDmg);
    const float dragon =
        when(isLiving && victim->actorScript()->ActorClassType == GDE_ActorClassType::Dragon, RatioDragonDmg);
    const float cc = when(isLiving && victim->actorAffect().HasCC(), RatioCCDmg);
    // One bad condition is enough, and more of them add nothing.
    const float bad = when(isLiving && victim->actorAffect().GetNumBadCondtion() >= 1, RatioBadConditionDmg);
    return cc + (poison + broken + skill + terms.rateAddBySize + terms.rateAddAffect + fire + dragon + bad);
}

float GameCalculation::GetTargetSizeAddDmg(GDE_ActorSizeType targetSize, const AttackInfoBase& info) {
    switch (targetSize) {
        case GDE_ActorSizeType::Light: return info.attackerInfo.GetAbil(RatioLightDmg);
        case GDE_ActorSizeType::Medium: return info.attackerInfo.GetAbil(RatioMediumDmg);
        case GDE_ActorSizeType::Heavy: return info.attackerInfo.GetAbil(RatioHeavyDmg);
        default: return 0;
    }
}

float GameCalculation::GetRatioPoisonDmg(const ActorLastStat& attackerInfo, Unit victim) {
    const float bonus = attackerInfo.GetAbil(RatioPoisonDmg);
    // A negative bonus is dropped along with 0, so this term cannot lower the damage.
    return bonus > 0 && Stands(victim) && Has(victim, GDE_ConditionType::DoT_Poison) ? bonus : 0;
}

float GameCalculation::GetCriticalDamage(Basic basicStat, Abil abil, float basicDamage, Unit victim) {
    // Has to come first: GetCriticalDamageRate answers 1 without a row, which would cut the damage
    // to 1 percent.
    if (!basicStat._script) return basicDamage;
    float rate = GetCriticalDamageRate(basicStat, abil);
    // Added to the rate, not multiplied with it: 150 plus 25 turns 200 damage into 350.
    if (victim && Has(victim, GDE_ConditionType::DoT_Bleed)) rate += abil[RatioBleedCritDmg];
    return rate * basicDamage * 0.01f;
}

float GameCalculation::GetAvoidDamage(const ActorLastStat* attackerInfo, float basicDamage) {
    return attackerInfo == nullptr ? basicDamage : basicDamage * GameDB::_AvoidDamage;
}

float GameCalculation::GetAddDamage(float damage, const AttackResultInfo& result, Unit victim) {
    // The bonus may read the attacker's health, conditions and position, so it needs the live unit
    // and not just the stats in the attack.
    if (!result.IsValidAttacker() || !result._skilldata || !victim) return damage;
    return damage * (1 + BonusOfSkill(result, *result.curAttackInfo->attacker(), *victim));
}

float GameCalculation::GetPhysicalReduction(const AttackResultInfo& result, const ActorStatus& victimStatus) {
    return Reduction(result, victimStatus, false);
}

float GameCalculation::GetMagicalReduction(const AttackResultInfo& result, const ActorStatus& victimStatus) {
    return Reduction(result, victimStatus, true);
}

float GameCalculation::GetPhysicalReduction(int32_t attacker_level, float victim_defense,
                                            float victim_ratioDamageReduction,
                                            float victim_ratioPhysicalReduction, float ratioFireTypeReduction,
                                            float ratioDragonClassTypeReduction) {
    return ReductionOnCurve(GameDB::PdefBase, GameDB::PdefRaise, attacker_level, victim_defense,
                            victim_ratioDamageReduction, victim_ratioPhysicalReduction,
                            ratioFireTypeReduction, ratioDragonClassTypeReduction);
}

float GameCalculation::GetMagicalReduction(int32_t attacker_level, float victim_resist,
                                           float victim_ratioDamageReduction,
                                           float victim_ratioMagicalReduction, float ratioFireTypeReduction,
                                           float ratioDragonClassTypeReduction) {
    return ReductionOnCurve(GameDB::MdefBase, GameDB::MdefRaise, attacker_level, victim_resist,
                            victim_ratioDamageReduction, victim_ratioMagicalReduction, ratioFireTypeReduction,
                            ratioDragonClassTypeReduction);
}

int32_t GameCalculation::GetFinalDamage(GDE_DamageType damage_type, float damage, int32_t damageDivideCount,
                                        const AttackResultInfo& result, Unit victim, bool bAddDmg) {
    if (!victim || !result.curAttackInfo) return 0;
    // Targets multiply with shots: 3 shots at 4 targets split the damage by 12.
    if (result._skilldata && result._skilldata->GetIsDivideDamageByTarget())
        damageDivideCount *= result._validTargetCount;
    if (!bAddDmg) {
        if (result.curAttackInfo->attackInfoType == AttackInfoType::Affect)
            damageDivideCount = 1;  // a tick is neither shared nor raised
        else
            damage = GetAddDamage(damage, result, victim);
    }
    const ActorStatus& status = victim->actorStatus();
    // Any type other than Magic is met by the physical defence.
    return GetFinalDamage_impl(damage, damageDivideCount,
                               damage_type == GDE_DamageType::Magic ? GetMagicalReduction(result, status)
                                                                    : GetPhysicalReduction(result, status));
}

int32_t GameCalculation::GetFinalDamage_impl(float damage, int32_t damageDivideCount, float damageReduction) {
    float value = (1 - damageReduction) * damage;
    // Returns before the draw. A positive value ends as at least 1, so this is the one way to 0.
    if (value <= 0) return 0;
    // 1000 damage at reduction 0.4 over 3 shots is 200, and a spread of 5 makes it 210. The split
    // comes before the floor of 1, so a weak hit can add up to more than its whole: 5 damage over
    // 10 shots deals 1 each.
    if (damageDivideCount >= 2) value /= static_cast<float>(damageDivideCount);
    const int32_t spread = RandomizerBattle::Rand(-GameDB::RandomDamageRange, GameDB::RandomDamageRange);
    value *= static_cast<float>(spread) * 0.01f + 1;
    return value <= 1 ? 1 : Math::RoundToInt(value);
}

int32_t GameCalculation::GetAbsorbDamage(int32_t totalDamage, GDE_DamageType,
                                         const ActorAffect& victim_affect, bool& isChangedShieldEnergy,
                                         int32_t& iFinalShieldEnergy) {
    const int32_t energy = victim_affect.ShieldEnergy();
    // Read iFinalShieldEnergy only when this is true, because without a shield it is not written.
    isChangedShieldEnergy = energy >= 1;
    if (!isChangedShieldEnergy) return totalDamage;
    // 80 energy against 100 damage leaves 0 and lets 20 through; against 50 damage it leaves 30
    // and lets nothing through.
    iFinalShieldEnergy = std::max(energy - totalDamage, 0);
    return std::max(totalDamage - energy, 0);
}

void GameCalculation::SetCombatPoint(AttackResultInfo& result, Unit victim) {
    if (!victim || result.attackerInfo() == nullptr) return;
    result.elementBonusDamage = result.elementBonusReduction = 0;
    result.positionBonusDamage = FindPositionBonusDamage(result.finalDamage, GetPositionBonusDamage());
    result.positionBonusReduction =
        FindPositionBonusReduction(result.finalDamage, GetPositionBonusReduction());
}

int32_t GameCalculation::FindPositionBonusDamage(int32_t damage, float factor) {
    // The damage already contains the factor, so it is divided out first: 120 at 1.2 was 100, and
    // 20 is owed to the bonus.
    return factor >= 1 ? Math::RoundToInt(static_cast<float>(damage) / factor * (factor - 1)) : 0;
}

int32_t GameCalculation::FindPositionBonusReduction(int32_t damage, float factor) {
    // The mirror case: 80 at 0.8 was 100, so 20 was taken off. The factor divides and must not be
    // 0.
    return factor <= 1 ? Math::RoundToInt(static_cast<float>(damage) / factor * (1 - factor)) : 0;
}

int32_t GameCalculation::FindElementBonusDamage(int32_t damage, float factor) {
    return FindPositionBonusDamage(damage, factor);
}

int32_t GameCalculation::FindElementBonusReduction(int32_t damage, float factor) {
    return FindPositionBonusReduction(damage, factor);
}

int32_t GameCalculation::GetFinalHeal(float attackOrMagicPower, int32_t damageDivideCount, float skillPower,
                                      float ratioHeal) {
    // Attack 200 at power 1.5 with 20 percent more healing is 360, or 120 for each of 3 shots. The
    // floor of 1 applies to each part.
    float value = attackOrMagicPower * skillPower * (ratioHeal + 100) / 100;
    if (damageDivideCount >= 2) value /= static_cast<float>(damageDivideCount);
    return std::max(1, Math::RoundToInt(value));
}

int32_t GameCalculation::GetFinalShield(float magicPower, float skillPower, float ratioHeal) {
    return GetFinalHeal(magicPower, 1, skillPower, ratioHeal);
}

int32_t GameCalculation::GetLifeSteal_ForSkillResult(int32_t _final_damage, float _percent, float ratioHeal) {
    return GetHealDamageByMaxHP(_final_damage, _percent, ratioHeal);
}

int32_t GameCalculation::GetHealDamageByMaxHP(int32_t maxHP, float percentage, float ratioHeal) {
    // 1000 at 5 percent with 10 percent more healing gives 55. There is no floor, so small amounts
    // can round to 0, for life steal as well.
    return Math::RoundToInt(static_cast<float>(maxHP) * percentage / 100 * (ratioHeal + 100) / 100);
}

void GameCalculation::FindDamage_Dot_CopiousBleed(AttackResultInfo& result, Unit victim,
                                                  GDE_DamageType damage_type, float affectConditionParam) {
    // At 10 percent a victim at 1000 health is charged 100, but at 900 only 90, so the damage
    // shrinks with him.
    if (Stands(victim))
        DamageByShare(result, *victim, damage_type, affectConditionParam, victim->actorStatus().GetCurHP());
}

void GameCalculation::FindDamage_Dot_DeadlyPoison(AttackResultInfo& result, Unit victim,
                                                  GDE_DamageType damage_type, float affectConditionParam) {
    if (Stands(victim))
        DamageByShare(result, *victim, damage_type, affectConditionParam, victim->actorStatus().GetMaxHP());
}
