#include "lobby/LobbyMgr.h"

#include "core/NotBuilt.h"

void LobbyMgr::SetCurLobby(const Ref<Lobby>&) { NotBuilt(); }

bool LobbyMgr::IsInLobby() {
    NotBuilt();
    return false;
}

void LobbyMgr::SetLobbyView(LobbyViewType, int32_t) { NotBuilt(); }

void LobbyMgr::RevertToPreviousLobbyView() { NotBuilt(); }

Ref<LobbyExtendAreaBase> LobbyMgr::GetExtendArea(LobbyExtendAreaType) {
    NotBuilt();
    return {};
}

void LobbyMgr::SetExtendArea(LobbyExtendAreaType, const Ref<LobbyExtendAreaBase>&) { NotBuilt(); }

void LobbyMgr::MoveDefaultLobbyView(LobbyViewMoveType) { NotBuilt(); }

void LobbyMgr::MoveHeroDungeon() { NotBuilt(); }

void LobbyMgr::SetEventMoveLobbyView() { NotBuilt(); }

void LobbyMgr::IncLobbyActorDontDestroy() { NotBuilt(); }

void LobbyMgr::DecLobbyActorDontDestroy() { NotBuilt(); }

void LobbyMgr::OnChangeSceneBegin() { NotBuilt(); }

void LobbyMgr::LoginToLobby() { NotBuilt(); }

bool LobbyMgr::InitInstance() { return true; }

void LobbyMgr::ReleaseInstance() {}
