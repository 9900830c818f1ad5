#include "ui/localize/LocalizeDataLoader.h"

#include <stdexcept>

#include "data/tables/BinaryReader.h"
#include "data/tables/BinaryWriter.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

const std::string* LocalizeDataLoader::Row::Find(std::string_view field) const {
    for (const auto& [name, value] : fields)
        if (name == field) return &value;
    return nullptr;
}

void LocalizeDataLoader::Row::Add(std::string field, std::string value) {
    if (Find(field) != nullptr) throw std::runtime_error("the field " + field + " stands there twice");
    fields.emplace_back(std::move(field), std::move(value));
}

std::vector<LocalizeDataLoader::Row> LocalizeDataLoader::Read(const std::string& fileName,
                                                              std::string_view bytes) {
    std::vector<Row> rows;
    try {
        BinaryReader reader(bytes);
        const int32_t rowCount = reader.ReadInt32();
        for (int32_t i = 0; i < rowCount; ++i) {
            const int32_t fieldCount = reader.ReadInt32();
            Row& row = rows.emplace_back();
            for (int32_t j = 0; j < fieldCount; ++j) {
                std::string name(reader.ReadString());
                row.Add(std::move(name), std::string(reader.ReadString()));
            }
        }
    } catch (const std::exception& error) {
        Log::Error(FormatText("LocalizeDataLoader load_file='{0}', error='{1}'", fileName,
                              std::string(error.what())));
    }
    return rows;
}

std::string LocalizeDataLoader::Write(const std::vector<Row>& rows) {
    BinaryWriter writer;
    writer.WriteInt32(static_cast<int32_t>(rows.size()));
    for (const Row& row : rows) {
        writer.WriteInt32(static_cast<int32_t>(row.fields.size()));
        for (const auto& [name, value] : row.fields) {
            writer.WriteString(name);
            writer.WriteString(value);
        }
    }
    return std::move(writer.bytes);
}
