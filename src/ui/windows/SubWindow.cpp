#include "ui/windows/SubWindow.h"

#include "story/StoryMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow, WindowUI, FIELDS())

void SubWindow::OnStart() {
    const Ref<UIMgr> manager = UIMgr::Instance();
    manager->RemoveLoadingSubWindowType(winType());
    InitWindow();
    manager->AddSubWindow(this);
}

void SubWindow::CloseWindow() { UIMgr::Instance()->CloseRemoveSubWindow(this); }

// Some of them must be answered.
void SubWindow::OnEscapeProcess() {
    if (!StoryMgr::Instance()->EndDialog) return;
    switch (winType()) {
        case SubWindowType::runeEnhance:
        case SubWindowType::continueBattleOnLogin:
        case SubWindowType::SectorResult: return;
        default: UIMgr::Instance()->CloseRemoveSubWindow(this);
    }
}
