#pragma once

#include "battle/hud/HudTypes.h"

// How the player wants to fight.
class BattleData_Control {
public:
    AutoBattleType curAutoBattleType = AutoBattleType::Normal;

    // Also remembers it for the next start.
    void SetUser_AutoBattle(AutoBattleType type);
};
