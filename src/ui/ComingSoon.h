#pragma once

#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

// For ways that lead to a window which the content may not have. Ask before anything is closed, selected or
// loaded for it.
struct ComingSoon {
    // True when there is no such window; the player has been told then.
    static bool Stops(WindowType window);
    static bool Stops(SubWindowType window);
};
