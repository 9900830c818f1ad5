/*
 * Screen effects that move, zoom, shake or turn the camera, or shake a rectangle of the UI. Each
 * has a routine that brings it in, one that takes it back, and an ApplyDefault() that sets the
 * resting state at once. The routines advance a factor from 0 to 1 frame by frame and can be cut
 * short by an ignore flag. Several share _movingCameraPos, the camera's place without any tremble,
 * so one effect can build on where another has put it.
 */
#include "presentation/effects/CameraEffects.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/util/ExtendMath.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/ui/RectTransform.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/cameras/VirtualCamera.h"
#include "presentation/scenery/EnvScrollCamera.h"

using enum ScreenEffectFlag;

static Ref<Transform> MainCameraTransform() {
    const Ref<Camera> camera = Camera::GetMain();
    return camera ? &camera->GetTransform() : nullptr;
}

static Vector2 RandomInCircle() {
    const float angle = Random::Range(0.0f, 2 * Math::pi);
    // The root spreads the points evenly over the disc. A value of 0.25 gives a radius of 0.5, and
    // the inner half of the radius does hold a quarter of the area. Without it they would crowd in
    // the middle.
    return Vector2(std::cos(angle), std::sin(angle)) * std::sqrt(Random::Value());
}

// ---- Move ----

void ScreenEffect_Move::ApplyDefault() {
    *_movingCameraPos = GetDefaultCameraPos();
    if (const Ref<Transform> camera = MainCameraTransform()) camera->SetPosition(*_movingCameraPos);
}

Routine ScreenEffect_Move::OnProcess_Execute(float _trans_speed) { return MoveTo(goalPos, _trans_speed); }
Routine ScreenEffect_Move::OnProcess_Undo(float _trans_speed) {
    return MoveTo(GetDefaultCameraPos(), _trans_speed);
}

// The goal is taken by value because the routine goes on after the caller's own value is gone.
Routine ScreenEffect_Move::MoveTo(Vector3 goal, float speed) {
    const Ref<Transform> camera = MainCameraTransform();
    if (!camera) co_return;
    const Vector3 start = camera->GetPosition();
    for (Transition way(speed, IgnoreCameraMove, Transition::RealTime); !way.IsDone();) {
        co_await EndOfFrame();
        // The camera may have been destroyed during the wait, so it is tested again before each
        // write.
        if (!camera || !way.Step()) break;
        *_movingCameraPos = ExtendMath::Lerp(start, goal, ExtendMath::EaseOutCirc(0, 1, way.factor));
        camera->SetPosition(*_movingCameraPos);
    }
}

// ---- Zoom ----

ScreenEffect_Zoom::Lens ScreenEffect_Zoom::FindLens() const {
    // The first lens that exists wins, from the effect's own camera down to the main one. The
    // pointer leads into a component, so the routines ask again after each wait instead of keeping
    // it.
    if (vcam) return {&vcam->fieldOfView, GetDefaultCameraFov()};
    if (const Ref<BattleStage> stage = CurStage(); stage && stage->vCam)
        return {&stage->vCam->fieldOfView, defaultFOV};
    if (const Ref<SmoothFollow> follow = SmoothFollow::OnMainCamera())
        return {&follow->offsetFOV, defaultFOV};
    if (const Ref<Camera> camera = Camera::GetMain()) return {&camera->fieldOfView, GetDefaultCameraFov()};
    return {};
}

void ScreenEffect_Zoom::ApplyDefault() {
    float* value = FindLens().value;
    if (const Ref<SmoothFollow> follow = SmoothFollow::OnMainCamera();
        follow && value == &follow->offsetFOV) {
        follow->offsetFOV = defaultFOV;  // or it would write the zoom back in the next frame, for good
        value = &Camera::GetMain()->fieldOfView;
    }
    if (value != nullptr) *value = GetDefaultCameraFov();
}

Routine ScreenEffect_Zoom::OnProcess_Execute(float _trans_speed) {
    if (FindLens().value == nullptr) co_return;
    const float start = *FindLens().value;
    // When another zoom is overridden, the start is already zoomed and must not become the value
    // to return to.
    if (!_overridenEffect) defaultFOV = start;
    // With a follow camera zooms do not add up. From a default of 0 and a start of -10, a zoom of
    // 15 goes to -15, not to -25.
    const float goal = (SmoothFollow::OnMainCamera() ? defaultFOV : start) - zoomSize;
    for (Transition way(_trans_speed, IgnoreCameraZoom, Transition::RealTime); !way.IsDone();) {
        co_await EndOfFrame();
        if (!way.Step()) break;
        if (const Lens lens = FindLens(); lens.value)
            *lens.value = ExtendMath::EaseInCirc(start, goal, way.factor);
    }
}

Routine ScreenEffect_Zoom::OnProcess_Undo(float _trans_speed) {
    if (FindLens().value == nullptr) co_return;
    const float start = *FindLens().value;
    // Goes back from the value found now, so it also works when the zoom was cut short.
    for (Transition way(_trans_speed, IgnoreCameraZoom, Transition::RealTime); !way.IsDone();) {
        co_await EndOfFrame();
        if (!way.Step()) break;
        if (const Lens lens = FindLens(); lens.value)
            *lens.value = ExtendMath::EaseInOutElastic(start, lens.rest, way.factor);
    }
}

