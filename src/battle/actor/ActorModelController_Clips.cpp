/*
 * Loads a model's clips on demand, plays them and raises the events timed against them.
 * PlayAnimation picks the clip, StartClip hands it to the player and sets the clock back, and
 * UpdateAnimtion moves the clock on and lets FireEvents raise what fell due in that step. The
 * clock, _aniElapseTime, is kept apart from the player's own time: loops and due events are
 * reckoned from it. InitAnimation comes before the first play call, for without its sync data
 * clips go by the state's name and raise no events.
 */
#include <cmath>

#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "battle/actor/ActorModelController.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "data/sync/ActorAnimSyncData.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/BoxCollider.h"
#include "engine/text/Utf.h"

constexpr float pausedSpeed = 0.001f;

// ---- Loading ----

void ActorModelController::InitAnimation(const DataRef<GDS_Actor>& row) {
    _multiplyAniSpeed = 1;
    _actorScript = row;
    // The flag is set by the first call whatever the load returns, so later calls change the row
    // and the multiplier but keep the first sync data.
    if (!std::exchange(_initializedAni, true)) _curAnimSyncData = ActorAnimSyncData::LoadSyncData(row);
}

Shared<AnimationState> ActorModelController::LoadAniClip(const std::string& stateName) {
    if (!_anim) return nullptr;
    // A state the player already knows is returned without a new load, so _loadedClips gets one
    // entry for each load made here. The state keeps the name as given; only the asset is looked
    // up in lower case.
    if (const Shared<AnimationState> known = _anim->GetState(stateName)) return known;
    const Ref<AnimationClip> clip = ResourceMgr::Instance()->LoadAsset<AnimationClip>(
        AssetBundleType::ActorAni, ToLower(stateName), {ResExtension::ANICLIP, _BundleName});
    if (!clip) return nullptr;
    _loadedClips.push_back(clip);
    return _anim->AddClip(clip, stateName);
}

void ActorModelController::InitDieAniAndLength() { LoadAniClip(EnumText(ANIM_STATE::DEATH)); }

void ActorModelController::InitPlayerBattleCommonAni(const std::vector<ANIM_STATE>& states) {
    if (!_isPlayer || !BattleDataMgr::Instance()->curBattleStage) return;
    InitDieAniAndLength();
    for (const ANIM_STATE state : states) LoadAniClip(EnumText(state));
}

void ActorModelController::UnloadLoadedAniClips() {
    // The list is emptied before the loop, so a second call has nothing to unload. Each clip
    // leaves the player before its asset is given back.
    for (const Ref<AnimationClip>& clip : std::exchange(_loadedClips, {})) {
        if (_anim) _anim->RemoveClip(clip);
        if (!AssetBundleMgr::IsQuitting()) ResourceMgr::Instance()->UnloadAsset(clip);
    }
}

void ActorModelController::CheckAnimationClip() const {
    if (!_anim) return Log::Warning("invalid animation. actor = " + GetName());
    for (int32_t i = ToInt(ANIM_STATE::IDLE); i <= ToInt(ANIM_STATE::ATTACK_6); ++i) {
        const auto state = static_cast<ANIM_STATE>(i);
        if (state != ANIM_STATE::SPAWN && state != ANIM_STATE::SKILL_3 && !IsExistAnimation(state))
            Log::Warning("not found animationClip. actor = " + GetName() + ", aniName: " + EnumText(state));
    }
}

// ---- Playing ----

