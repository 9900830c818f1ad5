#include "lobby/MapDataMgr.h"

#include "core/NotBuilt.h"

void MapDataMgr::Init_CleardMapListFromServerData(const ServerList<ServerDefMap>&) { NotBuilt(); }
void MapDataMgr::AddClearMap(GDE_MapType, int32_t, int32_t, int32_t) { NotBuilt(); }
bool MapDataMgr::IsClearedMap(int32_t) { return NotBuilt(); }
Shared<MapDataMgr::CleardMapInfo> MapDataMgr::FindClearedMapInfo(int32_t) { return NotBuilt(); }
Shared<MapDataMgr::CleardMapInfo> MapDataMgr::GetClearedTower(int32_t) { return NotBuilt(); }
int32_t MapDataMgr::GetMaxClearedTower() { return NotBuilt(); }
bool MapDataMgr::FindMapList(int32_t, DataRows<GDS_BattleMap>&) { return NotBuilt(); }

bool MapDataMgr::InitInstance() { return true; }

void MapDataMgr::ReleaseInstance() {}
