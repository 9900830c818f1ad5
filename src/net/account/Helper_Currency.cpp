/*
 * Writes a price in two steps: the number is formatted in the style of its currency, then the sign
 * is put before or after it. Both steps look the code up in fixed tables and have an answer for
 * codes that are not listed.
 */
#include "net/account/Helper_Currency.h"

#include <algorithm>
#include <map>
#include <set>
#include <string_view>

#include "engine/text/Format.h"

std::string Helper_Currency::GetFormattedCurrencyString(const std::string& currencyCode, double amount) {
    std::string text = FormatText(GetCurrencyFormat(currencyCode), amount);
    // 4.99 in EUR is "4.99" at first, "4,99" after this line, and "4,99 €" from the other
    // overload.
    if (IsDotToComma(currencyCode)) std::ranges::replace(text, '.', ',');
    return GetFormattedCurrencyString(currencyCode, text);
}

std::string Helper_Currency::GetFormattedCurrencyString(const std::string& currencyCode,
                                                        const std::string& amount) {
    static const std::map<std::string_view, std::string_view> patterns = {
        {"KRW", "₩ {0}"},  {"ILS", "₪ {0}"},  {"USD", "$ {0}"},   {"SAR", "SR {0}"}, {"CAD", "${0}"},
        {"ZAR", "R{0}"},   {"EUR", "{0} €"},  {"AED", "AED {0}"}, {"DKK", "{0} kr"}, {"AUD", "${0}"},
        {"NOK", "{0} kr"}, {"HKD", "$ {0}"},  {"CHF", "CHF {0}"}, {"IDR", "Rp {0}"}, {"SEK", "{0} kr"},
        {"NZD", "${0}"},   {"TRY", "{0} TL"}, {"SGD", "${0}"},    {"GBP", "£{0}"},   {"TWD", "NT$ {0}"},
        {"RUB", "{0}p."},  {"CNY", "¥{0}"},   {"INR", "Rs. {0}"}, {"JPY", "¥{0}"},   {"MXN", "${0}"},
        {"THB", "฿{0}"}};
    const auto found = patterns.find(currencyCode);
    // An unlisted code serves as its own sign: "XYZ" and "5.00" give "XYZ 5.00".
    return found == patterns.end() ? currencyCode + " " + amount : FormatText(found->second, amount);
}

std::string Helper_Currency::GetCurrencyFormat(const std::string& currencyCode) {
    static const std::set<std::string_view> withoutDecimals = {"KRW", "RUB", "INR", "IDR", "TWD", "JPY"};
    // No grouping commas for these: the point becomes a comma later, and "1,234.50" would end as
    // "1,234,50".
    if (IsDotToComma(currencyCode)) return "{0:#.00}";
    return withoutDecimals.contains(currencyCode) ? "{0:##,###}" : "{0:##,###.00}";
}

bool Helper_Currency::IsDotToComma(const std::string& currencyCode) {
    static const std::set<std::string_view> codes = {"DKK", "NOK", "SEK", "TRY", "EUR"};
    return codes.contains(currencyCode);
}
