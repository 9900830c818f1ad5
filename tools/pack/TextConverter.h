#pragma once

#include <string>
#include <vector>

// A box must not mix two languages. So every language needs the texts of the start, those of the boxes ("msgbox_",
// "network_err_"), and whatever of the table UI another partly translated language has. Answers a line for each
// that is missing.
std::vector<std::string> FindMissingTranslations(const std::string& folder);
