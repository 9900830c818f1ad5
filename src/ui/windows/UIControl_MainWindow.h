#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/windows/WindowType.h"

// Buttons that open a main window, or leave all of them for the lobby.
class UIControl_MainWindow : public Component {
    DESCRIBED_COMPONENT
public:
    WindowType windowType = WindowType::none;

    void OpenMainWindow();         // from a battle: back in the lobby, if the window needs that
    void OpenReserveMainWindow();  // in the lobby, which is loaded anew
    void CloseMainWindow();
    void CloseAllWindow() { CloseMainWindow(); }
    void OpenMainLobby();
    void GotoLobby();  // only inside the lobby
    void Open_Vorda_ShowBrisken();
};
