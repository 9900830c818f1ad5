#include "engine/text/Format.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <cstdio>

#include "engine/text/NumberSigns.h"
#include "engine/world/Lasting.h"

namespace engine {
namespace {

struct NumberSigns {
    char decimals = '.';
    std::string thousands = ",";
};
Lasting<NumberSigns> signs;

// A number as it is written: sign, digits, and how many of them stand before the point. Neither end is a
// zero.
struct Decimal {
    std::string digits;
    int point = 0;  // may lie outside the digits: 5e-3 is "5" and -2
    bool isNegative = false;

    bool IsZero() const { return digits.empty(); }
    // The digit with that power of ten.
    char DigitAt(int power) const {
        const int index = point - 1 - power;
        return index < 0 || index >= static_cast<int>(digits.size()) ? '0'
                                                                     : digits[static_cast<size_t>(index)];
    }
    int Decimals() const { return std::max(0, static_cast<int>(digits.size()) - point); }

    void Trim() {
        const size_t leading = std::min(digits.find_first_not_of('0'), digits.size());
        digits.erase(0, leading);
        point -= static_cast<int>(leading);
        digits.erase(digits.find_last_not_of('0') + 1);  // npos + 1 is 0
        if (digits.empty()) point = 0;
    }

    // Halves go away from zero.
    void RoundTo(int decimals) {
        const int kept = point + decimals;
        if (kept >= static_cast<int>(digits.size())) return;
        const bool up = kept >= 0 && digits[static_cast<size_t>(kept)] >= '5';
        digits.resize(static_cast<size_t>(std::max(kept, 0)));
        if (up) {
            size_t i = digits.size();
            while (i > 0 && digits[i - 1] == '9') digits[--i] = '0';
            if (i > 0) {
                ++digits[i - 1];
            } else {
                digits.insert(digits.begin(), '1');
                ++point;
            }
        }
        Trim();
    }
};

Decimal DecimalOf(uint64_t magnitude, bool isNegative) {
    Decimal result{std::to_string(magnitude), 0, isNegative};
    result.point = static_cast<int>(result.digits.size());
    result.Trim();
    return result;
}

// With `precision` digits, or up to `mostDigits` when the number then comes out whole.
Decimal DecimalOf(double value, int precision, int mostDigits) {
    const int whole = value == 0 ? 0 : static_cast<int>(std::floor(std::log10(std::fabs(value)))) + 1;
    if (whole > precision && whole <= mostDigits) precision = whole;
    char buffer[40];
    std::snprintf(buffer, sizeof buffer, "%.*e", precision - 1, std::fabs(value));
    const std::string text = buffer;  // "1.234e+05"
    const size_t exponent = text.find('e');
    Decimal result{text.substr(0, 1), std::atoi(text.c_str() + exponent + 1) + 1, std::signbit(value)};
    if (exponent > 2) result.digits += text.substr(2, exponent - 2);
    result.Trim();
    return result;
}

// ---- Pictures: "#,##0.00" ----

bool IsPlace(char c) { return c == '0' || c == '#'; }

std::string FormatPicture(Decimal number, std::string_view picture) {
    const size_t point = std::min(picture.find('.'), picture.size());
    const std::string_view wholePart = picture.substr(0, point);
    const std::string_view fraction = picture.substr(std::min(point + 1, picture.size()));
    const int wholePlaces = static_cast<int>(std::count_if(wholePart.begin(), wholePart.end(), IsPlace));
    number.RoundTo(static_cast<int>(std::count_if(fraction.begin(), fraction.end(), IsPlace)));

    std::string result;
    if (number.isNegative && !number.IsZero()) result += '-';

    // A comma between two places groups all of them.
    const size_t comma = wholePart.find(',');
    const bool hasGroups = comma != std::string_view::npos && wholePart.find_first_of("0#") < comma &&
                           wholePart.find_first_of("0#", comma) != std::string_view::npos;
    const auto addDigit = [&](int power) {
        result += number.DigitAt(power);
        if (hasGroups && power > 0 && power % 3 == 0) result += ',';
    };
    int place = wholePlaces;
    bool shown = false;
    for (const char c : wholePart) {
        if (!IsPlace(c)) {
            if (c != ',') result += c;
            continue;
        }
        if (place == wholePlaces)  // digits beyond the places stand before the first
            for (int power = number.point - 1; power >= wholePlaces; --power) addDigit(power);
        --place;
        shown = shown || c == '0' || number.point > place;
        if (shown) addDigit(place);
    }

    const int decimals = number.Decimals();
    int power = 0;
    bool pointShown = false;
    for (size_t i = 0; i < fraction.size(); ++i) {
        if (!IsPlace(fraction[i])) {
            result += fraction[i];
            continue;
        }
        --power;
        // Left out when neither a digit nor a "0" follows.
        if (-power > decimals && fraction.find('0', i) == std::string_view::npos) continue;
        if (!pointShown) result += '.';
        pointShown = true;
        result += number.DigitAt(power);
    }
    return result;
}

std::string FixedText(Decimal number, int decimals, bool hasGroups) {
    std::string picture = hasGroups ? "#,##0" : "0";
    if (decimals > 0) picture += '.' + std::string(static_cast<size_t>(decimals), '0');
    return FormatPicture(std::move(number), picture);
}

std::string ShortestText(const Decimal& number) {
    if (number.point > -5 && number.point <= 15) return FixedText(number, number.Decimals(), false);
    Decimal mantissa = number;
    mantissa.point = 1;
    const int exponent = number.point - 1;
    char buffer[16];
    std::snprintf(buffer, sizeof buffer, "E%c%02d", exponent < 0 ? '-' : '+', std::abs(exponent));
    return FixedText(mantissa, mantissa.Decimals(), false) + buffer;
}

std::string HexText(uint64_t bits, bool isCapital, int width) {
    char buffer[80];
    std::snprintf(buffer, sizeof buffer, isCapital ? "%0*llX" : "%0*llx", std::clamp(width, 1, 64),
                  static_cast<unsigned long long>(bits));
    return buffer;
}

// "N2" and the like: the letter, and the count or -1.
bool IsLetterFormat(std::string_view format, char& letter, int& count) {
    letter = format[0];
    count = -1;
    if (std::string_view("DdNnFfXxGg").find(letter) == std::string_view::npos) return false;
    if (format.size() == 1) return true;
    const auto result = std::from_chars(format.data() + 1, format.data() + format.size(), count);
    return result.ec == std::errc() && result.ptr == format.data() + format.size() && count >= 0 &&
           count < 100;
}

std::string FormatWithPoint(Decimal number, std::string_view format) {
    if (format.empty()) return ShortestText(number);
    char letter = 0;
    int count = 0;
    if (!IsLetterFormat(format, letter, count)) return FormatPicture(std::move(number), format);
    switch (letter) {
        case 'D':
        case 'd':
            return FormatPicture(std::move(number),
                                 std::string(static_cast<size_t>(std::max(count, 1)), '0'));
        case 'N':
        case 'n': return FixedText(std::move(number), count < 0 ? 2 : count, true);
        case 'F':
        case 'f': return FixedText(std::move(number), count < 0 ? 2 : count, false);
        default:
            if (count > 0) number.RoundTo(count - number.point);
            return ShortestText(number);
    }
}

std::string Format(Decimal number, std::string_view format) {
    const std::string text = FormatWithPoint(std::move(number), format);
    if (format.empty()) return text;
    std::string written;
    for (const char c : text) {
        if (c == ',')
            written += signs->thousands;
        else
            written += c == '.' ? signs->decimals : c;
    }
    return written;
}

bool IsHexFormat(std::string_view format, char& letter, int& count) {
    return !format.empty() && IsLetterFormat(format, letter, count) && (letter == 'X' || letter == 'x');
}

std::string FormatReal(double value, int precision, int mostDigits, std::string_view format) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    return Format(DecimalOf(value, precision, mostDigits), format);
}

}  // namespace

