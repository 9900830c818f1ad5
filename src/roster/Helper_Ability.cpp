/*
 * Lists the abilities that a passive skill or an affect grants, and sorts skill origins into
 * ability sources. Both FindPassiveAbility overloads gather type and value pairs and pass them to
 * KeepValid, which drops the void ones and rounds the rest. The conversion stands apart and shares
 * no state with them.
 */
#include "roster/Helper_Ability.h"

#include "battle/combat/GameCalculation.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/states/SkillTypes.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "roster/TotalAbility.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

// Rounded as the totals round them, so that what is taken away later is what was added.
void KeepValid(std::vector<Ability>& abilList, std::initializer_list<Ability> candidates) {
    // Replaces the caller's earlier entries. Validity is tested on the value before rounding.
    abilList.clear();
    for (const auto& [type, value] : candidates)
        if (AbilityFinder::IsValidAbil(type, value))
            abilList.push_back(
                {type, GameCalculation::GetRoundedFloat(value, TotalAbility::GetMidPoint(type))});
}

}  // namespace

AbilityFromType Helper_Ability::ConvertSkillFromTypeToAbilityFromType(bool isSelfAbility,
                                                                      SkillFrom skillFrom) {
    using enum AbilityFromType;
    // The origin picks the kind and isSelfAbility the side: Rune with false gives
    // PassiveRune_Other.
    switch (skillFrom) {
        case SkillFrom::Actor:
        case SkillFrom::ActorMajor: return isSelfAbility ? PassiveSkill_Self : PassiveSkill_Other;
        case SkillFrom::Rune: return isSelfAbility ? PassiveRune_Self : PassiveRune_Other;
        case SkillFrom::Awake: return isSelfAbility ? PassiveAwake_Self : PassiveAwake_Other;
        default: break;
    }
    if (Log::IsDebugBuild())
        Log::Error(FormatText("[error] ConvertSkillFromTypeToAbilityFromType. input skillFromType is='{0}'",
                              skillFrom));
    // Any other origin lands here whatever isSelfAbility says, and is logged in debug builds only.
    return PassiveSkill_Self;
}

void AbilityFinder::FindPassiveAbility(const Shared<ActorSkillData>& skilldata,
                                       std::vector<Ability>& abilList) {
    // Returns before KeepValid could clear the list, so old entries survive.
    if (!skilldata) return;
    KeepValid(abilList, {{skilldata->GetPassiveAbilityType1(), skilldata->GetPassiveAbility1()},
                         {skilldata->GetPassiveAbilityType2(), skilldata->GetPassiveAbility2()}});
}

void AbilityFinder::FindPassiveAbility(const Shared<AttackInfoAffect>& info, float stack,
                                       std::vector<Ability>& abilList) {
    if (!info) return;
    // Stacks multiply before the check and the rounding: 5 at 3 stacks is listed from 15, while 0
    // stacks leave the list empty.
    KeepValid(abilList, {{info->GetAbilityType1(), info->GetAbility1() * stack},
                         {info->GetAbilityType2(), info->GetAbility2() * stack},
                         {info->GetAbilityType3(), info->GetAbility3() * stack}});
}
