#pragma once

#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/world/Shared.h"

class LocalizeCmd;

// Takes a text of the text tables apart, once, when its table is loaded.
struct LocalizeCmdParser {
    // At least one command. An opening "<%" that nothing closes stands for itself, with all that follows.
    static std::vector<Shared<LocalizeCmd>> Parse(std::string_view value);
};
