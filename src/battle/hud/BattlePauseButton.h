#pragma once

#include "core/Game.h"
#include "engine/StaticEvent.h"

// Pauses the battle.
class BattlePauseButton {
public:
    // True: it was paused. Game time stands still already.
    inline static StaticEvent<bool> eventChangePause;
};
