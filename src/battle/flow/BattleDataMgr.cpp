#include "battle/flow/BattleDataMgr.h"

#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleHandle.h"
#include "core/NotBuilt.h"

GDE_MapType BattleDataMgr::selectedMapType() {
    NotBuilt();
    return {};
}

void BattleDataMgr::SetBattleHandle(GDE_MapType) { NotBuilt(); }

void BattleDataMgr::SetBattleHandle(GDE_MapType, int32_t, int32_t) { NotBuilt(); }

void BattleDataMgr::SetBattleHandle(const DataRef<GDS_BattleMap>&, int32_t) { NotBuilt(); }

void BattleDataMgr::SetBattleTowerHandle(int32_t, int32_t, const std::vector<int32_t>&, int32_t) {
    NotBuilt();
}

void BattleDataMgr::SetChapterMap(int32_t, int32_t) { NotBuilt(); }

void BattleDataMgr::SetMap(int32_t) { NotBuilt(); }

void BattleDataMgr::SetStartSectorWithID(int32_t) { NotBuilt(); }

void BattleDataMgr::ResetChapterMapID() { NotBuilt(); }

void BattleDataMgr::ClearBattleHandle() { NotBuilt(); }

bool BattleDataMgr::SelectTower(int32_t) {
    NotBuilt();
    return false;
}

void BattleDataMgr::InitTowerLevel() { NotBuilt(); }

int32_t BattleDataMgr::GetMaxTowerLevel() {
    NotBuilt();
    return {};
}

bool BattleDataMgr::isChapterMap() {
    NotBuilt();
    return false;
}

bool BattleDataMgr::isChapterHardMap() {
    NotBuilt();
    return false;
}

bool BattleDataMgr::isDailyBattleMap() {
    NotBuilt();
    return false;
}

bool BattleDataMgr::isArenaMap() {
    NotBuilt();
    return false;
}

bool BattleDataMgr::IsNoxMap() {
    NotBuilt();
    return false;
}

bool BattleDataMgr::IsKingsTreasureMap() {
    NotBuilt();
    return false;
}

std::string BattleDataMgr::GetDailyBattleTitleLocalKey(GDE_MapType) {
    NotBuilt();
    return {};
}

std::string BattleDataMgr::GetBGMNameOfCurrentMap() {
    NotBuilt();
    return {};
}

std::vector<BattleActorData> BattleDataMgr::FindFildeEneymy(int32_t) {
    NotBuilt();
    return {};
}

std::vector<BattleActorData> BattleDataMgr::FindFieldMapBossEneymy(int32_t) {
    NotBuilt();
    return {};
}

bool BattleDataMgr::IsBattleStagePlaying() {
    NotBuilt();
    return false;
}

bool BattleDataMgr::IsPause() {
    NotBuilt();
    return false;
}

bool BattleDataMgr::isPlayingCine() {
    NotBuilt();
    return false;
}

void BattleDataMgr::AddKilledEnemy(int32_t, int32_t, int32_t) { NotBuilt(); }

void BattleDataMgr::SetKillInfos(const ServerList<ServerDefKillMission>&, bool) { NotBuilt(); }

void BattleDataMgr::ProcessKillMissions() { NotBuilt(); }

std::vector<Shared<MissionData>> BattleDataMgr::GetTotalKillMissionDatas() {
    NotBuilt();
    return {};
}

void BattleDataMgr::SetTrophyMission(int32_t, int32_t) { NotBuilt(); }

bool BattleDataMgr::InitInstance() {
    _selectedBattleHandle = MakeShared<BattleHandle>();  // without a map: nobody need ask whether there is one
    control = MakeShared<BattleData_Control>();
    return true;
}

void BattleDataMgr::ReleaseInstance() {}
