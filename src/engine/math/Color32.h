#pragma once

#include <cstdint>

#include "engine/math/Color.h"
#include "engine/world/Type.h"

namespace engine {

// Parts of 0..255, as textures and vertices hold them.
struct Color32 {
    DESCRIBED_RECORD
    uint8_t r = 0;
    uint8_t g = 0;
    uint8_t b = 0;
    uint8_t a = 255;

    constexpr Color32() = default;
    constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    Color32(const Color& color);  // clamped and rounded
    constexpr operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }

    constexpr bool operator==(const Color32&) const = default;
};

}  // namespace engine
