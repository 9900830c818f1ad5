#include "lobby/LobbyMgr.h"

#include <utility>

#include "core/NotBuilt.h"

void LobbyMgr::SetCurLobby(const Ref<Lobby>& lobby) {
    if (lobby == _curLobby) return;
    _curLobby = lobby;
    if (lobby) return SetLobbyView(LobbyViewType::Default, 0);
    _preLobbyViewType = std::exchange(_curLobbyViewType, LobbyViewType::None);
}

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
