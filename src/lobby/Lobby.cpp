#include "lobby/Lobby.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(Lobby, Component, FIELDS())

Ref<LobbyActor> Lobby::FocusToActor(int32_t) {
    NotBuilt();
    return {};
}

void Lobby::SetLobbyCamera(const Ref<LobbyActor>&, LobbyCameraType) { NotBuilt(); }
