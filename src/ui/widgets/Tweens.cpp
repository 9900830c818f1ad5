/*
 * Moves colours, positions, rotations, scales and alphas from a start to an end, frame by frame.
 * The tweens derived from TweenCustom pass the seconds of a frame to Play, which advances the
 * shared factor from 0 to 1 and calls Show to write the value. Fading out and steady rotation go
 * their own way past Play. TweenCanvasAlpha keeps a factor of its own, and the mesh component only
 * passes on a mesh that has changed.
 */
#include "ui/widgets/Tweens.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/math/Quaternion.h"
#include "engine/space/Mesh.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

DESCRIBE_COMPONENT(TweenCustom, Component, FIELDS(animationCurve, duration))
DESCRIBE_COMPONENT(TweenColorCustom, TweenCustom,
                   FIELDS(colorPlayType, startColor, EndColor, childObj, rectList))
DESCRIBE_COMPONENT(TweenPositionCustom, TweenCustom, FIELDS(positionPlayType, startPos, endPos))
DESCRIBE_COMPONENT(TweenRotationCustom, TweenCustom, FIELDS(rotationPlayType, startRot, endRot))
DESCRIBE_COMPONENT(TweenScaleCustom, TweenCustom, FIELDS(PlayType, startScale, endScale))
DESCRIBE_COMPONENT(TweenCanvasAlpha, Component,
                   FIELDS(_canvasGroup, _alphaCurve, _maxTime, _loop, _startOnEnable), OPERATIONS(SetToMax))
DESCRIBE_COMPONENT(UI_CustomMeshRenderer, Component, FIELDS(_mesh))

static Vector3 Between(const Vector3& from, const Vector3& to, float factor) {
    // The clamp keeps a curve that runs below 0 or above 1 between the two ends.
    return from + (to - from) * Math::Clamp01(factor);
}

// How far a frame leads; without a length, to the end.
static float ShareOf(float seconds, float length) { return length > 0 ? seconds / length : 1; }

void TweenCustom::Play(TweenType type, float seconds) {
    if (type != TweenType::Once && type != TweenType::Loop && type != TweenType::PingPong) return;
    // With a duration of 0.5 a frame of 0.1 s adds 0.2. The end is shown when the factor reaches
    // 1; only the next call stops the tween or starts it over.
    if (factor < 1) {
        factor = Math::Clamp01(factor + ShareOf(seconds, duration));
        Show();
    } else if (type == TweenType::Once) {
        SetEnabled(false);
    } else {
        // With the ends exchanged, the way back is another run of the factor from 0 to 1.
        if (type == TweenType::PingPong) TurnRound();
        factor = 0;
    }
}

// ---- Colour ----

void TweenColorCustom::OnCreate() {
    render = GetComponent<Graphic>();
    if (childObj) renderList.push_back(childObj->GetComponent<Graphic>());
    for (const Ref<RectTransform>& rect : rectList)
        if (rect) renderList.push_back(rect->GetComponent<Graphic>());
    // This type runs the factor downwards, so it has to start full.
    if (colorPlayType == TweenType::OnlyAlpha) factor = 1;
}

void TweenColorCustom::OnUpdate() {
    if (colorPlayType == TweenType::OnlyAlpha)
        FadeOut();
    else
        Play(colorPlayType, Time::DeltaTime());
}

void TweenColorCustom::Show() {
    if (render) render->SetRendererColor(Color::Lerp(startColor, EndColor, factor));
}

void TweenColorCustom::TurnRound() { std::swap(startColor, EndColor); }

void TweenColorCustom::FadeOut() {
    // The alpha of 0 was written in the frame before, so the component can go off now.
    if (factor <= 0) return SetEnabled(false);
    factor = Math::Clamp01(factor - ShareOf(Time::DeltaTime(), duration));
    if (render) render->SetRendererAlpha(factor);
    // An entry is empty if its object has no graphic.
    for (const Ref<Graphic>& graphic : renderList)
        if (graphic) graphic->SetRendererAlpha(factor);
}

