/*
 * Works as a gate: a click lowers the flag before the listeners run, and further ones drop until
 * Clear.
 */
#include "ui/widgets/ButtonClickEvent.h"

#include "engine/world/SceneObject.h"

void ButtonClickEvent::SetButtonClick(const Ref<SceneObject>& button) {
    if (!*_isTouch) return;
    *_isTouch = false;
    eventButtonClick.Raise(button);
}

Routine ButtonClickEvent::OnProcess_Delay() {
    co_await WaitSeconds(0.2f);
    Clear();
}

void ButtonClickEvent::ReleaseInstance() {
    eventButtonClick.Clear();
    Clear();
}
