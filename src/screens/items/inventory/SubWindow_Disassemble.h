#pragma once

#include "core/NotBuilt.h"
#include "engine/world/StaticEvent.h"
#include "ui/windows/SubWindow.h"

// Asks whether the selected equipment is to be taken apart.
class SubWindow_Disassemble : public SubWindow {
public:
    inline static StaticEvent<int32_t> eventRecvPacket;  // the reply's status

    void RefreshCount() { NotBuilt(); }
};
