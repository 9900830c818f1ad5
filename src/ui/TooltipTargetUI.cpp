#include "ui/TooltipTargetUI.h"

#include "core/NotBuilt.h"

void TooltipTargetUI::TouchHideTooltipUI() { NotBuilt(); }
