#include "engine/ui/Button.h"

namespace engine {

DESCRIBE_COMPONENT(Button, Selectable, FIELDS(clicked))

void Button::OnPointerClick(const PointerEvent&) {
    if (CanInteract()) clicked.Raise();
}

}  // namespace engine
