#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class WalkAgent;
}

// For whoever builds a map: walks an agent from point to point, to see whether the ground leads there.
class ActorMoveTest : public Component {
    DESCRIBED_COMPONENT
public:
    Ref<WalkAgent> _agent;
    std::vector<Ref<Transform>> _points;
    float _delay = 1;

protected:
    void OnStart() override { StartRoutine(Walk()); }

private:
    Routine Walk();
};
