/*
 * Defines the item side of QWNetworkMgr: taking apart, locking, reinforcing, sockets, enchanting,
 * crafting, rune upgrades, item use and inventory size. Each method only calls NotBuilt(), so
 * arguments are ignored, no packet is filled and no item manager is touched here.
 */
#include "core/NotBuilt.h"
#include "net/QWNetworkMgr.h"

// Names and parameter types must stay exactly as QWNetworkMgr declares them, unusual spellings
// included, since a member defined outside its class without a matching declaration does not
// compile.
void QWNetworkMgr::SendHeroItemDisaaemble(const std::vector<uint64_t>&) { NotBuilt(); }

void QWNetworkMgr::SendHeroEquipItemLock(uint64_t, bool) { NotBuilt(); }

void QWNetworkMgr::SendEquipItemReinforce(uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendItemSocketing(uint64_t) { NotBuilt(); }

void QWNetworkMgr::SenditemEnchantStart(uint64_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SenditemEnchantFinish(uint64_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendItemCraftStart(int32_t, int32_t, int32_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendItemCraftFinish(int32_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendItemCraftMaterialStart(int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendCraftSlotUnlock() { NotBuilt(); }

void QWNetworkMgr::SendRuneUpgrade(uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendItemUse(uint64_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendEquipInventoryExtend() { NotBuilt(); }

// The handlers from here on share the signature of those in HeroRequests.cpp: an error code and
// three strings, the last of which carries the reply's JSON there. Keeping it lets them be bound
// to a request in the same way.
void QWNetworkMgr::OnRecvCraftSlotUnlock(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroItemDisasemble(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroEquipItemLock(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvEquipItemReinforce(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvEquipInventoryExtend(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvItemCraftFinish(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvItemCraftStart(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvItemEnchantFinish(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvItemEnchantStart(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvItemCraftMaterialStart(int32_t, std::string, std::string, std::string) {
    NotBuilt();
}

void QWNetworkMgr::OnRecvItemSocketing(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvItemUse(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvRuneUpgrade(int32_t, std::string, std::string, std::string) { NotBuilt(); }
