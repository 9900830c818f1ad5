#pragma once

#include "core/Game.h"
#include "engine/Component.h"

// The interface of a battle.
class BattleUI : public Component {
    DESCRIBED_COMPONENT
};
