#include "data/sync/VersionedRecord.h"

#include <stdexcept>
#include <string>

namespace {

[[noreturn]] void ThrowUnsupported() {
    throw std::logic_error("a versioned record cannot hold such a field");
}

void ReadValue(BinaryReader& reader, const TypeInfo& type, void* value) {
    switch (type.kind) {
        case TypeKind::Integer: *static_cast<int32_t*>(value) = reader.ReadInt32(); break;
        case TypeKind::Float: *static_cast<float*>(value) = reader.ReadSingle(); break;
        case TypeKind::Bool: *static_cast<bool*>(value) = reader.ReadBoolean(); break;
        case TypeKind::Text: *static_cast<std::string*>(value) = ReadNormalizedString(reader); break;
        case TypeKind::Record:
            for (const FieldInfo& part : type.fields) ReadValue(reader, part.type(), part.In(value));
            break;
        default: ThrowUnsupported();
    }
}

void WriteValue(BinaryWriter& writer, const TypeInfo& type, const void* value) {
    switch (type.kind) {
        case TypeKind::Integer: writer.WriteInt32(*static_cast<const int32_t*>(value)); break;
        case TypeKind::Float: writer.WriteSingle(*static_cast<const float*>(value)); break;
        case TypeKind::Bool: writer.WriteBoolean(*static_cast<const bool*>(value)); break;
        case TypeKind::Text: writer.WriteString(*static_cast<const std::string*>(value)); break;
        case TypeKind::Record:
            for (const FieldInfo& part : type.fields) WriteValue(writer, part.type(), part.In(value));
            break;
        default: ThrowUnsupported();
    }
}

}  // namespace

void ReadVersionedRecord(BinaryReader& reader, const TypeInfo& type, void* record, int32_t version,
                         std::span<const FieldSince> additions) {
    for (const FieldInfo& field : type.fields) {
        if (!additions.empty() && additions.front().field == field.name) {
            if (additions.front().version > version) return;
            additions = additions.subspan(1);
        }
        ReadValue(reader, field.type(), field.In(record));
    }
}

void WriteVersionedRecord(BinaryWriter& writer, const TypeInfo& type, const void* record) {
    WriteValue(writer, type, record);
}

std::string ReadNormalizedString(BinaryReader& reader) {
    std::string text(reader.ReadString());
    std::erase(text, '"');
    return text;
}
