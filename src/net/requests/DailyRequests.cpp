/*
 * Defines the expedition, ticket, fatigue and refresh requests of QWNetworkMgr, each as a single
 * call to NotBuilt(). Arguments are ignored, and no packet is filled or sent here.
 */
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
