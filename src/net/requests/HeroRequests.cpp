#include "core/NotBuilt.h"
#include "net/QWNetworkMgr.h"

void QWNetworkMgr::SendHeroTalentLearn(int32_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendHeroTalentChange(int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendHeroTalentReset(int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendHeroSkillDeck(int32_t, int32_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendHeroEquipItem(int32_t, int32_t, int32_t, uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendHeroJewelEquip(uint64_t, int32_t, uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendHeroRuneEquip(int32_t, int32_t, int32_t, uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendHeroHelmetOff(int32_t, int32_t, bool) { NotBuilt(); }

void QWNetworkMgr::SendHeroTeam(GDE_MapType, int32_t, int32_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendTeamLeaderUpdate(int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroHelmetOff(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroEquipItem(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroRuneEquip(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroJewelEquip(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroSkillDeck(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTalentChange(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTalentLearn(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTalentReset(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTeam(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvTeamLeaderUpdate(int32_t, std::string, std::string, std::string) { NotBuilt(); }
