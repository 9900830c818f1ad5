#pragma once

#include "data/DesignEnums.h"
#include "engine/Lasting.h"

// The smithy.
class SmithyWindow {
public:
    inline static Lasting<GDE_Smithy_Menu> _reservedTab;  // shown at the next opening
};
