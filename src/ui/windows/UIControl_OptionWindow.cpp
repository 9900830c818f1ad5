#include "ui/windows/UIControl_OptionWindow.h"

#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIControl_OptionWindow, Component, FIELDS(tapType, isClickOn),
                   OPERATIONS(OpenOptionWindow))

void UIControl_OptionWindow::OpenOptionWindow() {
    if (!_isTouch) return;
    *SubWindow_Option::selectedOptionTapType = tapType;
    UIMgr::Instance()->OpenHere(SubWindowType::option);
}

void UIControl_OptionWindow::OnEnable() {
    _isTouch = isClickOn;
    StartRoutine(OnProcess_Delay());
}

Routine UIControl_OptionWindow::OnProcess_Delay() {
    co_await WaitSeconds(1.5f);
    _isTouch = true;
}
