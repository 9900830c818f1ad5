#pragma once

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"

namespace engine {
class CanvasGroup;
}

// Fades the canvas group of its object in, holds it and fades it out again: in real time but for the hold, so
// that it also runs while the game is paused.
class CanvasFadeEffect : public Component {
    DESCRIBED_COMPONENT
public:
    float fadeInTransTime = 1;
    float fixedTime = 3;
    float fadeOutTransTime = 1;

    void SetCallback(const Callback<void()>& _complete_fade_in, const Callback<void()>& _complete_fade_out);
    void StartFadeProcess();  // ignored while a fade runs
    bool IsRunning() const { return _processFade.IsRunning(); }
    void StopFadeProcess();  // stays as it is then
    void ForceOut();         // fades out from where it is; only the second callback is called

protected:
    void OnCreate() override;

private:
    Routine OnProcess_Fade();
    Routine OnProcess_ForceOut();

    Ref<CanvasGroup> _canvasGroup;
    Callback<void()> _completeFadeInFunc;
    Callback<void()> _completeFadeOutFunc;
    RoutineHandle _processFade;
    RoutineHandle _processForceOut;
};
