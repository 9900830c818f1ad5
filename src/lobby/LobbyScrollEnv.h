#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/Component.h"
#include "engine/Lasting.h"

class LobbyActor;

// The lobby's scenery, with the places where the team stands.
class LobbyScrollEnv : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();  // the heroes of the current team take their places

    std::vector<Ref<LobbyActor>> actors;

    // The lobby takes up its heroes anew the next time it is set up.
    inline static Lasting<bool> forceMemberUpdate;
};
