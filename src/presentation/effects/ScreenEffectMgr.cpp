#include "presentation/effects/ScreenEffectMgr.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorMove.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/managers/GameMgr.h"
#include "core/storage/GameOption.h"
#include "engine/Time.h"
#include "engine/math/Curve.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/ui/RectTransform.h"
#include "presentation/effects/CameraEffects.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/effects/PictureEffects.h"

DESCRIBE_COMPONENT(ScreenEffectMgr, SingletonComponent<ScreenEffectMgr>, FIELDS(bZoomUse))

using enum ScreenEffectType;

namespace {

using Profile = Custom_PostProcessingProfile;

bool IsType(ScreenEffectType type) { return type >= Move && type < End; }

void Run(ScreenEffectProcess& process, float executeTime, float undoTime, float fixedTime,
         const Ref<Actor>& owner = nullptr) {
    process.set_transTime_Execute(executeTime);
    process.set_transTime_Undo(undoTime);
    process.fixedTime = fixedTime;
    process.Execute(owner);
}

float RampValue(float start, float target, float factor, const Curve& curve) {
    return curve.keys.empty() ? Math::LerpUnclamped(start, target, factor) : curve.Evaluate(factor);
}

// Whether the effect shows at all is for the options to say.
template <class Effect>
Routine RampIntensity(Effect Profile::*effect, float target, float duration, Curve curve) {
    const Ref<Profile> profile = Helper_ScreenEffect::GetCustomPP();
    if (!profile) co_return;
    const float start = ((*profile).*effect).intensity;
    if (duration < 0.001f) ((*profile).*effect).intensity = target;
    for (float factor = 0; duration > 0.01f && factor < 1 && profile;) {
        factor = Math::Clamp01(factor + Time::DeltaTime() / duration);
        ((*profile).*effect).intensity = RampValue(start, target, factor, curve);
        co_await NextFrame();
    }
}

}  // namespace

// ---- Life ----

void ScreenEffectMgr::AwakeInstance() {
    _effectList[static_cast<size_t>(Move)] = MakeShared<ScreenEffect_Move>();
    _effectList[static_cast<size_t>(Zoom)] = MakeShared<ScreenEffect_Zoom>();
    _effectList[static_cast<size_t>(Shake)] = MakeShared<ScreenEffect_Shake>();
    _effectList[static_cast<size_t>(DarkChange)] = MakeShared<ScreenEffect_DarkChange>();
    _effectList[static_cast<size_t>(ColorChange)] = MakeShared<ScreenEffect_ColorChange>();
    _effectList[static_cast<size_t>(SpeedChange)] = MakeShared<ScreenEffect_SpeedChange>();
    _effectList[static_cast<size_t>(BackgroundEffect)] = MakeShared<ScreenEffect_BackgroundEffect>();
    _effectList[static_cast<size_t>(LookAtTarget)] = MakeShared<ScreenEffect_LookAtTarget>();
    _effectList[static_cast<size_t>(ObjectShake)] = MakeShared<ScreenEffect_ObjectShake>();
    _effectList[static_cast<size_t>(ZoomForward)] = MakeShared<ScreenEffect_ZoomForward>();
    _effectList[static_cast<size_t>(FadeOutIn)] = MakeShared<ScreenEffect_FadeOutIn>();
    _effectState->fill(true);
}

bool ScreenEffectMgr::InitInstance() {
    GameMgr::eventChangeSceneBegin.Add(Bind<&ScreenEffectMgr::OnChangeScene>(this));
    return true;
}

void ScreenEffectMgr::ReleaseInstance() {
    GameMgr::eventChangeSceneBegin.Remove(Bind<&ScreenEffectMgr::OnChangeScene>(this));
}

void ScreenEffectMgr::OnChangeScene() {
    Clear();
    _effectState->fill(true);
    *ActorMove::_moveSpeedMultiply = 1;
}

void ScreenEffectMgr::Clear() {
    ForceStopEffect();
    ScreenEffectProcess::ClearFlag();
    ScreenEffectProcess::ClearPostEffectController();
    StopAllRoutines();
}

void ScreenEffectMgr::SetDefaultCameraValue(const Ref<Camera>& camera) {
    ScreenEffectProcess::SetDefaultCameraValue(camera);
}

void ScreenEffectMgr::SetDefaultAmbientValue(float intensity, const Color& colour) {
    ScreenEffectProcess::SetDefaultAmbientValue(intensity, colour);
}

// ---- The processes ----

bool ScreenEffectMgr::IsUsableEffect(ScreenEffectType type) {
    return useScreenEffect && IsType(type) && (*_effectState)[static_cast<size_t>(type)];
}

