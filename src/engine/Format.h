#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

// Numbers and dates as text, the same on every machine: "." before decimals and "," between thousands.
//
// Number formats: "D3" "N0" "F2" "X8" "P0", or a picture of "0", "#", "," and "." with text around it:
// "#,##0", "0.00", "0.##", "00", "+0;-0;0". Halves round away from zero.
std::string FormatInteger(int64_t value, std::string_view format = {});
std::string FormatUnsigned(uint64_t value, std::string_view format = {});
std::string FormatFloat(float value, std::string_view format = {});  // without a format: shortest exact text
std::string FormatDouble(double value, std::string_view format = {});

template <class T>
    requires std::is_arithmetic_v<T>
std::string FormatNumber(T value, std::string_view format = {}) {
    if constexpr (std::is_same_v<T, float>)
        return FormatFloat(value, format);
    else if constexpr (std::is_floating_point_v<T>)
        return FormatDouble(value, format);
    else if constexpr (std::is_unsigned_v<T>)
        return FormatUnsigned(value, format);
    else
        return FormatInteger(value, format);
}

// A moment in 100 ns ticks since year 1, in parts of "yyyy MM dd HH mm ss": "yyyy-MM-dd HH:mm:ss".
std::string FormatDate(int64_t ticks, std::string_view format);

// One argument of FormatText: a text or a number.
class FormatArgument {
public:
    FormatArgument(std::string_view text) : kind(Kind::Text), text(text) {}
    FormatArgument(const std::string& text) : kind(Kind::Text), text(text) {}
    FormatArgument(const char* text) : kind(Kind::Text), text(text) {}
    FormatArgument(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    FormatArgument(float value) : kind(Kind::Float), real(value) {}
    FormatArgument(double value) : kind(Kind::Double), real(value) {}
    template <class T>
        requires(std::is_integral_v<T> && !std::is_same_v<T, bool>)
    FormatArgument(T value)
        : kind(std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned), integer(static_cast<uint64_t>(value)) {}

    std::string ToText(std::string_view format) const;

private:
    enum class Kind : uint8_t { Text, Signed, Unsigned, Float, Double };
    Kind kind;
    std::string_view text;
    uint64_t integer = 0;
    double real = 0;
};

// Puts the arguments into "{0}", "{1:N0}" and so on; "{{" and "}}" stand for single braces. Throws
// FormatError when a brace is open or an argument is missing: translators' texts come through here.
struct FormatError;
std::string FormatText(std::string_view format, std::initializer_list<FormatArgument> arguments);
template <class... Args>
std::string FormatText(std::string_view format, const Args&... arguments) {
    return FormatText(format, std::initializer_list<FormatArgument>{FormatArgument(arguments)...});
}

}  // namespace engine
