#include "assets/CacheMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/macros/MacroTypes.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/GameDB.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/TeamMgr.h"

// What a stage gets ready before its first unit appears, so that nothing is loaded while it plays.

Routine BattleStage::OnProcess_Cache() {
    TakeReplayStep();
    LoadTaskMgr::Instance()->SetProgressAddWhenBattleLoading(0.05f);
    co_await NextFrame();
    if (SelectedBattle().curSectorIndex == 0) RenewCache();
    co_await CacheUnits(false);
    CacheMgr::Instance()->ClearUnusedInstance();
}

void BattleStage::TakeReplayStep() {
    BattleScenarioReplayStepEnum& step = BattleDataMgr::Instance()->ReplayStepWithSmartCaching;
    if (std::exchange(step, BattleScenarioReplayStepEnum::NONE) == BattleScenarioReplayStepEnum::SELECT)
        Log::Info("replay cache reuse on cache");
}

void BattleStage::RenewCache(int32_t summonings) {
    const Shared<CacheMgr> cache = CacheMgr::Instance();
    cache->ClearActorItemCacheCount();
    cache->ClearActorSyncCache();
    cache->ClearAllDontDestroyCache(false);
    CacheBackgroundEffects();
    if (summonings > 0) cache->SetCacheEffect("summoning", summonings, true, false);
    cache->OnCache_AffectEffect("stun_loop_01", 4, true, false);
}

void BattleStage::CacheBackgroundEffects() {
    CacheMgr::Instance()->OnCache_MyBgEffectAndEtcInScenario(
        TeamMgr::Instance()->GetCurTeamActors(), BattleDataMgr::Instance()->GetBGMNameOfCurrentMap());
}

void BattleStage::CachePlayerTeam() {
    const Shared<CacheMgr> cache = CacheMgr::Instance();
    for (const Shared<ActorData>& hero : TeamMgr::Instance()->GetCurTeamActors()) {
        if (cache->IsCachedActor(hero->actorScript())) continue;
        cache->CacheActorItem(hero);
        cache->CacheSync(hero->actorScript(), 1, hero->hasSkills());
    }
}

Routine BattleStage::CacheUnits(bool onlyCurSector) {
    CachePlayerTeam();
    co_await CacheMonsters(onlyCurSector, false);
}

Routine BattleStage::CacheMonsters(bool onlyCurSector, bool dontRemove) {
    DataRows<GDS_Actor> monsters = GetActorListToCache(onlyCurSector);
    return CacheMgr::Instance()->IEnum_ApplyDontDestoryCache_AllTeam(
        BattleTeamType::Normal, TeamMgr::Instance()->GetCurTeamIndex(), std::move(monsters), dontRemove);
}

// The dead of one wave still burn when the next has come, so two waves in a row count together.
DataRows<GDS_Actor> BattleStage::GetActorListToCache(bool onlyCurSector) const {
    std::map<int32_t, size_t> needed;
    for (int32_t sector = 0; sector < GetMaxSector(); ++sector) {
        if (onlyCurSector && sector != SelectedBattle().curSectorIndex) continue;
        std::vector<int32_t> before;
        for (const std::vector<int32_t>& wave : GetWaves(sector)) {
            for (const int32_t id : wave) {
                const auto together = std::ranges::count(before, id) + std::ranges::count(wave, id);
                needed[id] = std::max(needed[id], static_cast<size_t>(together));
            }
            before = wave;
        }
    }
    DataRows<GDS_Actor> rows;
    for (const auto& [id, count] : needed)
        if (const DataRef<GDS_Actor> row = GameDB::Instance()->FindActor(id))
            rows.insert(rows.end(), count, row);
    return rows;
}
