#include "lobby/select/MapDataMgr.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/storage/Battle.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "lobby/select/AdventureDataMgr.h"
#include "net/packets/ServerRecords.h"
#include "story/tutorial/TutorialMgr.h"

namespace {

using Stored = DataStorage::Battle;

constexpr int32_t lastBeginnerMap = 3;  // who has cleared it needs no first tutorial

const DataRows<GDS_BattleMap>& MapsOf(int32_t chapter) { return *GameDB::Instance()->FindMapList(chapter); }

const DataRows<GDS_BattleChapter>& OrderOf(GDE_DifficultyType difficulty) {
    return AdventureDataMgr::Instance()->GetChapterList(difficulty);
}

}  // namespace

// ---- Filling ----

void MapDataMgr::Init_CleardMapListFromServerData(const ServerList<ServerDefMap>& maplist) {
    for (const Shared<ServerDefMap>& map : Entries(maplist)) {
        map->Convert();
        AddClearMapInfo(map->mapType, map->mapID, map->clearLevel, map->clearCount, map->clearTime);
        if (map->mapType == ToInt(GDE_MapType::Adventure))
            lastClearNormalMap = std::max(lastClearNormalMap, map->mapID);
        if (map->mapType == ToInt(GDE_MapType::AdventureHard))
            lastClearHardMap = std::max(lastClearHardMap, map->mapID);
    }
    if (Entries(maplist).empty())
        Stored::SaveLastPlayChapterInfo(GDE_DifficultyType::Normal, 1, 1);
    else
        InitSeletedMap();

    const Ref<TutorialMgr> tutorial = TutorialMgr::Instance();
    if (tutorial->IsPlayingFirstTutorial() && IsClearedMap(lastBeginnerMap))
        tutorial->AddCompleteTutorialID(TutorialMgr::_lastBeginnerTutorial, true);
}

void MapDataMgr::AddClearMap(GDE_MapType maptype, int32_t mapid, int32_t clearlevel, int32_t playtime) {
    const auto known = maptype == GDE_MapType::Tower ? GetClearedTower(mapid) : FindClearedMapInfo(mapid);
    AddClearMapInfo(ToInt(maptype), mapid, clearlevel, known ? known->clear_count + 1 : 1, playtime);
}

void MapDataMgr::AddClearMapInfo(int32_t imaptype, int32_t map_id, int32_t clear_level, int32_t clear_count,
                                 int32_t clear_time) {
    const Shared<CleardMapInfo> info = FindOrAddRecord(GDE_MapType(imaptype), map_id, clear_level);
    if (!info) return;
    info->clear_level = std::max(info->clear_level, clear_level);
    info->clear_count = std::max(info->clear_count, clear_count);
    if (clear_time >= 1)
        info->clear_time = info->clear_time == 0 ? clear_time : std::min(info->clear_time, clear_time);
}

Shared<MapDataMgr::CleardMapInfo> MapDataMgr::FindOrAddRecord(GDE_MapType maptype, int32_t id,
                                                              int32_t clear_level) {
    if (maptype == GDE_MapType::Tower) {
        if (const Shared<CleardMapInfo> known = GetClearedTower(id)) return known;
        const DataRef<GDS_BattleTower> floor = GameDB::Instance()->FindBattleTower(id);
        if (!floor) return nullptr;
        return _clearedTowers.emplace_back(MakeShared<CleardMapInfo>(CleardMapInfo{.tower_script = floor}));
    }
    if (const Shared<CleardMapInfo> known = FindClearedMapInfo(id)) return known;
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(id);
    if (!map) return nullptr;
    return _clearedMaps[id] = CreateClearMapInfo(map, clear_level);
}

Shared<MapDataMgr::CleardMapInfo> MapDataMgr::CreateClearMapInfo(const DataRef<GDS_BattleMap>& map,
                                                                 int32_t clear_level) {
    return MakeShared<CleardMapInfo>(CleardMapInfo{.map_script = map, .clear_level = clear_level});
}

// ---- Where the player was last ----

MapDataMgr::Position MapDataMgr::LoadLastPosition(GDE_MapType maptype) {
    if (maptype == GDE_MapType::Adventure)
        return {Stored::LoadLastPlayChapterID(), Stored::LoadLastPlayChapterMapID()};
    if (maptype == GDE_MapType::AdventureHard)
        return {Stored::LoadLastHardPlayChapterID(), Stored::LoadLastHardPlayChapterMapID()};
    return {};
}

