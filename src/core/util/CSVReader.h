#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"

namespace engine {
class DataAsset;
}

// Reads text assets with comma-separated values. The first line names the columns. A field in quotes may hold
// commas, but no line break; "" in it stands for a quote.
class CSVReader {
public:
    using Row = std::map<std::string, std::string, std::less<>>;  // by column; missing fields have no entry
    using Rows = Shared<std::vector<Row>>;

    // From the resources that ship with the program.
    static Rows Read(const std::string& file);
    // Empty without data. A failure asks the player to restart; `fileName` is what the box names.
    static Rows Read(const std::string& fileName, const Ref<DataAsset>& data);
    static bool IsEmptyValues(const std::vector<std::string>& values);

    // The first field of each line to its second.
    static Shared<Row> ReadDic(const Ref<DataAsset>& data);

private:
    static void ReadRows(std::string_view text, std::vector<Row>& rows);
};