bool ActorModelController::PlayAnimation(ANIM_STATE _ani_id, int32_t syncid, float _speed,
                                         float _start_normal_time, float _end_normal_time, float fadetime) {
    if (!_anim) return false;
    const DataRef<ActorAnimSync> sync = GetSync(_ani_id, syncid);
    // A clip file named in the sync data goes before the state's own name, so one state can play
    // different clips by syncid. A negative syncid finds no sync, and the state's name is used.
    const std::string name = sync && !sync->_aniFile.empty() ? sync->_aniFile : EnumText(_ani_id);
    const Shared<AnimationState> state = LoadAniClip(name);

    // In the lobby a ranger stands behind his spot, and is tapped there.
    if (_actorScript && _actorScript->ActorClassType == GDE_ActorClassType::Ranger && _boxcollider)
        _boxcollider->center = {0, 1, _ani_id == ANIM_STATE::IDLE_LOBBY_1 ? -0.7f : 0};

    // Both are set before the early return: HasPassed then reports the end at once, and the former
    // clip's events stop, though _curAniID and _curStateAnimation still tell of that former clip.
    _isClipMissing = !state;
    _curEventList.clear();
    if (!state) {
        // END may be asked for without a clip, and is not logged.
        if (_ani_id != ANIM_STATE::END)
            Log::DebugError("not found animation-clip: [" + _BundleName + "].clip_name:" + name);
        return false;
    }
    _curAniID = _ani_id;
    // Must precede StartClip, which works out the clip's speed from it.
    _startAniSpeed = _speed;
    StartClip(state, _start_normal_time, _end_normal_time, fadetime);
    if (sync) _curEventList = sync->GetAllAnimEvents();
    return true;
}

void ActorModelController::StartClip(const Shared<AnimationState>& state, float startRatio, float endRatio,
                                     float fadetime) {
    if (!_curStateAnimation) fadetime = 0;  // the model comes from its pool, in the pose of somebody's death
    _anim->CrossFade(state->name, fadetime);
    _aniElapseTime = 0;
    _curStateAnimation = state;
    UpdateFinalAnimSpeed(false);
    // Only the pose starts at the ratio; the clock has just been set to 0 and counts from there.
    state->SetNormalizedTime(startRatio);
    _curAniTotalTime = state->GetLength();
    _isLoopAni = state->clip && state->clip->loops;
    _anim->clip = state->clip;
    // A 2 s clip with an end ratio of 0.9 counts as over at 1.8 s on the clock.
    _curAniAlmostEndTime = _curAniTotalTime * endRatio;
    // Without a fade, a step of no length brings up the new pose now instead of at the next
    // update.
    if (fadetime <= 0) _anim->Advance(0);
}

void ActorModelController::SetStepped(bool isStepped) {
    if (_anim) _anim->SetSteppedByOwner(isStepped);
}

void ActorModelController::UpdateAnimtion(float dt, bool force) {
    if (!_curStateAnimation || (_isPause && !force)) return;
    // Comes before Advance, so that a forced step in a pause runs at the real speed and not at
    // pausedSpeed.
    UpdateFinalAnimSpeed(force);
    if (_anim && _anim->IsSteppedByOwner()) _anim->Advance(dt);
    const float before = _aniElapseTime;
    // Follows the clip's speed: a start speed of 1.5 and a multiplier of 2 turn a dt of 0.02 into
    // 0.06 s.
    _aniElapseTime += curAniSpeed() * dt;
    FireEvents(before);
}

// From exactly where the last step ended, so that rounding neither drops an event nor fires it twice.
void ActorModelController::FireEvents(float before) {
    const float now = _aniElapseTime;
    // Event times count from the start of the clip. With a 2 s loop and the clock at 4.42, the
    // index is 2 and the loop began at 4, so an event at 0.4 is due at 4.4.
    const float loopStart = _isLoopAni ? _curAniTotalTime * static_cast<float>(GetCurLoopIndexWithTime()) : 0;
    // A listener may play another clip, which sets the clock back: the old one's events end there.
    for (size_t i = 0; i < _curEventList.size() && _aniElapseTime == now; ++i) {
        const float time = _curEventList[i]->info.timeHit + loopStart;
        // The end is left out: an event exactly at `now` waits for the next step, whose `before`
        // is that same value. An event at 0 thus fires in the first step that moves the clock.
        if (before <= time && time < now) eventAnimSync.Raise(_curEventList[i]);
    }
}

void ActorModelController::ResetAnimation() {
    _isPause = false;
    _startAniSpeed = 1;
    _multiplyAniSpeed = 1;
    // Listeners are dropped too, so the next user of the model has to subscribe after this call.
    eventAnimSync.Clear();
}

