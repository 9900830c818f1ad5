#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

// Texts are UTF-8. Where the game counts, cuts or sorts out characters it does so in UTF-16 units. Each byte
// that belongs to no UTF-8 character counts as U+FFFD.
namespace engine {

// The code point at `at`, which moves behind it. `at` must lie inside the text.
char32_t NextCodePoint(std::string_view text, size_t& at);
bool IsUtf8(std::string_view text);

std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);  // half a pair becomes U+FFFD
std::string ToUtf8(char32_t codePoint);        // and so does what is no code point

size_t Utf16Length(std::string_view text);
// `count` units from `start`; beyond the end: what there is.
std::string Utf16Substring(std::string_view text, size_t start, size_t count = std::string_view::npos);

// A class of characters is a list of ranges of units, both ends included.
struct UnitRange {
    char16_t first;
    char16_t last;
};
bool ContainsUnitOf(std::string_view text, std::initializer_list<UnitRange> characterClass);

// Without blanks, tabs and line ends at its ends.
std::string_view Trimmed(std::string_view text);
// What stands between the separators, also where that is nothing. An empty text has no parts.
std::vector<std::string_view> Split(std::string_view text, char separator);
// With `other` wherever `part` stood.
std::string Replaced(std::string text, std::string_view part, std::string_view other);

// Character by character, the same in every language.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

}  // namespace engine
