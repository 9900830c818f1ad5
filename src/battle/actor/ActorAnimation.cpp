/*
 * Plays the unit's clips through the controller of its model and queues the sync events that a
 * clip gives off, sorted by kind, until skill code pops them. The controller belongs to the model,
 * so it has to be bound again when the model changes; while there is none, queries answer with
 * harmless defaults. Starting a clip empties the queues and counters, which therefore always refer
 * to the current clip. Pause and affect speed are kept or read on the unit's side and handed to
 * the controller when they change.
 */
#include "battle/actor/ActorAnimation.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/affects/ActorAffect.h"
#include "data/sync/AnimEvent.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/effects/ScreenEffectMgr.h"

ActorAnimation::ActorAnimation(Actor& owner) : ActorHandle(owner, ActorHandleType::Animation) {}

bool ActorAnimation::Init() {
    _curSyncLoopCount = 0;
    // The controller is needed before the idle clip below, which is played on it directly. That
    // clip runs at speed 1 from 0 to 1 with a fade time of 0, so the old pose is not blended in.
    BindModel();
    // The states take a new unit for idling, and a pooled model still lies as its last unit fell.
    if (_modelController) _modelController->PlayAnimation(ANIM_STATE::IDLE, -1, 1, 0, 1, 0);
    Listen(_owner.eventHandle().eventChangedPause, Bind<&ActorAnimation::OnChangedPause>(this));
    Listen(_owner.eventHandle().eventChangedSkillAffect, Bind<&ActorAnimation::OnChangedAffect>(this));
    return true;
}

void ActorAnimation::Release() {
    ActorHandle::Release();
    _curSyncLoopCount = 0;
    // Comes before ClearEventStack, which without a controller only empties queues and counters
    // and leaves the screen effects alone.
    UnbindModel();
    ClearEventStack();
    // BindModel applies the pause, so a flag left set would freeze the next unit on this object.
    _pause = _pause_for_stone = _isClipReplaced = false;
}

void ActorAnimation::Update(float dt) {
    if (!_modelController) return;
    // Who is struck in a pause, which all but stops his time, flinches at once.
    const bool isStruckInPause = _owner.curState == ActorStateType::PauseStruck;
    // At a thousandth of the speed, a flinch of half a second would last 500 seconds; the full
    // step is used instead.
    _modelController->UpdateAnimtion(isStruckInPause ? Time::FixedStep() : dt, isStruckInPause);
}

void ActorAnimation::BindModel() {
    _modelController = _owner.actorModel().modelController();
    if (!_modelController) return;
    // Kept apart from the subscriptions made in Init, since this one ends with the model and not
    // with the unit's life.
    _followingModel.Add(_modelController->eventAnimSync, Bind<&ActorAnimation::OnAnimSyncEvent>(this));
    _modelController->SetStepped(true);
    // A fresh controller knows nothing of a pause that began before it was bound.
    ApplyPause();
}

void ActorAnimation::UnbindModel() {
    _followingModel.End();
    _modelController = nullptr;
}

void ActorAnimation::RefreshModelController(ANIM_STATE state) {
    UnbindModel();
    BindModel();
    // END stands for no clip: only the events that the old model left are cleared.
    if (state == ANIM_STATE::END)
        ClearEventStack();
    else
        PlayAnimation(state);
    // Has to follow PlayAnimation, which resets the flag. While it is set, IsAlmostEnd is true, so
    // whoever waited for the clip of the old model does not wait for the idle clip that took its
    // place. The next PlayAnimation ends this.
    _isClipReplaced = state == ANIM_STATE::IDLE;
}

