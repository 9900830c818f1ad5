/*
 * Runs the effects that change light, colour, game speed, scenery, fade and vignette over time.
 * Each pairs an execute routine, which moves a value to its goal, with an undo that moves it back,
 * both through one shared stepping routine. That routine starts from the value it finds, so an
 * undo that follows a half-finished execute goes on without a jump. ApplyDefault sets the resting
 * state at once, with no transition. Darkening, colour and background all write the same global
 * ambient light, so they can affect one another.
 */
#include "presentation/effects/PictureEffects.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/managers/TimeMgr.h"
#include "core/util/ExtendMath.h"
#include "engine/Time.h"
#include "engine/space/Camera.h"
#include "engine/space/Lighting.h"
#include "engine/world/Transform.h"
#include "presentation/effects/Custom_PostProcessingProfile.h"
#include "presentation/effects/FadeCamera.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/effects/ScreenEffectMgr.h"

using enum ScreenEffectFlag;

// ---- Darkening ----

void ScreenEffect_DarkChange::ApplyDefault() {
    Lighting::SetAmbientIntensity(_defaultAmbientValue->ambientIntensity);
    Lighting::SetAmbientColor(_defaultAmbientValue->ambientLight);
}

Routine ScreenEffect_DarkChange::OnProcess_Execute(float _trans_speed) {
    return DimTo(ambientIntensity, _trans_speed);
}

Routine ScreenEffect_DarkChange::OnProcess_Undo(float _trans_speed) {
    // The model's ambient setting and the HUDs wait until the light is back, since the code below
    // runs only when DimTo has finished.
    co_await DimTo(_defaultAmbientValue->ambientIntensity, _trans_speed);
    if (_owner && _owner->actorModel().modelController())
        _owner->actorModel().modelController()->SetMaterial_Ambient(true);
    if (const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage) {
        stage->ShowActorHUD(ActorType::Player, true);
        stage->ShowActorHUD(ActorType::Enemy, true);
    }
}

Routine ScreenEffect_DarkChange::DimTo(float goal, float speed) {
    const float start = Lighting::GetAmbientIntensity();
    for (Transition way(speed, IgnoreDarkChange, Transition::GameTime); way.Step();) {
        const float intensity = ExtendMath::Lerp(start, goal, way.factor);
        Lighting::SetAmbientIntensity(intensity);
        // Scales the saved colour, not the current one, or the dimming would compound from frame
        // to frame. From intensity 1 to a goal of 0.2, factor 0.5 gives 0.6, and the colour
        // becomes 0.6 times the saved one.
        Lighting::SetAmbientColor(_defaultAmbientValue->ambientLight * intensity);
        co_await NextFrame();
    }
}

// ---- Colour ----

void ScreenEffect_ColorChange::ApplyDefault() {
    Lighting::SetAmbientColor(_defaultAmbientValue->ambientLight);
}

Routine ScreenEffect_ColorChange::OnProcess_Execute(float _trans_speed) {
    return TintTo(ambientLight, _trans_speed);
}

Routine ScreenEffect_ColorChange::OnProcess_Undo(float _trans_speed) {
    return TintTo(_defaultAmbientValue->ambientLight, _trans_speed);
}

Routine ScreenEffect_ColorChange::TintTo(Color goal, float speed) {
    const Color start = Lighting::GetAmbientColor();
    for (Transition way(speed, IgnoreColorChange, Transition::GameTime); way.Step();) {
        Lighting::SetAmbientColor(Color::Lerp(start, goal, way.factor));
        co_await NextFrame();
    }
}

// ---- Speed ----

void ScreenEffect_SpeedChange::set_timeScale(float value) {
    // The lower bound keeps the goal away from 0, which ScaleTo takes for a pause: 0 becomes 0.1,
    // and 20 becomes 10.
    _timeScale = ExtendMath::Clamp(value, 0.1f, 10.0f);
}

void ScreenEffect_SpeedChange::ApplyDefault() {
    Time::SetScale(1);
    _owner = nullptr;
}

Routine ScreenEffect_SpeedChange::OnProcess_Execute(float _trans_speed) {
    return ScaleTo(_timeScale, _trans_speed);
}

Routine ScreenEffect_SpeedChange::OnProcess_Undo(float _trans_speed) {
    // Returns to the scale that belongs to the current auto-battle type, which need not be 1. It
    // is read once, when the undo begins.
    const float goal =
        TimeMgr::Instance()->GetBattleTimeScale(BattleDataMgr::Instance()->control->curAutoBattleType);
    co_await ScaleTo(goal, _trans_speed);
    _owner = nullptr;
}

