#include "net/account/CurrencyMgr.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/Helper_Currency.h"
#include "net/packets/ServerRecords.h"

namespace {

// Nobody holds more than 32 bits can say.
int32_t Sum(int32_t amount, int64_t value) {
    return static_cast<int32_t>(std::clamp<int64_t>(amount + value, INT32_MIN, INT32_MAX));
}

}  // namespace

bool CurrencyMgr::InitInstance() {
    ClearCurrency();
    return true;
}

void CurrencyMgr::ReleaseInstance() { eventChangedCurrency.Clear(); }

int32_t CurrencyMgr::GetCurrency(GDE_PriceType price_type) {
    return IsValidCurrencyType(price_type) ? AmountOf(price_type) : 0;
}

bool CurrencyMgr::IsValidCurrencyType(GDE_PriceType price_type) const {
    return price_type > GDE_PriceType::None && price_type < GDE_PriceType::End;
}

bool CurrencyMgr::HasCurrency(GDE_PriceType price_type, int32_t cost) {
    return GetCurrency(price_type) >= cost;
}

void CurrencyMgr::Increase(GDE_PriceType price_type, int32_t value) {
    if (!IsValidCurrencyType(price_type)) return;
    const int32_t amount = AmountOf(price_type) = Sum(AmountOf(price_type), value);
    MissionMgr::Instance()->OnGainCurrency(price_type, value);
    Send_ChangeCurrencyEvent(price_type, amount);
}

void CurrencyMgr::Decrease(GDE_PriceType price_type, int32_t value) {
    if (!IsValidCurrencyType(price_type)) return;
    if (value < 0)
        return Log::Error(FormatText("refused to lower the currency {0} by {1}", price_type, value));
    AmountOf(price_type) = Sum(AmountOf(price_type), -int64_t{value});
    Send_ChangeCurrencyEvent(price_type, AmountOf(price_type));
}

void CurrencyMgr::SetFinalCurrency(GDE_PriceType price_type, int32_t final) {
    if (!IsValidCurrencyType(price_type)) return;
    AmountOf(price_type) = final;
    Send_ChangeCurrencyEvent(price_type, final);
}

void CurrencyMgr::LoadCurrency(const ServerList<ServerDefCurrency>& currencies) {
    ClearCurrency();
    if (!currencies) return;
    for (const Shared<ServerDefCurrency>& currency : *currencies) {
        GDE_PriceType type{currency->priceType};
        if (type == GDE_PriceType::PaidGem) type = GDE_PriceType::Gem;
        if (IsValidCurrencyType(type)) AmountOf(type) = Sum(AmountOf(type), currency->priceValue);
    }
}

void CurrencyMgr::ClearCurrency() { _currencies.fill(0); }

void CurrencyMgr::Send_ChangeCurrencyEvent(GDE_PriceType price_type, int32_t value) {
    eventChangedCurrency.Raise(price_type, value);
}

std::string CurrencyMgr::GetFormattedCurrencyString(const std::string& currencyCode, double dAmount) const {
    return Helper_Currency::GetFormattedCurrencyString(currencyCode, dAmount);
}

std::string CurrencyMgr::GetCurrencyCode(const std::string& isoCode) const {
    static const std::map<std::string_view, const char*> currencies = {
        {"AE", "AED"}, {"AU", "AUD"}, {"BG", "BGN"}, {"BR", "BRL"}, {"BY", "BYN"}, {"CA", "CAD"},
        {"CH", "CHF"}, {"CN", "CNY"}, {"CZ", "CZK"}, {"DE", "EUR"}, {"DK", "DKK"}, {"EE", "EUR"},
        {"ES", "EUR"}, {"FI", "EUR"}, {"FO", "DKK"}, {"FR", "EUR"}, {"GB", "GBP"}, {"HK", "HKD"},
        {"HU", "HUF"}, {"ID", "IDR"}, {"IL", "ILS"}, {"IN", "INR"}, {"IS", "ISK"}, {"IT", "EUR"},
        {"JP", "JPY"}, {"KR", "KRW"}, {"LT", "EUR"}, {"LV", "EUR"}, {"MX", "MXN"}, {"NL", "EUR"},
        {"NO", "NOK"}, {"NZ", "NZD"}, {"PL", "PLN"}, {"PT", "EUR"}, {"RO", "RON"}, {"RU", "RUB"},
        {"SA", "SAR"}, {"SE", "SEK"}, {"SG", "SGD"}, {"SK", "EUR"}, {"TH", "THB"}, {"TR", "TRY"},
        {"TW", "TWD"}, {"UA", "UAH"}, {"US", "USD"}, {"VN", "VND"}, {"ZA", "ZAR"}};
    const auto found = currencies.find(isoCode);
    if (found != currencies.end()) return found->second;
    if (!isoCode.empty()) Log::Error("no currency is known for the region " + isoCode);
    return "USD";
}

std::string CurrencyMgr::Get2LetterISOCodeFromSystemLanguage() const {
    static const std::map<std::string_view, const char*> codes = {{"Afrikaans", "AF"},
                                                                  {"Arabic", "AR"},
                                                                  {"Basque", "EU"},
                                                                  {"Belarusian", "BY"},
                                                                  {"Bulgarian", "BG"},
                                                                  {"Catalan", "CA"},
                                                                  {"Chinese", "CN"},
                                                                  {"ChineseSimplified", "CN"},
                                                                  {"ChineseTraditional", "CN"},
                                                                  {"Czech", "CZ"},
                                                                  {"Danish", "DK"},
                                                                  {"Dutch", "NL"},
                                                                  {"Estonian", "ET"},
                                                                  {"Faroese", "FO"},
                                                                  {"Finnish", "FI"},
                                                                  {"French", "FR"},
                                                                  {"German", "DE"},
                                                                  {"Greek", "EL"},
                                                                  {"Hebrew", "HE"},
                                                                  {"Hungarian", "HU"},
                                                                  {"Icelandic", "IS"},
                                                                  {"Indonesian", "IN"},
                                                                  {"Italian", "IT"},
                                                                  {"Japanese", "JP"},
                                                                  {"Korean", "KR"},
                                                                  {"Latvian", "LV"},
                                                                  {"Lithuanian", "LT"},
                                                                  {"Norwegian", "NO"},
                                                                  {"Polish", "PL"},
                                                                  {"Portuguese", "PT"},
                                                                  {"Romanian", "RO"},
                                                                  {"Russian", "RU"},
                                                                  {"SerboCroatian", "SH"},
                                                                  {"Slovak", "SK"},
                                                                  {"Slovenian", "SL"},
                                                                  {"Spanish", "ES"},
                                                                  {"Swedish", "SV"},
                                                                  {"Thai", "TH"},
                                                                  {"Turkish", "TR"},
                                                                  {"Ukrainian", "UA"},
                                                                  {"Vietnamese", "VI"}};
    const auto found = codes.find(Device::Get().language);
    return found == codes.end() ? "EN" : found->second;
}
