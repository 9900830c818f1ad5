#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// Marks the indicator that shows while the game waits for the network. UIMgr shows and hides it.
class LoadingUI : public Component {
    DESCRIBED_COMPONENT
};
