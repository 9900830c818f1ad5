#pragma once

#include <string>
#include <vector>

// German and Korean need every text, with the commands and tags of the English one, and a boss's title in the same
// straight quotes, by which the game tells it from the name. A box must not mix two languages,
// so the others need the texts of the start, those of the boxes ("msgbox_", "network_err_"), and whatever another
// of them has. Answers a line for each fault.
std::vector<std::string> FindTranslationFaults(const std::string& folder);
