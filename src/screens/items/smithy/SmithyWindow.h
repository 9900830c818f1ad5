#pragma once

#include "data/tables/DesignEnums.h"
#include "engine/world/Lasting.h"

// The smithy.
class SmithyWindow {
public:
    inline static Lasting<GDE_Smithy_Menu> _reservedTab;  // shown at the next opening
};
