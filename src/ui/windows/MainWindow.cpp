#include "ui/windows/MainWindow.h"

#include "story/StoryMgr.h"
#include "ui/windows/CloseUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(MainWindow, WindowUI, FIELDS(closeBtn, isExceptReserve))

void MainWindow::OnStart() {
    const Ref<UIMgr> manager = UIMgr::Instance();
    const WindowType type = winType();
    manager->RemoveLoadingWindowType(type);
    InitWindow();
    manager->AddWindow(this, !manager->IsPreloadingUI(type));
    manager->UnRegisterPreloadingList(type);
}

void MainWindow::CloseWindow() { UIMgr::Instance()->CloseRemoveMainWindow(this, false); }

void MainWindow::OnEscapeProcess() {
    if (!StoryMgr::Instance()->EndDialog) return;
    UIMgr::Instance()->CloseRemoveMainWindow(this, false);
    OnClickCloseButton();
}
