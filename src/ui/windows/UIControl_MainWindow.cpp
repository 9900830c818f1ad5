#include "ui/windows/UIControl_MainWindow.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/LoadScene.h"
#include "engine/platform/Log.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIControl_MainWindow, Component, FIELDS(windowType),
                   OPERATIONS(OpenMainWindow, OpenReserveMainWindow, CloseMainWindow, CloseAllWindow,
                              OpenMainLobby, GotoLobby, Open_Vorda_ShowBrisken))

void UIControl_MainWindow::OpenMainWindow() {
    if (windowType <= WindowType::none || windowType >= WindowType::max) {
        if (Log::IsDebugBuild())
            Log::Error("invalid window type " + EnumText(windowType) + " of the button " + GetName());
        return;
    }
    UIMgr::Instance()->OpenHereOrInLobby(windowType);
}

void UIControl_MainWindow::OpenReserveMainWindow() {
    UIMgr::Instance()->lobbyOpenWindowType = windowType;
    CloseMainWindow();
    LoadScene::GotoLobby();
}

// Whatever a window does wrong while it closes, the player must get away from it.
void UIControl_MainWindow::CloseMainWindow() {
    Log::Guarded("closing the main windows", [] { UIMgr::Instance()->ClearMainWindow(); });
}

void UIControl_MainWindow::OpenMainLobby() {
    if (LobbyMgr::Instance()->IsLoadedLobby()) return GotoLobby();
    SelectedBattle().TryGotoLobby(WindowType::none, SubWindowType::none);
}

void UIControl_MainWindow::GotoLobby() {
    LobbyMgr::Instance()->curLobby()->SetLobbyCamera(nullptr, Lobby::LobbyCameraType::Zoom);
    UIMgr::Instance()->CloseAllLobbyWindow();
}

void UIControl_MainWindow::Open_Vorda_ShowBrisken() { PlatformSDKMgr::Instance()->Show_Brisken(); }
