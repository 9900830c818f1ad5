#pragma once

#include <string>

// Where the build puts what the packer makes of content/: "resources.pak" and the folder "server" for a
// ContentServer. Beside the test program.
std::string GameDataFolder();
