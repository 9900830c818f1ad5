#pragma once

#include "core/Game.h"
#include "engine/Component.h"

// The set behind the window in which a team is prepared; it brings its own camera.
class LobbyExtendArea_CombatPrepare : public Component {
    DESCRIBED_COMPONENT
};
