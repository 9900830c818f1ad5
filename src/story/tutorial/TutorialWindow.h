#pragma once

#include "core/NotBuilt.h"
#include "ui/windows/WindowUI.h"

// Lies over the screen while a tutorial runs, and works through its tasks.
class TutorialWindow : public WindowUI {
public:
    int32_t GetCurTaskType() const { return NotBuilt(); }  // a TutorialTaskType; -1 without a task
};
