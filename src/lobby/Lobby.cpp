#include "lobby/Lobby.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(Lobby, Component, FIELDS())

Ref<LobbyActor> Lobby::FocusToActor(int32_t) {
    NotBuilt();
    return {};
}

void Lobby::SetLobbyCamera(const Ref<LobbyActor>&, LobbyCameraType) { NotBuilt(); }

void Lobby::RefresLobbyActor(const Shared<ActorData>&) { NotBuilt(); }

void Lobby::UpdateActorStat(const Shared<ActorData>&) { NotBuilt(); }

void Lobby::ResetLocalRot(const Shared<ActorData>&) { NotBuilt(); }
