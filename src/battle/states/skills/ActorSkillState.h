#pragma once

#include "battle/states/SkillTypes.h"

// Whether a unit may use a skill now: for the choice of skills, the states and the buttons alike. Every
// check fails without the unit or the skill.
class ActorSkillState {
public:
    using Unit = Ref<Actor>;
    using Skill = Shared<SkillInfo>;

    static bool CheckCommonActorState(const Unit& owner, bool skipDontSkillState, bool skipIsPlaying);
    static bool CheckCommonSkillState(const Unit& owner, const Skill& skillInfo);
    static bool CheckSkillStateToSelect(const Unit& owner, const Skill& activeSkill, bool checkCoolAndEnergy);
    // A skill can be reserved while it cools, without the energy, and under a charm.
    static bool CheckReserveSkillStateToSelect(const Unit& owner, const Skill& activeSkill);
    // The affect that the skill needs is there, on the owner or on the target.
    static bool CheckAffectToSelect(const Unit& owner, const Skill& skill, const Unit& target);
    static bool CheckSpecialSkillState(const Unit& owner);
    // Rolls the skill's chance, if it has one.
    static bool CheckPassiveProcState(const Unit& owner, const Skill& passiveProcSkill, int32_t dmg,
                                      const Unit& target);
    static bool IsWaitForBossActiveSkill(const Unit&) { return false; }
};
