#pragma once

#include "core/Game.h"
#include "engine/Component.h"

// Hides the open tooltip as soon as a finger touches the screen anywhere.
class CheckTouch : public Component {
    DESCRIBED_COMPONENT
};
