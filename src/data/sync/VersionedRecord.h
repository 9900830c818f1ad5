#pragma once

#include "core/Game.h"

#include <cstdint>
#include <span>
#include <string_view>

#include "data/tables/BinaryReader.h"
#include "data/tables/BinaryWriter.h"
#include "engine/world/Type.h"

// Records of files that have grown over the years: all fields in the order of their description, up to the
// last one that the file's version knew.
struct FieldSince {
    std::string_view field;  // this one and those after it came with `version`
    int32_t version;
};

// Fields that the version does not carry keep their values. Texts lose their double quotes.
void ReadVersionedRecord(BinaryReader& reader, const TypeInfo& type, void* record, int32_t version,
                         std::span<const FieldSince> additions);
// All fields, as the newest version has them.
void WriteVersionedRecord(BinaryWriter& writer, const TypeInfo& type, const void* record);

// A text of such a file, without double quotes.
std::string ReadNormalizedString(BinaryReader& reader);
