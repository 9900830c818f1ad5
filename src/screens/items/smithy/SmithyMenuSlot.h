#pragma once

#include "screens/items/equipment/MenuSlot.h"

// A tab of the smithy, or one of the tabs within them.
class SmithyMenuSlot : public MenuSlot {
    DESCRIBED_COMPONENT
public:
    GDE_Smithy_Menu type{};  // what it opens
};
