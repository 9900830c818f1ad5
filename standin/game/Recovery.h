#pragma once

#include "core/Game.h"

class GameRules;
struct Player;

// Gives the player what time brings back: stamina and tickets for the daily dungeons, and with each new day an
// end to corruption, tickets to buy and another expedition with a bonus.
void Recover(Player& player, GameRules& rules);

// Stamps the next day of the board, whose gift comes by mail; false when today has its stamp. Logins tell of the
// stamp until a reply has surely arrived.
bool Attend(Player& player, GameRules& rules);
