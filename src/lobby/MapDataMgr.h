#pragma once

#include <vector>

#include "core/SingletonData.h"
#include "data/DataRef.h"
#include "data/DesignEnums.h"
#include "net/ServerList.h"

struct GDS_BattleChapter;
struct GDS_BattleMap;
struct GDS_BattleTower;
struct ServerDefMap;

// Which maps the player has cleared, how well, and which ones that opens.
class MapDataMgr : public SingletonData<MapDataMgr> {
public:
    struct CleardMapInfo {
        DataRef<GDS_BattleMap> map_script;      // of maps, or
        DataRef<GDS_BattleTower> tower_script;  // of tower floors
        int32_t clear_time = 0;                 // the shortest; 0 while none is known
        int32_t clear_level = 0;                // the best
        int32_t clear_count = 0;
        int64_t clear_reset = 0;
        bool firstClear = false;
    };

    void Init_CleardMapListFromServerData(const ServerList<ServerDefMap>& maplist);
    void AddClearMap(GDE_MapType maptype, int32_t mapid, int32_t clearlevel, int32_t playtime);
    void AddClearMapInfo(int32_t imaptype, int32_t map_id, int32_t clear_level, int32_t clear_count,
                         int32_t clear_time);
    void InitSeletedMap();
    void SetLastPlayChapterInfo(GDE_DifficultyType diff, int32_t map_id);

    bool IsClearedMap(int32_t map_id);
    bool IsClearedCurMap();
    Shared<CleardMapInfo> FindClearedMapInfo(int32_t mapid);
    int32_t FindClearedMapLevel(GDE_MapType maptype, GDE_DifficultyType difficulty, int32_t map_id);
    Shared<CleardMapInfo> GetClearedTower(int32_t towerid);
    int32_t GetMaxClearedTower();

    bool FindMapList(int32_t chapter_id, DataRows<GDS_BattleMap>& _map_list);
    DataRows<GDS_BattleChapter> GetChapters(GDE_MapType maptype);
    int32_t GetBattleChapterIndex(GDE_MapType maptype, GDE_DifficultyType difficulty, int32_t chapter_id);
    int32_t GetMapIndex(int32_t chapter_id, int32_t map_id);
    int32_t GetChapterMaxIndex(int32_t chapter_id);
    int32_t GetMapID(int32_t chapter_id, int32_t map_index);
    bool IsLastMapInChapter(int32_t chapterid, int32_t mapid);

    bool IsClearChapter(int32_t chapter_id);
    bool IsUnlockedChapter(int32_t chapterid);
    bool IsUnlockedMap(int32_t chapterid, int32_t mapid, GDE_MapType maptype);
    int32_t GetLastClearedChapterID(GDE_DifficultyType difficulty);
    int32_t GetLastUnlockedChapterID(GDE_DifficultyType difficulty);
    int32_t GetLastPlayableChapterID(GDE_DifficultyType difficulty);
    int32_t GetLastUnlockedMapID(int32_t chapterid);
    int32_t GetNextChapterID(GDE_DifficultyType difficulty, int32_t chapterid);
    void ChangeAdventureDifficulty(GDE_DifficultyType difficulty);

    int32_t curClearLevel = 0;
    int32_t dailyDungeonDiff = 0;
    int32_t lastClearNormalMap = 0;
    int32_t lastClearHardMap = 0;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;
};