bool ActorAnimation::PlayAnimation(ANIM_STATE eState, float fSpeed, int32_t syncID, float start_normal_time,
                                   float end_normal_time, float fadetime) {
    _curSyncLoopCount = 0;
    _isClipReplaced = false;
    // The clip that changed the alpha may be cut short here, so the unit is made fully visible
    // again; removing the flag makes this happen once.
    if (_owner.IsPropertyFlag(ActorPropertyFlag::UsingAlphaSync)) {
        _owner.RemovePropertyFlag(ActorPropertyFlag::UsingAlphaSync);
        _owner.actorModel().OnChangeAlpha(1);
    }
    // Must come before the new clip starts. EndScreenEffects asks the controller about the clip
    // that is still current, and events given off at the start of the new one would be lost if the
    // queues were emptied afterwards.
    ClearEventStack();
    return _modelController && _modelController->PlayAnimation(eState, syncID, fSpeed, start_normal_time,
                                                               end_normal_time, fadetime);
}

// ---- Events ----

void ActorAnimation::OnAnimSyncEvent(DataRef<AnimEvent> event) {
    // A negative kind turns into a huge index, so the one comparison below rejects both ends.
    const auto kind = static_cast<size_t>(event->eEventType);
    if (kind >= kindCount) return;
    _eventStackArray[kind].push_back(event);
    // Sent after queuing, so that a listener can already pop the event.
    _owner.eventHandle().OnAnimEvent(*event, _owner.actorScript()->Bundle);
}

DataRef<AnimEvent> ActorAnimation::PopEvent(ANIMEVENT_TYPE kind, bool& isFirstHit, bool& isLastHit) {
    // Set first, so that an empty queue leaves both false.
    isFirstHit = isLastHit = false;
    const auto index = static_cast<size_t>(kind);
    if (index >= kindCount || _eventStackArray[index].empty()) return nullptr;
    DataRows<AnimEvent>& queue = _eventStackArray[index];
    const DataRef<AnimEvent> event = queue.front();
    queue.erase(queue.begin());
    // Last means that nothing else waits in the queue now. With two hits queued, the first pop
    // gives first and not last, the second last and not first.
    isLastHit = queue.empty();
    // Counts the pops of this kind since the queues were cleared, so hits and projectiles each
    // have a first of their own.
    ++_EventPopIndex[index];
    if (AnimEventType::IsAttackSync(kind)) {
        isFirstHit = _EventPopIndex[index] == 1;
        // The camera shakes when the hit is taken up, not when the clip reaches it.
        Helper_ScreenEffect::Apply_ShakeCamera(event.Get(), &_owner);
    }
    return event;
}

DataRef<AnimEvent> ActorAnimation::PopEvent_BySkillFireType(GDE_SkillFireType fireType, bool& isFirstHit,
                                                            ANIMEVENT_TYPE& kind, bool& isLastHit) {
    // Every fire type other than Projectile waits for HIT; the kind goes back to the caller along
    // with the event.
    kind = fireType == GDE_SkillFireType::Projectile ? ANIMEVENT_TYPE::PROJECTILE : ANIMEVENT_TYPE::HIT;
    return PopEvent(kind, isFirstHit, isLastHit);
}

void ActorAnimation::ClearEventStack() {
    // EndScreenEffects fetches the manager's instance, which must not happen while it is quitting.
    if (_modelController && !ScreenEffectMgr::IsQuitting()) EndScreenEffects();
    for (DataRows<AnimEvent>& queue : _eventStackArray) queue.clear();
    _EventPopIndex = {};
}

void ActorAnimation::EndScreenEffects() {
    const Ref<Actor> unit = &_owner;
    // True if the clip has yet to switch the effect off. Cut now, it never will, so the effect is
    // ended below, but only if this unit is its owner.
    const auto wouldEnd = [&](ANIMEVENT_TYPE kind) {
        return _modelController->IsHaveRemainedOffAnimEvent(kind);
    };
    // Holds the function and not the manager, which is thus fetched only once wouldEnd has said
    // yes.
    const auto screen = &ScreenEffectMgr::Instance;
    if (wouldEnd(ANIMEVENT_TYPE::GAME_SPEED) && screen()->IsWorkingScreenEffect_SpeedChange() &&
        screen()->GetSpeedChangeOwner() == unit)
        screen()->StopEffect_SpeedChange(unit, false);
    if (wouldEnd(ANIMEVENT_TYPE::SCREEN_DARK) && screen()->GetDarkenOwner() == unit &&
        !ScreenEffectMgr::IsUsableEffect(ScreenEffectType::DarkChange))
        Helper_ScreenEffect::Apply_ScreenDark(nullptr, unit, nullptr);
    if (wouldEnd(ANIMEVENT_TYPE::SCREEN_FADE_OUTIN) && screen()->GetFadeOutInOwner() == unit &&
        !ScreenEffectMgr::IsUsableEffect(ScreenEffectType::FadeOutIn))
        screen()->StopEffect_FadeOutIn(unit, false);
}

