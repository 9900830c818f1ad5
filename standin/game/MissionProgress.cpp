#include "MissionProgress.h"

#include <set>

#include "Holdings.h"
#include "Talents.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/MissionTables.h"
#include "net/packets/BattlePackets.h"

namespace {

struct MapMissions {
    GDE_MapType map;
    GDE_MissionType won;
    GDE_MissionType tried;
};

namespace listed {
using enum GDE_MissionType;
constexpr MapMissions mapMissions[] = {
    {GDE_MapType::Adventure, Map_Aventure, None},
    {GDE_MapType::AdventureHard, Map_AventureHard, None},
    {GDE_MapType::KingsTreasure, Map_Treasure, Map_Treasure_Try},
    {GDE_MapType::Tower, Map_Tower, Map_Tower_Try},
    {GDE_MapType::DailyEquipExp, Map_Daily, Map_Daily_Try},
    {GDE_MapType::DailyTalentPoint, Map_Daily, Map_Daily_Try},
    {GDE_MapType::DailyGold, Map_Daily, Map_Daily_Try},
};
}  // namespace listed
using listed::mapMissions;

struct TalentMissions {
    const int32_t& actorID;
    GDE_MissionType styleLevel[4];  // Basic to Spec3
    GDE_MissionType totalLevel;
};

namespace listed {
using enum GDE_MissionType;
constexpr TalentMissions talentMissions[] = {
    {GameDB::ActorID_Mark,
     {MarkBasicTalentLevel, MarkSpec1TalentLevel, MarkSpec2TalentLevel, MarkSpec3TalentLevel},
     MarkTotalTalentLevel},
    {GameDB::ActorID_Lion,
     {LionBasicTalentLevel, LionSpec1TalentLevel, LionSpec2TalentLevel, LionSpec3TalentLevel},
     LionTotalTalentLevel},
    {GameDB::ActorID_Scarlet,
     {ScarletBasicTalentLevel, ScarletSpec1TalentLevel, ScarletSpec2TalentLevel, ScarletSpec3TalentLevel},
     ScarletTotalTalentLevel},
};
}  // namespace listed
using listed::talentMissions;

bool IsKillMission(GDE_MissionType type) {
    using enum GDE_MissionType;
    return (type >= Kill && type <= KillwithSkill) || type == KillAllMonster ||
           (type >= MarkStyleKill && type <= ScarletStyleKill);
}

// Of each chain a player has one step. An update may have added chains, removed his step or put one behind his last.
template <class Table, class Record, class Test>
void BeginChainsOf(const Table& table, ServerList<Record>& missions, const Test& isOpen) {
    if (missions) std::erase_if(*missions, [&](const auto& mission) { return !table.Find(mission->id); });
    for (const Shared<Record>& mission : Entries(missions))
        if (mission->isreward != 0) TakeNextStep(*mission, table);
    std::set<int32_t> followers;
    for (const auto& [id, row] : table.DataList) followers.insert(row->NextAchieveID);
    for (const auto& [first, row] : table.DataList) {
        if (followers.contains(first) || !isOpen(*row)) continue;
        bool hasBegun = false;
        std::set<int32_t> steps;
        for (auto step = row; step && steps.insert(step->ID).second; step = table.Find(step->NextAchieveID))
            hasBegun |= Find(missions, &Record::id, step->ID) != nullptr;
        if (!hasBegun) Add(missions).id = first;
    }
}

}  // namespace

void MissionProgress::Count(GDE_MissionType type, int32_t amount) {
    Count(type, amount, [](int32_t) { return true; });
}

void MissionProgress::Count(GDE_MissionType type, int32_t amount, const std::function<bool(int32_t)>& takes) {
    if (type == GDE_MissionType::None || amount <= 0) return;
    const auto countIn = [&](const auto& missions, const auto& table) {
        for (const auto& mission : Entries(missions)) {
            const auto row = table.Find(mission->id);
            if (row && mission->isreward == 0 && row->MissionType == type && takes(row->MissionParam))
                mission->count = static_cast<decltype(mission->count)>(
                    std::min<int64_t>(int64_t{mission->count} + amount, row->MissionCount));
        }
    };
    countIn(player.daily.dailymissionlist, tables.DB_MissionMgr);
    countIn(player.state.weeklymissionlist, tables.DB_WeeklyMissionMgr);
    countIn(player.state.achievelist, tables.DB_AchieveMgr);
    countIn(player.state.personalmissionlist, tables.DB_PersonalMissionMgr);
    countIn(player.state.guidemissionlist, tables.DB_GuideMissionMgr);
}

