#pragma once

#include "core/NotBuilt.h"
#include "ui/windows/SubWindow.h"

// Asks whether the selected equipment is to be taken apart.
class SubWindow_Disassemble : public SubWindow {
public:
    void RefreshCount() { NotBuilt(); }
};
