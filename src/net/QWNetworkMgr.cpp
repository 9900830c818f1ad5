#include "net/QWNetworkMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(QWNetworkMgr, SingletonComponent<QWNetworkMgr>, FIELDS(_LocalMode))

void QWNetworkMgr::SendRequest(const Shared<CS_Base>&, const QWtpCallback&) { NotBuilt(); }

void QWNetworkMgr::ResetServerAddress() { NotBuilt(); }

void QWNetworkMgr::ShowProgress() { NotBuilt(); }

void QWNetworkMgr::HideProgress() { NotBuilt(); }

void QWNetworkMgr::OnEventRecvPacket(int32_t, const std::string&) { NotBuilt(); }

void QWNetworkMgr::OnLoginCompleted(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::SendVersionCheck(const std::string&) { NotBuilt(); }

bool QWNetworkMgr::SendAccountConnect(const std::string&, int32_t, const std::string&, const std::string&) {
    NotBuilt();
    return false;
}

void QWNetworkMgr::SendAccountLogin(const std::string&, const std::string&, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendAccountNickName(const std::string&) { NotBuilt(); }

void QWNetworkMgr::SendAccountLogout(bool) { NotBuilt(); }

void QWNetworkMgr::ProcessLogin(const Shared<SC_AccountLogin>&) { NotBuilt(); }

bool QWNetworkMgr::LoadServerData(const Shared<SC_AccountLogin>&, std::string&) {
    NotBuilt();
    return false;
}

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

void QWNetworkMgr::SendExploreStart(int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendExploreFinish(int32_t, int32_t, int32_t) { NotBuilt(); }

void QWNetworkMgr::SendExploreExtend() { NotBuilt(); }

void QWNetworkMgr::SendFatigueRefresh() { NotBuilt(); }

void QWNetworkMgr::SendDailyDungeonTicketRefresh() { NotBuilt(); }

void QWNetworkMgr::SendBuyDailyTicket() { NotBuilt(); }

void QWNetworkMgr::SendDailyRefresh() { NotBuilt(); }

void QWNetworkMgr::SendDevRefresh(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendMissionDailyRequest() { NotBuilt(); }

void QWNetworkMgr::SendMissionDailyChange(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendMissionDailyReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendMissionDailyRewardAll(const std::vector<int32_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMissionWeeklyReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendMissionWeeklyRewardAll(const std::vector<int32_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMissionPersonalReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendGuideMissionReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendAchieveReward(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendAchieveRewardAll(const std::vector<int32_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMailList(uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendMailRecv(uint64_t) { NotBuilt(); }

void QWNetworkMgr::SendMailRecvAll(const std::vector<uint64_t>&) { NotBuilt(); }

void QWNetworkMgr::SendMailDelete(uint64_t) { NotBuilt(); }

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

void QWNetworkMgr::SendBuyShopGambleItem(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendBuyProduct(const std::string&, const std::string&, const std::string&,
                                  const std::string&, int32_t) {
    NotBuilt();
}

void QWNetworkMgr::SendTutorialUpdate(int32_t) { NotBuilt(); }

void QWNetworkMgr::SendTutorialUpdate(const std::vector<int32_t>&) { NotBuilt(); }

void QWNetworkMgr::OnRecvAccountNickName(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvBuyDailyTicket(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvBuyShopGambleItem(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvVersionCheck(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvConnect(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvCraftSlotUnlock(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvDevRefresh(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroItemDisasemble(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroEquipItemLock(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvEquipItemReinforce(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroHelmetOff(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroEquipItem(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroRuneEquip(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroJewelEquip(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroSkillDeck(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTalentChange(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTalentLearn(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTalentReset(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvHeroTeam(int32_t, std::string, std::string, std::string) { NotBuilt(); }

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

void QWNetworkMgr::OnRecvAccountLogin(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvAccountLogout(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMailDelete(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMailList(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMailRecv(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMailRecvAll(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMapPlayContinue(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::Recv_MapPlayFinish(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::Recv_MapPalyStart(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvAchieveReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvAchieveRewardAll(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDailyChange(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDaily(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDailyReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDailyRewardAll(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvGuideMissionReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionPersonReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionDWeeklyReward(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvMissionWeeklyRewardAll(int32_t, std::string, std::string, std::string) {
    NotBuilt();
}

void QWNetworkMgr::OnRecvBuyProduct(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvRuneUpgrade(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvTeamLeaderUpdate(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvTutorialUpdate(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvDailyRefresh(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvDailyDungeonTicketRefresh(int32_t, std::string, std::string, std::string) {
    NotBuilt();
}

void QWNetworkMgr::OnRecvExploreExtend(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvExploreFinish(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvExploreStart(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::OnRecvFatigueRefresh(int32_t, std::string, std::string, std::string) { NotBuilt(); }

void QWNetworkMgr::AwakeInstance() {}

bool QWNetworkMgr::InitInstance() { return true; }

void QWNetworkMgr::ReleaseInstance() {}

void QWNetworkMgr::OnUpdate() { NotBuilt(); }
