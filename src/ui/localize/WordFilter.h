#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"

// Words that nobody may write. They are compared unit by unit of UTF-16, small and capital letters apart.
class WordFilter {
public:
    void AddFilter(std::string_view slang);  // ignores empty and known ones
    void Clear() { _filterDB.clear(); }

    bool HasWordIn(std::string_view input) const;
    // Puts an asterisk for each unit of a word. Where several words begin, the one that was added first counts.
    std::string Replace(std::string_view input) const;

private:
    const std::u16string* FindAt(std::u16string_view rest) const;  // nullptr when none begins there

    std::map<char16_t, std::vector<std::u16string>> _filterDB;  // by their first unit
};
