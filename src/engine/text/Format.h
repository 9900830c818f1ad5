#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/world/Type.h"

// Numbers and dates as text, the same on every machine but for the signs of the language, see NumberSigns.h.
namespace engine {

// Number formats are a letter with an optional count of digits, or a picture:
//   "D2" at least two digits        "N0" thousands, no decimals     "F1" one decimal
//   "X8" hexadecimal, "x" in small letters                         "G" or nothing: as short as it goes
//   "#,##0"  "0.00"  "0.##"  "000000": "0" is a digit always shown, "#" one shown when it counts, "," between
//            them asks for thousands; anything else stands for itself
// Halves are rounded away from zero. A float has seven digits that count, or more to be whole; a double 15.
std::string FormatInteger(int64_t value, std::string_view format = {});
std::string FormatUnsigned(uint64_t value, std::string_view format = {});
std::string FormatFloat(float value, std::string_view format = {});
std::string FormatDouble(double value, std::string_view format = {});

template <class T>
requires std::is_arithmetic_v<T> std::string FormatNumber(T value, std::string_view format = {}) {
    if constexpr (std::is_same_v<T, float>)
        return FormatFloat(value, format);
    else if constexpr (std::is_floating_point_v<T>)
        return FormatDouble(value, format);
    else if constexpr (std::is_unsigned_v<T>)
        return FormatUnsigned(value, format);
    else
        return FormatInteger(value, format);
}

// A moment in 100 ns ticks since year 1: "yyyy-MM-dd HH:mm:ss", with "hh" for the clock of twelve hours.
// Other characters stand for themselves.
std::string FormatDate(int64_t ticks, std::string_view format);

// One value of FormatText: a text, a number, a bool or a described enum (by the name of its member).
class FormatArgument {
public:
    FormatArgument(std::string text) : text(std::move(text)) {}
    FormatArgument(std::string_view text) : text(text) {}
    FormatArgument(const char* text) : text(text) {}
    FormatArgument(bool value) : text(value ? "True" : "False") {}
    FormatArgument(float value) : kind(Kind::Float), real(value) {}
    FormatArgument(double value) : kind(Kind::Double), real(value) {}
    template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>) FormatArgument(T value)
        : kind(std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned), integer(static_cast<uint64_t>(value)) {}
    template <class E>
    requires std::is_enum_v<E> FormatArgument(E value) : text(EnumText(value)) {}

    std::string ToText(std::string_view format) const;  // texts ignore the format

private:
    enum class Kind : uint8_t { Text, Signed, Unsigned, Float, Double };
    Kind kind = Kind::Text;
    std::string text;
    uint64_t integer = 0;
    double real = 0;
};

struct FormatError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Puts the values into "{0}", "{1:N0}" or "{0,2:D2}" (filled up to two characters with blanks); "{{" and "}}"
// are single braces. Throws FormatError when a brace does not fit or a value is missing: translators write
// these texts.
std::string FormatText(std::string_view format, const FormatArgument* arguments, size_t count);
template <class... Args>
requires(sizeof...(Args) > 0) std::string FormatText(std::string_view format, const Args&... arguments) {
    const FormatArgument list[] = {FormatArgument(arguments)...};
    return FormatText(format, list, sizeof...(Args));
}
inline std::string FormatText(std::string_view format, const std::vector<std::string>& arguments) {
    const std::vector<FormatArgument> list(arguments.begin(), arguments.end());
    return FormatText(format, list.data(), list.size());
}

}  // namespace engine
