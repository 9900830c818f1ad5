#include "TextConverter.h"

#include <filesystem>
#include <set>
#include <stdexcept>
#include <unordered_map>

#include "Content.h"
#include "engine/platform/Files.h"
#include "engine/text/Utf.h"
#include "ui/localize/LocalizeDataLoader.h"
#include "ui/localize/LocalizeTypes.h"

// The texts of the game: "texts/UI.txt" in English, "texts/KR/UI.txt" and so on in the other languages, a line
// for each text:
//
//     # Comments and empty lines are skipped.
//     ui_btn_ok | OK
//
// What nobody has translated yet is packed in English. "Start.txt" holds what the game shows before it has
// downloaded anything; it ships with the program and is a part of the table UI besides. The tables Except… hold
// words that nobody may write, one a line.

using namespace engine;
namespace fs = std::filesystem;

namespace {

using Row = LocalizeDataLoader::Row;
using Rows = std::vector<Row>;

// A key and its text for each line; without a key where the line has no "|".
std::vector<std::pair<std::string, std::string>> ReadLines(const fs::path& file) {
    std::vector<std::pair<std::string, std::string>> lines;
    const std::string text = Files::ReadAnywhere(file).value_or("");
    for (size_t start = 0; start < text.size();) {
        const size_t end = std::min(text.find('\n', start), text.size());
        const std::string_view line = Trimmed(std::string_view(text).substr(start, end - start));
        start = end + 1;
        if (line.empty() || line.starts_with('#')) continue;
        const size_t bar = line.find('|');
        if (bar == std::string::npos)
            lines.emplace_back("", line);
        else
            lines.emplace_back(Trimmed(line.substr(0, bar)), Trimmed(line.substr(bar + 1)));
    }
    return lines;
}

std::vector<std::pair<std::string, fs::path>> FindLanguages(const std::string& folder,
                                                            const std::string& table) {
    std::vector<std::pair<std::string, fs::path>> files{{"EN", fs::path(folder) / (table + ".txt")}};
    for (LanguageType type = LanguageType::Korean; type < LanguageType::End;
         type = LanguageType(ToInt(type) + 1)) {
        const std::string code = CLanguageType::LanguageTypeToCountryCode(type);
        files.emplace_back(code, fs::path(folder) / code / (table + ".txt"));
    }
    return files;
}

Rows ReadTexts(const std::string& folder, const std::string& table) {
    Rows rows;
    std::unordered_map<std::string, size_t> rowOf;
    for (const auto& [code, file] : FindLanguages(folder, table)) {
        std::unordered_map<std::string, std::string> texts;
        for (const auto& [key, text] : ReadLines(file)) {
            if (code == "EN" && rowOf.emplace(key, rows.size()).second) rows.emplace_back().Add("key", key);
            if (!rowOf.contains(key) || !texts.emplace(key, text).second)
                throw std::runtime_error(
                    file.native() + ": " + key +
                    (rowOf.contains(key) ? " stands there twice" : " is not in the English texts"));
        }
        for (Row& row : rows) {
            const auto text = texts.find(*row.Find("key"));
            row.Add(code, text == texts.end() ? *row.Find("EN") : text->second);
        }
    }
    return rows;
}

Rows ReadWords(const std::string& folder, const std::string& table) {
    Rows rows;
    for (const auto& [code, file] : FindLanguages(folder, table))
        for (const auto& [key, word] : ReadLines(file)) rows.emplace_back().Add(code, word);
    return rows;
}

void ConvertTexts(const std::string& folder, Content& content) {
    const Rows start = ReadTexts(folder, "Start");
    content.resources["Localize/Localize_init.csv"] = LocalizeDataLoader::Write(start);
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        const std::string table = entry.path().stem();
        if (!entry.is_regular_file() || entry.path().extension() != ".txt" || table == "Start") continue;
        Rows rows = table.starts_with("Except") ? ReadWords(folder, table) : ReadTexts(folder, table);
        if (table == "UI") rows.insert(rows.begin(), start.begin(), start.end());
        content.bundles["localize"]["Localize_" + table + ".bytes"] = LocalizeDataLoader::Write(rows);
    }
}

bool IsWhole(std::string_view code) { return code == "EN" || code == "DE" || code == "KR"; }

const FolderConverter texts{"texts", ConvertTexts};

}  // namespace

std::vector<std::string> FindMissingTranslations(const std::string& folder) {
    std::vector<std::string> missing;
    for (const std::string table : {"Start", "UI"}) {
        const auto files = FindLanguages(folder, table);
        std::set<std::string> needed;
        for (const auto& [code, file] : files)
            for (const auto& [key, text] : ReadLines(file))
                if (table == "Start" || !IsWhole(code) || key.starts_with("msgbox_") ||
                    key.starts_with("network_err_"))
                    needed.insert(key);
        for (const auto& [code, file] : files) {
            std::set<std::string> keys = needed;
            for (const auto& [key, text] : ReadLines(file)) keys.erase(key);
            for (const std::string& key : keys) missing.push_back(file.native() + " lacks " + key);
        }
    }
    return missing;
}
