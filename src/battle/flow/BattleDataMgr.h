#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "battle/flow/BattleActorData.h"
#include "core/managers/SingletonData.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"
#include "lobby/BattleSelectTypes.h"
#include "net/ServerList.h"

class BattleData_Control;
class BattleData_Reward;
class BattleData_Score;
class BattleHandle;
class BattleHandle_Daily;
class BattleHandle_Tower;
class BattleMissions;
class BattleStage;
class MissionData;
struct GDS_BattleMap;
struct ServerDefKillMission;

// The chosen battle and the running one: a battle handle for each map type, the selected one, the stage of
// the loaded map, score, rewards, and what the server told of a battle left unfinished.
class BattleDataMgr : public SingletonData<BattleDataMgr> {
public:
    Ref<BattleStage> curBattleStage;  // empty outside battles
    const Shared<BattleHandle>& selectedBattleHandle() const { return _selectedBattleHandle; }
    GDE_MapType selectedMapType();  // None without a map

    // ---- Choosing ----

    void SetBattleHandle(GDE_MapType map_type);
    void SetBattleHandle(GDE_MapType map_type, int32_t map_id, int32_t chapter_id);
    void SetBattleHandle(const DataRef<GDS_BattleMap>& map, int32_t chapter_id);
    void SetBattleTowerHandle(int32_t towerID, int32_t mapID, const std::vector<int32_t>& sectors,
                              int32_t sectorIndex);
    void SetChapterMap(int32_t _chapter_id, int32_t _map_id);
    void SetMap(int32_t mapId);
    void SetStartSectorWithID(int32_t sectorID);
    void ResetChapterMapID();
    void ClearBattleHandle();
    bool SelectTower(int32_t towerLevel);
    void InitTowerLevel();
    int32_t GetMaxTowerLevel() const;
    std::string FindTowerLimit(int32_t floor) const;   // the key of why it is closed; empty when it is open
    void LoadBattleTeamIndex(GDE_MapType, int32_t) {}  // all kinds of battle share the teams
    bool canPlayNoxTower = false;                      // what SelectTower answered last
    Shared<BattleHandle_Daily> battleDailyEquipExp;

    // ---- The kind of the selected map ----

    bool isChapterMap();
    bool isChapterHardMap();
    bool isDailyBattleMap();
    bool isArenaMap();
    bool IsNoxMap();
    bool IsKingsTreasureMap();
    std::string GetDailyBattleTitleLocalKey(GDE_MapType type);
    std::string GetBGMNameOfCurrentMap() const;
    // Each kind of monster once, bosses first; and only the map's bosses.
    std::vector<BattleActorData> FindFildeEneymy(int32_t map_id) const;
    std::vector<BattleActorData> FindFieldMapBossEneymy(int32_t map_id) const;

    // ---- The running battle ----

    bool IsBattleStagePlaying() const;
    bool IsPause() const;
    bool isPlayingCine() const;
    void AddKilledEnemy(int32_t enemyID, int32_t attackerID, int32_t attackSkill);
    void SetKillInfos(const ServerList<ServerDefKillMission>& kills, bool reset);
    void ProcessKillMissions();
    std::vector<Shared<MissionData>> GetTotalKillMissionDatas() const;  // those that its kills counted for
    void ClearTotalKillMissionDatas();
    void SetTrophyMission(int32_t achieveID, int32_t param);
    Shared<BattleMissions> missions;
    std::optional<uint64_t> nextSeed;  // set it to a stage's seed, and the next battle is that one again
    Shared<BattleData_Control> control;
    Shared<BattleData_Score> score;
    Shared<BattleData_Reward> reward;
    BattleScenarioReplayStepEnum ReplayStepWithSmartCaching = BattleScenarioReplayStepEnum::NONE;

    // ---- A battle left unfinished, as the login reply told it ----

    bool _hasCurServerBattleInfo = false;
    bool _TryCancelPreviousBattle = false;
    int32_t _curBattleStatus = 0;

    bool isGotoAdventure = false;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    void Select(GDE_MapType mapType);

    std::map<GDE_MapType, Shared<BattleHandle>> _handles;  // the dummy stands at None
    Shared<BattleHandle_Tower> _tower;
    Shared<BattleHandle> _selectedBattleHandle;
};

BattleHandle& SelectedBattle();  // throws when none is selected
Ref<BattleStage> CurStage();     // empty outside a battle
