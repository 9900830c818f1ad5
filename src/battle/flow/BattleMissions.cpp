#include "battle/flow/BattleMissions.h"

#include <set>

#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "net/packets/ServerRecords.h"

void BattleMissions::Clear() {
    killedEnemies.clear();
    killMissions.clear();
    _killCounts.clear();
    _carriedTrophyCounts.clear();
}

void BattleMissions::AddKillInfo(const KilledEnemy& kill) {
    killedEnemies.push_back(kill);
    const DataRef<GDS_Actor> victim = GameDB::Instance()->FindActor(kill.enemyID);
    if (!victim) return;
    std::vector<Shared<MissionData>> missions = MissionMgr::Instance()->GetCommonMissions();
    missions.push_back(MissionMgr::Instance()->_curGuideMission);
    std::set<std::pair<GDE_MissionType, int32_t>> kinds;  // missions of one kind share a count
    for (const Shared<MissionData>& mission : missions) {
        if (!MissionData::IsSuccessKillMission(mission, victim, kill.attackerID, kill.attackSkill)) continue;
        kinds.emplace(mission->GetMissionType(), mission->GetMissionParam());
        if (std::ranges::find(killMissions, mission) == killMissions.end()) killMissions.push_back(mission);
    }
    for (const auto& kind : kinds) ++_killCounts[kind];
}

void BattleMissions::SetKillInfos(const ServerList<ServerDefKillMission>& kills) {
    if (!kills) return;
    _killCounts.clear();
    for (const Shared<ServerDefKillMission>& kill : *kills)
        _killCounts[{kill->type, kill->param}] += kill->count;
}

ServerList<ServerDefKillMission> BattleMissions::GetKillInfos() const {
    const auto kills = MakeShared<std::vector<Shared<ServerDefKillMission>>>();
    for (const auto& [kind, count] : _killCounts)
        kills->push_back(
            MakeShared<ServerDefKillMission>(ServerDefKillMission{kind.first, kind.second, count}));
    return kills;
}

void BattleMissions::ProcessKillMissions() {
    for (const auto& [kind, count] : _killCounts)
        MissionMgr::Instance()->AddMissionCount(kind.first, kind.second, count);
}

void BattleMissions::InitTrophyMissons(const GDS_BattleMap& map) {
    ClearProgressingTrophy();
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    for (const int32_t id : {map.AchievementID1, map.AchievementID2}) {
        if (id == 0) continue;
        Shared<MissionData> trophy = missions->GetAchieveMissionData(id);
        if (!trophy) trophy = missions->AddTrophyAchieveMission(id);
        if (!trophy || !trophy->IsInProgress()) continue;
        missions->AddToTrophyList(trophy);
        trophy->_count = _carriedTrophyCounts[id];
        _trophies.push_back(trophy);
    }
}

void BattleMissions::CheckTrophyComplete() {
    for (const Shared<MissionData>& trophy : _trophies)
        if (trophy->IsInProgress()) trophy->CheckTrophyComplete();
}

void BattleMissions::ClearProgressingTrophy() {
    for (const Shared<MissionData>& trophy : std::exchange(_trophies, {}))
        if (trophy->IsInProgress()) MissionMgr::Instance()->DeleteTrophyMission(trophy->GetID());
}

ServerList<ServerDefTrophyAchieve> BattleMissions::GetTrophyCounts() const {
    const auto counts = MakeShared<std::vector<Shared<ServerDefTrophyAchieve>>>();
    for (const Shared<MissionData>& trophy : _trophies)
        counts->push_back(
            MakeShared<ServerDefTrophyAchieve>(ServerDefTrophyAchieve{trophy->GetID(), trophy->_count}));
    return counts;
}