void MissionProgress::CountTry(GDE_MapType type) {
    for (const MapMissions& kind : mapMissions)
        if (kind.map == type) Count(kind.tried);
}

void MissionProgress::CountWin(const CS_MapPlayFinish& finish) {
    using enum GDE_MissionType;
    for (const MapMissions& kind : mapMissions)
        if (kind.map == finish.mapType) Count(kind.won);
    if (finish.clearLevel >= 3) Count(GetRankS);
    Count(ClearTimeBelow, 1, [&](int32_t seconds) { return finish.playTime <= seconds; });
    for (const Shared<ServerDefKillMission>& kills : Entries(finish.killlist))
        if (IsKillMission(kills->type))
            Count(kills->type, kills->count, [&](int32_t param) { return param == kills->param; });
    if (finish.mapType == GDE_MapType::Tower) return;  // its ids are floors
    Count(CompleteMap, 1, [&](int32_t map) { return map == finish.mapID; });
    GrantTrophies(*tables.FindBattleMap(finish.mapID), finish);
}

// The game tells a trophy that it judged as won by its row's parameter, and any other by 0.
void MissionProgress::GrantTrophies(const GDS_BattleMap& map, const CS_MapPlayFinish& finish) {
    for (const Shared<ServerDefTrophyAchieve>& trophy : Entries(finish.trophylist)) {
        const DataRef<GDS_Achieve> row = tables.FindAchieveToID(trophy->id);
        if (row && (row->ID == map.AchievementID1 || row->ID == map.AchievementID2) && trophy->param != 0 &&
            trophy->param == row->MissionParam &&
            !Find(player.state.achievelist, &ServerDefAchieve::id, row->ID))
            Add(player.state.achievelist) = {.id = row->ID, .count = row->MissionCount};
    }
}

void MissionProgress::CountWhatIsDone() {
    const auto fulfil = [&](GDE_MissionType type, const std::function<bool(int32_t)>& isDone) {
        Count(type, INT32_MAX, isDone);
    };
    for (const Shared<ServerDefMap>& cleared : Entries(player.state.maplist))
        if (cleared->mapType != ToInt(GDE_MapType::Tower))
            fulfil(GDE_MissionType::CompleteMap, [&](int32_t map) { return map == cleared->mapID; });
    for (const Shared<ServerDefItemRune>& rune : Entries(player.state.runelist))
        fulfil(GDE_MissionType::RuneLevelOver, [&](int32_t asked) { return rune->level >= asked; });
    for (const TalentMissions& missions : talentMissions) {
        const ServerDefHero* const hero =
            Find(player.state.herolist, &ServerDefHero::heroid, missions.actorID);
        if (hero == nullptr) continue;
        int32_t total = 0;
        for (int32_t style = ToInt(GDE_SkillTalentType::Basic);
             const GDE_MissionType type : missions.styleLevel) {
            const int32_t level = StyleLevel(tables, *hero, static_cast<GDE_SkillTalentType>(style++));
            fulfil(type, [&](int32_t asked) { return level >= asked; });
            total += level;
        }
        fulfil(missions.totalLevel, [&](int32_t asked) { return total >= asked; });
    }
}

void MissionProgress::BeginWeek(int32_t today) {
    const int32_t week = (today + 3) / 7;  // from Monday; day 0 was a Thursday
    if (std::exchange(player.week, week) != week) player.state.weeklymissionlist = nullptr;
    BeginChains();
}

void MissionProgress::BeginChains() {
    SC_AccountLogin& state = player.state;
    std::set<int32_t> trophies;  // begin when they are won
    for (const auto& [id, row] : tables.DB_BattleMapMgr.DataList)
        trophies.insert({row->AchievementID1, row->AchievementID2});
    BeginChainsOf(tables.DB_AchieveMgr, state.achievelist,
                  [&](const GDS_Achieve& row) { return !trophies.contains(row.ID); });
    BeginChainsOf(tables.DB_WeeklyMissionMgr, state.weeklymissionlist, [&](const GDS_WeeklyMission& row) {
        return row.ReqContentsID == 0 ||
               Find(state.unlockcontentlist, &ServerDefUnlockContent::id, row.ReqContentsID);
    });
    BeginChainsOf(tables.DB_PersonalMissionMgr, state.personalmissionlist,
                  [](const GDS_PersonalMission&) { return true; });
    CountWhatIsDone();
}
