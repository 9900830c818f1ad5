/*
 * Turns positions in two enums into the names that a WidgetAnimator understands. Init stores the
 * animator and fills one table for states and one for parameters; later calls check the animator
 * and the position before they index a table. Triggers and bools are passed on to the animator,
 * while integers and floats stay in the parameter table. AnimatorStart works apart from this, with
 * a routine that sets a single trigger after a wait.
 */
#include "battle/actor/AnimatorControl.h"

#include "data/sync/ActorAnimSync.h"
#include "engine/platform/Log.h"
#include "engine/ui/WidgetAnimator.h"

DESCRIBE_COMPONENT(AnimatorStart, Component, FIELDS(triggerName, delayTime))

void AnimatorControl::Init(const Ref<WidgetAnimator>& _anim, const TypeInfo* _ani_enum,
                           const TypeInfo* _param_enum) {
    if (!_anim) {
        Log::DebugError("invalid animator");
        return Clear();
    }
    _animTarget = _anim;
    SetAniStateEnum(_ani_enum);
    SetParamEnum(_param_enum);
}

std::vector<AnimatorControl::Member> AnimatorControl::HashesOf(const TypeInfo* type) {
    if (type == nullptr) return {};
    std::vector<Member> hashes;
    // The index in the result is the member's place in the list, not its enum value, so the order
    // must be kept.
    for (const EnumMember& member : type->members)
        hashes.push_back({std::string(member.name), ActorAnimSync::HashOf(member.name)});
    return hashes;
}

// A negative position becomes a huge size_t in IsValidParam and fails like one past the end.
bool AnimatorControl::CanUse(int32_t param) const { return _animTarget && IsValidParam(param); }

void AnimatorControl::Play(int32_t state) {
    if (!_animTarget || !IsValidAniState(state)) return;
    // StopPlayback leaves the speed at 0, so it has to be restored before the next clip.
    _animTarget->SetSpeed(1);
    _animTarget->PlayFromStart(_aniStateHash[state].name);
}

void AnimatorControl::StopPlayback() {
    if (_animTarget) _animTarget->SetSpeed(0);
}

void AnimatorControl::SetTrigger(int32_t param) {
    if (CanUse(param)) _animTarget->SetTrigger(_aniParamHash[param].name);
}

void AnimatorControl::SetBool(int32_t param, bool value) {
    if (CanUse(param)) _animTarget->SetBool(_aniParamHash[param].name, value);
}

bool AnimatorControl::GetBool(int32_t param) const {
    return CanUse(param) && _animTarget->GetBool(_aniParamHash[param].name);
}

void AnimatorControl::SetInteger(int32_t param, int32_t value) {
    // The value lives in the table entry, so SetParamEnum, which rebuilds the table, puts it back
    // to 0.
    if (CanUse(param)) _aniParamHash[param].integer = value;
}

void AnimatorControl::SetFloat(int32_t param, float value) {
    if (CanUse(param)) _aniParamHash[param].number = value;
}

Routine AnimatorStart::OnProcess_Trigger() {
    co_await WaitSeconds(delayTime);
    // Looked up after the wait, so it is the animator present at that moment that counts.
    if (const Ref<WidgetAnimator> animator = GetComponent<WidgetAnimator>())
        animator->SetTrigger(triggerName);
}
