#include "battle/flow/BattleDataMgr.h"

#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleData_Reward.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleHandleKinds.h"
#include "battle/flow/BattleMissions.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/Helper_BattleStage.h"
#include "core/storage/Battle.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "net/account/AccountMgr.h"

namespace {

bool IsAdventure(GDE_MapType type) {
    return type == GDE_MapType::Adventure || type == GDE_MapType::AdventureHard;
}

BattleActorData EnemyOnShow(const GDS_Spawner& row) {
    BattleActorData data;
    data.InitData(row.ActorID, row.ActorLevel, row.IsBoss, row.IsMapBoss, row.AILevel, row.BossHPG);
    return data;
}

}  // namespace

GDE_MapType BattleDataMgr::selectedMapType() { return _selectedBattleHandle->curMapType(); }

// ---- Choosing ----

void BattleDataMgr::Select(GDE_MapType mapType) {
    const auto found = _handles.find(mapType);
    _selectedBattleHandle = found != _handles.end() ? found->second : _handles.at(GDE_MapType::None);
    if (_selectedBattleHandle->fixedMapType() != GDE_MapType::None && !isChapterMap()) ResetChapterMapID();
}

void BattleDataMgr::SetBattleHandle(GDE_MapType map_type) {
    if (map_type == GDE_MapType::None || map_type != selectedMapType()) Select(map_type);
    _selectedBattleHandle->ResetStarted();
}

void BattleDataMgr::SetBattleHandle(GDE_MapType map_type, int32_t map_id, int32_t chapter_id) {
    SetBattleHandle(map_type);
    SetChapterMap(chapter_id, map_id);
}

void BattleDataMgr::SetBattleHandle(const DataRef<GDS_BattleMap>& map, int32_t chapter_id) {
    SetBattleHandle(map ? map->MapType : GDE_MapType::None, map ? map->ID : 0, chapter_id);
}

// Also comes between the sectors of a floor, so it leaves the started flags alone.
void BattleDataMgr::SetBattleTowerHandle(int32_t towerID, int32_t mapID, const std::vector<int32_t>& sectors,
                                         int32_t sectorIndex) {
    Select(GDE_MapType::Tower);
    _tower->SetFloor(GameDB::Instance()->FindBattleTower(towerID), GameDB::Instance()->FindBattleMap(mapID));
    _tower->SetSectors(sectors, sectorIndex);
}

void BattleDataMgr::SetChapterMap(int32_t _chapter_id, int32_t _map_id) {
    _selectedBattleHandle->SetChapter(_chapter_id);
    SetMap(_map_id);
    if (IsAdventure(_selectedBattleHandle->fixedMapType()) || IsKingsTreasureMap())
        AdventureDataMgr::Instance()->OnSetChapterMap();
}

void BattleDataMgr::SetMap(int32_t mapId) { _selectedBattleHandle->SetMap(mapId); }
void BattleDataMgr::SetStartSectorWithID(int32_t sectorID) {
    _selectedBattleHandle->SetStartSectorWithID(sectorID);
}
void BattleDataMgr::ResetChapterMapID() { _handles.at(GDE_MapType::Adventure)->ResetChapterMap(); }

void BattleDataMgr::ClearBattleHandle() { SetBattleHandle(GDE_MapType::None, 0, 0); }

bool BattleDataMgr::SelectTower(int32_t towerLevel) {
    const Shared<GameDB> tables = GameDB::Instance();
    const int32_t level = std::min(towerLevel, GetMaxTowerLevel());
    const auto floor = tables->FindPlayableBattleTower(level, AccountMgr::Instance()->accountLevel);
    const DataRows<GDS_BattleMap> maps = tables->FindMapListByMapType(GDE_MapType::Tower);
    canPlayNoxTower = floor && !maps.empty();
    if (!canPlayNoxTower) return false;
    SetBattleHandle(GDE_MapType::Tower);
    // Only for the screens: the server names the map on which the floor is fought.
    _tower->SetFloor(floor, maps[static_cast<size_t>(Random::Range(0, static_cast<int32_t>(maps.size())))]);
    DataStorage::Battle::SaveLatestPlayTowerLevel(level);
    return true;
}

void BattleDataMgr::InitTowerLevel() {
    const int32_t latest = DataStorage::Battle::LoadLatestPlayTowerLevel();
    SelectTower(latest > 0 ? latest : std::max(MapDataMgr::Instance()->GetMaxClearedTower(), 1));
}

int32_t BattleDataMgr::GetMaxTowerLevel() const {
    const int32_t cleared = MapDataMgr::Instance()->GetMaxClearedTower();
    const auto next =
        GameDB::Instance()->FindPlayableBattleTower(cleared + 1, AccountMgr::Instance()->accountLevel);
    return next ? cleared + 1 : cleared;
}

std::string BattleDataMgr::FindTowerLimit(int32_t floor) const {
    const DataRef<GDS_BattleTower> row = GameDB::Instance()->FindNextBattleTower(floor);
    if (!row) return "ui_tower_floor_maplevellimit";
    if (AccountMgr::Instance()->accountLevel < row->ReqTeamLevel) return "ui_tower_floor_levellimit";
    return floor > GetMaxTowerLevel() ? "ui_tower_cur_maxlevel" : "";
}

// ---- The kind of the selected map ----

