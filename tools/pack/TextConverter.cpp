#include "TextConverter.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <regex>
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
// words that nobody may write, one a line; the English ones hold in every language.

using namespace engine;
namespace fs = std::filesystem;

namespace {

using Row = LocalizeDataLoader::Row;
using Rows = std::vector<Row>;

// A key and its text for each line; without a key where the line has no "|".
std::vector<std::pair<std::string, std::string>> ReadLines(const fs::path& file) {
    std::vector<std::pair<std::string, std::string>> lines;
    const std::string text = Files::ReadAnywhere(file).value_or("");
    for (std::string_view line : Split(text, '\n')) {
        line = Trimmed(line);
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

// The English ones hold in every language.
Rows ReadWords(const std::string& folder, const std::string& table) {
    Rows rows;
    const auto languages = FindLanguages(folder, table);
    for (const auto& [code, file] : languages)
        for (const auto& [key, word] : ReadLines(file)) {
            Row& row = rows.emplace_back();
            for (const auto& [each, itsFile] : languages)
                if (each == code || code == "EN") row.Add(each, word);
        }
    return rows;
}

// The game loads the tables of the chosen language alone.
Rows OnlyOf(const Rows& rows, const std::string& code) {
    Rows own;
    for (const Row& row : rows) {
        const std::string* const text = row.Find(code);
        if (text == nullptr) continue;
        own.emplace_back();
        if (const std::string* const key = row.Find("key")) own.back().Add("key", *key);
        own.back().Add(code, *text);
    }
    return own;
}

void ConvertTexts(const std::string& folder, Content& content) {
    const Rows start = ReadTexts(folder, "Start");
    content.resources["Localize/Localize_init.csv"] = LocalizeDataLoader::Write(start);
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        const std::string table = entry.path().stem();
        if (!entry.is_regular_file() || entry.path().extension() != ".txt" || table == "Start") continue;
        Rows rows = table.starts_with("Except") ? ReadWords(folder, table) : ReadTexts(folder, table);
        if (table == "UI") rows.insert(rows.begin(), start.begin(), start.end());
        for (const auto& [code, file] : FindLanguages(folder, table))
            content.bundles["localize"]["Localize_" + table + "_" + code + ".bytes"] =
                LocalizeDataLoader::Write(OnlyOf(rows, code));
    }
}

const FolderConverter texts{"texts", ConvertTexts};

// What a translation has to keep. Breaks, plurals and particles are each language's own, and it may put the rest in
// any order but for the values of skills, which are filled in as they come.
std::vector<std::string> CommandsOf(const std::string& text) {
    static const std::regex command("<%(?!enter|pl:|kr:).*?%>|</?[a-z][^<>]*>");
    std::vector<std::string> commands(std::sregex_token_iterator(text.begin(), text.end(), command), {});
    const auto others = std::ranges::stable_partition(
        commands, [](const std::string& each) { return each.starts_with("<%skill"); });
    std::ranges::sort(others);
    return commands;
}

void CheckTable(const std::string& folder, const std::string& table, TranslationCheck& check) {
    const auto files = FindLanguages(folder, table);
    const auto english = ReadLines(files.front().second);
    std::map<std::string, std::string> gaps;  // the languages that lack a text
    for (const auto& [code, file] : files) {
        const auto lines = ReadLines(file);
        const std::unordered_map<std::string, std::string> translations(lines.begin(), lines.end());
        for (const auto& [key, text] : english) {
            const auto found = translations.find(key);
            if (found == translations.end()) {
                if (code == "DE" || code == "KR")
                    check.faults.push_back(file.native() + " lacks " + key);
                else
                    gaps[key] += " " + code;
            } else if (CommandsOf(found->second) != CommandsOf(text)) {
                check.faults.push_back(file.native() + ": " + key + " has other commands than in English");
            } else if (table == "Character" &&
                       std::ranges::count(found->second, '"') != std::ranges::count(text, '"')) {
                check.faults.push_back(file.native() + ": " + key +
                                       " needs the straight quotes of the English");
            }
        }
    }
    for (const auto& [key, languages] : gaps) check.gaps.push_back(key + " is English in" + languages);
}

}  // namespace

TranslationCheck CheckTranslations(const std::string& folder) {
    TranslationCheck check;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        const std::string table = entry.path().stem();
        if (entry.path().extension() == ".txt" && !table.starts_with("Except"))
            CheckTable(folder, table, check);
    }
    return check;
}
