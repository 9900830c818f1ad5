#pragma once

#include <string>

#include "core/Game.h"

// Which characters the names of players and guilds may have.
struct RegularExpression {
    // Letters and digits of any script, complete Korean syllables; no spaces, signs or emoji.
    static bool CheckNickNAme(const std::string& input);
    // Neither empty nor with a space at an end or two in a row.
    static bool CheckNickNameSpace(const std::string& input);
    static bool CheckGuildName(const std::string& input);  // as a player's name, but spaces are allowed
};
