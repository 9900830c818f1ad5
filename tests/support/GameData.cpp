#include "support/GameData.h"

#include <filesystem>

std::string GameDataFolder() {
    return std::filesystem::canonical("/proc/self/exe").parent_path() / "game-data";
}
