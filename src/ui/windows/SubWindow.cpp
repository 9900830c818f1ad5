#include "ui/windows/SubWindow.h"

#include "story/StoryMgr.h"
#include "ui/windows/SubWindowScene.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow, WindowUI, FIELDS())

void SubWindow::OnStart() {
    const Ref<UIMgr> manager = UIMgr::Instance();
    manager->RemoveLoadingSubWindowType(winType());
    InitWindow();
    manager->AddSubWindow(this);
}

void SubWindow::CloseWindow() { UIMgr::Instance()->CloseRemoveSubWindow(this); }

void SubWindow::OnEscapeProcess() {
    if (StoryMgr::Instance()->EndDialog && !SubWindowScene::Traits(winType()).mustBeAnswered)
        UIMgr::Instance()->CloseRemoveSubWindow(this);
}
