#pragma once

#include "engine/ui/Selectable.h"
#include "engine/world/Event.h"

namespace engine {

class Button : public Selectable, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    SceneEvent<> clicked;

    // Raises the event if it can interact.
    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace engine