void SetNumberSigns(char decimals, std::string thousands) { *signs = {decimals, std::move(thousands)}; }
bool UsesDecimalComma() { return signs->decimals == ','; }

std::string FormatInteger(int64_t value, std::string_view format) {
    if (format.empty()) return std::to_string(value);
    char letter = 0;
    int count = 0;
    if (IsHexFormat(format, letter, count)) {
        // Negative numbers show the bits of 32-bit numbers as long as they are such.
        const bool isShort = value >= INT32_MIN && value < 0;
        return HexText(isShort ? static_cast<uint32_t>(value) : static_cast<uint64_t>(value), letter == 'X',
                       count);
    }
    return Format(
        DecimalOf(value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value), value < 0),
        format);
}

std::string FormatUnsigned(uint64_t value, std::string_view format) {
    if (format.empty()) return std::to_string(value);
    char letter = 0;
    int count = 0;
    if (IsHexFormat(format, letter, count)) return HexText(value, letter == 'X', count);
    return Format(DecimalOf(value, false), format);
}

std::string FormatFloat(float value, std::string_view format) { return FormatReal(value, 7, 9, format); }
std::string FormatDouble(double value, std::string_view format) { return FormatReal(value, 15, 17, format); }

std::string FormatDate(int64_t ticks, std::string_view format) {
    using namespace std::chrono;
    using Ticks = duration<int64_t, std::ratio<1, 10'000'000>>;
    constexpr sys_days yearOne = year(1) / January / 1;
    const Ticks sinceYearOne(ticks);
    const days wholeDays = floor<days>(sinceYearOne);
    const year_month_day date(yearOne + wholeDays);
    const hh_mm_ss time(sinceYearOne - wholeDays);
    const int hour = static_cast<int>(time.hours().count());

    std::string result;
    for (size_t at = 0; at < format.size();) {
        size_t run = 1;
        while (at + run < format.size() && format[at + run] == format[at]) ++run;
        int value = -1;
        switch (format[at]) {
            case 'y': value = static_cast<int>(date.year()) % (run <= 2 ? 100 : 10000); break;
            case 'M': value = static_cast<int>(static_cast<unsigned>(date.month())); break;
            case 'd': value = static_cast<int>(static_cast<unsigned>(date.day())); break;
            case 'H': value = hour; break;
            case 'h': value = hour % 12 == 0 ? 12 : hour % 12; break;
            case 'm': value = static_cast<int>(time.minutes().count()); break;
            case 's': value = static_cast<int>(time.seconds().count()); break;
            default: result.append(run, format[at]);
        }
        if (value >= 0) {
            const std::string text = std::to_string(value);
            if (text.size() < run) result.append(run - text.size(), '0');
            result += text;
        }
        at += run;
    }
    return result;
}

