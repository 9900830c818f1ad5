#pragma once

#include <memory>
#include <vector>

#include "data/tables/DataRef.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"
#include "roster/AbilityMap.h"
#include "roster/AbilityTypes.h"

class Actor;
class ActorSkillData;
class Affect;
class AttackInfoAffect;
enum class SkillFrom : int32_t;
struct ProgramSkillScript;

// Small questions about ability types and their sources.
struct Helper_Ability {
    static bool IsValidAbilityType(GDE_AbilityType type) {
        return type > GDE_AbilityType::None && type < GDE_AbilityType::End;
    }
    static float GetAllBaseAbility(const AbilityMap&, GDE_ActorElement) { return 0; }
    static AbilityFromType ConvertSkillFromTypeToAbilityFromType(bool isSelfAbility, SkillFrom skillFrom);
};

// Lists what a skill or an affect grants. Without one the list stays as it is.
struct AbilityFinder {
    static void FindPassiveAbility(const Shared<ActorSkillData>& skilldata, std::vector<Ability>& abilList);
    static void FindPassiveAbility(const Shared<AttackInfoAffect>& info, float stack,
                                   std::vector<Ability>& abilList);
    static bool IsValidAbil(GDE_AbilityType type, float value) {
        return type != GDE_AbilityType::None && value != 0;
    }
};

// What a passive skill of one unit has given to another, kept so that exactly this can be taken back.
struct Abil_of_passive_ability {
    Abil_of_passive_ability(const Ref<Actor>& caster, AbilityFromType abilFromType,
                            const DataRef<ProgramSkillScript>& skill_script)
        : caster(caster), abilFromType(abilFromType), skill_script(skill_script) {}

    Ref<Actor> caster;
    AbilityFromType abilFromType;
    DataRef<ProgramSkillScript> skill_script;
    std::vector<Ability> abilList;
};

// The same for an affect and the unit that carries it.
struct Abil_of_affect_ability {
    Abil_of_affect_ability(const Ref<Actor>& affecter, AbilityFromType abilFromType,
                           const Shared<Affect>& affect)
        : affecter(affecter), abilFromType(abilFromType), _affect(affect.Std()) {}

    Shared<Affect> affect() const { return _affect.lock(); }  // empty once it is gone

    Ref<Actor> affecter;
    AbilityFromType abilFromType;
    std::vector<Ability> abilList;

private:
    std::weak_ptr<Affect> _affect;  // it owns this record
};
