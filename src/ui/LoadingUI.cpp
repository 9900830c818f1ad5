#include "ui/LoadingUI.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE_COMPONENT(LoadingUI, Component, FIELDS(_look))

void LoadingUI::OnEnable() {
    _seconds = 0;
    if (_look) _look->SetAlpha(0);
}

void LoadingUI::OnUpdate() {
    _seconds += Time::UnscaledDeltaTime();
    if (_look) _look->SetAlpha(Math::Clamp01((_seconds - 0.25f) * 5));
}