std::string FormatArgument::ToText(std::string_view format) const {
    switch (kind) {
        case Kind::Signed: return FormatInteger(static_cast<int64_t>(integer), format);
        case Kind::Unsigned: return FormatUnsigned(integer, format);
        case Kind::Float: return FormatFloat(static_cast<float>(real), format);
        case Kind::Double: return FormatDouble(real, format);
        default: return text;
    }
}

std::string FormatText(std::string_view format, const FormatArgument* arguments, size_t count) {
    const auto fail = [&](const char* what) {
        throw FormatError(std::string(what) + " in the text \"" + std::string(format) + "\"");
    };
    std::string result;
    for (size_t at = 0; at < format.size(); ++at) {
        const char c = format[at];
        if (c != '{' && c != '}') {
            result += c;
            continue;
        }
        if (at + 1 < format.size() && format[at + 1] == c) {
            result += c;
            ++at;
            continue;
        }
        const size_t close = format.find('}', at);
        if (c == '}' || close == std::string_view::npos) fail("a brace stands alone");

        std::string_view place = format.substr(at + 1, close - at - 1);
        const size_t colon = std::min(place.find(':'), place.size());
        const std::string_view valueFormat = place.substr(std::min(colon + 1, place.size()));
        place = place.substr(0, colon);
        size_t index = 0;
        int width = 0;
        const char* const end = place.data() + place.size();
        auto read = std::from_chars(place.data(), end, index);
        if (read.ec == std::errc() && read.ptr != end && *read.ptr == ',')
            read = std::from_chars(read.ptr + 1, end, width);
        if (read.ec != std::errc() || read.ptr != end) fail("braces without a number");
        if (index >= count) fail("more values are asked for than there are");

        const std::string value = arguments[index].ToText(valueFormat);
        const size_t fill = static_cast<size_t>(std::abs(std::clamp(width, -1000, 1000)));
        const std::string blanks(fill > value.size() ? fill - value.size() : 0, ' ');
        result += width < 0 ? value + blanks : blanks + value;  // below zero: the blanks follow
        at = close;
    }
    return result;
}

}  // namespace engine
