#pragma once

#include "core/Game.h"

struct Player;

// What time gives back: stamina, and tickets for the daily dungeons. Changes the player to how things stand now.
void Recover(Player& player, int32_t now);
