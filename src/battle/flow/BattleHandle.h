#pragma once

#include <string>
#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "net/HeroState.h"
#include "net/ServerList.h"
#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowType.h"

class BattleStage;
struct BattleActorData;
struct GDS_BattleChapter;
struct GDS_BattleMap;
struct GDS_BattleSector;
struct GDS_BattleTower;
struct GDS_SpawnerRandom;
struct ServerDefTrophyAchieve;

// The rules of one map type and its road to the server: entry cost, start, sectors, continue, finish, and the
// way back to the lobby. BattleDataMgr keeps one for each type that is played; this class itself is the dummy
// that stands for all others.
class BattleHandle : public SharedSelf<BattleHandle> {
public:
    // The server has agreed. Whoever listens calls DoStartBattle when he is ready.
    inline static StaticEvent<> eventRecvStartBattle;
    inline static StaticEvent<> eventContinueBattle;
    // After the server's answer: for every sector (true: the map is over), and for the map.
    inline static StaticEvent<BattleFinishType, bool> eventFinishBattle;
    inline static StaticEvent<BattleFinishType> eventFinishMap;

    explicit BattleHandle(GDE_MapType mapType = GDE_MapType::None) : _fixedMapType(mapType) {}
    virtual ~BattleHandle() = default;

    enum class Phase {
        Chosen,
        Starting,  // from asking the server until the map loads
        Playing,   // from loading the map until it is over
        Ending     // the finish of a sector, or of all, is on its way to the server
    };

    // ---- What is chosen ----

    void SetChapter(int32_t chapterID);  // another one drops the map
    void SetMap(int32_t mapID);          // at its first sector
    void ResetChapterMap();
    bool SetSector(int32_t index, bool reset);  // false when out of range, or already there without `reset`
    void SetStartSectorWithID(int32_t sectorID);
    void ResetStarted();  // back to Chosen
    void Rewind();        // a running battle at its first sector, with fresh heroes
    DataRef<GDS_BattleSector> FindSector(int32_t index) const;

    GDE_MapType fixedMapType() const { return _fixedMapType; }
    GDE_MapType curMapType() const;  // of the current map; None without one
    int32_t curChapterID() const;    // these three are 0 without a row
    int32_t curMapID() const;
    int32_t curMapSectorID() const;
    std::string curMapName() const;  // localised
    int32_t GetMaxSector() const { return static_cast<int32_t>(_sectors.size()); }
    bool IsFirstSector(int32_t sectorID) const { return !_sectors.empty() && _sectors.front() == sectorID; }
    bool IsLastSector() const { return curSectorIndex + 1 >= GetMaxSector(); }
    int32_t maxTeamIndex() const { return static_cast<int32_t>(heroStatus.size()); }
    virtual int32_t GetBossActorID() const { return 0; }
    bool FindFieldEnemy(int32_t /*fieldIndex*/, std::vector<BattleActorData>& /*list*/) const {
        return false;
    }

    // ---- Start ----

    // `continueBattle` resumes the one left unfinished, for free. `emptyCheck` asks before starting with an empty
    // slot. Refusals tell the player themselves.
    void TryStartBattle(bool continueBattle, bool emptyCheck);
    void InitHeroSerials();  // of the current team, fresh
    virtual bool IsValidDependencyMapType(GDE_MapType mapType) const { return mapType == curMapType(); }
    virtual void SetMapClearCount(int32_t /*count*/) {}
    // How the heroes came out of the sector before; without `useStatus` they start fresh.
    void SetHeroStatus(bool useStatus, const HeroStates& heroes);
    void InitNPCstatus(int32_t hp, int32_t mp);
    void SetPrevPlayTime(int32_t playtime) { prevPlayTime = playtime; }
    void SetTowerSpawners(const Shared<std::vector<int32_t>>& spawnerIDs);
    bool isSendStartBattle() const { return _phase == Phase::Starting; }
    void GiveUpStart();  // the server refused, or the player left: it can be asked for again
    virtual void DoRecvStartBattle();
    virtual void OnRecvSectorStart() {}  // after every answer to a start, refusals too
    virtual void DoStartBattle();        // loads the map, or restarts the loaded one; once for each battle

    // ---- Continue ----

    bool GetContinuePrice(GDE_PriceType& priceType, int32_t& cost) const;  // false: there is no continue
    void TryContinueBattle();
    void OnRecvContinueBattle(GDE_MapType maptype, int32_t mapid, int32_t sectorID, int32_t continueCount);

    // ---- End ----

    virtual void TryFinishBattle(BattleFinishType result);
    void DoFinishBattle(BattleFinishType finishType, bool isFinishMap);
    void TrySurrenderBattle();
    void TryCancelBattle();  // gives up the battle left unfinished
    // The window, else the sub-window, opens there above those that were open before the battle. With neither he
    // comes to the bare lobby.
    void TryGotoLobby(WindowType _reserve_window, SubWindowType _reserve_sub_window);
    void Leave();  // for the lobby

    DataRef<GDS_BattleChapter> curChapterScript;
    DataRef<GDS_BattleChapter> curMapChapter;  // the map's own
    DataRef<GDS_BattleMap> curMapScript;
    DataRef<GDS_BattleSector> curMapSector;
    DataRef<GDS_BattleTower> curTowerScript;
    DataRows<GDS_SpawnerRandom> towerSpawners;
    int32_t curSectorIndex = -1;
    int32_t numContinue = 0;
    int32_t prevPlayTime = 0;
    BattleFinishType lastBattleFinishType = BattleFinishType::None;

    HeroStates heroStatus;  // by team slot, as of the last sector's end
    bool useHeroStatus = false;
    int32_t npcHP = 0;
    int32_t npcMP = 0;

protected:
    virtual bool CheckStartCondition() { return true; }  // the entry can be paid; else the player is told
    virtual GDE_ContentsCostType continueCostType() const { return GDE_ContentsCostType::None; }
    virtual int32_t serverMapID() const { return curMapID(); }
    virtual bool CanRestart(const BattleStage& stage) const;  // in place of loading the map
    virtual bool IsLocal() const;                             // no server takes part
    virtual ServerList<ServerDefTrophyAchieve> CreateValidTrophy() const { return {}; }
    void SendStart();

    std::vector<int32_t> _sectors;

private:
    bool CheckInventory();
    bool CheckTeam(bool emptyCheck);
    void OnAnswer_EmptySlot(bool ok);
    void OnAnswer_ExpandInventory(bool ok);
    void OnAnswer_OpenInventory(bool ok);
    void OnAnswer_OpenShop(bool ok);
    int32_t SaveHeroStatus();
    void DoContinueBattle(int32_t continueCount);

    const GDE_MapType _fixedMapType;
    Phase _phase = Phase::Chosen;
};
