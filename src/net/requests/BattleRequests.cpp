/*
 * Defines the methods of QWNetworkMgr for starting, continuing and finishing a map, each of which
 * only calls NotBuilt(). The parameters are unnamed because nothing reads them, so no packet is
 * filled here and no reply is parsed. The signatures still have to match the class declaration.
 */
#include "core/NotBuilt.h"
#include "net/QWNetworkMgr.h"

void QWNetworkMgr::Send_MapPlayStart(GDE_MapType, int32_t, int32_t, int32_t, const HeroStates&, int32_t,
                                     int32_t) {
    NotBuilt();
}

void QWNetworkMgr::SendMapPlayContinue(GDE_MapType, int32_t, int32_t, const HeroStates&) { NotBuilt(); }

void QWNetworkMgr::Send_MapPlayFinish(GDE_MapType, int32_t, int32_t, QWPlayResult, int32_t, int32_t,
                                      const HeroStates&, const ServerList<ServerDefKillMission>&, int32_t,
                                      int32_t, int32_t, const ServerList<ServerDefTrophyAchieve>&) {
    NotBuilt();
}

void QWNetworkMgr::OnRecvMapPlayContinue(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::Recv_MapPlayFinish(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::Recv_MapPalyStart(int32_t, std::string, std::string, std::string) { NotBuilt(); }
