/*
 * Hands escape to GameMgr first, then raises the close button's notification.
 */
#include "ui/CloseUI.h"

#include "core/GameMgr.h"

DESCRIBE_COMPONENT(CloseUI, Component, FIELDS(), OPERATIONS(OnEscapeFunc))

void CloseUI::OnEscapeFunc() {
    GameMgr::OnEscapeFunc();
    _notifyCloseButton();
}
