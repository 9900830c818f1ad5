#include "store/platform/InappDescriptionData.h"

#include <cstdlib>

#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "net/account/Helper_Currency.h"

InappDescriptionData::InappDescriptionData(std::string id, std::string price, std::string title,
                                           std::string description, std::string currency, std::string micros)
    : inappPID(std::move(id)), formattedString(std::move(price)), localizedTitle(std::move(title)),
      localizedDescription(std::move(description)), currencyCode(std::move(currency)),
      amountMicros(std::move(micros)),
      dAmount(static_cast<double>(std::atoll(amountMicros.c_str())) / MICROS),
      customFormattedString(currencyCode == "KRW"
                                ? formattedString
                                : Helper_Currency::GetFormattedCurrencyString(currencyCode, dAmount)) {
    PrintInfo();
}

void InappDescriptionData::PrintInfo() const {
    Log::DebugInfo(FormatText("recv inapp desc: \npid='{0}'\ncurrencyCode='{1}'\namountMicros='{2}'\n"
                              "customAmountMicros='{3}'\nformattedString='{4}'\ncustomFormattedString='{5}'",
                              inappPID, currencyCode, amountMicros, customAmountMicros, formattedString,
                              customFormattedString));
}