bool BattleDataMgr::isChapterMap() { return IsAdventure(selectedMapType()); }
bool BattleDataMgr::isChapterHardMap() { return isChapterMap(); }
bool BattleDataMgr::isDailyBattleMap() { return Helper_BattleStage::IsDailyBattleMap(selectedMapType()); }
bool BattleDataMgr::isArenaMap() { return selectedMapType() == GDE_MapType::Arena; }
bool BattleDataMgr::IsNoxMap() { return selectedMapType() == GDE_MapType::Tower; }
bool BattleDataMgr::IsKingsTreasureMap() { return selectedMapType() == GDE_MapType::KingsTreasure; }

std::string BattleDataMgr::GetDailyBattleTitleLocalKey(GDE_MapType type) {
    switch (type == GDE_MapType::None ? selectedMapType() : type) {
        case GDE_MapType::DailyEquipExp: return "ui_dailydungeon_equipexp_day";
        case GDE_MapType::DailyGold: return "ui_dailydungeon_gold_day";
        case GDE_MapType::DailyTalentPoint: return "ui_dailydungeon_skillpoint_day";
        default: return "--------";
    }
}

std::string BattleDataMgr::GetBGMNameOfCurrentMap() const {
    const DataRef<GDS_BattleSector>& sector = _selectedBattleHandle->curMapSector;
    return sector ? sector->BGM : std::string();
}

std::vector<BattleActorData> BattleDataMgr::FindFildeEneymy(int32_t map_id) const {
    std::vector<BattleActorData> enemies;
    const auto rows = GameDB::Instance()->FindSpawnerActorInfo(map_id);
    if (!rows) return enemies;
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(map_id);
    const bool showsAll = map && map->MapType == GDE_MapType::KingsTreasure;
    for (const DataRef<GDS_Spawner>& row : *rows) {
        if (row->ActorID <= 0 || row->SpawnerID < 0) continue;
        if (showsAll || std::ranges::find(enemies, row->ActorID, &BattleActorData::actorID) == enemies.end())
            enemies.push_back(EnemyOnShow(*row));
    }
    std::ranges::stable_sort(enemies, std::greater(), [](const BattleActorData& enemy) {
        return std::tuple(enemy.isMapBoss, enemy.isBoss, enemy.GetActorGrade());
    });
    return enemies;
}

std::vector<BattleActorData> BattleDataMgr::FindFieldMapBossEneymy(int32_t map_id) const {
    std::vector<BattleActorData> bosses;
    if (const auto rows = GameDB::Instance()->FindSpawnerActorInfo(map_id))
        for (const DataRef<GDS_Spawner>& row : *rows)
            if (row->IsMapBoss) bosses.push_back(EnemyOnShow(*row));
    return bosses;
}

// ---- The running battle ----

bool BattleDataMgr::IsBattleStagePlaying() const { return curBattleStage && curBattleStage->IsPlaying(); }
bool BattleDataMgr::IsPause() const { return Time::GetScale() == 0; }
bool BattleDataMgr::isPlayingCine() const { return curBattleStage && curBattleStage->isPlayingCine(); }

void BattleDataMgr::AddKilledEnemy(int32_t enemyID, int32_t attackerID, int32_t attackSkill) {
    const BattleHandle& handle = *_selectedBattleHandle;
    missions->AddKillInfo({handle.curMapSectorID(), handle.curSectorIndex, enemyID, attackerID, attackSkill});
}

void BattleDataMgr::SetKillInfos(const ServerList<ServerDefKillMission>& kills, bool reset) {
    if (reset)
        missions->Clear();
    else
        missions->SetKillInfos(kills);
}

void BattleDataMgr::ProcessKillMissions() { missions->ProcessKillMissions(); }
std::vector<Shared<MissionData>> BattleDataMgr::GetTotalKillMissionDatas() const {
    return missions->killMissions;
}
void BattleDataMgr::ClearTotalKillMissionDatas() { missions->killMissions.clear(); }
void BattleDataMgr::SetTrophyMission(int32_t achieveID, int32_t param) {
    missions->SetTrophyMission(achieveID, param);
}

bool BattleDataMgr::InitInstance() {
    using enum GDE_MapType;
    battleDailyEquipExp = MakeShared<BattleHandle_Daily>(DailyEquipExp);
    _tower = MakeShared<BattleHandle_Tower>();
    // It has no map, so nobody need ask whether there is one.
    _selectedBattleHandle = MakeShared<BattleHandle>();
    const Shared<BattleHandle> handles[] = {_selectedBattleHandle,
                                            MakeShared<BattleHandle_Scenario>(Adventure),
                                            MakeShared<BattleHandle_Scenario>(AdventureHard),
                                            MakeShared<BattleHandle_Scenario>(KingsTreasure),
                                            battleDailyEquipExp,
                                            MakeShared<BattleHandle_Daily>(DailyTalentPoint),
                                            MakeShared<BattleHandle_Daily>(DailyGold),
                                            _tower,
                                            MakeShared<BattleHandle_Intro>()};
    for (const Shared<BattleHandle>& handle : handles) _handles[handle->fixedMapType()] = handle;
    control = MakeShared<BattleData_Control>();
    score = MakeShared<BattleData_Score>();
    reward = MakeShared<BattleData_Reward>();
    missions = MakeShared<BattleMissions>();
    return true;
}

void BattleDataMgr::ReleaseInstance() {}

BattleHandle& SelectedBattle() { return *BattleDataMgr::Instance()->selectedBattleHandle(); }

Ref<BattleStage> CurStage() { return BattleDataMgr::Instance()->curBattleStage; }
