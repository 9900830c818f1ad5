#include "ui/windows/CloseUI.h"

#include "core/managers/GameMgr.h"

DESCRIBE_COMPONENT(CloseUI, Component, FIELDS(), OPERATIONS(OnEscapeFunc))

void CloseUI::OnEscapeFunc() {
    GameMgr::OnEscapeFunc();
    _notifyCloseButton();
}
