#include "ui/MainWindow.h"

#include "story/StoryMgr.h"
#include "ui/CloseUI.h"
#include "ui/UIMgr.h"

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
