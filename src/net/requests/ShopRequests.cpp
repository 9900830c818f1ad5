/*
 * Each send here ends in NotBuilt and builds no packet. QWNetworkMgr_Shop.cpp defines the same
 * functions, so one program can link only one of the two.
 */
#include "core/NotBuilt.h"
#include "net/QWNetworkMgr.h"

void QWNetworkMgr::SendBuyShopGambleItem(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendBuyProduct(const std::string&, const std::string&, const std::string&,
                                  const std::string&, int32_t) {
    NotBuilt();
}

void QWNetworkMgr::SendTutorialUpdate(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendTutorialUpdate(const std::vector<int32_t>&) { NotBuilt(); }
