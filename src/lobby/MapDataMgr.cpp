#include "lobby/MapDataMgr.h"

#include "core/NotBuilt.h"

void MapDataMgr::Init_CleardMapListFromServerData(const ServerList<ServerDefMap>&) { NotBuilt(); }

void MapDataMgr::AddClearMap(GDE_MapType, int32_t, int32_t, int32_t) { NotBuilt(); }

void MapDataMgr::AddClearMapInfo(int32_t, int32_t, int32_t, int32_t, int32_t) { NotBuilt(); }

void MapDataMgr::InitSeletedMap() { NotBuilt(); }

void MapDataMgr::SetLastPlayChapterInfo(GDE_DifficultyType, int32_t) { NotBuilt(); }

bool MapDataMgr::IsClearedMap(int32_t) {
    NotBuilt();
    return false;
}

bool MapDataMgr::IsClearedCurMap() {
    NotBuilt();
    return false;
}

Shared<MapDataMgr::CleardMapInfo> MapDataMgr::FindClearedMapInfo(int32_t) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::FindClearedMapLevel(GDE_MapType, GDE_DifficultyType, int32_t) {
    NotBuilt();
    return {};
}

Shared<MapDataMgr::CleardMapInfo> MapDataMgr::GetClearedTower(int32_t) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetMaxClearedTower() {
    NotBuilt();
    return {};
}

bool MapDataMgr::FindMapList(int32_t, DataRows<GDS_BattleMap>&) {
    NotBuilt();
    return false;
}

DataRows<GDS_BattleChapter> MapDataMgr::GetChapters(GDE_MapType) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetBattleChapterIndex(GDE_MapType, GDE_DifficultyType, int32_t) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetMapIndex(int32_t, int32_t) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetChapterMaxIndex(int32_t) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetMapID(int32_t, int32_t) {
    NotBuilt();
    return {};
}

bool MapDataMgr::IsLastMapInChapter(int32_t, int32_t) {
    NotBuilt();
    return false;
}

bool MapDataMgr::IsClearChapter(int32_t) {
    NotBuilt();
    return false;
}

bool MapDataMgr::IsUnlockedChapter(int32_t) {
    NotBuilt();
    return false;
}

bool MapDataMgr::IsUnlockedMap(int32_t, int32_t, GDE_MapType) {
    NotBuilt();
    return false;
}

int32_t MapDataMgr::GetLastClearedChapterID(GDE_DifficultyType) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetLastUnlockedChapterID(GDE_DifficultyType) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetLastPlayableChapterID(GDE_DifficultyType) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetLastUnlockedMapID(int32_t) {
    NotBuilt();
    return {};
}

int32_t MapDataMgr::GetNextChapterID(GDE_DifficultyType, int32_t) {
    NotBuilt();
    return {};
}

void MapDataMgr::ChangeAdventureDifficulty(GDE_DifficultyType) { NotBuilt(); }

bool MapDataMgr::InitInstance() { return true; }

void MapDataMgr::ReleaseInstance() {}
