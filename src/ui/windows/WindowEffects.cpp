#include "ui/windows/WindowEffects.h"

#include <algorithm>

#include "battle/hud/BattlePauseButton.h"
#include "core/util/ExtendMath.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(WindowEffect_Scale, Component, FIELDS(effectTransform, startScale))
DESCRIBE_COMPONENT(DelayActiveObject, Component, FIELDS(delayTime))
DESCRIBE_COMPONENT(K2_UIRotate, Component,
                   FIELDS(_bUseRoate, _fStart, _fEnd, _fSpeed, _bColorTween, _clrStart, _clrEnd))
DESCRIBE_COMPONENT(ChatEffectCompoent, Component, FIELDS(ObActiveList))
DESCRIBE_COMPONENT(ChatEffectControl, Component, FIELDS(_gameObject))

// ---- WindowEffect_Scale ----

void WindowEffect_Scale::OnEnable() {
    if (!effectTransform) effectTransform = &GetRect();
    Init(true);
}

void WindowEffect_Scale::SetScale(float _scale) {
    if (effectTransform) effectTransform->SetLocalScale({_scale, _scale, 1});
}

void WindowEffect_Scale::InitScale(bool _isOpen) {
    _startScale = _isOpen ? startScale : 1;
    SetScale(_startScale);
}

void WindowEffect_Scale::Init(bool _isOpen) {
    _startScale = _isOpen ? startScale : 1;
    _goalScale = _isOpen ? 1 : startScale;
    StartRoutine(OnProcess_Scale());
}

Routine WindowEffect_Scale::OnProcess_Scale() {
    for (float factor = 0; factor < 1;) {
        const bool isPaused = Time::GetScale() == 0;
        factor = isPaused ? 1 : Math::Clamp01(factor + std::min(Time::DeltaTime(), 0.05f) * 10);
        SetScale(ExtendMath::EaseInCirc(_startScale, _goalScale, factor));
        if (factor < 1) co_await NextFrame();
    }
}

// ---- DelayActiveObject ----

Routine DelayActiveObject::OnProcess_Hide() {
    co_await WaitSeconds(delayTime);
    GetObject()->SetActive(false);
}

// ---- K2_UIRotate ----

void K2_UIRotate::OnEnable() {
    if (_bColorTween && !_image) _image = GetComponent<Image>();
}

void K2_UIRotate::OnUpdate() {
    if (_bUseRoate) GetTransform().Rotate({0, 0, (_fEnd - _fStart) * Time::DeltaTime() * _fSpeed});
    if (_bColorTween && _image) Pulse();
}

void K2_UIRotate::Pulse() {
    _clrCurValue += Time::DeltaTime() * _fSpeed;
    if (_clrCurValue >= 2) _clrCurValue = 0;
    _image->SetColor(Color::Lerp(_clrStart, _clrEnd, _clrCurValue <= 1 ? _clrCurValue : 2 - _clrCurValue));
}

// ---- ChatEffectCompoent ----

void ChatEffectCompoent::SetActive(bool on) {
    for (const Ref<SceneObject>& object : ObActiveList) Helper_UI::SetActive(object, on);
}

// Listens once, however often it is shown, until it is gone.
void ChatEffectCompoent::OnEnable() {
    windows.End();
    windows.Add(UIMgr::eventOpenSubWindow, Bind<&ChatEffectCompoent::OnOpenSubWindow>(this));
    windows.Add(UIMgr::eventClosedSubWindow, Bind<&ChatEffectCompoent::OnCloseSubWindow>(this));
}

// ---- ChatEffectControl ----

void ChatEffectControl::SetActive(bool on) {
    _isHiding = !on;
    Helper_UI::SetActive(_gameObject, on);
}

void ChatEffectControl::OnCloseSubWindow(SubWindowType) {
    if (!UIMgr::Instance()->IsOpenSubWindowList()) SetActive(true);
}

void ChatEffectControl::OnEnable() {
    if (!_gameObject) _gameObject = GetObject();
    windows.End();
    windows.Add(UIMgr::eventOpenSubWindow, Bind<&ChatEffectControl::OnOpenSubWindow>(this));
    windows.Add(UIMgr::eventClosedSubWindow, Bind<&ChatEffectControl::OnCloseSubWindow>(this));
    windows.Add(BattlePauseButton::eventChangePause, Bind<&ChatEffectControl::OnChangePuase>(this));
}

// One that hid itself goes on listening, or it would never come back.
void ChatEffectControl::OnDisable() {
    if (!_isHiding && !UIMgr::IsQuitting() && !UIMgr::Instance()->IsOpenSubWindowList()) windows.End();
}