// ---- Shake ----

void ScreenEffect_Shake::ApplyDefault() {
    if (*SmoothFollow::_instance) (*SmoothFollow::_instance)->SetShakeOffset(defaultPos);
}

Routine ScreenEffect_Shake::OnProcess_Execute(float _trans_speed) {
    if (!Camera::GetMain()) co_return;
    // Scaled in place, and the undo relies on the scaled value. Run this once for each effect, or
    // the shake is divided again.
    shakePower /= 80;
    // With time stopped Jolt() would never finish, because it counts scaled time.
    if (Time::GetScale() <= 0) co_return;
    step = Random::Range(0, 4);
    // The speed is in runs a second: 2 gives a shake of half a second.
    co_await Jolt(1 / _trans_speed, false);
}

Routine ScreenEffect_Shake::OnProcess_Undo(float _trans_speed) {
    if (Camera::GetMain() && Time::GetScale() > 0) co_await Jolt(1 / _trans_speed, true);
    // Runs even when the shake was skipped or cut short, so no offset is left on the camera.
    ApplyDefault();
}

Routine ScreenEffect_Shake::Jolt(float duration, bool diesAway) {
    static constexpr Vector3 corners[] = {{-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
    float interval = 1;
    for (float elapsed = 0; elapsed < duration && !IsFlag(IgnoreCameraShake);) {
        // Each corner is held until the interval is full again: a Roughness of 20 gives a new one
        // about every 0.05 seconds. Starting at 1 makes the first jolt immediate, and the exact
        // comparison works because the clamp ends at exactly 1.
        if (interval == 1) {
            _shake_pos = corners[step] * 0.2f * shakePower;
            // The fading is worked out when a corner is taken, so the strength falls in steps.
            if (diesAway) _shake_pos *= ExtendMath::EaseOutExpo(1, 0, elapsed / duration);
            step = (step + 1) % 4;
            interval = 0;
        }
        interval = Math::Clamp01(interval + Time::DeltaTime() * Roughness);
        if (*SmoothFollow::_instance) (*SmoothFollow::_instance)->SetShakeOffset(defaultPos + _shake_pos);
        elapsed += Time::DeltaTime();
        co_await NextFrame();
    }
}

// ---- A rectangle's shake ----

void ScreenEffect_ObjectShake::ApplyDefault() {
    if (ShakeTransform) ShakeTransform->SetAnchoredPosition({});
}

Routine ScreenEffect_ObjectShake::OnProcess_Execute(float _trans_speed) { return Jolt(_trans_speed, false); }
Routine ScreenEffect_ObjectShake::OnProcess_Undo(float _trans_speed) { return Jolt(_trans_speed, true); }

Routine ScreenEffect_ObjectShake::Jolt(float speed, bool diesAway) {
    for (Transition way(speed, IgnoreCameraShake, Transition::RealTime); way.Step();) {
        const float power = shakePower * (diesAway ? 1 - way.factor : 1);
        // While the game is paused the rectangle holds still, but the transition runs on in real
        // time.
        if (ShakeTransform && Time::GetScale() > 0)
            ShakeTransform->SetAnchoredPosition(RandomInCircle() * power);
        // No wait after the last step, so the routine ends in the same frame.
        if (!way.IsDone()) co_await NextFrame();
    }
}

// ---- Looking at a target ----

void ScreenEffect_LookAtTarget::ApplyDefault() {
    *_movingCameraPos = GetDefaultCameraPos();
    if (const Ref<Transform> camera = MainCameraTransform()) {
        camera->SetPosition(GetDefaultCameraPos());
        camera->SetRotation(GetDefaultCameraRoation());
    }
    *EnvScrollCamera::isPause = false;
}

Routine ScreenEffect_LookAtTarget::OnProcess_Execute(float _trans_speed) {
    *EnvScrollCamera::isPause = true;
    const Ref<Transform> camera = MainCameraTransform();
    if (!camera) co_return;
    const Vector3 start = camera->GetPosition();
    // A point straight ahead, used when there is no target and as the point to look back to in the
    // undo.
    _defaultCameraLookAtPos = start + camera->GetForward() * 50;
    for (Transition way(_trans_speed, IgnoreLookAtTarget, Transition::GameTime); !way.IsDone();) {
        co_await EndOfFrame();
        if (!way.Step()) break;
        // The target is asked for its place at each step, so the view follows it while the camera
        // travels.
        Place(ExtendMath::Lerp(start, cameraPos, ExtendMath::EaseOutCirc(0, 1, way.factor)), GetTargetPos());
    }
    co_await NextFrame();
}

Routine ScreenEffect_LookAtTarget::OnProcess_Undo(float _trans_speed) {
    if (const Ref<Transform> camera = MainCameraTransform()) {
        const Vector3 start = camera->GetPosition();
        // Fixed at the start. The undo eases the point looked at, not the rotation: at a t of 0.5
        // the camera looks at the middle between this point and the stored one.
        const Vector3 lookFrom = GetTargetPos();
        for (Transition way(_trans_speed, IgnoreLookAtTarget, Transition::GameTime); !way.IsDone();) {
            co_await EndOfFrame();
            if (!way.Step()) break;
            const float t = ExtendMath::EaseOutCirc(0, 1, way.factor);
            Place(ExtendMath::Lerp(start, GetDefaultCameraPos(), t),
                  ExtendMath::Lerp(lookFrom, _defaultCameraLookAtPos, t));
        }
    }
    *EnvScrollCamera::isPause = false;
}

void ScreenEffect_LookAtTarget::Place(const Vector3& position, const Vector3& lookAt) {
    *_movingCameraPos = position;
    // The shared position above is kept up to date even when there is no camera to move.
    const Ref<Transform> camera = MainCameraTransform();
    if (!camera) return;
    camera->SetPosition(position);
    camera->LookAt(lookAt);
}

Vector3 ScreenEffect_LookAtTarget::GetTargetPos() const {
    return trTarget ? trTarget->GetPosition() : _defaultCameraLookAtPos;
}

// ---- Forward ----

void ScreenEffect_ZoomForward::ApplyDefault() {
    const Ref<BattleStage> stage = CurStage();
    const Ref<Transform> camera = MainCameraTransform();
    if (stage && stage->vCamParentTransfrom)
        stage->vCamParentTransfrom->SetLocalPosition(*_movingCameraPos);
    else if (camera)
        camera->SetPosition(*_movingCameraPos);
    // With a stage the shared position counts as a local one. This comes last, so it also replaces
    // the world position set just above when the stage has no parent for its camera.
    if (stage && camera) camera->SetLocalPosition(*_movingCameraPos);
}

Routine ScreenEffect_ZoomForward::OnProcess_Execute(float _trans_speed) {
    const Ref<Transform> camera = MainCameraTransform();
    if (!camera) co_return;
    if (const Ref<BattleStage> stage = CurStage(); stage && stage->_trackDolly) {
        // Remembered for the undo. Until then the dolly keeps its point on the path and has no
        // lag.
        _track = stage->_trackDolly;
        _track->damping = Vector3::zero;
        _track->autoDolly = false;
    }
    // Has to be read before the first step, since the undo returns to it.
    defaultPos = camera->GetLocalPosition();
    if (Time::GetScale() <= 0) co_return;
    // Counts its own factor in unscaled time, so once begun the move does not slow down with the
    // game.
    for (float f = 0; f < 1 && camera && !IsFlag(IgnoreCameraZoomFoward);) {
        f = Math::Clamp01(f + Time::UnscaledDeltaTime() * _trans_speed);
        camera->SetLocalPosition(
            ExtendMath::Lerp(defaultPos, defaultPos + camera->GetForward() * shakePower, f));
        if (f < 1) co_await NextFrame();
    }
}

Routine ScreenEffect_ZoomForward::OnProcess_Undo(float _trans_speed) {
    const Ref<Transform> camera = MainCameraTransform();
    for (float f = 0; f < 1 && camera && !IsFlag(IgnoreCameraZoomFoward);) {
        f = Math::Clamp01(f + Time::UnscaledDeltaTime() * _trans_speed);
        // Starts from the present place at each step, so the shares multiply: factors of 0.25 and
        // 0.5 leave 0.75 and then 0.375 of the way. The last step, at 1, lands exactly on the
        // stored place.
        camera->SetLocalPosition(ExtendMath::Lerp(camera->GetLocalPosition(), defaultPos, f));
        if (f < 1) co_await NextFrame();
    }
    if (!_track) co_return;
    const DefaultTrackValue& track = GetDefaultTrackValue();
    // The dolly gets the default damping, not what it had before the effect. This is reached even
    // when the flag ended the move early.
    _track->damping = {track.xDamping, track.yDamping, track.zDamping};
    _track->autoDolly = true;
}

// ---- A boss's blow ----

void ScreenEffect_BossAttack::ApplyDefault() {
    if (const Ref<Transform> camera = MainCameraTransform()) camera->SetPosition(*_movingCameraPos);
}

Routine ScreenEffect_BossAttack::OnProcess_Execute(float _trans_speed) {
    return Tremble(_trans_speed, false);
}
Routine ScreenEffect_BossAttack::OnProcess_Undo(float _trans_speed) { return Tremble(_trans_speed, true); }

Routine ScreenEffect_BossAttack::Tremble(float speed, bool diesAway) {
    const Ref<Transform> camera = MainCameraTransform();
    for (Transition way(speed, IgnoreCameraShake, Transition::GameTime); camera && way.Step();) {
        const float power = shakePower * (diesAway ? 1 - way.factor : 1);
        // Each tremble is laid around the shared position, not around the camera's last place, so
        // the camera does not wander off.
        if (Time::GetScale() > 0) camera->SetPosition(*_movingCameraPos + Vector3(RandomInCircle() * power));
        co_await NextFrame();
    }
}
