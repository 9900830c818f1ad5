#include "meta/MissionMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(MissionMgr, SingletonComponent<MissionMgr>, FIELDS())

MissionMgr::Mission MissionMgr::AddDailyMission(const Shared<ServerDefMission>&) { return NotBuilt(); }
void MissionMgr::ResetDailyMission(int32_t) { NotBuilt(); }
MissionMgr::Mission MissionMgr::AddAchieve(const Shared<ServerDefAchieve>&, bool) { return NotBuilt(); }
void MissionMgr::InitWeeklyMissions(const ServerList<ServerDefMission>&) { NotBuilt(); }
MissionMgr::Mission MissionMgr::AddWeeklyMission(const Shared<ServerDefMission>&) { return NotBuilt(); }
void MissionMgr::AddNewWeeklyMissionsByUnlock() { NotBuilt(); }
void MissionMgr::InitPersonalMissions(const ServerList<ServerDefMission>&) { NotBuilt(); }
MissionMgr::Mission MissionMgr::AddPersonalMission(const Shared<ServerDefMission>&) { return NotBuilt(); }
void MissionMgr::InitGuideMissions() { NotBuilt(); }
MissionMgr::Mission MissionMgr::UpdateGuideMission(const Shared<ServerDefGuideMission>&) { return NotBuilt(); }
void MissionMgr::LastGuideMissionComplete(const Mission&) { NotBuilt(); }
void MissionMgr::OnRecvDailyMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }
void MissionMgr::OnRecvAchieveReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }
void MissionMgr::OnRecvWeeklyMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }
void MissionMgr::OnRecvPersonalMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }
void MissionMgr::OnRecvGuideMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }
void MissionMgr::OnRecvChangeMission(int32_t, const Shared<ServerDefMission>&, int32_t) { NotBuilt(); }
bool MissionMgr::IsChangedDayOfWeek() { return NotBuilt(); }
void MissionMgr::AddMissionCount(GDE_MissionType, int32_t, int32_t) { NotBuilt(); }
void MissionMgr::OnTryStartBattle(GDE_MapType, int32_t) { NotBuilt(); }
void MissionMgr::OnBeginMakingCraft() { NotBuilt(); }
void MissionMgr::OnMakeCraft(const Shared<EquipItem>&, bool) { NotBuilt(); }
void MissionMgr::OnCombineCraft(GDE_ItemCraftType, int32_t) { NotBuilt(); }
void MissionMgr::OnGainCurrency(GDE_PriceType, int32_t) { NotBuilt(); }
void MissionMgr::OnGainJewel(const Shared<JewelItem>&, int32_t) { NotBuilt(); }
void MissionMgr::OnGainRune(const Shared<RuneItem>&, int32_t) { NotBuilt(); }
void MissionMgr::OnRuneLevel(const Shared<RuneItem>&) { NotBuilt(); }
void MissionMgr::OnTryRuneUpgrade(const Shared<RuneItem>&) { NotBuilt(); }
void MissionMgr::OnGainEquipItem(const Shared<EquipItem>&, int32_t, bool) { NotBuilt(); }
void MissionMgr::OnGainMaterialItem(const Shared<MaterialItem>&, int32_t) { NotBuilt(); }
void MissionMgr::OnGainItemExp(int32_t) { NotBuilt(); }
void MissionMgr::OnDisassemble(int32_t, bool) { NotBuilt(); }
void MissionMgr::OnLearnSkill(int32_t) { NotBuilt(); }
void MissionMgr::OnChangeTalentLevel(int32_t, GDE_SkillTalentType, int32_t) { NotBuilt(); }
void MissionMgr::OnChangeTotalTalentLevel(int32_t, int32_t) { NotBuilt(); }
void MissionMgr::OnEquipItem() { NotBuilt(); }
void MissionMgr::OnEquipJewel() { NotBuilt(); }
void MissionMgr::OnShopGamebleBuy(bool) { NotBuilt(); }
void MissionMgr::OnMapPersonalStory() { NotBuilt(); }
void MissionMgr::OnDailyMissionChange() { NotBuilt(); }
void MissionMgr::OnExplorerBegin() { NotBuilt(); }
void MissionMgr::OnExplorerComplete() { NotBuilt(); }
MissionMgr::Mission MissionMgr::AddTrophyAchieveMission(int32_t) { return NotBuilt(); }
bool MissionMgr::AddToTrophyList(const Mission&) { return NotBuilt(); }
bool MissionMgr::DeleteTrophyMission(int32_t) { return NotBuilt(); }
bool MissionMgr::OnTrophyUseSkill(int32_t, int32_t) { return NotBuilt(); }
bool MissionMgr::OnTrophyBossUseSkill(int32_t, int32_t) { return NotBuilt(); }
bool MissionMgr::OnTrophyTargetEnterMes(GDE_ConditionType, const DataRef<GDS_Actor>&) { return NotBuilt(); }
bool MissionMgr::OnTrophyKill(int32_t, GDE_ActorClassType) { return NotBuilt(); }
bool MissionMgr::OnTrophyClearBattle(int32_t, int32_t, const std::vector<Ref<Actor>>&) { return NotBuilt(); }
std::vector<MissionMgr::Mission> MissionMgr::GetCommonMissions() { return NotBuilt(); }
MissionMgr::Mission MissionMgr::GetAchieveMissionData(int32_t) { return NotBuilt(); }
bool MissionMgr::IsActorCompletePersnalMission(int32_t) { return NotBuilt(); }
void MissionMgr::GoToRunMission(GDE_MissionType, int32_t) { NotBuilt(); }

void MissionMgr::AwakeInstance() {}

bool MissionMgr::InitInstance() { return true; }

void MissionMgr::ReleaseInstance() {}
