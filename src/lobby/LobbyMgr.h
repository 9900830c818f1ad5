#pragma once

#include <array>
#include <vector>

#include "core/SingletonData.h"
#include "engine/StaticEvent.h"
#include "engine/Object.h"
#include "lobby/LobbyTypes.h"

class Lobby;
class LobbyExtendAreaBase;
class LobbyUI;
struct SC_AccountLogin;

// The loaded lobby and which of its views is shown.
class LobbyMgr : public SingletonData<LobbyMgr> {
public:
    inline static StaticEvent<LobbyViewMoveType> eventMoveDefaultLobbyView;
    inline static StaticEvent<> eventMoveHeroDungeon;
    inline static StaticEvent<> eventMoveLobbyView;

    const Ref<Lobby>& curLobby() const { return _curLobby; }
    void SetCurLobby(const Ref<Lobby>& lobby);  // shows its default view
    Ref<LobbyUI> curLobbyUI;
    bool IsLoadedLobby() { return static_cast<bool>(_curLobby); }
    bool IsInLobbyState() { return IsLoadedLobby(); }
    static bool IsInLobby();  // never makes the manager

    LobbyViewType curLobbyViewType() const { return _curLobbyViewType; }
    void SetLobbyView(LobbyViewType type, int32_t iForceupdate);
    void RevertToPreviousLobbyView();
    Ref<LobbyExtendAreaBase> GetExtendArea(LobbyExtendAreaType type);
    void SetExtendArea(LobbyExtendAreaType type, const Ref<LobbyExtendAreaBase>& stage);
    void MoveDefaultLobbyView(LobbyViewMoveType direction);
    void MoveHeroDungeon();
    void SetEventMoveLobbyView();

    // The heroes' models stay over a scene change.
    void IncLobbyActorDontDestroy();
    void DecLobbyActorDontDestroy();
    void OnChangeSceneBegin();

    // Processes the login reply that was put off for the prologue.
    void LoginToLobby();
    Shared<SC_AccountLogin> _accoutLoginInfo;
    bool _needInappRestore = true;

    float lobbyMinX = 0;  // how far the lobby's camera goes
    float lobbyMaxX = 0;
    bool ShowChapterNavi = false;
    bool isFirstfriendAllList = false;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    void ShowView(LobbyViewType type, bool on);

    inline static Lasting<bool> _exists;

    Ref<Lobby> _curLobby;
    LobbyViewType _curLobbyViewType = LobbyViewType::None;
    LobbyViewType _preLobbyViewType = LobbyViewType::None;
    std::array<Ref<LobbyExtendAreaBase>, 7> _extendAreaArray;
};