// ---- Speed ----

void ActorModelController::ChangeStartAniSpeed(float speed) {
    _startAniSpeed = speed;
    UpdateFinalAnimSpeed(false);
}

void ActorModelController::OnChangedAnimSpeed(float multiplier) {
    _multiplyAniSpeed = multiplier;
    UpdateFinalAnimSpeed(false);
}

void ActorModelController::UpdateFinalAnimSpeed(bool force) {
    if (_curStateAnimation) _curStateAnimation->speed = _isPause && !force ? pausedSpeed : curAniSpeed();
}

void ActorModelController::PauseAnimation() {
    // Pauses are not counted: a second one changes nothing, and a single ResumeAnimation ends
    // them.
    if (!std::exchange(_isPause, true)) UpdateFinalAnimSpeed(false);
}

void ActorModelController::ResumeAnimation() {
    if (std::exchange(_isPause, false)) UpdateFinalAnimSpeed(false);
}

float ActorModelController::CurrentAniSpeed() const {
    return _curStateAnimation ? _curStateAnimation->speed : 1;
}

// ---- Questions ----

bool ActorModelController::HasPassed(float time) const {
    if (!_anim || !_curStateAnimation || _isClipMissing) return true;
    // A loop never ends by itself. Other clips end by the clock, or earlier if the player has
    // stopped.
    return !_isLoopAni && (_aniElapseTime >= time || !_anim->IsPlaying());
}

bool ActorModelController::IsExistAnimation(ANIM_STATE state) const {
    return _anim && _anim->GetState(EnumName(state));
}

bool ActorModelController::IsHaveBoneCamSync() const {
    return std::ranges::any_of(_curEventList, [](const DataRef<AnimEvent>& event) {
        return event->eEventType == ANIMEVENT_TYPE::CAMERA_BONE_ANIMATION;
    });
}

bool ActorModelController::IsHaveRemainedAttackSync() const {
    return !_isLoopAni && std::ranges::any_of(_curEventList, [&](const DataRef<AnimEvent>& event) {
        // An event exactly at the clock's time still counts as remaining, which agrees with
        // FireEvents.
        return AnimEventType::IsAttackSync(event->eEventType) && event->info.timeHit >= _aniElapseTime;
    });
}

bool ActorModelController::IsHaveRemainedOffAnimEvent(ANIMEVENT_TYPE kind) const {
    return !_isLoopAni && std::ranges::any_of(_curEventList, [&](const DataRef<AnimEvent>& event) {
        return event->eEventType == kind && !event->info._screenEffectActive &&
               event->info.timeHit >= _aniElapseTime;
    });
}

float ActorModelController::GetAniElapsedTimeWithoutLoop() const {
    // In a 2 s loop, 4.5 s gives 0.5. The length check keeps fmod from dividing by zero.
    return _isLoopAni && _curAniTotalTime > 0 ? std::fmod(_aniElapseTime, _curAniTotalTime) : _aniElapseTime;
}

int32_t ActorModelController::GetCurLoopIndexWithTime() const {
    return _curAniTotalTime > 0 ? Math::FloorToInt(_aniElapseTime / _curAniTotalTime) : 0;
}

float ActorModelController::GetCurAniNormalizedTime() const {
    return _curStateAnimation ? _curStateAnimation->GetNormalizedTime() : -1;
}

int32_t ActorModelController::GetTotalAnimEventCount(ANIM_STATE state, ANIMEVENT_TYPE kind,
                                                     int32_t runeSkillID) const {
    if (!_curAnimSyncData) return 0;
    return _curAnimSyncData->GetNumAnimEvent(state, ActorAnimSync::GetAnimSyncID(state, runeSkillID), kind);
}

DataRef<ActorAnimSync> ActorModelController::GetSync(ANIM_STATE state, int32_t syncid) const {
    return syncid >= 0 && _curAnimSyncData ? _curAnimSyncData->GetAnimSync(state, syncid) : nullptr;
}
