#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// What was drawn, as 8-bit red, green, blue and alpha; the first row is the top one.
struct Picture {
    int32_t width = 0;
    int32_t height = 0;
    std::vector<uint8_t> pixels;

    bool IsEmpty() const { return pixels.empty(); }

    // Counted from the top left corner; throws outside of the picture.
    std::array<uint8_t, 4> At(int32_t x, int32_t y) const;

    // Makes missing folders. False (and a log line) when the file cannot be written.
    bool WritePng(const std::string& path) const;
};

}  // namespace engine