void ScreenEffectMgr::UseBeginEffect(ScreenEffectType type) {
    _effectState->at(static_cast<size_t>(type)) = false;
}
void ScreenEffectMgr::UseEndEffect(ScreenEffectType type) {
    _effectState->at(static_cast<size_t>(type)) = true;
}

Shared<ScreenEffectProcess> ScreenEffectMgr::GetEffectProcess(ScreenEffectType type) const {
    return IsType(type) ? _effectList[static_cast<size_t>(type)] : nullptr;
}

#define TYPED_PROCESS(Kind)                                                                                  \
    Shared<ScreenEffect_##Kind> ScreenEffectMgr::GetEffectProcess_##Kind() {                                 \
        return SharedCast<ScreenEffect_##Kind>(GetEffectProcess(Kind));                                      \
    }
TYPED_PROCESS(Move)
TYPED_PROCESS(Zoom)
TYPED_PROCESS(ZoomForward)
TYPED_PROCESS(Shake)
TYPED_PROCESS(DarkChange)
TYPED_PROCESS(FadeOutIn)
TYPED_PROCESS(ColorChange)
TYPED_PROCESS(SpeedChange)
TYPED_PROCESS(BackgroundEffect)
TYPED_PROCESS(LookAtTarget)
TYPED_PROCESS(ObjectShake)

bool ScreenEffectMgr::IsProcessing(ScreenEffectType type) const {
    const Shared<ScreenEffectProcess> process = GetEffectProcess(type);
    return process && process->isProcessing();
}

bool ScreenEffectMgr::IsProcessing_CameraEffect() const {
    return IsProcessing(Move) || IsProcessing(Zoom) || IsProcessing(Shake) ||
           IsProcessing(BackgroundEffect) || IsProcessing(LookAtTarget);
}

// ---- Starting ----

void ScreenEffectMgr::ApplyEffect_Move(const Vector3& goalPos, float executeTime, float undoTime,
                                       float fixedTime, const Ref<Actor>& owner) {
    if (!IsUsableEffect(Move)) return;
    ScreenEffect_Move& move = *GetEffectProcess_Move();
    move.goalPos = goalPos;
    Run(move, executeTime, undoTime, fixedTime, owner);
}

void ScreenEffectMgr::ApplyEffect_Zoom(float zoomSize, float executeTime, float undoTime, float fixedTime,
                                       const Ref<VirtualCamera>& vcam, bool allowBeOverride,
                                       const Ref<Actor>& owner) {
    if (!bZoomUse) return;
    ScreenEffect_Zoom& zoom = *GetEffectProcess_Zoom();
    if (!zoom._allowBeOverride && (zoom.isProcessing() || zoomSize == 0 || !IsUsableEffect(Zoom))) return;
    zoom._overridenEffect = zoom._allowBeOverride && zoom.isProcessing();
    zoom._allowBeOverride = allowBeOverride;
    zoom.zoomSize = zoomSize;
    zoom.vcam = vcam;
    Run(zoom, executeTime, undoTime, fixedTime, owner);
}

void ScreenEffectMgr::ApplyEffect_Shake(float shakePower, float roughness, float executeTime,
                                        float undoTime) {
    if (!*DataStorage::GameOption::_Camera_shake) return;
    ScreenEffect_Shake& shake = *GetEffectProcess_Shake();
    shake.shakePower = shakePower;
    shake.Roughness = roughness;
    Run(shake, executeTime, undoTime, 0);
}

void ScreenEffectMgr::ApplyEffect_DarkChange(float ambientIntensity, float executeTime, float undoTime,
                                             float fixedTime, const Ref<Actor>& owner) {
    if (!IsUsableEffect(DarkChange)) return;
    ScreenEffect_DarkChange& dark = *GetEffectProcess_DarkChange();
    dark.ambientIntensity = ambientIntensity;
    Run(dark, executeTime, undoTime, fixedTime, owner);
}

void ScreenEffectMgr::ApplyEffect_FadeOutIn(const Color& colour, float /*speed*/, float executeTime,
                                            float undoTime, float fixedTime, const Ref<Actor>& owner) {
    if (!IsUsableEffect(FadeOutIn)) return;
    ScreenEffect_FadeOutIn& fade = *GetEffectProcess_FadeOutIn();
    fade._clr = colour;
    Run(fade, executeTime, undoTime, fixedTime, owner);
}

