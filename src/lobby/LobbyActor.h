#pragma once

#include "core/Game.h"
#include "data/DataRef.h"
#include "engine/Component.h"

namespace engine {
class Text;
}

class ActorData;
struct GDS_Actor;

// A place in the lobby where one of the player's heroes stands, with the name above the head.
class LobbyActor : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const Shared<ActorData>& hero);  // an empty one leaves the place empty

    uint64_t actorSerial = 0;
    DataRef<GDS_Actor> actorScript;
    Ref<SceneObject> modelTarget;
    Ref<Text> nameText;
    Ref<Text> levelText;

private:
    Ref<SceneObject> LoadModel() const;
};
