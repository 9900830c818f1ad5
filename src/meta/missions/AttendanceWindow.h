#pragma once

#include "core/Game.h"
#include "engine/world/Lasting.h"

// The calendar of daily gifts.
class AttendanceWindow {
public:
    inline static Lasting<bool> isClearAin;  // today's gift waits, as the login reply said
};
