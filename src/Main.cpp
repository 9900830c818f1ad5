#include <filesystem>

#include "engine/Program.h"

int main() {
    // What the game is made of lies beside it.
    const std::filesystem::path folder = std::filesystem::canonical("/proc/self/exe").parent_path();
    return engine::Program::Run(
        {.title = "Cinderhold", .resources = folder / "game-data/resources.pak", .tour = "content/tour.txt"});
}
