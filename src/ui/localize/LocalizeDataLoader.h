#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/Game.h"

// The files of the text tables. Each row names its own fields: "key", and the codes of the languages that it
// has a text in.
struct LocalizeDataLoader {
    struct Row {
        std::vector<std::pair<std::string, std::string>> fields;

        const std::string* Find(std::string_view field) const;  // nullptr when the row has none
        void Add(std::string field, std::string value);         // throws for a name that is there already
    };

    // A damaged file is logged and gives what could be read before the damage.
    static std::vector<Row> Read(const std::string& fileName, std::string_view bytes);
    static std::string Write(const std::vector<Row>& rows);
};
