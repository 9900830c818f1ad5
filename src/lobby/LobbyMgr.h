#pragma once

#include <array>
#include <vector>

#include "core/managers/SingletonData.h"
#include "engine/world/StaticEvent.h"
#include "engine/world/Object.h"
#include "lobby/LobbyTypes.h"

class Lobby;
class LobbyExtendAreaBase;
class LobbyUI;
class PoolObjectData;
struct SC_AccountLogin;

// The loaded lobby and what is shown behind the windows: the lobby itself, one of its stages, or nothing. The
// window manager sets the view that each main window asks for.
class LobbyMgr : public SingletonData<LobbyMgr> {
public:
    inline static StaticEvent<LobbyViewMoveType> eventMoveDefaultLobbyView;
    inline static StaticEvent<> eventMoveHeroDungeon;
    inline static StaticEvent<> eventMoveLobbyView;

    const Ref<Lobby>& curLobby() const { return _curLobby; }
    void SetCurLobby(const Ref<Lobby>& lobby);  // shows its default view
    Ref<LobbyUI> curLobbyUI;
    bool IsLoadedLobby() const { return static_cast<bool>(_curLobby); }
    bool IsInLobbyState() const { return IsLoadedLobby(); }
    static bool Exists() { return *_exists; }
    static bool IsInLobby();  // never makes the manager

    LobbyViewType curLobbyViewType() const { return _curLobbyViewType; }
    // The flag only lets None through; the view that is on is never applied again.
    void SetLobbyView(LobbyViewType type, int32_t iForceupdate);
    void RevertToPreviousLobbyView();
    Ref<LobbyExtendAreaBase> GetExtendArea(LobbyExtendAreaType type) const;
    void SetExtendArea(LobbyExtendAreaType type, const Ref<LobbyExtendAreaBase>& stage);
    bool IsExtendAreaShown(LobbyExtendAreaType type) const;  // its view is the current one

    void MoveDefaultLobbyView(LobbyViewMoveType direction);  // in the default view only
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
    int32_t beginnerLastChapterID() const { return _beginnerLastChapterID; }
    void SetBeginnerLastChapterID(int32_t id);  // reads back without the offset of the beginners' chapters

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    void ShowView(LobbyViewType type, bool on);
    void ShowDefaultView(bool on);
    void ShowFixedCameraView(bool on);
    void ShowStage(LobbyExtendAreaType type, bool on);

    inline static Lasting<bool> _exists;

    Ref<Lobby> _curLobby;
    LobbyViewType _curLobbyViewType = LobbyViewType::None;
    LobbyViewType _preLobbyViewType = LobbyViewType::None;
    std::array<Ref<LobbyExtendAreaBase>, 7> _extendAreaArray;
    std::vector<Shared<PoolObjectData>> _dontDestroyActorRes;
    int32_t _beginnerLastChapterID = 0;
};
