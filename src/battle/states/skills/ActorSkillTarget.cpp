/*
 * Keeps the target lists of one unit's skills and refills them on demand. A search has two steps:
 * the group that a skill could be aimed at, then the list picked out of it. Passive procs and
 * temporary searches fill lists of their own, so the targets of the skill in use survive them.
 */
#include "battle/states/skills/ActorSkillTarget.h"

#include "battle/actor/Actor.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/flow/stages/BattleStage.h"
#include "roster/heroes/ActorSkillData.h"

void ActorSkillTarget::Init(const Ref<Actor>& owner) {
    _owner = owner;
    FinishedSkillFire();
}

void ActorSkillTarget::Release() { _owner = nullptr; }

void ActorSkillTarget::FindTargetGroup(const Skill& skilldata) {
    SkillTargetFinder::FindTargetGroup(_owner, skilldata, _TargetGroup);
}

// Picks from _TargetGroup as the last FindTargetGroup left it, so that call has to come first and
// for the same skill. The answer is the member itself, not a copy.
ActorRefs& ActorSkillTarget::FindTargetList(const Skill& skilldata, const Ref<Actor>& includeTarget,
                                            bool checkSkillRange, GDE_TargetPriorityType forceFindType) {
    _TargetFinder.FindTargetList(_owner, includeTarget, skilldata, checkSkillRange, _TargetGroup, _TargetList,
                                 forceFindType);
    return _TargetList;
}

const ActorRefs& ActorSkillTarget::FindTempTargets(float range, ActorType targetType) {
    _tempTargetList.clear();
    // Without an owner or a stage the answer is an empty list, not the previous one.
    if (!_owner || !_owner->battleStage()) return _tempTargetList;
    _tempTargetGroup = _owner->battleStage()->GetActorList(targetType);
    const auto type = targetType == ActorType::Player ? GDE_TargetType::Friend : GDE_TargetType::Enemy;
    for (const Ref<Actor>& unit : _tempTargetGroup)
        if (SkillTargetFinder::IsAttackerbleSkillTarget(unit, type) &&
            _owner->IsTargetInAttackRange(unit, range))
            _tempTargetList.push_back(unit);
    return _tempTargetList;
}

Ref<Actor> ActorSkillTarget::ReFindMainTarget(const Ref<Actor>& maintarget, float angle, float range,
                                              const Skill& skilldata) {
    if (!_owner || !maintarget) return nullptr;
    SkillTargetFinder::FindTargetGroup(_owner, skilldata, _tempTargetGroup);
    SkillTargetFinder::FindDistanceAlignedTargetList(_owner, skilldata, _tempTargetGroup, _tempTargetList);

    const auto directionTo = [&](Actor& unit) { return (unit.position() - _owner->position()).Normalized(); };
    const Vector3 reference = directionTo(*maintarget);
    // The candidates are in order of distance, so the first that fits is the nearest. An angle of
    // 30 takes a unit that is 29 off and refuses one at exactly 30; a skill range of 5 with 2
    // added reaches 7.
    for (const Ref<Actor>& unit : _tempTargetList)
        if (unit->IsValidActor(true, true) && Vector3::Angle(reference, directionTo(*unit)) < angle &&
            _owner->IsTargetInAttackRange(unit, skilldata->GetSkillRange() + range))
            return unit;
    return nullptr;
}

// The lists of the passive procs are left alone; ClearPassiveProcTargetList empties those.
void ActorSkillTarget::FinishedSkillFire() {
    _TargetGroup.clear();
    _TargetList.clear();
    Rush_anim_event = nullptr;
    Rushed_target_list.clear();
    _AllTargetList.clear();
}

void ActorSkillTarget::FindPassiveProcTargets(const Skill& skilldata, const Ref<Actor>& prevTarget,
                                              bool checkSkillRange) {
    // Cleared before the checks, so that a refused search leaves no targets of an earlier proc
    // behind.
    ClearPassiveProcTargetList();
    if (!Stands(_owner) || !skilldata) return;

    if (skilldata->GetTargetPriorityType() != GDE_TargetPriorityType::PrevTarget) {
        SkillTargetFinder::FindTargetGroup(_owner, skilldata, _TargetGroup_for_passiveProc);
        _TargetFinder.FindTargetList(_owner, nullptr, skilldata, checkSkillRange,
                                     _TargetGroup_for_passiveProc, _TargetingList_for_passiveProc,
                                     GDE_TargetPriorityType::None);
    } else if (Stands(prevTarget) && prevTarget->curState != ActorStateType::Revive &&
               Helper_Skill::IsTargetType(skilldata->GetTargetType(), _owner, prevTarget)) {
        // Only the unit that caused the event can be the target here, and checkSkillRange has no
        // say in it.
        _TargetingList_for_passiveProc.push_back(prevTarget);
    }
}

void ActorSkillTarget::ClearPassiveProcTargetList() {
    _TargetGroup_for_passiveProc.clear();
    _TargetingList_for_passiveProc.clear();
}
