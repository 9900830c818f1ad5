#include "data/tables/BinaryReader.h"

// The length comes in groups of seven bits, the lowest first; the top bit says that another group follows.
std::string_view BinaryReader::ReadString() {
    uint32_t length = 0;
    for (int shift = 0;; shift += 7) {
        if (shift == 35) throw BadFormatException("Too many bytes in the length of a text.");
        const uint8_t group = Read<uint8_t>();
        length |= static_cast<uint32_t>(group & 0x7F) << shift;
        if ((group & 0x80) == 0) break;
    }
    return {Take(length), length};
}
