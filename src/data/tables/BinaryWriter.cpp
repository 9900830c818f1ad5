/*
 * Encodes a text as its length in bytes, seven bits at a time, then its bytes.
 */
#include "data/tables/BinaryWriter.h"

void BinaryWriter::WriteString(std::string_view text) {
    size_t rest = text.size();
    // A length of 300 becomes 0xAC, then 0x02.
    for (; rest >= 0x80; rest >>= 7) bytes.push_back(static_cast<char>(0x80 | (rest & 0x7F)));
    bytes.push_back(static_cast<char>(rest));
    bytes.append(text);
}
