#pragma once

#include "battle/hud/HudTypes.h"

// How the player wants to fight.
class BattleData_Control {
public:
    AutoBattleType curAutoBattleType = AutoBattleType::Normal;

    // The heroes use their active skills by themselves.
    bool isAutoBattle() const {
        return curAutoBattleType == AutoBattleType::AlwaysOn || curAutoBattleType == AutoBattleType::Auto;
    }
    // Also remembers it for the next start, and tells the running stage.
    void SetUser_AutoBattle(AutoBattleType type);
};