// ---- Position, rotation, scale ----

void TweenPositionCustom::OnUpdate() { Play(positionPlayType, Time::DeltaTime()); }

void TweenPositionCustom::Show() {
    GetRect().SetAnchoredPosition3D(Between(startPos, endPos, animationCurve.Evaluate(factor)));
}

Routine TweenPositionCustom::startTweenPosition() {
    co_await NextFrame();
    factor = 0;
    // The x of both ends counts from where the object stands: with the object at 100, a start of
    // -300 becomes -200.
    const float x = GetRect().GetAnchoredPosition().x;
    startPos.x += x;
    endPos.x += x;
    while (factor < 1) {
        // Unscaled time keeps the motion going while the game's time is slowed or stopped.
        factor = Math::Clamp01(factor + ShareOf(Time::UnscaledDeltaTime(), duration));
        Show();
        if (factor >= 1) GetObject()->SetActive(false);
        co_await NextFrame();
    }
}

void TweenRotationCustom::OnUpdate() {
    // A loop turns steadily about z and leaves out the curve: from 0 to 360 in 2 seconds makes 180
    // a second.
    if (rotationPlayType == TweenType::Loop)
        GetTransform().Rotate({0, 0, (endRot.z - startRot.z) * Time::DeltaTime() / duration});
    else
        Play(rotationPlayType, Time::DeltaTime());
}

void TweenRotationCustom::Show() {
    GetTransform().SetRotation(Quaternion::Euler(Between(startRot, endRot, animationCurve.Evaluate(factor))));
}

// Frames of uneven length do not show in a pulse.
float TweenScaleCustom::SmoothedStep() {
    const float step = Time::DeltaTime();
    // The first step is taken as it is; later ones move a fifth of the way to the real one. After
    // 0.01, a frame of 0.06 counts as 0.02.
    smoothedStep = smoothedStep == 0 ? step : Math::Lerp(smoothedStep, step, 0.2f);
    return smoothedStep;
}

void TweenScaleCustom::OnUpdate() {
    Play(PlayType, PlayType == TweenType::PingPong ? SmoothedStep() : Time::DeltaTime());
}

void TweenScaleCustom::Show() { GetTransform().SetLocalScale(Between(startScale, endScale, factor)); }

// ---- Canvas group ----

void TweenCanvasAlpha::OnEnable() {
    // Without this flag a fade goes on from the factor it had reached.
    if (!_startOnEnable) return;
    _curFactor = 0;
    if (_canvasGroup) _canvasGroup->SetAlpha(0);
}

void TweenCanvasAlpha::OnUpdate() {
    if (_canvasGroup && _curFactor < 1) {
        _curFactor += ShareOf(Time::DeltaTime(), _maxTime);
        // The factor may pass 1 in the last step, so the result is clamped and not the factor. A
        // curve without keys shows the group fully at once.
        _canvasGroup->SetAlpha(_alphaCurve.keys.empty() ? 1
                                                        : Math::Clamp01(_alphaCurve.Evaluate(_curFactor)));
    }
    // The reset comes after the alpha was written, so the end of the curve is seen before the next
    // round.
    if (_loop && _curFactor >= 1) _curFactor = 0;
}

void TweenCanvasAlpha::SetToMax() {
    if (_canvasGroup) _canvasGroup->SetAlpha(1);
    // A full factor keeps the next update from fading further; with _loop the fade starts again.
    _curFactor = 1;
}

// ---- Mesh ----

void UI_CustomMeshRenderer::OnUpdate() {
    // Comparing in each frame catches a mesh exchanged at any time, yet hands it over only once.
    if (_mesh == _currentMesh) return;
    _currentMesh = _mesh;
    if (const Ref<Graphic> graphic = GetComponent<Graphic>()) graphic->SetMesh(_mesh);
}
