#pragma once

#include "core/Game.h"

#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string_view>

// The data ends before what is being read does.
struct EndOfDataException : std::runtime_error {
    EndOfDataException() : std::runtime_error("Unable to read beyond the end of the data.") {}
};
// A value that no writer writes.
struct BadFormatException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Reads numbers and texts from bytes in memory, lowest byte first. The bytes may come from anywhere: nothing
// is read or reserved beyond what is there. The bytes must outlive the reader.
class BinaryReader {
public:
    explicit BinaryReader(std::string_view bytes) : at(bytes.data()), end(bytes.data() + bytes.size()) {}

    size_t BytesLeft() const { return static_cast<size_t>(end - at); }

    int16_t ReadInt16() { return Read<int16_t>(); }
    int32_t ReadInt32() { return Read<int32_t>(); }
    float ReadSingle() { return Read<float>(); }
    bool ReadBoolean() { return Read<uint8_t>() != 0; }
    // UTF-8 behind its length in bytes. The view is valid as long as the bytes are.
    std::string_view ReadString();

private:
    template <class T> T Read() {
        T value;
        std::memcpy(&value, Take(sizeof(T)), sizeof(T));
        return value;
    }
    const char* Take(size_t count) {
        if (count > BytesLeft()) throw EndOfDataException();
        const char* taken = at;
        at += count;
        return taken;
    }

    const char* at;
    const char* end;
};
