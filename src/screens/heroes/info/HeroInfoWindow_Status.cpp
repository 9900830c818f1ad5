/*
 * Fills the ability sheet when the sub-window opens, from the actor selected in the lobby,
 * provided it is the selected hero.
 */
#include "screens/heroes/info/HeroInfoWindow_Status.h"

#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyActor.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"

DESCRIBE_COMPONENT(HeroInfoWindow_Status, SubWindow, FIELDS(_abilityPreviewArray))

Routine HeroInfoWindow_Status::OnProcess_Open() {
    const Shared<ActorData> hero = ActorDataMgr::Instance()->SelectedActorData();
    const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby();
    // Without the comparison of serials the sheet could show another hero's abilities.
    if (!hero || !lobby || !lobby->curSelectActor ||
        lobby->curSelectActor->actorSerial != hero->actorSerialID())
        co_return;
    _lobbyActor = lobby->curSelectActor;
    _lobbyActor->InitStatus();
    InitAbility(_lobbyActor);
    co_await NextFrame();
}