void MapDataMgr::SaveLastPosition(GDE_DifficultyType diff, Position position) {
    if (diff == GDE_DifficultyType::Normal)
        Stored::SaveLastPlayNormalChapterInfo(position.chapter, position.map);
    if (diff == GDE_DifficultyType::Hard) Stored::SaveLastPlayHardChapterInfo(position.chapter, position.map);
}

void MapDataMgr::InitSeletedMap() {
    if (Stored::LoadLastHardPlayChapterMapID() == 0)
        SetLastPlayChapterInfo(GDE_DifficultyType::Hard, lastClearHardMap);
    if (Stored::LoadLastPlayChapterMapID() == 0)
        SetLastPlayChapterInfo(GDE_DifficultyType::Normal, lastClearNormalMap);
    AdventureDataMgr::Instance()->SetCurDifficultyType(Stored::LoadLastPlayChapterDifficultyType());
}

void MapDataMgr::SetLastPlayChapterInfo(GDE_DifficultyType diff, int32_t map_id) {
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(map_id);
    if (!map) return;
    AdventureDataMgr::Instance()->SetCurDifficultyType(diff);
    SaveLastPosition(diff, {map->ParentID, map_id});
}

void MapDataMgr::ChangeAdventureDifficulty(GDE_DifficultyType difficulty) {
    const Shared<AdventureDataMgr> adventure = AdventureDataMgr::Instance();
    if (difficulty == adventure->curDifficultyType()) return;
    const GDE_MapType type =
        difficulty == GDE_DifficultyType::Hard ? GDE_MapType::AdventureHard : GDE_MapType::Adventure;
    Position position = LoadLastPosition(type);
    if (!adventure->IsChapterUnlock(difficulty, position.chapter))
        position = {};
    else if (!IsReachedInChapter(position.chapter, position.map))
        position.map = 0;

    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (battle->selectedMapType() == type) position.map = battle->selectedBattleHandle()->curMapID();
    battle->SetBattleHandle(type, position.map, position.chapter);
    adventure->SetCurDifficultyType(difficulty);
}

// ---- What is cleared ----

bool MapDataMgr::IsClearedCurMap() const {
    const DataRef<GDS_BattleMap> map = SelectedBattle().curMapScript;
    return map && IsClearedMap(map->ID);
}

Shared<MapDataMgr::CleardMapInfo> MapDataMgr::FindClearedMapInfo(int32_t mapid) const {
    const auto found = _clearedMaps.find(mapid);
    return found == _clearedMaps.end() ? nullptr : found->second;
}

int32_t MapDataMgr::FindClearedMapLevel(GDE_MapType, GDE_DifficultyType, int32_t map_id) const {
    const Shared<CleardMapInfo> info = FindClearedMapInfo(map_id);
    return info ? info->clear_level : 0;
}

Shared<MapDataMgr::CleardMapInfo> MapDataMgr::GetClearedTower(int32_t towerid) const {
    for (const Shared<CleardMapInfo>& info : _clearedTowers)
        if (info->tower_script->ID == towerid) return info;
    return nullptr;
}

int32_t MapDataMgr::GetMaxClearedTower() const {
    int32_t highest = 0;
    for (const Shared<CleardMapInfo>& info : _clearedTowers)
        highest = std::max<int32_t>(highest, info->tower_script->MapLevel);
    return highest;
}

// ---- Chapters and their maps ----

bool MapDataMgr::FindMapList(int32_t chapter_id, DataRows<GDS_BattleMap>& _map_list) const {
    _map_list = MapsOf(chapter_id);
    return !_map_list.empty();
}

const DataRows<GDS_BattleChapter>& MapDataMgr::GetChapters(GDE_MapType maptype) {
    const auto [entry, isNew] = _dicChapters.try_emplace(maptype);
    if (isNew)
        for (const auto& [id, row] : GameDB::Instance()->FindBattleChapterList())
            if (row->MapType == maptype) entry->second.push_back(row);
    return entry->second;
}

int32_t MapDataMgr::GetBattleChapterIndex(GDE_MapType maptype, GDE_DifficultyType, int32_t chapter_id) {
    return AdventureDataMgr::IndexOf(GetChapters(maptype), chapter_id);
}

