#pragma once

#include "core/Game.h"
#include "engine/Component.h"

// A unit in a battle: a hero or a monster.
class Actor : public Component {
    DESCRIBED_COMPONENT
public:
    uint64_t actorServerSerial = 0;  // of the player's hero; 0 for others

    // Takes part in the battle: with some life left, and not dying.
    bool IsValidActor(bool bCheckHP, bool bCheckDie);
};
