#include "ui/windows/UIControl_SubWindow.h"

#include "core/loading/LoadScene.h"
#include "engine/platform/Log.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIControl_SubWindow, Component, FIELDS(subWindowType),
                   OPERATIONS(OpenSubWindow, OpenReserveSubWindow, CloseSubWindow, CloseRemoveSubWindow))

void UIControl_SubWindow::OpenSubWindow() {
    if (subWindowType > SubWindowType::none && subWindowType < SubWindowType::max)
        UIMgr::Instance()->OpenHere(subWindowType);
    else if (Log::IsDebugBuild())
        Log::Error("invalid sub-window type " + EnumText(subWindowType) + " of the button " + GetName());
}

void UIControl_SubWindow::OpenReserveSubWindow() {
    UIMgr::Instance()->lobbyOpenSubWindowType = subWindowType;
    CloseSubWindow();
    LoadScene::GotoLobby();
}

// Whatever a window does wrong while it closes, the player must get away from it.
void UIControl_SubWindow::CloseSubWindow() {
    Log::Guarded("closing the sub-windows", [] { UIMgr::Instance()->CloseOpenSubWindow(nullptr, true); });
}

void UIControl_SubWindow::CloseRemoveSubWindow() {
    Log::Guarded("closing a sub-window", [this] { UIMgr::Instance()->CloseRemoveSubWindow(subWindowType); });
}
