#pragma once

#include "battle/actor/ActorTypes.h"
#include "battle/states/SkillTypes.h"
#include "data/tables/DesignEnums.h"

// Whom a skill is aimed at: first the group that its target type allows, then of these as many as it can
// hit, in the order of its priority. Each unit has one; it keeps nothing but lists to work in.
class SkillTargetFinder {
public:
    using Unit = Ref<Actor>;
    using Skill = Shared<ActorSkillData>;

    static void FindTargetGroup(const Unit& owner, const Skill& skilldata, ActorRefs& group);
    // Appends those whose flags are exactly `flag`; all valid ones for None.
    static void AddValidActors(ActorRefs& destination, const ActorRefs& source, ActorFlag flag);

    // `includeTarget` comes first, whether or not it is in the group. With `checkSkillRange` the others must
    // stand in the skill's area. `forceFindType` None: the skill's own priority.
    void FindTargetList(const Unit& owner, Unit includeTarget, const Skill& skilldata, bool checkSkillRange,
                        const ActorRefs& group, ActorRefs& result, GDE_TargetPriorityType forceFindType);
    // All of the group that may be hit, nearest first.
    static void FindDistanceAlignedTargetList(const Unit& owner, const Skill& skilldata,
                                              const ActorRefs& group, ActorRefs& result);

    static bool IsAttackerbleSkillTarget(const Unit& victim, const Skill& skilldata);
    static bool IsAttackerbleSkillTarget(const Unit& victim, GDE_TargetType targetType);
    static void MakeAttackerbleActorList(const Skill& skilldata, const ActorRefs& source, ActorRefs& result);
    static void MakeAttackerbleActorList_Front(Actor& owner, const Skill& skilldata, const ActorRefs& source,
                                               ActorRefs& result, const Unit& firstTarget);

    // Whether the target stands in the skill's area, which points at `baseTarget`.
    static bool IsTargetInRange(Actor& owner, const Skill& skilldata, const Unit& baseTarget,
                                const Unit& target, bool bAddAdditionalRange);
    static bool IsTargetStandOnLine(Actor& owner, Actor& baseTarget, Actor& target);

private:
    ActorRefs _Filltered_Attackerble_ActorList;
    ActorRefs _Aligned_Priority_ActorList;
};