void ScreenEffectMgr::ApplyEffect_ColorChange(const Color& ambientLight, float executeTime, float undoTime,
                                              float fixedTime) {
    if (!IsUsableEffect(ColorChange)) return;
    ScreenEffect_ColorChange& tint = *GetEffectProcess_ColorChange();
    tint.ambientLight = ambientLight;
    Run(tint, executeTime, undoTime, fixedTime);
}

void ScreenEffectMgr::ApplyEffect_SpeedChange(float timeScale, float executeTime, float undoTime,
                                              float fixedTime, const Ref<Actor>& owner) {
    if (!IsUsableEffect(SpeedChange)) return;
    ScreenEffect_SpeedChange& speed = *GetEffectProcess_SpeedChange();
    speed.set_timeScale(timeScale);
    Run(speed, executeTime, undoTime, fixedTime, owner);
}

void ScreenEffectMgr::ApplyEffect_BackgroundEffect(const std::string& effectName,
                                                   const std::vector<Ref<SceneObject>>& backgroundGroup,
                                                   float executeTime, float undoTime, float fixedTime) {
    if (!IsUsableEffect(BackgroundEffect)) return;
    ScreenEffect_BackgroundEffect& background = *GetEffectProcess_BackgroundEffect();
    background.effectName = effectName;
    background.backgroundGroup = backgroundGroup;
    Run(background, executeTime, undoTime, fixedTime);
}

void ScreenEffectMgr::ApplyEffect_LookAtTarget(const Vector3& cameraPos, const Ref<SceneObject>& target,
                                               float executeTime, float undoTime, float fixedTime) {
    if (!IsUsableEffect(LookAtTarget)) return;
    ScreenEffect_LookAtTarget& look = *GetEffectProcess_LookAtTarget();
    look.cameraPos = cameraPos;
    look.trTarget = target ? &target->GetTransform() : nullptr;
    Run(look, executeTime, undoTime, fixedTime);
}

void ScreenEffectMgr::ApplyEffect_ObjectShake(const Ref<SceneObject>& rectangle, float shakePower,
                                              float executeTime, float undoTime) {
    if (!IsUsableEffect(ObjectShake)) return;
    ScreenEffect_ObjectShake& shake = *GetEffectProcess_ObjectShake();
    shake.ShakeTransform = rectangle ? rectangle->GetComponent<RectTransform>() : nullptr;
    shake.shakePower = shakePower;
    Run(shake, executeTime, undoTime, 0);
}

// ---- Stopping ----

void ScreenEffectMgr::StopEffect_Move() { GetEffectProcess(Move)->Undo(); }
void ScreenEffectMgr::StopEffect_Zoom() { GetEffectProcess(bZoomUse ? Zoom : ZoomForward)->Undo(); }
void ScreenEffectMgr::StopEffect_Shake() { GetEffectProcess(Shake)->Undo(); }
void ScreenEffectMgr::StopEffect_ColorChange() { GetEffectProcess(ColorChange)->Undo(); }
void ScreenEffectMgr::StopEffect_BackgroundEffect() { GetEffectProcess(BackgroundEffect)->Undo(); }
void ScreenEffectMgr::StopEffect_LookAtTarget() { GetEffectProcess(LookAtTarget)->Undo(); }
void ScreenEffectMgr::StopEffect_ObjectShake() { GetEffectProcess(ObjectShake)->Undo(); }

bool ScreenEffectMgr::StopOwned(ScreenEffectType type, const Ref<Actor>& owner, bool forceStop) {
    ScreenEffectProcess& process = *GetEffectProcess(type);
    if (process._owner != owner && !forceStop) return false;
    process.Undo();
    return true;
}

bool ScreenEffectMgr::StopEffect_DarkChange(const Ref<Actor>& owner, bool forceStop) {
    return StopOwned(DarkChange, owner, forceStop);
}

bool ScreenEffectMgr::StopEffect_FadeOutIn(const Ref<Actor>& owner, bool forceStop) {
    return StopOwned(FadeOutIn, owner, forceStop);
}

void ScreenEffectMgr::StopEffect_SpeedChange(const Ref<Actor>& owner, bool forceStop) {
    StopOwned(SpeedChange, owner, forceStop);
}

Ref<Actor> ScreenEffectMgr::GetDarkenOwner() const { return GetEffectProcess(DarkChange)->_owner; }
Ref<Actor> ScreenEffectMgr::GetFadeOutInOwner() const { return GetEffectProcess(FadeOutIn)->_owner; }
Ref<Actor> ScreenEffectMgr::GetSpeedChangeOwner() const { return GetEffectProcess(SpeedChange)->_owner; }
bool ScreenEffectMgr::IsWorkingScreenEffect_SpeedChange() const { return !IsUsableEffect(SpeedChange); }

