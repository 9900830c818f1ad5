#include "meta/MissionMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(MissionMgr, SingletonComponent<MissionMgr>, FIELDS())

MissionMgr::Mission MissionMgr::AddDailyMission(const Shared<ServerDefMission>&) {
    NotBuilt();
    return {};
}

void MissionMgr::ResetDailyMission(int32_t) { NotBuilt(); }

void MissionMgr::UpdateDay() { NotBuilt(); }

MissionMgr::Mission MissionMgr::AddAchieve(const Shared<ServerDefAchieve>&, bool) {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::AddPreviousAchieveRecursively(int32_t, bool) {
    NotBuilt();
    return {};
}

void MissionMgr::InitWeeklyMissions(const ServerList<ServerDefMission>&) { NotBuilt(); }

MissionMgr::Mission MissionMgr::AddWeeklyMission(const Shared<ServerDefMission>&) {
    NotBuilt();
    return {};
}

void MissionMgr::AddNewWeeklyMissionsByUnlock() { NotBuilt(); }

void MissionMgr::InitPersonalMissions(const ServerList<ServerDefMission>&) { NotBuilt(); }

MissionMgr::Mission MissionMgr::AddPersonalMission(const Shared<ServerDefMission>&) {
    NotBuilt();
    return {};
}

void MissionMgr::InitGuideMissions() { NotBuilt(); }

MissionMgr::Mission MissionMgr::AddGuideMission(int32_t) {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::UpdateGuideMission(const Shared<ServerDefGuideMission>&) {
    NotBuilt();
    return {};
}

void MissionMgr::SetCurGuideMission(const Mission&) { NotBuilt(); }

void MissionMgr::LastGuideMissionComplete(const Mission&) { NotBuilt(); }

bool MissionMgr::CheckAutoComplete(const Mission&) {
    NotBuilt();
    return false;
}

void MissionMgr::OnRecvDailyMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }

void MissionMgr::OnRecvAchieveReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }

void MissionMgr::OnRecvWeeklyMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }

void MissionMgr::OnRecvPersonalMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }

void MissionMgr::OnRecvGuideMissionReward(int32_t, const Shared<Rewards>&) { NotBuilt(); }

MissionMgr::Mission MissionMgr::DeleteDailyMission(int32_t) {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::DeleteAchieveMission(int32_t) {
    NotBuilt();
    return {};
}

void MissionMgr::RequestChangeMission() { NotBuilt(); }

void MissionMgr::OnRecvChangeMission(int32_t, const Shared<ServerDefMission>&, int32_t) { NotBuilt(); }

void MissionMgr::CheckUpdateDay() { NotBuilt(); }

bool MissionMgr::IsChangedDayOfWeek() {
    NotBuilt();
    return false;
}

bool MissionMgr::AddCompletedMissionsToAutoPopup(bool) {
    NotBuilt();
    return false;
}

bool MissionMgr::OpenTutorialMission() {
    NotBuilt();
    return false;
}

void MissionMgr::SetMissionAlarm(const Mission&) { NotBuilt(); }

void MissionMgr::CheckMissionAlarm() { NotBuilt(); }

void MissionMgr::AddMissionCount(GDE_MissionType, int32_t, int32_t) { NotBuilt(); }

void MissionMgr::OnTryStartBattle(GDE_MapType, int32_t) { NotBuilt(); }

void MissionMgr::OnFinishMap(BattleFinishType) { NotBuilt(); }

void MissionMgr::OnEnchant() { NotBuilt(); }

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

MissionMgr::Mission MissionMgr::AddTrophyAchieveMission(int32_t) {
    NotBuilt();
    return {};
}

bool MissionMgr::AddToTrophyList(const Mission&) {
    NotBuilt();
    return false;
}

bool MissionMgr::DeleteTrophyMission(int32_t) {
    NotBuilt();
    return false;
}

void MissionMgr::ClearProgressingTrophyMissions() { NotBuilt(); }

bool MissionMgr::OnTrophyUseSkill(int32_t, int32_t) {
    NotBuilt();
    return false;
}

bool MissionMgr::OnTrophyBossUseSkill(int32_t, int32_t) {
    NotBuilt();
    return false;
}

bool MissionMgr::OnTrophyTargetEnterMes(GDE_ConditionType, const DataRef<GDS_Actor>&) {
    NotBuilt();
    return false;
}

bool MissionMgr::OnTrophyKill(int32_t, GDE_ActorClassType) {
    NotBuilt();
    return false;
}

bool MissionMgr::OnTrophyClearBattle(int32_t, int32_t, const std::vector<Ref<Actor>>&) {
    NotBuilt();
    return false;
}

std::vector<MissionMgr::Mission> MissionMgr::GetCommonMissions() {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::GetDailyMissionData(int32_t) {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::GetWeeklyMissionData(int32_t) {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::GetAchieveMissionData(int32_t) {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::GetPersonalMissionData(int32_t) {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::GetGuideMissionData(int32_t) {
    NotBuilt();
    return {};
}

int32_t MissionMgr::GetCurGuideMissionIndex() {
    NotBuilt();
    return {};
}

int32_t MissionMgr::GetNumDailyMissionComplete() {
    NotBuilt();
    return {};
}

int32_t MissionMgr::GetNumWeeklyMissionComplete() {
    NotBuilt();
    return {};
}

int32_t MissionMgr::GetNumAchieveMissionComplete() {
    NotBuilt();
    return {};
}

MissionMgr::Mission MissionMgr::GetFirstCompletedPopupData() {
    NotBuilt();
    return {};
}

bool MissionMgr::IsActorCompletePersnalMission(int32_t) {
    NotBuilt();
    return false;
}

void MissionMgr::AddClearNewMarkTab(MissionCategoryType) { NotBuilt(); }

void MissionMgr::ClearNewTabMarks(bool) { NotBuilt(); }

void MissionMgr::RemoveNewMarks(MissionCategoryType) { NotBuilt(); }

void MissionMgr::GoToRunMission(GDE_MissionType, int32_t) { NotBuilt(); }

void MissionMgr::AwakeInstance() {}

bool MissionMgr::InitInstance() { return true; }

void MissionMgr::ReleaseInstance() {}
