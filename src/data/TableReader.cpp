#include "data/TableReader.h"

#include <vector>

#include "data/BinaryReader.h"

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
