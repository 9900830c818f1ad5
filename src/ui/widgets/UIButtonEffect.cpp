#include "ui/widgets/UIButtonEffect.h"

#include "core/util/TaviUtil.h"
#include "engine/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/UIEffectLifeTime.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIButtonEffect, Component,
                   FIELDS(_eventType, _useRuntimeEffect, _createAsChild, _effectType, _effect, _lifetime,
                          _autoDelete, _runtimeEffectScale),
                   OPERATIONS(ActivateEffect))
DESCRIBE_COMPONENT(UIButtonPosEffect, Component,
                   FIELDS(_evnetType, _lifetime, _autoDelete, effectname, _parent, _zorder))

// ---- UIButtonEffect ----

std::string UIButtonEffect::GetEffectFileName(UIButtonEffectType type) {
    switch (type) {
        case UIButtonEffectType::Particle: return ParticleClickEffect;
        case UIButtonEffectType::ParticleBox: return ParticleBoxEffect;
        case UIButtonEffectType::ParticleTab: return ParticleTabEffect;
        case UIButtonEffectType::ParticleSelect: return ParticleSelectEffect;
        default: return NormalClickEffect;
    }
}

void UIButtonEffect::OnPointerDown(const PointerEvent&) {
    if (_eventType == UIButtonEventType::Down) ActivateEffect();
}

void UIButtonEffect::OnPointerClick(const PointerEvent&) {
    if (_eventType == UIButtonEventType::Click) ActivateEffect();
}

void UIButtonEffect::ActivateEffect() {
    if (!_effect) {
        if (_useRuntimeEffect)
            _effectLife = ShowOn(GetObject(), GetEffectFileName(_effectType), _createAsChild,
                                 _runtimeEffectScale, _lifetime);
        return;
    }
    _effect->SetActive(false);  // so that it begins anew
    _remained = _lifetime;
    _effect->SetActive(true);
}

Shared<UIEffectLifeTime> UIButtonEffect::ShowOn(const Ref<SceneObject>& button, const std::string& name,
                                                bool asChild, const Vector3& scale, float lifetime) {
    const Ref<UIMgr> windows = UIMgr::Instance();
    const Ref<SceneObject> effect = windows->CreateUIEffect(name);
    if (!effect) return nullptr;
    effect->SetParent(button);
    if (effect->HasRect()) {
        effect->GetTransform().SetLocalPosition({});
        effect->GetRect().SetAnchoredPosition({});
    } else {
        effect->GetTransform().SetLocalPosition({0, 0, -2});
    }
    if (!asChild)
        effect->SetParent(button->layer == *TaviUtil::_LayerUI ? windows->canvasTransform()
                                                               : TopCanvasOf(button));
    effect->GetTransform().SetLocalScale(scale);
    effect->SetActive(true);
    return windows->RegistEffectTimer(effect, lifetime);
}

Ref<SceneObject> UIButtonEffect::TopCanvasOf(const Ref<SceneObject>& button) {
    const Ref<SceneObject> parent = button->GetParent();
    const Ref<Canvas> canvas = parent ? parent->GetOutermostComponentInParents<Canvas>() : nullptr;
    return canvas ? canvas->GetObject() : button;
}

void UIButtonEffect::OnUpdate() {
    if (_remained <= 0 || !_effect || !_autoDelete) return;
    _remained -= Time::DeltaTime();
    if (_remained > 0) return;
    _remained = 0;
    _effect->SetActive(false);
}

void UIButtonEffect::OnEnable() {
    Helper_UI::SetActive(_effect, false);
    // Another button may have got the effect since.
    const Ref<SceneObject> last = _effectLife ? _effectLife->GetEffect() : nullptr;
    if (last && last->IsChildOf(GetObject())) last->SetActive(false);
}

void UIButtonEffect::OnDisable() { Helper_UI::SetActive(_effect, false); }

// ---- UIButtonPosEffect ----

void UIButtonPosEffect::OnPointerDown(const PointerEvent& event) {
    if (_evnetType == UIButtonEventType::Down) CreateUIeffect(event);
}

void UIButtonPosEffect::OnPointerClick(const PointerEvent& event) {
    if (_evnetType == UIButtonEventType::Click) CreateUIeffect(event);
}

void UIButtonPosEffect::CreateUIeffect(const PointerEvent& event) {
    if (!_autoDelete) DeleteEffect(_effecttime);
    _effecttime = UIMgr::Instance()->CreateUIEffect(
        effectname, _parent, {event.position.x, event.position.y, 0}, _lifetime, _zorder);
    _effect = _effecttime ? _effecttime->GetEffect() : nullptr;
}

void UIButtonPosEffect::DeleteEffect(const Shared<UIEffectLifeTime>& effect) {
    if (effect && effect->GetEffect() == _effect && !UIMgr::IsQuitting())
        UIMgr::Instance()->DeleteUIEffectLifeTime(effect);
}

void UIButtonPosEffect::OnDisable() {
    if (!_autoDelete) DeleteEffect(_effecttime);
    _effecttime = nullptr;
    _effect = nullptr;
}