int32_t MapDataMgr::GetMapIndex(int32_t chapter_id, int32_t map_id) {
    const DataRows<GDS_BattleMap>& maps = MapsOf(chapter_id);
    const auto found = std::ranges::find_if(maps, [&](const auto& map) { return map->ID == map_id; });
    return found == maps.end() ? -1 : static_cast<int32_t>(found - maps.begin());
}

int32_t MapDataMgr::GetChapterMaxIndex(int32_t chapter_id) {
    return static_cast<int32_t>(MapsOf(chapter_id).size());
}

int32_t MapDataMgr::GetMapID(int32_t chapter_id, int32_t map_index) {
    if (map_index < 0 || map_index >= GetChapterMaxIndex(chapter_id)) return -1;
    return MapsOf(chapter_id)[static_cast<size_t>(map_index)]->ID;
}

bool MapDataMgr::IsLastMapInChapter(int32_t chapterid, int32_t mapid) const {
    const DataRows<GDS_BattleMap>& maps = MapsOf(chapterid);
    return !maps.empty() && maps.back()->ID == mapid;
}

// ---- What is open ----

bool MapDataMgr::IsClearChapter(int32_t chapter_id) const {
    return std::ranges::all_of(MapsOf(chapter_id), [this](const auto& map) { return IsClearedMap(map->ID); });
}

bool MapDataMgr::IsUnlockedChapter(int32_t chapterid) const {
    const Shared<AdventureDataMgr> adventure = AdventureDataMgr::Instance();
    return adventure->IsChapterUnlock(adventure->curDifficultyType(), chapterid);
}

bool MapDataMgr::IsUnlockedMap(int32_t chapterid, int32_t mapid, GDE_MapType maptype) const {
    return (maptype == GDE_MapType::KingsTreasure || IsUnlockedChapter(chapterid)) &&
           IsReachedInChapter(chapterid, mapid);
}

bool MapDataMgr::IsReachedInChapter(int32_t chapterid, int32_t mapid) const {
    for (const DataRef<GDS_BattleMap>& map : MapsOf(chapterid)) {
        if (map->ID == mapid) return true;
        if (!IsClearedMap(map->ID)) return false;
    }
    return false;
}

int32_t MapDataMgr::GetLastClearedChapterID(GDE_DifficultyType difficulty) const {
    int32_t last = 0;
    for (const DataRef<GDS_BattleChapter>& chapter : OrderOf(difficulty)) {
        if (!IsClearChapter(chapter->ID)) break;
        last = chapter->ID;
    }
    return last;
}

int32_t MapDataMgr::GetLastUnlockedChapterID(GDE_DifficultyType difficulty) const {
    const DataRows<GDS_BattleChapter>& chapters = OrderOf(difficulty);
    for (const DataRef<GDS_BattleChapter>& chapter : chapters)
        if (!IsClearChapter(chapter->ID)) return chapter->ID;
    return chapters.empty() ? 0 : chapters.back()->ID;
}

int32_t MapDataMgr::GetLastPlayableChapterID(GDE_DifficultyType difficulty) const {
    const int32_t last = GetLastUnlockedChapterID(difficulty);
    return difficulty == GDE_DifficultyType::Normal ? std::min(last, GameDB::MaxChapterID) : last;
}

int32_t MapDataMgr::GetLastUnlockedMapID(int32_t chapterid) const {
    const DataRows<GDS_BattleMap>& maps = MapsOf(chapterid);
    for (const DataRef<GDS_BattleMap>& map : maps)
        if (!IsClearedMap(map->ID)) return map->ID;
    return maps.empty() ? 0 : maps.back()->ID;
}

MapDataMgr::Position MapDataMgr::GetLastPlayablePosition(GDE_DifficultyType difficulty) const {
    const int32_t chapter = GetLastPlayableChapterID(difficulty);
    return {chapter, GetLastUnlockedMapID(chapter)};
}

int32_t MapDataMgr::GetNextChapterID(GDE_DifficultyType difficulty, int32_t chapterid) const {
    if (chapterid == AdventureDataMgr::GetMaxChapterID(difficulty)) return chapterid;
    const DataRows<GDS_BattleChapter>& chapters = OrderOf(difficulty);
    const int32_t index = AdventureDataMgr::IndexOf(chapters, chapterid);
    if (chapters.empty() || index < 0) return 0;
    return chapters[std::min(static_cast<size_t>(index) + 1, chapters.size() - 1)]->ID;
}

bool MapDataMgr::InitInstance() {
    _dicChapters.clear();
    return true;
}
