#pragma once

#include <string>

#include "core/Game.h"

// One product as the store describes it, with the price text that the shop shows.
class InappDescriptionData {
public:
    static constexpr int32_t MICROS = 1'000'000;

    InappDescriptionData(std::string inappPID, std::string formattedString, std::string localizedTitle,
                         std::string localizedDescription, std::string currencyCode,
                         std::string amountMicros);
    void PrintInfo() const;

    const std::string inappPID;
    const std::string formattedString;  // the store's own price text
    const std::string localizedTitle;
    const std::string localizedDescription;
    const std::string currencyCode;
    const std::string amountMicros;
    const std::string customAmountMicros = amountMicros;
    const double dAmount;
    const std::string customFormattedString;
};
