#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// Marks the buttons that lead to the heroes.
class UIControl_ActorInvenWindow : public Component {
    DESCRIBED_COMPONENT
};
