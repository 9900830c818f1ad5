#pragma once

#include "net/account/CurrencyMgr.h"

// Replies to purchases tell the new total of the currency that was charged.
inline void TakePaidTotal(int32_t pricetype, int32_t value) {
    const auto currency = static_cast<GDE_PriceType>(pricetype);
    if (currency == GDE_PriceType::Gold || currency == GDE_PriceType::Gem)
        CurrencyMgr::Instance()->SetFinalCurrency(currency, value);
}
