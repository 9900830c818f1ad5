#include "lobby/LobbyMgr.h"

#include <utility>

#include "core/GameMgr.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyUI.h"
#include "net/QWNetworkMgr.h"

void LobbyMgr::SetCurLobby(const Ref<Lobby>& lobby) {
    if (lobby == _curLobby) return;
    _curLobby = lobby;
    if (lobby) return SetLobbyView(LobbyViewType::Default, 0);
    _preLobbyViewType = std::exchange(_curLobbyViewType, LobbyViewType::None);
}

bool LobbyMgr::IsInLobby() { return *_exists && Instance()->IsLoadedLobby(); }

// ---- Views ----

void LobbyMgr::SetLobbyView(LobbyViewType type, int32_t iForceupdate) {
    if (type == LobbyViewType::None && iForceupdate == 0) return;
    if (type == _curLobbyViewType) return;
    _preLobbyViewType = std::exchange(_curLobbyViewType, type);
    ShowView(_preLobbyViewType, false);
    ShowView(_curLobbyViewType, true);
}

// The other views have a stage of their own, or nothing behind the window.
void LobbyMgr::ShowView(LobbyViewType type, bool on) {
    if (type > LobbyViewType::Default_FixedCamera) return;
    if (_curLobby) _curLobby->GetObject()->SetActive(on);
    if (curLobbyUI) curLobbyUI->GetObject()->SetActive(on && type != LobbyViewType::Default_FixedCamera);
}

void LobbyMgr::RevertToPreviousLobbyView() { SetLobbyView(_preLobbyViewType, 0); }

Ref<LobbyExtendAreaBase> LobbyMgr::GetExtendArea(LobbyExtendAreaType type) {
    const auto index = static_cast<size_t>(type);
    return index < _extendAreaArray.size() ? _extendAreaArray[index] : nullptr;
}

void LobbyMgr::SetExtendArea(LobbyExtendAreaType type, const Ref<LobbyExtendAreaBase>& stage) {
    const auto index = static_cast<size_t>(type);
    if (index < _extendAreaArray.size()) _extendAreaArray[index] = stage;
}

void LobbyMgr::MoveDefaultLobbyView(LobbyViewMoveType direction) {
    if (_curLobbyViewType == LobbyViewType::Default) eventMoveDefaultLobbyView.Raise(direction);
}

void LobbyMgr::MoveHeroDungeon() { eventMoveHeroDungeon.Raise(); }

void LobbyMgr::SetEventMoveLobbyView() { eventMoveLobbyView.Raise(); }

// ---- Scene changes ----

void LobbyMgr::OnChangeSceneBegin() { _preLobbyViewType = LobbyViewType::None; }

// ---- Login and life ----

void LobbyMgr::LoginToLobby() { QWNetworkMgr::Instance()->ProcessLogin(_accoutLoginInfo); }

bool LobbyMgr::InitInstance() {
    *_exists = true;
    GameMgr::eventChangeSceneBegin.Add(Bind<&LobbyMgr::OnChangeSceneBegin>(this));
    return true;
}

void LobbyMgr::ReleaseInstance() {
    *_exists = false;
    GameMgr::eventChangeSceneBegin.Remove(Bind<&LobbyMgr::OnChangeSceneBegin>(this));
    _curLobbyViewType = _preLobbyViewType = LobbyViewType::None;
}
