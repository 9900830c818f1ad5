/*
 * Turns text into a colour: a leading number sign sends the rest to the digit parser, and anything
 * else is looked up in a table of names. Both paths end in four bytes for a Color32; text that
 * fits neither gives an empty result.
 */
#include "engine/ui/ColorText.h"

#include <array>
#include <charconv>

#include "engine/math/Color32.h"

namespace engine {

namespace {

struct NamedColor {
    std::string_view name;
    uint32_t rgb;
};
constexpr NamedColor namedColors[] = {
    {"aqua", 0x00ffff},    {"black", 0x000000},    {"blue", 0x0000ff},      {"brown", 0xa52a2a},
    {"cyan", 0x00ffff},    {"darkblue", 0x0000a0}, {"fuchsia", 0xff00ff},   {"gray", 0x808080},
    {"green", 0x008000},   {"grey", 0x808080},     {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},
    {"magenta", 0xff00ff}, {"maroon", 0x800000},   {"navy", 0x000080},      {"olive", 0x808000},
    {"orange", 0xffa500},  {"purple", 0x800080},   {"red", 0xff0000},       {"silver", 0xc0c0c0},
    {"teal", 0x008080},    {"white", 0xffffff},    {"yellow", 0xffff00},
};

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    // Different lengths never match. Setting bit 0x20 turns 'R' (0x52) into 'r' (0x72), and as the
    // table's names hold only letters, no other character can pass for one.
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return (x | 0x20) == (y | 0x20); });
}

Color FromBytes(uint32_t red, uint32_t green, uint32_t blue, uint32_t alpha) {
    return Color32(static_cast<uint8_t>(red), static_cast<uint8_t>(green), static_cast<uint8_t>(blue),
                   static_cast<uint8_t>(alpha));
}

std::optional<Color> ParseDigits(std::string_view digits) {
    uint32_t value = 0;
    const char* end = digits.data() + digits.size();
    // Comparing with the end rejects leftovers, as in "12g"; no digits at all, or a value beyond
    // 32 bits, sets the error code.
    if (const auto result = std::from_chars(digits.data(), end, value, 16);
        result.ec != std::errc() || result.ptr != end)
        return std::nullopt;
    switch (digits.size()) {
        // Three digits get an opaque alpha and go on as four: "f80" becomes 0xf80f. Times 17
        // repeats a digit, so 8 becomes 0x88.
        case 3: value = value << 4 | 0xf; [[fallthrough]];
        case 4:
            return FromBytes((value >> 12) * 17, (value >> 8 & 15) * 17, (value >> 4 & 15) * 17,
                             (value & 15) * 17);
        case 6: value = value << 8 | 0xff; [[fallthrough]];
        case 8: return FromBytes(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255);
        default: return std::nullopt;
    }
}

}  // namespace

std::optional<Color> ParseColor(std::string_view text) {
    if (text.starts_with('#')) return ParseDigits(text.substr(1));
    for (const NamedColor& color : namedColors)
        if (EqualsIgnoringCase(color.name, text))
            return FromBytes(color.rgb >> 16, color.rgb >> 8 & 255, color.rgb & 255, 255);
    return std::nullopt;
}

}  // namespace engine
