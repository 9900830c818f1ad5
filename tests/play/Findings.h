#pragma once

#include <string>

struct Player;

// Where what the running game holds differs from the account on the server, a line each: currencies, items,
// runes, talents, missions, and the mails that the game has listed.
std::string DifferencesTo(const Player& player);

// The visible texts that hold the key of a text, or one of its commands, a line each.
std::string KeysOnScreen();

// The visible texts that their place cuts or that stick out of it, a line each.
std::string TextsWithoutRoom();
