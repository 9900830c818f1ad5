#pragma once

#include "core/Game.h"

#include <map>
#include <string>

// Makes the binary files of the static game data out of the folders that people edit. Each operation answers
// the files by name, ready to be packed: "Actor.bytes". A fault throws an exception that names file and line.
class DataBuilder {
public:
    using Files = std::map<std::string, std::string>;

    // One text a table, see TableText. Every table that the game loads must be there.
    static Files BuildTables(const std::string& folder);
    // One JSON text a model: a list of animations, each { "state", "rune", "clip", "events" }. Events and
    // projectiles have the fields of AnimEventSaveInfo and ProjectileSaveInfo and leave out what is as usual.
    static Files BuildAnimSyncs(const std::string& folder);
    static Files BuildProjectiles(const std::string& folder);
};
