/*
 * Accepts the calls for screen effects without changing anything on the screen itself. Each
 * operation ignores its arguments and goes to NotBuilt, and those with a result then return false
 * or an empty reference. Nothing is stored between calls, so starting an effect has no influence
 * on a later query or stop. Only the three instance hooks at the end do without NotBuilt, so
 * setting up and releasing the manager does not reach it.
 */
#include "presentation/ScreenEffectMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(ScreenEffectMgr, SingletonComponent<ScreenEffectMgr>, FIELDS())

bool ScreenEffectMgr::IsUsableEffect(ScreenEffectType) {
    NotBuilt();
    // Reached only if NotBuilt returns; the answer is then no for whichever type was asked.
    return false;
}

void ScreenEffectMgr::UseBeginEffect(ScreenEffectType) { NotBuilt(); }

void ScreenEffectMgr::UseEndEffect(ScreenEffectType) { NotBuilt(); }

Shared<ScreenEffectProcess> ScreenEffectMgr::GetEffectProcess(ScreenEffectType) {
    NotBuilt();
    // The pointer is empty, so a caller has to test it before use.
    return {};
}

bool ScreenEffectMgr::IsProcessing(ScreenEffectType) {
    NotBuilt();
    return false;
}

bool ScreenEffectMgr::IsProcessing_CameraEffect() {
    NotBuilt();
    return false;
}

void ScreenEffectMgr::ApplyEffect_Move(const Vector3&, float, float, float, const Ref<Actor>&) { NotBuilt(); }

// The floats stand side by side and convert freely, so swapped arguments would compile without a
// warning; keep the order of the declaration.
void ScreenEffectMgr::ApplyEffect_Zoom(float, float, float, float, const Ref<Camera>&, bool,
                                       const Ref<Actor>&) {
    NotBuilt();
}

void ScreenEffectMgr::ApplyEffect_Shake(float, float, float, float) { NotBuilt(); }

void ScreenEffectMgr::ApplyEffect_DarkChange(float, float, float, float, const Ref<Actor>&) { NotBuilt(); }

void ScreenEffectMgr::ApplyEffect_FadeOutIn(const Color&, float, float, float, float, const Ref<Actor>&) {
    NotBuilt();
}

void ScreenEffectMgr::ApplyEffect_ColorChange(const Color&, float, float, float) { NotBuilt(); }

void ScreenEffectMgr::ApplyEffect_SpeedChange(float, float, float, float, const Ref<Actor>&) { NotBuilt(); }

void ScreenEffectMgr::ApplyEffect_BackgroundEffect(const std::string&, const std::vector<Ref<SceneObject>>&,
                                                   float, float, float) {
    NotBuilt();
}

void ScreenEffectMgr::ApplyEffect_LookAtTarget(const Vector3&, const Ref<SceneObject>&, float, float, float) {
    NotBuilt();
}

void ScreenEffectMgr::ApplyEffect_ObjectShake(const Ref<SceneObject>&, float, float, float) { NotBuilt(); }

void ScreenEffectMgr::StopEffect_Move() { NotBuilt(); }

void ScreenEffectMgr::StopEffect_Zoom() { NotBuilt(); }

void ScreenEffectMgr::StopEffect_Shake() { NotBuilt(); }

void ScreenEffectMgr::StopEffect_ColorChange() { NotBuilt(); }

void ScreenEffectMgr::StopEffect_BackgroundEffect() { NotBuilt(); }

void ScreenEffectMgr::StopEffect_LookAtTarget() { NotBuilt(); }

void ScreenEffectMgr::StopEffect_ObjectShake() { NotBuilt(); }

// This stop and the one for FadeOutIn report a bool, while the one for SpeedChange returns
// nothing, so callers cannot treat the three alike.
bool ScreenEffectMgr::StopEffect_DarkChange(const Ref<Actor>&, bool) {
    NotBuilt();
    return false;
}

bool ScreenEffectMgr::StopEffect_FadeOutIn(const Ref<Actor>&, bool) {
    NotBuilt();
    return false;
}

void ScreenEffectMgr::StopEffect_SpeedChange(const Ref<Actor>&, bool) { NotBuilt(); }

Ref<Actor> ScreenEffectMgr::GetDarkenOwner() {
    NotBuilt();
    // All three owner queries answer with an empty reference, which a caller has to read as nobody
    // holding the effect.
    return {};
}

Ref<Actor> ScreenEffectMgr::GetFadeOutInOwner() {
    NotBuilt();
    return {};
}

Ref<Actor> ScreenEffectMgr::GetSpeedChangeOwner() {
    NotBuilt();
    return {};
}

bool ScreenEffectMgr::IsWorkingScreenEffect_SpeedChange() {
    NotBuilt();
    return false;
}

// The overload with a type reports a result; the one that takes only the actor does not.
bool ScreenEffectMgr::UndoInfiniteScreenEffect(const Ref<Actor>&, ScreenEffectType) {
    NotBuilt();
    return false;
}

void ScreenEffectMgr::UndoInfiniteScreenEffect(const Ref<Actor>&) { NotBuilt(); }

void ScreenEffectMgr::StopEffect() { NotBuilt(); }

void ScreenEffectMgr::ForceStopEffect() { NotBuilt(); }

void ScreenEffectMgr::ForceStopEffect(ScreenEffectType) { NotBuilt(); }

void ScreenEffectMgr::FreeIgnoreFlag(ScreenEffectType) { NotBuilt(); }

void ScreenEffectMgr::SetDefaultCameraValue(const Ref<Camera>&) { NotBuilt(); }

void ScreenEffectMgr::SetDefaultAmbientValue(float, const Color&) { NotBuilt(); }

void ScreenEffectMgr::OnChangeScene() { NotBuilt(); }

void ScreenEffectMgr::Clear() { NotBuilt(); }

void ScreenEffectMgr::ClearCamPostProcess() { NotBuilt(); }

void ScreenEffectMgr::ChangeVignette(float, float, const Curve&) { NotBuilt(); }

void ScreenEffectMgr::ChangeChromaticAberration(float, float, const Curve&) { NotBuilt(); }

void ScreenEffectMgr::ChangePlayerMoveSpeed(float, float, const Curve&) { NotBuilt(); }

void ScreenEffectMgr::SetPlayerMoveSpeedFactor(float) { NotBuilt(); }

void ScreenEffectMgr::AwakeInstance() {}

// There is nothing to prepare, so this cannot fail, and ReleaseInstance has nothing to give back.
bool ScreenEffectMgr::InitInstance() { return true; }

void ScreenEffectMgr::ReleaseInstance() {}
