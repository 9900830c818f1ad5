#pragma once

#include "core/Game.h"

// Shows a tooltip when it is touched.
class TooltipTargetUI {
public:
    static void TouchHideTooltipUI();  // the one that shows
};
