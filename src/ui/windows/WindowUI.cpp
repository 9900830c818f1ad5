#include "ui/windows/WindowUI.h"

#include "core/managers/GameMgr.h"

DESCRIBE_COMPONENT(WindowUI, Component, FIELDS())

void WindowUI::OpenWindow() {
    if (_isVisible) return;
    GetObject()->SetActive(true);  // routines need that
    StartRoutine(OpenProcess());
}

Routine WindowUI::OpenProcess() {
    _isVisible = true;
    GetObject()->SetAsLastSibling();
    GameMgr::PushEscapeFunc(Bind<&WindowUI::OnEscapeProcess>(this));
    co_await OnProcess_Open();
}

void WindowUI::CloseWindowUI() {
    if (!_isVisible) return;
    _listening.End();
    if (IsActiveAndEnabled()) StartRoutine(OnProcess_Close());
    _isVisible = false;
    GetObject()->SetActive(false);  // ends whatever still runs here, an unfinished opening too
    GameMgr::PopEscapeFunc(Bind<&WindowUI::OnEscapeProcess>(this));
}
