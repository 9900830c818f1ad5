#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Texts are UTF-8. Where the game counts, cuts or sorts characters it does so in UTF-16 units. Bytes that are no
// UTF-8 count as one U+FFFD each.
namespace engine {

std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);        // half of a pair becomes U+FFFD
std::string ToUtf8(char32_t codePoint);
bool IsUtf8(std::string_view text);

// Reads the code point at `at` and moves behind it.
char32_t NextCodePoint(std::string_view text, size_t& at);

size_t Utf16Length(std::string_view text);
// From unit `start`, at most `count` units; beyond the end: what there is.
std::string Utf16Substring(std::string_view text, size_t start, size_t count = std::string_view::npos);
// The unit at `index`; 0 beyond the end.
char16_t Utf16At(std::string_view text, size_t index);

// Classes of single units, over all scripts.
bool IsLetter(char16_t unit);
bool IsDigit(char16_t unit);                         // decimal digits of any script
bool IsLetterOrDigit(char16_t unit);
bool IsWhiteSpace(char16_t unit);
bool IsUpper(char16_t unit);
bool IsLower(char16_t unit);
bool IsControl(char16_t unit);

std::string ToUpper(std::string_view text);
std::string ToLower(std::string_view text);

}  // namespace engine
