#pragma once

#include "core/Game.h"
#include "engine/Component.h"
#include "engine/Lasting.h"

// The lobby's scenery, which scrolls under the finger.
class LobbyScrollEnv : public Component {
    DESCRIBED_COMPONENT
public:
    // The lobby takes up its heroes anew the next time it is set up.
    inline static Lasting<bool> forceMemberUpdate;
};
