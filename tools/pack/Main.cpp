#include <algorithm>
#include <exception>
#include <iostream>

#include "Packer.h"
#include "TextConverter.h"

// Whoever writes a new text adds three languages; the others wait for their translators.
static void TellGaps(const std::vector<std::string>& gaps) {
    constexpr size_t shown = 10;
    for (size_t i = 0; i < std::min(gaps.size(), shown); ++i) std::cout << gaps[i] << "\n";
    if (gaps.size() > shown) std::cout << "and " << gaps.size() - shown << " more texts\n";
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "Usage: pack CONTENT_FOLDER OUT_FOLDER\n";
        return 2;
    }
    try {
        Packer(arguments[1], arguments[2]).Run();
        TellGaps(CheckTranslations(std::string(arguments[1]) + "/texts").gaps);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "pack: " << error.what() << "\n";
        return 1;
    }
}
