#include "data/tables/TableReader.h"

#include <vector>

#include "data/tables/BinaryReader.h"
#include "engine/platform/Files.h"
#include "engine/text/Format.h"

namespace {

// Enums take 32 bits in memory and 16 in the files. Values that name no member are taken as they are.
void ReadField(BinaryReader& reader, const TypeInfo& type, void* field) {
    switch (type.kind) {
        case TypeKind::Integer: *static_cast<int32_t*>(field) = reader.ReadInt32(); break;
        case TypeKind::Enum: *static_cast<int32_t*>(field) = reader.ReadInt16(); break;
        case TypeKind::Float: *static_cast<float*>(field) = reader.ReadSingle(); break;
        case TypeKind::Bool: *static_cast<bool*>(field) = reader.ReadBoolean(); break;
        case TypeKind::Text: *static_cast<std::string*>(field) = reader.ReadString(); break;
        default: throw std::logic_error("a design table cannot hold such a column");
    }
}

std::string DebugText(const TypeInfo& type, const void* field) {
    switch (type.kind) {
        case TypeKind::Float: return FormatFloat(*static_cast<const float*>(field));
        case TypeKind::Bool: return *static_cast<const bool*>(field) ? "True" : "False";
        case TypeKind::Text: return *static_cast<const std::string*>(field);
        default: {
            const int64_t value = ReadInteger(type, field);
            const std::string_view member = type.MemberName(value);
            return member.empty() ? std::to_string(value) : std::string(member);
        }
    }
}

}  // namespace

void GDS_ManagerReader::LoadDataFromMemory(std::string_view bytes) {
    BinaryReader reader(bytes);
    if (reader.ReadInt16() != dataType) throw NotMatchedDataTypeException("데이터 타입이 맞지 않습니다.");
    if (reader.ReadInt16() < minDataVersion) throw NotMatchedVersionException("데이터 버젼이 낮습니다");

    struct Column {
        const TypeInfo* type;
        const FieldInfo* field;
    };
    std::vector<Column> columns;
    for (const FieldInfo* field : RecordType().AllFields()) columns.push_back({&field->type(), field});

    const int32_t count = reader.ReadInt32();
    for (int32_t i = 0; i < count; i++) {
        void* record = NewRecord();
        for (const Column& column : columns) ReadField(reader, *column.type, column.field->In(record));
        AddRecord(record);
    }
}

void GDS_ManagerReader::LoadDataFile(const std::string& path) {
    const std::optional<std::string> bytes = Files::ReadAnywhere(path);
    if (!bytes) throw std::runtime_error("Could not read " + path);
    LoadDataFromMemory(*bytes);
}

void GDS_ManagerReader::DumpTable(const std::string& folder) const {
    const std::string table(RecordType().name.substr(std::string_view("GDS_").size()));
    std::string text(32, '-');
    text.append(" Dump Table = ").append(table).append(" ").append(35, '-').append("\n");
    for (const void* record : AllRecords()) text += GetDebugString(RecordType(), record) + '\n';
    Files::WriteAnywhere(folder + '/' + table + ".txt", text);
}

std::string GetDebugString(const TypeInfo& type, const void* record) {
    std::string text;
    for (const FieldInfo* field : type.AllFields()) {
        if (!text.empty()) text += ',';
        text += DebugText(field->type(), field->In(record));
    }
    return text;
}
