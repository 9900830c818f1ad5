/*
 * Sorts affects by comparing their type or condition with fixed sets of enum values. The functions
 * that take a whole affect first check its pointers, then read the value from its attack or its
 * row and compare it, some through the simpler functions. Nothing is stored here, so calls may
 * come in any order.
 */
#include "battle/combat/affects/Helper_Affect.h"

#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "data/GameDB.h"
#include "data/tables/SkillTables.h"
#include "engine/text/Format.h"

using Type = GDE_AffectType;
using Condition = GDE_ConditionType;

bool Helper_Affect::IsBadCondition(Type type) {
    return type == Type::DoT || IsCondition_CC(type) || type == Type::Debuff || type == Type::TimeBomb;
}

bool Helper_Affect::IsGoodAffect(Type type) {
    return type == Type::Heal || type == Type::Buff || type == Type::Shield;
}

bool Helper_Affect::IsCondition_CC(Type type) {
    return type == Type::CC_Stun || type == Type::CC_Control || type == Type::CC_Taunt ||
           type == Type::CC_Break;
}

// The marker is exactly -1, which a float holds without rounding; a shield with -0.5 or 0 is an
// ordinary one.
bool Helper_Affect::IsAbsoluteShield(Type type, float affectParam) {
    return type == Type::Shield && affectParam == -1;
}

// Both ranges rest on the order of the enum. A condition inserted between their ends counts as bad
// without a change here; one placed outside must be named, as Debuff_Mark is.
bool Helper_Affect::IsBadCondition(Condition condition) {
    return (condition >= Condition::DoT_Poison && condition <= Condition::CC_Break) ||
           (condition >= Condition::Debuff_Atk && condition <= Condition::Debuff_MoveSpeed) ||
           condition == Condition::Debuff_Mark;
}

bool Helper_Affect::IsMesmerizationTypeCondition(Condition condition) {
    return std::ranges::find(mesmerizing, condition) != mesmerizing.end();
}

bool Helper_Affect::HasCounterAffect(Condition condition) {
    return IsMesmerizationTypeCondition(condition) || condition == Condition::CC_Silence;
}

bool Helper_Affect::IsAllShield(Condition condition) {
    return condition == Condition::Shield_All || condition == Condition::Shield_All_HitCount;
}

bool Helper_Affect::IsPhysicalShield(Condition condition) { return condition == Condition::Shield_Physic; }

bool Helper_Affect::IsMagicalShield(Condition condition) { return condition == Condition::Shield_Magic; }

bool Helper_Affect::IsDamageImmune(Condition condition) {
    return condition == Condition::Buff_Immortal || condition == Condition::Buff_ImmuneAll;
}

bool Helper_Affect::IsCondition_Dispellable(Condition condition) {
    return condition != Condition::Shield_All_HitCount;
}

bool Helper_Affect::IsDispellableAffect(const Shared<Affect>& affect) {
    return affect && affect->attackInfo &&
           IsCondition_Dispellable(affect->attackInfo->GetAffectConditionType());
}

bool Helper_Affect::IsBuffAffect(const Shared<Affect>& affect) {
    return affect && affect->_skilldata && affect->attackInfo &&
           IsGoodAffect(affect->attackInfo->GetAffectType());
}

// Narrower than IsBadCondition: damage over time, crowd control and time bombs give false here.
bool Helper_Affect::IsDebuffAffect(const Shared<Affect>& affect) {
    return affect && affect->_skilldata && IsDebuffAffect(affect->affect_script);
}

bool Helper_Affect::IsDebuffAffect(const DataRef<GDS_SkillAffect>& script) {
    return script && script->AffectType == Type::Debuff;
}

// Compares the condition after upgrades, so an affect whose upgrade replaces the row's condition
// no longer matches the row's own.
bool Helper_Affect::IsSameConditionOf(const Shared<Affect>& affect, Condition condition) {
    return affect && affect->attackInfo && affect->attackInfo->GetAffectConditionType() == condition;
}

// Id 0 stands for no affect and passes without a lookup. The text is overwritten on each call and
// is empty for a known id, so callers must test the text, not the result.
bool Helper_Affect::IsValidAffect(int32_t affectID, std::string& invalidAffect) {
    const bool isKnown = affectID == 0 || GameDB::Instance()->FindSkillAffect(affectID);
    invalidAffect = isKnown ? "" : FormatText("not found affect script. script id ='{0}'", affectID);
    return true;
}
