#pragma once

#include "core/Game.h"
#include "engine/Component.h"
#include "engine/Shared.h"
#include "engine/Type.h"

class ActorData;
class LobbyActor;
class LobbyScrollEnv;

// The lobby's scene: its heroes, its camera and what happens when the player arrives.
class Lobby : public Component {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(LobbyCameraType, int32_t, Default = 0, Left, Zoom)

    // The interface uncovers the lobby: the player has arrived.
    void OnEndLobbyLoadingImg();

    // Empty when that hero is not in the lobby.
    Ref<LobbyActor> FindLobbyActor(const Shared<ActorData>& hero);
    // The hero with that row, selected, with its window opening; empty when it is not in the lobby.
    Ref<LobbyActor> FocusToActor(int32_t actorid);
    // Looks at one hero, or with an empty one at none.
    void SetLobbyCamera(const Ref<LobbyActor>& owner, LobbyCameraType type);

    // A hero has changed. Those that the lobby does not show are ignored.
    void RefresLobbyActor(const Shared<ActorData>& hero);  // its equipment or level
    void UpdateActorStat(const Shared<ActorData>& hero);
    void ResetLocalRot(const Shared<ActorData>& hero);     // turns it to the front

    // Begins the first story, once the player has a name.
    void LoadFirstTutorialStory();

    Ref<LobbyScrollEnv> _lobbyEnv;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
};
