#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/windows/WindowType.h"

// A button that selects the battle of one map and opens a window for it.
class UIControl_BattleContentWindow : public Component {
    DESCRIBED_COMPONENT
public:
    int32_t mapID = 0;
    WindowType openWindowType = WindowType::none;

    void OpenBattleContentWindow();
};
