#pragma once

#include "core/Game.h"

class GameDB;
struct Player;

// What a player begins with: three heroes dressed and skilled, something of every kind, the prologue and the
// first maps behind them, and the guide's missions up to the point from which the tower opens.
struct NewAccount {
    static void Fill(Player& player, const GameDB& tables, int32_t now);
};
