/*
 * Runs the cool-down of a skill and keeps the counters of its use. UseSkill starts the cool-down,
 * UpdateCooling counts it down by the elapsed time, and SetCool overrides it; the last two report
 * to the owner's listeners. The base time comes from the equipped skill data, and the owner's
 * reduction is worked out anew at each request.
 */
#include "battle/states/skills/SkillInfo.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/sync/ActorAnimSync.h"
#include "roster/heroes/ActorSkillData.h"

SkillInfo::SkillInfo(const Ref<Actor>& _owner, bool _isActivated, const DataRef<ProgramSkillScript>& _script,
                     ANIM_STATE _eAnimState, SkillFrom _skillFrom,
                     const Shared<ActorSkillData>& equipSkillData)
    : IsActivated(_isActivated), Script(_script), AnimState(_eAnimState), skillFrom(_skillFrom),
      _equipSkillData(equipSkillData), owner(_owner) {
    ResetStack();
}

// The types for which UseSkill starts a cool-down. SetCool does not ask this and can put a skill
// of another type on cool-down.
static bool CoolsDown(GDE_SkillType type) {
    using enum GDE_SkillType;
    return type == Active || type == Ultimate || type == Auto || type == PassiveProc;
}

void SkillInfo::UseSkill() {
    if (IsActivated) {
        isUsedFirstFire = false;
        CurrStack = 0;
        _firedSkillInstID = Helper_Skill::IncFiredSkillInstID();
    }
    const float coolTime = GetSkillCoolTime();
    // A time above 0 also proves that _equipSkillData is set, because GetSkillCoolTime answers 0
    // without it; keep this order of tests.
    if (coolTime > 0 && CoolsDown(_equipSkillData->GetSkillType())) {
        isCool = true;
        CoolTime = coolTime;
    }
}

float SkillInfo::GetSkillCoolTime() const {
    if (!_equipSkillData) return 0;
    const float coolTime = _equipSkillData->GetCoolTime();
    const float reduction =
        GameCalculation::GetCooltime(owner->actorScript(), owner->actorLevel(), owner->actorStatus().abil());
    // The reduction is a percentage: a time of 10 with a reduction of 20 gives 10 + 10 * 20 *
    // -0.01 = 8. At 100 or more the result is 0 or less, and UseSkill then starts no cool-down.
    return coolTime + coolTime * reduction * -0.01f;
}

void SkillInfo::UpdateCooling(float _delta_time) {
    if (!isCool) return;
    CoolTime -= _delta_time;
    isCool = CoolTime > 0;
    // Reported before the refill below, or listeners would hear of a full cool-down at the moment
    // it ends. The last value may be negative: 0.1 left and a step of 0.25 report about -0.15.
    ReportCoolTime();
    if (!isCool) CoolTime = GetSkillCoolTime();
}

// Zero or less ends the cool-down and leaves CoolTime at 0, whereas one that runs out in
// UpdateCooling leaves the full time there.
void SkillInfo::SetCool(float cool) {
    isCool = cool > 0;
    CoolTime = isCool ? cool : 0;
    ReportCoolTime();
}

void SkillInfo::ReportCoolTime() const {
    // The total sent is the time before reduction, so a 10 reduced to 8 starts out as 8 of 10.
    if (owner && _equipSkillData)
        owner->eventHandle().OnChangedSkillCoolTime(Script, CoolTime, _equipSkillData->GetCoolTime());
}

// Sets the unreduced time without starting anything: isCool stays as it was.
void SkillInfo::InitDefaultActiveCool() {
    if (_equipSkillData && owner) CoolTime = _equipSkillData->GetCoolTime();
}

void SkillInfo::UpdateGlobalCooling(float remainedTime) {
    if (owner->actorSkill().isGlobalCool)
        owner->eventHandle().OnChangedGlobalSkillCoolTime(Self(), remainedTime);
}

float SkillInfo::GetSkillCost() const {
    return _equipSkillData && owner ? owner->actorStatus().GetAbil(GDE_AbilityType::AddSkillCost) : 0;
}

void SkillInfo::CheckSkillCost(float) { owner->eventHandle().OnChangedAbiSkillCost(Self(), GetSkillCost()); }

void SkillInfo::ResetStack() {
    // Without IsActivated the members keep their values, so after construction isUsedFirstFire is
    // still false for such a skill.
    if (!IsActivated) return;
    isUsedFirstFire = true;
    CurrStack = _addMaxStack = _firedSkillInstID = 0;
}

void SkillInfo::IncreaseNormalAttackCount() {
    if (IsActivated) ++CurrStack;
}

void SkillInfo::InitDefaultActiveStack(int32_t _value) {
    if (IsActivated) CurrStack = _value;
}

int32_t SkillInfo::GetSyncID() const {
    return _equipSkillData ? _equipSkillData->GetSkillSyncID() : ActorAnimSync::GetAnimSyncID(AnimState, 0);
}

ANIM_STATE SkillInfo::GetCutAttackAniState() const {
    using enum ANIM_STATE;
    // Attacks 4 to 6 share the endings of 1 to 3: ATTACK_5 gives ATTACK_2_1.
    if (AnimState == ATTACK_1 || AnimState == ATTACK_4) return ATTACK_1_1;
    if (AnimState == ATTACK_2 || AnimState == ATTACK_5) return ATTACK_2_1;
    if (AnimState == ATTACK_3 || AnimState == ATTACK_6) return ATTACK_3_1;
    return IDLE;
}
