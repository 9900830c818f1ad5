#include <algorithm>
#include <exception>
#include <filesystem>
#include <iostream>

#include "Packer.h"
#include "TextConverter.h"
#include "data/DataBuilder.h"
#include "data/DataCheck.h"
#include "data/DataFiles.h"
#include "data/GameDB.h"

static void Tell(const std::vector<std::string>& lines) {
    constexpr size_t shown = 10;
    for (size_t i = 0; i < std::min(lines.size(), shown); ++i) std::cout << lines[i] << "\n";
    if (lines.size() > shown) std::cout << "and " << lines.size() - shown << " more\n";
}

// Ids in the tables that lead nowhere. The game would stumble over them only when somebody comes there.
static std::vector<std::string> FindMistakes(const std::string& content) {
    DataBuilder::Files files;
    const auto add = [&](const std::string& folder, auto build) {
        if (std::filesystem::exists(folder)) files.merge(build(folder));
    };
    add(content + "/tables", &DataBuilder::BuildTables);
    if (files.empty()) return {};
    add(content + "/animsync", &DataBuilder::BuildAnimSyncs);
    add(content + "/projectiles", &DataBuilder::BuildProjectiles);
    DataFiles::SetSource(std::move(files));
    return DataCheck::Run(*GameDB::Instance());
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "Usage: pack CONTENT_FOLDER OUT_FOLDER\n";
        return 2;
    }
    try {
        Packer(arguments[1], arguments[2]).Run();
        // Whoever writes a new text adds three languages; the others wait for their translators.
        Tell(CheckTranslations(std::string(arguments[1]) + "/texts").gaps);
        Tell(FindMistakes(arguments[1]));
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "pack: " << error.what() << "\n";
        return 1;
    }
}
