#include "engine/text/Utf.h"

#include <algorithm>
#include <locale.h>
#include <ranges>
#include <wctype.h>

namespace engine {
namespace {

constexpr char32_t replacement = 0xFFFD;

// The code point at `at` and its length in bytes; 0 when the bytes there are none.
size_t Decode(std::string_view text, size_t at, char32_t& codePoint) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned char lead = byte(at);
    codePoint = lead;
    if (lead < 0x80) return 1;
    if (lead < 0xC2 || lead > 0xF4) return 0;
    const size_t length = lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
    if (at + length > text.size()) return 0;
    codePoint = lead & (0xFF >> (length + 1));
    for (size_t i = 1; i < length; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80) return 0;
        codePoint = codePoint << 6 | (byte(at + i) & 0x3F);
    }
    const char32_t smallest = length == 2 ? 0x80 : length == 3 ? 0x800 : 0x10000;
    const bool isHalfPair = codePoint >= 0xD800 && codePoint < 0xE000;
    return codePoint < smallest || isHalfPair || codePoint > 0x10FFFF ? 0 : length;
}

void AppendUtf8(char32_t c, std::string& out) {
    if ((c >= 0xD800 && c < 0xE000) || c > 0x10FFFF) c = replacement;
    const auto add = [&out](char32_t byte) { out += static_cast<char>(byte); };
    if (c < 0x80) {
        add(c);
    } else if (c < 0x800) {
        add(0xC0 | c >> 6);
        add(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        add(0xE0 | c >> 12);
        add(0x80 | (c >> 6 & 0x3F));
        add(0x80 | (c & 0x3F));
    } else {
        add(0xF0 | c >> 18);
        add(0x80 | (c >> 12 & 0x3F));
        add(0x80 | (c >> 6 & 0x3F));
        add(0x80 | (c & 0x3F));
    }
}

std::string MapCharacters(std::string_view text, wint_t (*map)(wint_t, locale_t)) {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    std::string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        const char32_t c = NextCodePoint(text, at);
        AppendUtf8(unicode == nullptr ? c : static_cast<char32_t>(map(static_cast<wint_t>(c), unicode)),
                   result);
    }
    return result;
}

}  // namespace

char32_t NextCodePoint(std::string_view text, size_t& at) {
    char32_t codePoint = 0;
    const size_t length = Decode(text, at, codePoint);
    at += std::max<size_t>(length, 1);
    return length == 0 ? replacement : codePoint;
}

bool IsUtf8(std::string_view text) {
    char32_t codePoint = 0;
    for (size_t at = 0; at < text.size();) {
        const size_t length = Decode(text, at, codePoint);
        if (length == 0) return false;
        at += length;
    }
    return true;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string result;
    result.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        const char32_t c = NextCodePoint(text, at);
        if (c < 0x10000) {
            result += static_cast<char16_t>(c);
        } else {
            result += static_cast<char16_t>(0xD800 + ((c - 0x10000) >> 10));
            result += static_cast<char16_t>(0xDC00 + ((c - 0x10000) & 0x3FF));
        }
    }
    return result;
}

std::string ToUtf8(std::u16string_view text) {
    std::string result;
    result.reserve(text.size());
    for (size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        if (c >= 0xD800 && c < 0xDC00 && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            c = 0x10000 + ((c - 0xD800) << 10) + (text[++i] - 0xDC00);
        AppendUtf8(c, result);
    }
    return result;
}

std::string ToUtf8(char32_t codePoint) {
    std::string result;
    AppendUtf8(codePoint, result);
    return result;
}

size_t Utf16Length(std::string_view text) {
    size_t length = 0;
    for (size_t at = 0; at < text.size();) length += NextCodePoint(text, at) < 0x10000 ? 1 : 2;
    return length;
}

std::string Utf16Substring(std::string_view text, size_t start, size_t count) {
    const std::u16string units = ToUtf16(text);
    return ToUtf8(std::u16string_view(units).substr(std::min(start, units.size()), count));
}

bool ContainsUnitOf(std::string_view text, std::initializer_list<UnitRange> characterClass) {
    const std::u16string units = ToUtf16(text);
    return std::any_of(units.begin(), units.end(), [&](char16_t unit) {
        return std::any_of(characterClass.begin(), characterClass.end(), [unit](const UnitRange& range) {
            return unit >= range.first && unit <= range.last;
        });
    });
}

std::string_view Trimmed(std::string_view text) {
    constexpr std::string_view spaces = " \t\n\v\f\r";
    const size_t first = text.find_first_not_of(spaces);
    return first == text.npos ? text.substr(0, 0)
                              : text.substr(first, text.find_last_not_of(spaces) - first + 1);
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (const auto part : std::views::split(text, separator)) parts.emplace_back(part.begin(), part.end());
    return parts;
}

std::string Replaced(std::string text, std::string_view part, std::string_view other) {
    for (size_t at = 0; (at = text.find(part, at)) != std::string::npos; at += other.size())
        text.replace(at, part.size(), other);
    return text;
}

std::string ToLower(std::string_view text) { return MapCharacters(text, &towlower_l); }
std::string ToUpper(std::string_view text) { return MapCharacters(text, &towupper_l); }

}  // namespace engine
