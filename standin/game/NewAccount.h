#pragma once

#include "core/Game.h"

class GameRules;
struct Player;

// What a player begins with.
struct NewAccount {
    enum Kind {
        // Level 1, with what the table "Preset" lists, and the prologue before him.
        Fresh,
        // Three heroes dressed and skilled, something of every kind, the prologue and the first maps behind them,
        // most of the guide's missions done, and every part of the game open.
        Prepared,
    };

    static void Fill(Player& player, GameRules& rules, Kind kind);
};
