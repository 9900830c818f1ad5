#pragma once

#include <string>

#include "core/Game.h"

// Prices of the store as text, with the sign and the number style of their currency: "$ 1,234.50", "4,99 €".
struct Helper_Currency {
    static std::string GetFormattedCurrencyString(const std::string& currencyCode, double amount);
    // Puts the sign around an amount that is text already.
    static std::string GetFormattedCurrencyString(const std::string& currencyCode, const std::string& amount);
    static std::string GetCurrencyFormat(const std::string& currencyCode);
    static bool IsDotToComma(const std::string& currencyCode);
};
