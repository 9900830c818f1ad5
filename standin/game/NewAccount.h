#pragma once

#include "core/Game.h"

class GameRules;
struct Player;

// What a player begins with.
struct NewAccount {
    enum Kind {
        // Level 1, with what the table "Preset" lists, and the prologue before him.
        Fresh,
        // The same, but past the prologue and every tutorial.
        Taught,
        // Three heroes dressed and skilled, something of every kind, the tutorials and the first maps behind them,
        // half of the guide's missions done, and every part of the game open.
        Prepared,
    };

    // The ids of the tutorial script, which the server does not read.
    static constexpr uint16_t allTutorials[] = {1,   2,   3,   10,  11,  12,  13,    15,   16,  99,
                                                101, 111, 112, 113, 114, 115, 116,   117,  118, 121,
                                                129, 132, 140, 143, 150, 151, 14301, 14302};

    static void Fill(Player& player, GameRules& rules, Kind kind);
};
