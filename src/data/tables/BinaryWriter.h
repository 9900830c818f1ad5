/*
 * Appends numbers and texts to one growing buffer; nothing marks their types, so a reader must ask
 * for them in the same order.
 */
#pragma once

#include "core/Game.h"

#include <cstdint>
#include <string>
#include <string_view>

// Writes what BinaryReader reads.
class BinaryWriter {
public:
    void WriteInt16(int16_t value) { Write(&value, sizeof(value)); }
    void WriteInt32(int32_t value) { Write(&value, sizeof(value)); }
    void WriteSingle(float value) { Write(&value, sizeof(value)); }
    void WriteBoolean(bool value) { bytes.push_back(value ? 1 : 0); }
    void WriteString(std::string_view text);

    std::string bytes;

private:
    // Copies the value as it lies in memory, so the lowest byte comes first only on a
    // little-endian machine.
    void Write(const void* value, size_t size) { bytes.append(static_cast<const char*>(value), size); }
};
