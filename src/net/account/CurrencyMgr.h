#pragma once

#include <array>
#include <string>

#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "net/ServerList.h"

struct ServerDefCurrency;

// The player's currencies as the server last told them.
class CurrencyMgr : public SingletonData<CurrencyMgr> {
public:
    // Type and new amount, after every single change.
    inline static StaticEvent<GDE_PriceType, int32_t> eventChangedCurrency;

    int32_t GetCurrency(GDE_PriceType price_type);  // 0 for a type that is none
    bool IsValidCurrencyType(GDE_PriceType price_type) const;
    bool HasCurrency(GDE_PriceType price_type, int32_t cost);

    // Missions hear of it. A negative value subtracts.
    void Increase(GDE_PriceType price_type, int32_t value);
    // May end below 0: the server decides what can be paid. A negative value is refused.
    void Decrease(GDE_PriceType price_type, int32_t value);
    void SetFinalCurrency(GDE_PriceType price_type, int32_t final);
    void LoadCurrency(const ServerList<ServerDefCurrency>& currencies);  // all at once, without events
    void ClearCurrency();
    void Send_ChangeCurrencyEvent(GDE_PriceType price_type, int32_t value);

    std::string GetFormattedCurrencyString(const std::string& currencyCode, double dAmount) const;
    std::string GetCurrencyCode(const std::string& isoCode) const;  // "USD" for an unknown region
    std::string Get2LetterISOCodeFromSystemLanguage() const;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    int32_t& AmountOf(GDE_PriceType price_type) { return _currencies.at(static_cast<size_t>(price_type)); }

    std::array<int32_t, 6> _currencies{};  // by type
};
