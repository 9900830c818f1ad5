#include "net/account/CurrencyMgr.h"

#include "core/NotBuilt.h"

int32_t CurrencyMgr::GetCurrency(GDE_PriceType) {
    NotBuilt();
    return {};
}

bool CurrencyMgr::IsValidCurrencyType(GDE_PriceType) {
    NotBuilt();
    return false;
}

bool CurrencyMgr::HasCurrency(GDE_PriceType, int32_t) {
    NotBuilt();
    return false;
}

void CurrencyMgr::Increase(GDE_PriceType, int32_t) { NotBuilt(); }

void CurrencyMgr::Decrease(GDE_PriceType, int32_t) { NotBuilt(); }

void CurrencyMgr::SetFinalCurrency(GDE_PriceType, int32_t) { NotBuilt(); }

void CurrencyMgr::LoadCurrency(const ServerList<ServerDefCurrency>&) { NotBuilt(); }

void CurrencyMgr::ClearCurrency() { NotBuilt(); }

void CurrencyMgr::Send_ChangeCurrencyEvent(GDE_PriceType, int32_t) { NotBuilt(); }

std::string CurrencyMgr::GetFormattedCurrencyString(const std::string&, double) {
    NotBuilt();
    return {};
}

std::string CurrencyMgr::GetCurrencyCode(const std::string&) {
    NotBuilt();
    return {};
}

std::string CurrencyMgr::Get2LetterISOCodeFromSystemLanguage() {
    NotBuilt();
    return {};
}

bool CurrencyMgr::InitInstance() { return true; }

void CurrencyMgr::ReleaseInstance() {}
