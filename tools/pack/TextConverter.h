#pragma once

#include <string>
#include <vector>

struct TranslationCheck {
    std::vector<std::string> faults;  // a line for each
    std::vector<std::string> gaps;    // texts that some language still shows in English, and which
};

// German and Korean need every text. All languages keep the commands and tags of the English one, and a boss's title in
// the same straight quotes, by which the game tells it from the name.
TranslationCheck CheckTranslations(const std::string& folder);
