#include "engine/ui/Toggle.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/ToggleGroup.h"

namespace engine {

DESCRIBE_COMPONENT(Toggle, Selectable, FIELDS(on, mark, group, changed), OPERATIONS(SetOn))

void Toggle::SetGroup(const Ref<ToggleGroup>& value) {
    if (group) group->Remove(*this);
    group = value;
    if (group && IsActiveAndEnabled()) group->Add(*this);
}

void Toggle::Store(bool value, bool raises) {
    if (on == value) return;
    const bool isInGroup = group && group->IsActiveAndEnabled() && IsActiveAndEnabled();
    if (isInGroup && !value && !group->AllowsNone() && !group->IsAnotherOn(*this)) return;
    on = value;
    if (isInGroup && on) group->SwitchOthersOff(*this, raises);
    if (mark) mark->SetEnabled(on);
    if (raises) changed.Raise(on);
}

void Toggle::OnPointerClick(const PointerEvent&) {
    if (CanInteract()) SetOn(!on);
}

void Toggle::OnEnable() {
    Selectable::OnEnable();
    if (mark) mark->SetEnabled(on);
    if (group) group->Add(*this);
}

void Toggle::OnDisable() {
    Selectable::OnDisable();
    if (group) group->Remove(*this);
}

}  // namespace engine
