#include "ui/CheckTouch.h"

#include "ui/TooltipTargetUI.h"
#include "ui/TouchEvent.h"

DESCRIBE_COMPONENT(CheckTouch, Component, FIELDS())

void CheckTouch::OnEnable() {
    TouchEvent::eventBegin[0].Add(Bind<&CheckTouch::OnTouchBegin>(this));
    TouchEvent::eventClick.Add(Bind<&CheckTouch::OnClick>(this));
}

void CheckTouch::OnDisable() {
    TouchEvent::eventBegin[0].Remove(Bind<&CheckTouch::OnTouchBegin>(this));
    TouchEvent::eventClick.Remove(Bind<&CheckTouch::OnClick>(this));
}

void CheckTouch::OnTouchBegin(TouchPhase, int32_t, float, float, float, float) {
    TooltipTargetUI::TouchHideTooltipUI();
}

void CheckTouch::OnClick(int32_t, float, float) { TooltipTargetUI::TouchHideTooltipUI(); }
