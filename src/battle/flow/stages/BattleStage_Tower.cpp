#include "battle/flow/stages/BattleStage_Tower.h"

#include "assets/CacheMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandleKinds.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/tables/BattleTables.h"
#include "engine/world/Scene.h"
#include "ui/boxes/MessageBox.h"

DESCRIBE_COMPONENT(BattleStage_Tower, BattleStage, FIELDS())

std::optional<BattleActorData> BattleStage_Tower::FindSpawner(int32_t, int32_t number) const {
    const DataRef<GDS_BattleTower>& floor = SelectedBattle().curTowerScript;
    for (const DataRef<GDS_SpawnerRandom>& row : SelectedBattle().towerSpawners) {
        if (!floor || row->SpawnerGroupID != number) continue;
        return BattleActorData::OfSpawner({.ActorID = row->ActorID,
                                           .ActorLevel = floor->MobLevel + row->ActorLevelDiff,
                                           .IsBoss = row->IsBoss,
                                           .IsMapBoss = row->IsMapBoss,
                                           .PlayReadyCine = row->PlayReadyCine,
                                           .AILevel = floor->AILevel,
                                           .BossHPG = floor->BossHPG});
    }
    return std::nullopt;
}

Routine BattleStage_Tower::OnProcess_Cache() {
    LoadTaskMgr::Instance()->SetProgressAddWhenBattleLoading(0.05f);
    co_await NextFrame();
    if (SelectedBattle().curSectorIndex == 0) RenewCache(10);
    co_await CacheUnits(true);
    CacheMgr::Instance()->ClearUnusedInstance();
}

// After a refusal it asks again, as soon as the player has read why.
Routine BattleStage_Tower::OnProcess_PrepareNextSector() {
    using enum BattleHandle_Tower::SectorRequest;
    const auto tower = SharedCast<BattleHandle_Tower>(BattleDataMgr::Instance()->selectedBattleHandle());
    while (true) {
        tower->TryStartSector();
        while (tower->sectorRequest() == Waiting) co_await NextFrame();
        if (tower->sectorRequest() == Granted) break;
        while (Scenes::FindComponent<MessageBox>()) co_await NextFrame();
        co_await WaitSeconds(1);
    }
    co_await CacheMonsters(true, true);
    co_await NextFrame();
}
