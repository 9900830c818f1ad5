#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

class CanvasFadeEffect;

// Darkens the whole screen and brings it back, one fade at a time. Part of UIMgr.
class ScreenFade : public Component {
    DESCRIBED_COMPONENT
public:
    struct Times {
        float fadeIn;
        float duration;
        float fadeOut;
    };

    bool Fade(Times times, const Callback<void()>& on_fade_in);  // false when one runs already
    void ForceOut();
    // On another effect, as soon as that is free.
    static Routine FadeWhenFree(Ref<CanvasFadeEffect> effect, Times times, Callback<void()> on_fade_in);

private:
    static void Start(CanvasFadeEffect& effect, Times times, const Callback<void()>& on_fade_in);

    Ref<CanvasFadeEffect> _fadeEffect;
};
