#pragma once

#include <string>

#include "data/GameDB.h"

// A server's own design tables, straight from their text. Throws when they cannot be read.
struct Tables : GameDB {
    explicit Tables(const std::string& folder);
};