bool ActorAnimation::IsAleadyPop_AttackSync() const {
    return _EventPopIndex[ToInt(ANIMEVENT_TYPE::HIT)] > 0 ||
           _EventPopIndex[ToInt(ANIMEVENT_TYPE::PROJECTILE)] > 0;
}

bool ActorAnimation::IsHaveRemainedAttackSync() const {
    return _modelController && _modelController->IsHaveRemainedAttackSync();
}

int32_t ActorAnimation::GetTotalEventCount(ANIMEVENT_TYPE kind) const {
    return GetTotalEventCount(GetCurAnimState(), kind);
}

int32_t ActorAnimation::GetTotalEventCount(ANIM_STATE state, ANIMEVENT_TYPE kind) const {
    return _modelController ? _modelController->GetTotalAnimEventCount(state, kind, 0) : 0;
}

// ---- The clip ----

bool ActorAnimation::IsExistAnimation(ANIM_STATE state) const {
    return _modelController && _modelController->IsExistAnimation(state);
}

ANIM_STATE ActorAnimation::GetCurAnimState() const {
    return _modelController ? _modelController->GetCurAniID() : ANIM_STATE::IDLE;
}

float ActorAnimation::CurrentAniSpeed() const {
    return _modelController ? _modelController->CurrentAniSpeed() : 1;
}
bool ActorAnimation::IsAlmostEnd() const {
    // Without a model this is true, so a state that waits for the end of a clip does not wait
    // forever.
    return !_modelController || _isClipReplaced || _modelController->IsAnimationEnd();
}

bool ActorAnimation::IsAlmostEnd(float ratio) const {
    return !_modelController || _isClipReplaced || _modelController->IsAnimationEnd(ratio);
}

int32_t ActorAnimation::GetCurLoopIndexWithTime() const {
    return _modelController ? _modelController->GetCurLoopIndexWithTime() : 0;
}

// ---- Speed and pause ----

void ActorAnimation::SetCurAniSpeed(float speed) {
    // Changes the clip's own speed; the ratio of the affects is then handed over again, so that it
    // still counts.
    if (_modelController) _modelController->ChangeStartAniSpeed(speed);
    ApplyAffectSpeed();
}

void ActorAnimation::OnChangedAffect(const Shared<AttackInfoAffect>& affect, uint32_t, bool) {
    // The affect itself only signals a change. The ratio is read from the affect handle, which
    // holds the combined value.
    if (affect) ApplyAffectSpeed();
}

void ActorAnimation::ApplyAffectSpeed() {
    if (_modelController) _modelController->OnChangedAnimSpeed(_owner.actorAffect().ratioMultiplyAniSpeed);
}

void ActorAnimation::OnChangedPause(bool pause) {
    _pause = pause;
    ApplyPause();
}

void ActorAnimation::SetPauseForStone(bool pause) {
    // Kept apart from _pause: when the unit's pause ends while it is stone, this flag stays set,
    // and ApplyPause decides by IsPause instead of simply resuming.
    _pause_for_stone = pause;
    ApplyPause();
}

void ActorAnimation::ApplyPause() {
    if (_modelController)
        IsPause() ? _modelController->PauseAnimation() : _modelController->ResumeAnimation();
}
