#pragma once

#include <map>
#include <vector>

#include "core/managers/SingletonData.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "net/ServerList.h"

struct GDS_BattleChapter;
struct GDS_BattleMap;
struct GDS_BattleTower;
struct ServerDefMap;

// Which maps the player has cleared, how well, and which ones that opens. It mirrors the server: the login fills
// it, every victory adds to it, and nothing is ever taken away.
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

    // ---- Filling. Tower floors go by their own id. What the tables don't know is skipped. ----

    void Init_CleardMapListFromServerData(const ServerList<ServerDefMap>& maplist);
    void AddClearMap(GDE_MapType maptype, int32_t mapid, int32_t clearlevel, int32_t playtime);
    void AddClearMapInfo(int32_t imaptype, int32_t map_id, int32_t clear_level, int32_t clear_count,
                         int32_t clear_time);
    static Shared<CleardMapInfo> CreateClearMapInfo(const DataRef<GDS_BattleMap>& map, int32_t clear_level);

    // ---- Where the player was last, as this device has stored it ----

    struct Position {
        int32_t chapter = 0;
        int32_t map = 0;
    };
    static Position LoadLastPosition(GDE_MapType maptype);  // zeros for all but the two adventures
    static void SaveLastPosition(GDE_DifficultyType diff, Position position);
    void InitSeletedMap();  // on a new device: the highest cleared maps
    void SetLastPlayChapterInfo(GDE_DifficultyType diff, int32_t map_id);
    void ChangeAdventureDifficulty(GDE_DifficultyType difficulty);  // selects the battle at its position too

    // ---- What is cleared ----

    bool IsClearedMap(int32_t map_id) const { return _clearedMaps.contains(map_id); }
    bool IsClearedCurMap() const;
    Shared<CleardMapInfo> FindClearedMapInfo(int32_t mapid) const;
    Shared<CleardMapInfo> FindClearedMapInfo(GDE_MapType, GDE_DifficultyType, int32_t map_id) const {
        return FindClearedMapInfo(map_id);
    }
    int32_t FindClearedMapLevel(GDE_MapType maptype, GDE_DifficultyType difficulty, int32_t map_id) const;
    Shared<CleardMapInfo> GetClearedTower(int32_t towerid) const;
    int32_t GetMaxClearedTower() const;  // the floor's number

    // ---- Chapters and their maps, which follow one another by id. -1: there is no such one. ----

    bool FindMapList(int32_t chapter_id, DataRows<GDS_BattleMap>& _map_list) const;  // false when it has none
    const DataRows<GDS_BattleChapter>& GetChapters(GDE_MapType maptype);             // in the table's order
    int32_t GetBattleChapterIndex(GDE_MapType maptype, GDE_DifficultyType difficulty, int32_t chapter_id);
    static int32_t GetMapIndex(int32_t chapter_id, int32_t map_id);
    static int32_t GetChapterMaxIndex(int32_t chapter_id);  // how many maps it has
    static int32_t GetMapID(int32_t chapter_id, int32_t map_index);
    bool IsLastMapInChapter(int32_t chapterid, int32_t mapid) const;

    // ---- What is open: all that comes before it is cleared. 0: there is no such one. ----

    bool IsClearChapter(int32_t chapter_id) const;  // one without maps is
    bool IsUnlockedChapter(
        int32_t chapterid) const;  // never one of the difficulty that is not the current one
    // The chapters of the treasure are all open.
    bool IsUnlockedMap(int32_t chapterid, int32_t mapid, GDE_MapType maptype) const;
    int32_t GetLastClearedChapterID(GDE_DifficultyType difficulty) const;
    int32_t GetLastUnlockedChapterID(GDE_DifficultyType difficulty) const;
    int32_t GetLastPlayableChapterID(GDE_DifficultyType difficulty) const;
    int32_t GetLastUnlockedMapID(int32_t chapterid) const;
    Position GetLastPlayablePosition(GDE_DifficultyType difficulty) const;  // the farthest
    // The last one follows itself.
    int32_t GetNextChapterID(GDE_DifficultyType difficulty, int32_t chapterid) const;

    int32_t curClearLevel = 0;
    int32_t dailyDungeonDiff = 0;    // the highest cleared level of the daily dungeon that was entered last
    int32_t lastClearNormalMap = 0;  // both as of the login
    int32_t lastClearHardMap = 0;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override { _dicChapters.clear(); }

private:
    Shared<CleardMapInfo> FindOrAddRecord(GDE_MapType maptype, int32_t id, int32_t clear_level);
    bool IsReachedInChapter(int32_t chapterid, int32_t mapid) const;

    std::map<int32_t, Shared<CleardMapInfo>> _clearedMaps;
    std::vector<Shared<CleardMapInfo>> _clearedTowers;
    std::map<GDE_MapType, DataRows<GDS_BattleChapter>> _dicChapters;
};
