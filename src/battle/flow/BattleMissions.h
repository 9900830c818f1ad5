#pragma once

#include <map>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "net/ServerList.h"

class MissionData;
struct GDS_BattleMap;
struct ServerDefKillMission;
struct ServerDefTrophyAchieve;

// What a battle adds to the player's missions: kills, counted by kind of mission until the map is won, and the
// map's two trophies. The counts travel through the server from sector to sector, so they survive a resume.
class BattleMissions {
public:
    struct KilledEnemy {
        int32_t sectorID;
        int32_t sectorIndex;
        int32_t enemyID;
        int32_t attackerID;
        int32_t attackSkill;
    };

    void Clear();

    void AddKillInfo(const KilledEnemy& kill);
    void SetKillInfos(const ServerList<ServerDefKillMission>& kills);  // an absent list changes nothing
    ServerList<ServerDefKillMission> GetKillInfos() const;
    void ProcessKillMissions();  // tells the missions

    void SetTrophyMission(int32_t achieveID, int32_t count) { _carriedTrophyCounts[achieveID] = count; }
    void InitTrophyMissons(const GDS_BattleMap& map);
    void CheckTrophyComplete();
    void ClearProgressingTrophy();
    ServerList<ServerDefTrophyAchieve> GetTrophyCounts() const;

    std::vector<KilledEnemy> killedEnemies;
    std::vector<Shared<MissionData>> killMissions;  // for which a kill counted

private:
    std::map<std::pair<GDE_MissionType, int32_t>, int32_t> _killCounts;  // by type and parameter
    std::map<int32_t, int32_t> _carriedTrophyCounts;
    std::vector<Shared<MissionData>> _trophies;  // not won before this battle
};
