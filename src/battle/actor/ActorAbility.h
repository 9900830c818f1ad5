#pragma once

#include <vector>

#include "battle/actor/ActorHandle.h"
#include "engine/world/Object.h"
#include "roster/Helper_Ability.h"
#include "roster/TotalAbility.h"

class ActorSkillData;
class Affect;
class SkillInfo;

// The ability totals of a unit, kept current through a battle: what it brings along, what the passive skills of
// other units grant it, and what affects add. A grant ends with its giver.
class ActorAbility final : public ActorHandle {
public:
    explicit ActorAbility(Actor& owner) : ActorHandle(owner, ActorHandleType::Ability) {}
    bool Init() override;  // false without a stage
    void Release() override;

    // Builds the totals anew, without events, then sets the health; below 1: full.
    void InitAbility(int32_t defaultHP);

    float GetAbil(GDE_AbilityType type) const;
    const AbilityMap& abil() const;
    float GetAllBaseAbil() const { return 0; }
    void CaptureTo(AbilityMap& copy) const;

    void IncAbility(AbilityFromType from, GDE_AbilityType type, float value);
    void DecAbility(AbilityFromType from, GDE_AbilityType type, float value);
    void ApplyAbility(AbilityFromType from, const Ability& ability);
    void UndoAbility(AbilityFromType from, const Ability& ability);
    void AddPassiveAbility(int32_t skillID);  // without events
    void DeletePassiveAbility(const Shared<ActorSkillData>& skillData);
    void RefreshLeaderSkill(const Shared<SkillInfo>& skill);  // in place of the last one; empty: none
    void RefreshLeaderSkill(const Shared<ActorSkillData>& skillData);

    // For an affect that was added to this unit, or stacked again.
    void Execute_abil_of_affect_ability(const Ref<Actor>& caster, const Ref<Actor>& affected,
                                        const Shared<Affect>& affect);
    void Undo_abil_of_affect_ability(Shared<Abil_of_affect_ability> set);  // a second time does nothing

private:
    void Forget();
    void AddWhatTheHeroOwns();
    void AddWhatStillHolds();
    void OnCreatedActor(const Ref<Actor>& unit);
    void OnDeadActor(const Ref<Actor>& unit);
    static void Execute_passive_ability_form_other_hero(Actor& granter, Actor& receiver);
    static void Apply_passive_ability_from_other_hero(Actor& granter, Actor& receiver,
                                                      const SkillInfo& skill);
    void Undo_passive_ability_from_other_hero(const Ref<Actor>& dead);

    TotalAbility _total_ability;
    std::vector<Shared<Abil_of_passive_ability>> applied_skills;  // granted by others
    std::vector<Shared<Abil_of_affect_ability>> applied_affects;
};
