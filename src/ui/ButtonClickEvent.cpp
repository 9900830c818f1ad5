/*
 * Passes each call to NotBuilt; the routine returned is an empty one.
 */
#include "ui/ButtonClickEvent.h"

#include "core/NotBuilt.h"

void ButtonClickEvent::SetButtonClick(const Ref<SceneObject>&) { NotBuilt(); }

void ButtonClickEvent::Clear() { NotBuilt(); }

Routine ButtonClickEvent::OnProcess_Delay() {
    NotBuilt();
    return {};
}
