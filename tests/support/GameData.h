#pragma once

#include <string>

// Where the build puts what the packer makes of content/: "resources.pak" and the folder "server" for a
// ContentServer. Beside the test program.
std::string GameDataFolder();

// The game finds a packed world as if the player had downloaded all of it.
void UsePackedWorld(const std::string& folder = GameDataFolder());
