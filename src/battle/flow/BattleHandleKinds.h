#pragma once

#include "battle/flow/BattleHandle.h"

// The adventure in both difficulties and the King's treasure: they cost stamina, the hard one corruption too.
class BattleHandle_Scenario final : public BattleHandle {
public:
    using BattleHandle::BattleHandle;
    int32_t GetBossActorID() const override;
    void SetMapClearCount(int32_t count) override { mapClearCount = count; }

    int32_t mapClearCount = 0;  // before this battle

protected:
    bool CheckStartCondition() override;
    GDE_ContentsCostType continueCostType() const override;
    ServerList<ServerDefTrophyAchieve> CreateValidTrophy() const override;
};

// The three daily dungeons. They share their tickets.
class BattleHandle_Daily final : public BattleHandle {
public:
    using BattleHandle::BattleHandle;
    static int32_t FindDailyDungeonDifficulty(int32_t mapID);  // 1 to 3; 0 for other maps

protected:
    bool CheckStartCondition() override;

private:
    void OnAnswer_BuyTicket(bool ok);
};

// A floor of the tower. The server chooses its map and sectors, and the monsters anew for each sector.
class BattleHandle_Tower final : public BattleHandle {
public:
    enum class SectorRequest { None, Waiting, Granted, Refused };

    BattleHandle_Tower() : BattleHandle(GDE_MapType::Tower) {}
    void SetFloor(const DataRef<GDS_BattleTower>& floor, const DataRef<GDS_BattleMap>& map);
    void SetSectors(const std::vector<int32_t>& sectors, int32_t sectorIndex);

    void TryStartSector();  // the current one, in a running battle
    SectorRequest sectorRequest() const { return _sectorRequest; }
    bool IsValidDependencyMapType(GDE_MapType mapType) const override {
        return mapType == GDE_MapType::Tower;
    }
    void DoRecvStartBattle() override;
    void OnRecvSectorStart() override;

protected:
    bool CheckStartCondition() override;
    int32_t serverMapID() const override;

private:
    SectorRequest _sectorRequest = SectorRequest::None;
};

// The prologue. The server hears nothing of it: the player's data are not loaded yet.
class BattleHandle_Intro final : public BattleHandle {
public:
    BattleHandle_Intro() : BattleHandle(GDE_MapType::Intro) {}

protected:
    // The login has its windows over a lost prologue; only a new scene is rid of them.
    bool CanRestart(const BattleStage&) const override { return false; }
    bool IsLocal() const override { return true; }
};
