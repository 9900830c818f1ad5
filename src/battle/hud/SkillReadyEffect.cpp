/*
 * Restarts the scene's effect and counts its lifetime down in OnUpdate, or without one asks
 * UIButtonEffect for a runtime effect with the same lifetime.
 */
#include "battle/hud/SkillReadyEffect.h"

#include "engine/Time.h"
#include "ui/widgets/UIButtonEffect.h"

DESCRIBE_COMPONENT(SkillReadyEffect, Component,
                   FIELDS(_effect, _lifetime, _autoDelete, _useRuntimeEffect, _createAsChild,
                          _runtimeEffectScale))

void SkillReadyEffect::ActivateEffect() {
    if (_effect) {
        _effect->SetActive(false);  // so that it begins anew
        _remained = _lifetime;
        _effect->SetActive(true);
    } else if (_useRuntimeEffect) {
        UIButtonEffect::ShowOn(GetObject(), skillReady, _createAsChild, _runtimeEffectScale, _lifetime);
    }
}

Ref<SceneObject> SkillReadyEffect::GetTopCanvas() const { return UIButtonEffect::TopCanvasOf(GetObject()); }

void SkillReadyEffect::OnUpdate() {
    if (_remained <= 0 || !_effect || !_autoDelete) return;
    // Stopping at exactly 0 lets the next line match once; from then on the check above returns
    // early, until ActivateEffect sets the time anew.
    _remained = std::max(_remained - Time::DeltaTime(), 0.0f);
    if (_remained == 0) _effect->SetActive(false);
}