Routine ScreenEffect_SpeedChange::ScaleTo(float goal, float speed) {
    // A way that began at the 0 of a pause would lead back into it.
    while (Time::GetScale() <= 0 && !IsFlag(IgnoreSpeedChange)) co_await NextFrame();
    const float start = Time::GetScale();
    // Uses real time, because game time would itself run faster or slower with the scale being
    // changed.
    for (Transition way(speed, IgnoreSpeedChange, Transition::RealTime); way.Step();) {
        // Writes nothing while a pause holds the scale at 0, or the effect would set the game
        // running again. The last step sets the goal itself, so no rounding from the interpolation
        // remains.
        if (Time::GetScale() > 0)
            Time::SetScale(way.IsDone() ? goal : ExtendMath::Lerp(start, goal, way.factor));
        co_await NextFrame();
    }
}

// ---- Background ----

void ScreenEffect_BackgroundEffect::ApplyDefault() {
    Lighting::SetAmbientIntensity(_defaultAmbientValue->ambientIntensity);
    BringSceneryBack();
}

Routine ScreenEffect_BackgroundEffect::OnProcess_Execute(float _trans_speed) {
    // The scenery is swapped for the effect only when the ambient light has reached 0, which
    // covers the change.
    co_await DimTo(0, _trans_speed);
    SetVisible_BackgroundGroup(false);
    LoadBGEffect();
}

Routine ScreenEffect_BackgroundEffect::OnProcess_Undo(float _trans_speed) {
    // Mirrors the execute: the scenery returns while the ambient light is still down, and only
    // then does the light rise.
    BringSceneryBack();
    co_await DimTo(_defaultAmbientValue->ambientIntensity, _trans_speed);
}

Routine ScreenEffect_BackgroundEffect::DimTo(float goal, float speed) {
    const float start = Lighting::GetAmbientIntensity();
    for (Transition way(speed, IgnoreBackgroundEffect, Transition::GameTime); way.Step();) {
        Lighting::SetAmbientIntensity(ExtendMath::Lerp(start, goal, way.factor));
        co_await NextFrame();
    }
}

// The group is cleared last because SetVisible_BackgroundGroup needs it. Once it is empty, a
// second call switches no scenery.
void ScreenEffect_BackgroundEffect::BringSceneryBack() {
    ReleaseBGEffect();
    SetVisible_BackgroundGroup(true);
    backgroundGroup.clear();
}

void ScreenEffect_BackgroundEffect::SetVisible_BackgroundGroup(bool is_on) {
    for (const Ref<SceneObject>& object : backgroundGroup)
        if (object) object->SetActive(is_on);
}

void ScreenEffect_BackgroundEffect::LoadBGEffect() {
    // Releases an earlier effect first, so that at most one is held in _bgEffect.
    ReleaseBGEffect();
    const Ref<Camera> camera = Camera::GetMain();
    if (!camera) return;
    const Vector3 forward = camera->GetTransform().GetForward();
    const Ref<FXEffect> effect =
        FXEffectMgr::Instance()->CreateFXEffect_BGEffect(effectName, forward * BG_EFFECT_DISTANCE, -forward);
    if (!effect) return;
    _bgEffect = &effect->GetTransform();
    // Detached from any parent, since OnMoveEffectProcess places it in the world each frame.
    effect->GetObject()->SetParent(nullptr);
    effect->SetLifeTime(fixedTime);
    StartMoveEffectProcess();
}

void ScreenEffect_BackgroundEffect::ReleaseBGEffect() {
    // The routine stops first so that it cannot move an effect already given back. Emptying
    // _bgEffect before the release means that a second call finds nothing to do, and an inactive
    // effect is left alone.
    StopMoveEffectProcess();
    const Ref<Transform> shown = std::exchange(_bgEffect, nullptr);
    if (!shown || !shown->GetObject()->IsActive()) return;
    try {
        shown->GetObject()->GetComponentInChildren<FXEffect>()->Release();
    } catch (const std::exception&) {
        // Its pool may be gone with the scene already.
    }
}

void ScreenEffect_BackgroundEffect::StartMoveEffectProcess() {
    // Ends the previous routine, so that two never move the effect at once.
    StopMoveEffectProcess();
    ScreenEffectMgr::Instance()->StartRoutine(_moveEffectProcess, OnMoveEffectProcess());
}

void ScreenEffect_BackgroundEffect::StopMoveEffectProcess() {
    std::exchange(_moveEffectProcess, nullptr).Stop();
}

