#pragma once

#include "core/Game.h"

struct Player;

// Gives the player what time brings back: stamina, and tickets for the daily dungeons.
void Recover(Player& player, int32_t now);
