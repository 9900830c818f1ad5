#include "core/NotBuilt.h"
#include "net/QWNetworkMgr.h"

void QWNetworkMgr::SendExploreStart(int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendExploreFinish(int32_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendExploreExtend() { NotBuilt(); }

void QWNetworkMgr::SendFatigueRefresh() { NotBuilt(); }

void QWNetworkMgr::SendDailyDungeonTicketRefresh() { NotBuilt(); }

void QWNetworkMgr::SendBuyDailyTicket() { NotBuilt(); }

void QWNetworkMgr::SendDailyRefresh() { NotBuilt(); }

void QWNetworkMgr::SendDevRefresh(int32_t) { NotBuilt(); }

void QWNetworkMgr::OnRecvBuyDailyTicket(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvDevRefresh(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvDailyRefresh(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvDailyDungeonTicketRefresh(int32_t, std::string, std::string, std::string) {
    NotBuilt();
}

void QWNetworkMgr::OnRecvExploreExtend(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvExploreFinish(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvExploreStart(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvFatigueRefresh(int32_t, std::string, std::string, std::string) { NotBuilt(); }
