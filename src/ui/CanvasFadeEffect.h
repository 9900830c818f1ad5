#pragma once

#include "core/Game.h"
#include "engine/Callback.h"
#include "engine/Component.h"

// Fades the canvas group of its object in, holds it and fades it out, in real time.
class CanvasFadeEffect : public Component {
    DESCRIBED_COMPONENT
public:
    float fadeInTransTime = 1;
    float fixedTime = 3;
    float fadeOutTransTime = 1;

    void SetCallback(const Callback<void()>& _complete_fade_in, const Callback<void()>& _complete_fade_out);
    void StartFadeProcess();  // ignored while a fade runs
    bool IsRunning();
    void StopFadeProcess();
    void ForceOut();
};