bool ScreenEffectMgr::UndoInfiniteScreenEffect(const Ref<Actor>& owner, ScreenEffectType type) {
    const Shared<ScreenEffectProcess> process = GetEffectProcess(type);
    return process && !process->IsTimeBasedEffect() && process->isProcessing_Execute() &&
           StopOwned(type, owner, !owner);
}

void ScreenEffectMgr::UndoInfiniteScreenEffect(const Ref<Actor>& owner) {
    for (const ScreenEffectType type : {Move, Zoom, Shake, DarkChange, SpeedChange, FadeOutIn})
        UndoInfiniteScreenEffect(owner, type);
}

void ScreenEffectMgr::StopEffect() {
    for (const Shared<ScreenEffectProcess>& process : _effectList)
        if (process) process->Undo();
}

void ScreenEffectMgr::ForceStopEffect() {
    for (const Shared<ScreenEffectProcess>& process : _effectList)
        if (process) process->Clear();
}

void ScreenEffectMgr::ForceStopEffect(ScreenEffectType type) {
    if (IsProcessing(type)) GetEffectProcess(type)->Clear();
}

void ScreenEffectMgr::FreeIgnoreFlag(ScreenEffectType type) {
    if (IsProcessing(type)) ScreenEffectProcess::RemoveFlag(GetEffectProcess(type)->GetCurIgnoreFlag());
}

// ---- Ramps ----

void ScreenEffectMgr::Restart(RoutineHandle& ramp, Routine routine) {
    ramp.Stop();
    StartRoutine(ramp, std::move(routine));
}

void ScreenEffectMgr::ClearCamPostProcess() {
    std::exchange(_changeVignette, nullptr).Stop();
    std::exchange(_changeChromaticAberration, nullptr).Stop();
    const Ref<Camera> camera = Camera::GetMain();
    if (const Ref<Profile> profile = camera ? camera->GetComponent<Profile>() : nullptr)
        profile->RestoreStrengths();
}

void ScreenEffectMgr::ChangeVignette(float intensity, float duration, const Curve& curve) {
    Restart(_changeVignette, RampIntensity(&Profile::_vignette, intensity, duration, curve));
}

void ScreenEffectMgr::ChangeChromaticAberration(float intensity, float duration, const Curve& curve) {
    Restart(_changeChromaticAberration,
            RampIntensity(&Profile::_chromaticAberration, intensity, duration, curve));
}

void ScreenEffectMgr::ChangePlayerMoveSpeed(float speedFactor, float transitTime, const Curve& curve) {
    Restart(_changePlayerMoveSpeed, RampPlayerMoveSpeed(speedFactor, transitTime, curve));
}

// It can change the course of a battle, so it moves with the battle's step and not with the frame.
Routine ScreenEffectMgr::RampPlayerMoveSpeed(float speedFactor, float transitTime, Curve curve) {
    if (transitTime < 0.001f) {
        SetPlayerMoveSpeedFactor(speedFactor);
        co_return;
    }
    const float start = *ActorMove::_moveSpeedMultiply;
    for (float factor = 0; factor < 1;) {
        factor = Math::Clamp01(factor + Time::FixedStep() / transitTime);
        SetPlayerMoveSpeedFactor(RampValue(start, speedFactor, factor, curve));
        co_await NextFixedStep();
    }
}

void ScreenEffectMgr::SetPlayerMoveSpeedFactor(float speedFactor) {
    *ActorMove::_moveSpeedMultiply = speedFactor;
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage) return;
    for (const Ref<Actor>& actor : stage->GetStandingActors(ActorType::Player))
        actor->actorMove().UpdateMoveSpeed();
}

// ---- The observer ----

static Lasting<ScreenEffectObserver> observer;

ScreenEffectObserver& ScreenEffectObserver::Instance() { return *observer; }

void ScreenEffectObserver::IncDarkChange(const Ref<Actor>& occurActor, float intensive, float executeTime) {
    if (!occurActor || !occurActor->isPlayerType()) return;
    std::erase(pause_occur_list, occurActor);
    pause_occur_list.push_back(occurActor);
    ScreenEffectMgr::Instance()->ApplyEffect_DarkChange(intensive, executeTime, 0.2f, -1, nullptr);
}

void ScreenEffectObserver::DecDarkChange(const Ref<Actor>& occurActor) {
    if (!occurActor || !occurActor->isPlayerType()) return;
    std::erase_if(pause_occur_list, [&](const Ref<Actor>& actor) { return !actor || actor == occurActor; });
    if (pause_occur_list.empty()) ScreenEffectMgr::Instance()->StopEffect_DarkChange(nullptr, false);
}
