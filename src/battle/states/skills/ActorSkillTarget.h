#pragma once

#include "battle/actor/ActorTypes.h"
#include "battle/states/targeting/SkillTargetFinder.h"
#include "data/tables/DataRef.h"

struct AnimEvent;

// The targets of one unit's skills. Part of ActorSkill. Every search refills the list that it answers.
class ActorSkillTarget {
public:
    using Skill = Shared<ActorSkillData>;

    void Init(const Ref<Actor>& owner);
    void Release();

    void FindTargetGroup(const Skill& skilldata);
    ActorRefs& FindTargetList(const Skill& skilldata, const Ref<Actor>& includeTarget, bool checkSkillRange,
                              GDE_TargetPriorityType forceFindType);
    // The units of that side which are within `range` of the owner's body and may be hit.
    const ActorRefs& FindTempTargets(float range, ActorType targetType);
    // The nearest target less than `angle` away from the lost one's direction; `range` adds to the skill's.
    Ref<Actor> ReFindMainTarget(const Ref<Actor>& maintarget, float angle, float range,
                                const Skill& skilldata);
    void FinishedSkillFire();

    void FindPassiveProcTargets(const Skill& skilldata, const Ref<Actor>& prevTarget, bool checkSkillRange);
    const ActorRefs& PassiveProcTargetList() const { return _TargetingList_for_passiveProc; }
    void ClearPassiveProcTargetList();

    ActorRefs _TargetGroup;  // whom the skill could be aimed at
    ActorRefs _TargetList;   // whom it is aimed at, the main target first
    DataRef<AnimEvent> Rush_anim_event;
    ActorRefs Rushed_target_list;
    ActorRefs _AllTargetList;

private:
    Ref<Actor> _owner;
    SkillTargetFinder _TargetFinder;
    ActorRefs _TargetGroup_for_passiveProc;
    ActorRefs _TargetingList_for_passiveProc;
    ActorRefs _tempTargetGroup;
    ActorRefs _tempTargetList;
};
