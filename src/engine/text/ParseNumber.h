#pragma once

#include <charconv>
#include <cmath>
#include <optional>
#include <string_view>

#include "engine/text/Utf.h"

namespace engine {

// The number that a person, a file or a server wrote, with "." before decimals; there may be blanks around it and a
// "+" in front. Nothing when the text is anything else, or the number does not fit.
template <class T> std::optional<T> ParseNumber(std::string_view text) {
    text = Trimmed(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T number{};
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    // The library takes words such as "inf" for numbers.
    if (error != std::errc() || stop != end || !std::isfinite(static_cast<double>(number))) return {};
    return number;
}

}  // namespace engine
