#include "engine/ui/Selectable.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/SceneObject.h"

namespace engine {

DESCRIBE_COMPONENT(Selectable, Component,
                   FIELDS(interactive, target, tints, normalColor, pressedColor, disabledColor),
                   OPERATIONS(SetInteractive))

void Selectable::SetInteractive(bool on) {
    if (interactive == on) return;
    interactive = on;
    ShowState();
}

bool Selectable::CanInteract() const {
    if (!interactive || !IsActiveAndEnabled()) return false;
    for (const RectTransform* rect = RectTransform::Of(*this); rect != nullptr;
         rect = rect->GetParentRect()) {
        const Ref<CanvasGroup>& group = rect->parts.group;
        if (!group || !group->IsEnabled()) continue;
        if (!group->IsInteractive()) return false;
        if (group->IgnoresParentGroups()) return true;
    }
    return true;
}

Ref<Graphic> Selectable::GetTarget() const { return target ? target : GetComponent<Graphic>(); }

void Selectable::SetTarget(const Ref<Graphic>& value) {
    target = value;
    ShowState();
}

void Selectable::ShowState() {
    if (!tints || !IsActiveAndEnabled()) return;
    if (const Ref<Graphic> graphic = GetTarget())
        graphic->SetRendererColor(!interactive ? disabledColor : isPressed ? pressedColor : normalColor);
}

void Selectable::OnPointerDown(const PointerEvent&) {
    isPressed = true;
    ShowState();
}

void Selectable::OnPointerUp(const PointerEvent&) {
    isPressed = false;
    ShowState();
}

void Selectable::OnEnable() { ShowState(); }

void Selectable::OnDisable() { isPressed = false; }

}  // namespace engine
