#pragma once

#include <array>
#include <string>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"

class Affect;
struct GDS_SkillAffect;

// Sorts affects. The affect type decides how one is applied, the condition what it does to its unit.
struct Helper_Affect {
    static constexpr std::array mesmerizing = {
        GDE_ConditionType::CC_Stun,      GDE_ConditionType::CC_Airborne, GDE_ConditionType::CC_Sleep,
        GDE_ConditionType::CC_Polymorph, GDE_ConditionType::CC_Stone,    GDE_ConditionType::CC_Freezing,
        GDE_ConditionType::CC_KnockDown, GDE_ConditionType::CC_Break};

    static bool IsBadCondition(GDE_AffectType type);
    static bool IsGoodAffect(GDE_AffectType type);  // some types are neither
    static bool IsCondition_CC(GDE_AffectType type);
    static bool IsShieldAffect(GDE_AffectType type) { return type == GDE_AffectType::Shield; }
    static bool IsDOTAffect(GDE_AffectType type) { return type == GDE_AffectType::DoT; }
    static bool IsHOTAffect(GDE_AffectType type) { return type == GDE_AffectType::Heal; }
    static bool IsBombAffect(GDE_AffectType type) { return type == GDE_AffectType::TimeBomb; }
    // Lets nothing through and is never used up.
    static bool IsAbsoluteShield(GDE_AffectType type, float affectParam);

    static bool IsBadCondition(GDE_ConditionType condition);
    // Puts its unit into the state of crowd control.
    static bool IsMesmerizationTypeCondition(GDE_ConditionType condition);
    static bool HasCounterAffect(GDE_ConditionType condition);  // interrupts a cast
    static bool IsAllShield(GDE_ConditionType condition);
    static bool IsPhysicalShield(GDE_ConditionType condition);
    static bool IsMagicalShield(GDE_ConditionType condition);
    static bool IsDamageImmune(GDE_ConditionType condition);
    static bool IsCondition_Dispellable(GDE_ConditionType condition);

    // All false for an empty or released one.
    static bool IsDispellableAffect(const Shared<Affect>& affect);
    static bool IsBuffAffect(const Shared<Affect>& affect);
    static bool IsDebuffAffect(const Shared<Affect>& affect);
    static bool IsDebuffAffect(const DataRef<GDS_SkillAffect>& script);
    static bool IsSameConditionOf(const Shared<Affect>& affect, GDE_ConditionType condition);

    // Always true; `invalidAffect` names an id that the table lacks.
    static bool IsValidAffect(int32_t affectID, std::string& invalidAffect);
};
