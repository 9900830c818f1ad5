/*
 * Runs its fades as routines that write the alpha once a frame. StartFadeProcess plays fade in,
 * hold and fade out in a single routine, with one callback after the fade in and one at the end.
 * ForceOut stops that routine and uses one of its own, so the two do not write the alpha against
 * each other.
 */
#include "ui/widgets/CanvasFadeEffect.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE_COMPONENT(CanvasFadeEffect, Component, FIELDS(fadeInTransTime, fixedTime, fadeOutTransTime))

void CanvasFadeEffect::OnCreate() {
    _canvasGroup = GetComponent<CanvasGroup>();
    _canvasGroup->SetAlpha(0);
}

void CanvasFadeEffect::SetCallback(const Callback<void()>& _complete_fade_in,
                                   const Callback<void()>& _complete_fade_out) {
    _completeFadeInFunc = _complete_fade_in;
    _completeFadeOutFunc = _complete_fade_out;
}

void CanvasFadeEffect::StartFadeProcess() {
    if (IsRunning()) return;
    GetObject()->SetActive(true);
    StartRoutine(_processFade, OnProcess_Fade());
}

// One frame of a fade.
static float Advance(float factor, float length) {
    // A length of 0 or less ends the fade in one step and avoids the division. With 2 seconds, a
    // frame of 0.1 adds 0.05.
    return length <= 0 ? 1 : Math::Clamp01(factor + Time::UnscaledDeltaTime() / length);
}

Routine CanvasFadeEffect::OnProcess_Fade() {
    const float start = _canvasGroup->GetAlpha();
    for (float factor = 0; factor < 1;) {
        factor = Advance(factor, fadeInTransTime);
        _canvasGroup->SetAlpha(Math::Lerp(start, 1, factor));
        co_await NextFrame();
    }
    _completeFadeInFunc();
    if (fixedTime > 0) co_await WaitSeconds(fixedTime);
    for (float factor = 0; factor < 1;) {
        factor = Advance(factor, fadeOutTransTime);
        _canvasGroup->SetAlpha(1 - factor);
        co_await NextFrame();
    }
    _completeFadeOutFunc();
}

void CanvasFadeEffect::ForceOut() {
    if (_processForceOut.IsRunning()) return;
    StopFadeProcess();
    // On an inactive object no routine starts, so the second callback is not called either.
    if (GetObject()->IsActive()) StartRoutine(_processForceOut, OnProcess_ForceOut());
}

Routine CanvasFadeEffect::OnProcess_ForceOut() {
    const float start = _canvasGroup->GetAlpha();
    for (float factor = 0; factor < 1;) {
        factor = Advance(factor, fadeOutTransTime);
        // Scaled from the present alpha to avoid a jump: from 0.6, halfway is 0.3.
        _canvasGroup->SetAlpha(start * (1 - factor));
        co_await NextFrame();
    }
    _completeFadeOutFunc();
}

void CanvasFadeEffect::StopFadeProcess() { StopRoutine(_processFade); }
