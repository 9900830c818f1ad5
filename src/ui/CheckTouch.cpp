/*
 * Subscribes, when enabled, to entry 0 of the begin events and to the click event. Both handlers
 * ignore id and position, so either event hides the tooltip.
 */
#include "ui/CheckTouch.h"

#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/TouchEvent.h"

DESCRIBE_COMPONENT(CheckTouch, Component, FIELDS())

void CheckTouch::OnEnable() {
    Listen(TouchEvent::eventBegin[0], Bind<&CheckTouch::OnTouchBegin>(this));
    Listen(TouchEvent::eventClick, Bind<&CheckTouch::OnClick>(this));
}

void CheckTouch::OnTouchBegin(TouchPhase, int32_t, float, float, float, float) {
    TooltipTargetUI::TouchHideTooltipUI();
}

void CheckTouch::OnClick(int32_t, float, float) { TooltipTargetUI::TouchHideTooltipUI(); }
