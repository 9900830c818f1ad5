#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

// Buttons that end a battle.
class UIControl_BattleResultWindow : public Component {
    DESCRIBED_COMPONENT
public:
    void OpenResultWindow();
    void TryFinishBattleAsLose();
};