Routine ScreenEffect_BackgroundEffect::OnMoveEffectProcess() {
    // Checked anew every frame, because the camera or the effect may go away between two frames.
    while (Camera::GetMain() && _bgEffect && _bgEffect->GetObject()->IsActive()) {
        const Ref<Camera> camera = Camera::GetMain();
        const Vector3 eye = camera->GetTransform().GetPosition();
        const Vector3 facing = -camera->GetTransform().GetForward();
        _bgEffect->SetForward(facing);
        // Keeps the effect's depth along the view but drops its sideways offset, so it stays
        // centred. With the eye at the origin, facing (0, 0, -1) and the effect at (3, 0, 10), the
        // dot product is -10 and the new position is (0, 0, 10).
        _bgEffect->SetPosition(eye + facing * Vector3::Dot(_bgEffect->GetPosition() - eye, facing));
        // The scale follows the orthographic size: a view twice as large gets an effect twice as
        // large.
        _bgEffect->SetLocalScale(Vector3::one * (camera->orthographicSize * MUL_EFFECT_SCALE));
        co_await NextFrame();
    }
    // Having ended by itself, the routine clears its own handle, so that StopMoveEffectProcess
    // does not act on a finished one.
    _moveEffectProcess = nullptr;
}

// ---- Fade ----

Ref<FadeCamera> ScreenEffect_FadeOutIn::GetCurFadeCamera(bool bToUndo, bool bReset) {
    // An undo without reset keeps to the component that the execute used, even if another camera
    // has become the main one since. Otherwise the current main camera is asked, and given a
    // FadeCamera if it has none. The result can be null.
    if (bToUndo && !bReset) return _fadecam;
    const Ref<Camera> camera = Camera::GetMain();
    if (!camera) return nullptr;
    _fadecam = camera->GetComponent<FadeCamera>();
    if (!_fadecam) _fadecam = camera->GetObject()->AddComponent<FadeCamera>();
    return _fadecam;
}

void ScreenEffect_FadeOutIn::ApplyDefault() {
    const Ref<FadeCamera> fade = GetCurFadeCamera(true, true);
    if (!fade) return;
    fade->setOpacity(1);  // the next fade begins at the opacity that it finds
    fade->SetEnabled(false);
}

Routine ScreenEffect_FadeOutIn::OnProcess_Execute(float _trans_speed) {
    const Ref<FadeCamera> fade = GetCurFadeCamera(false, true);
    if (fade) {
        fade->SetEnabled(true);
        fade->setColor(_clr);
    }
    // The colour's alpha is the goal opacity, so a lower alpha hides more of the picture. From
    // opacity 1 to an alpha of 0.25, the halfway value is 0.625.
    co_await FadeTo(fade, _clr.a, _trans_speed);
}

Routine ScreenEffect_FadeOutIn::OnProcess_Undo(float _trans_speed) {
    const Ref<FadeCamera> fade = GetCurFadeCamera(true, false);
    co_await FadeTo(fade, 1, _trans_speed);
    // Switched off only after the opacity is back at 1, so the picture does not jump.
    if (fade) fade->SetEnabled(false);
}

Routine ScreenEffect_FadeOutIn::FadeTo(Ref<FadeCamera> fade, float goal, float speed) {
    // Without a FadeCamera the loop still runs, so the effect takes its usual time though nothing
    // is drawn.
    const float start = fade ? fade->getOpacity() : 1;
    for (Transition way(speed, IgnoreFadeOutIn, Transition::GameTime); way.Step();) {
        if (fade) fade->setOpacity(ExtendMath::Lerp(start, goal, way.factor));
        co_await NextFrame();
    }
}

// ---- Vignette ----

void ScreenEffect_Vignette::ApplyDefault() {
    if (const auto profile = Helper_ScreenEffect::GetCustomPP())
        profile->_vignette.intensity = _savedIntensity;
}

Routine ScreenEffect_Vignette::OnProcess_Execute(float _trans_speed) {
    // The strength must be saved before RampTo changes it, as both the undo and ApplyDefault
    // return to it.
    if (const auto profile = Helper_ScreenEffect::GetCustomPP())
        _savedIntensity = profile->_vignette.intensity;
    return RampTo(intensity, _trans_speed);
}

Routine ScreenEffect_Vignette::OnProcess_Undo(float _trans_speed) {
    return RampTo(_savedIntensity, _trans_speed);
}

Routine ScreenEffect_Vignette::RampTo(float goal, float speed) {
    const Ref<Custom_PostProcessingProfile> profile = Helper_ScreenEffect::GetCustomPP();
    const float start = profile ? profile->_vignette.intensity : 0;
    // Testing the profile first ends the loop at once when there is none, unlike FadeTo, which
    // lets the time pass. The strength goes to the component's field, and its OnUpdate carries it
    // into the profile.
    for (Transition way(speed, None, Transition::GameTime); profile && way.Step();) {
        profile->_vignette.intensity = ExtendMath::Lerp(start, goal, way.factor);
        co_await NextFrame();
    }
}
