#include "ui/ScreenFade.h"

#include "assets/ResourceMgr.h"
#include "engine/scenefile/Template.h"
#include "ui/widgets/CanvasFadeEffect.h"

DESCRIBE_COMPONENT(ScreenFade, Component, FIELDS())

bool ScreenFade::Fade(Times times, const Callback<void()>& on_fade_in) {
    if (!_fadeEffect)
        if (const auto source =
                ResourceMgr::Instance()->LoadResource<Template>(ResourceType::UI, "fadeinout"))
            _fadeEffect = source->MakeCopy(GetObject())->GetComponent<CanvasFadeEffect>();
    if (!_fadeEffect || _fadeEffect->IsRunning()) return false;
    Start(*_fadeEffect, times, on_fade_in);
    return true;
}

void ScreenFade::ForceOut() {
    if (_fadeEffect) _fadeEffect->ForceOut();
}

Routine ScreenFade::FadeWhenFree(Ref<CanvasFadeEffect> effect, Times times, Callback<void()> on_fade_in) {
    while (effect && effect->IsRunning()) co_await EndOfFrame();
    if (effect) Start(*effect, times, on_fade_in);
}

void ScreenFade::Start(CanvasFadeEffect& effect, Times times, const Callback<void()>& on_fade_in) {
    effect.GetObject()->SetActive(true);
    effect.fadeInTransTime = times.fadeIn;
    effect.fadeOutTransTime = times.fadeOut;
    effect.fixedTime = times.duration;
    effect.SetCallback(on_fade_in, Bind<&SceneObject::SetActive>(effect.GetObject(), false));
    effect.StartFadeProcess();
}
