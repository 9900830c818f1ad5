#include "assets/CacheMgr.h"

#include "core/NotBuilt.h"

bool CacheMgr::IsCachedActor(const DataRef<GDS_Actor>&) {
    NotBuilt();
    return false;
}

Routine CacheMgr::IEnum_ApplyDontDestoryCache_AllTeam(BattleTeamType, int32_t, DataRows<GDS_Actor>, bool) {
    NotBuilt();
    return {};
}

Routine CacheMgr::IEnum_ApplyDontDestoryCache_ActorList(DataRows<GDS_Actor>, bool) {
    NotBuilt();
    return {};
}

void CacheMgr::AppendTeamMembersToCacheList(int32_t, DataRows<GDS_Actor>&) { NotBuilt(); }

void CacheMgr::ClearAllDontDestroyCache(bool) { NotBuilt(); }

void CacheMgr::SetCache_Actor(const DataRef<GDS_Actor>&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::CacheSync(const DataRef<GDS_Actor>&, int32_t, const std::vector<Shared<ActorSkillData>>&,
                         const DataRows<ProgramSkillScript>&) {
    NotBuilt();
}

void CacheMgr::OnCache_ActorModel(const DataRef<GDS_Actor>&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_Effect(const std::string&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_AffectEffect(const std::string&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_Projectile(const std::string&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::SetCacheEffect(const std::string&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_SkillResources(const DataRef<ProgramSkillScript>&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_SkillResources(const Shared<ActorSkillData>&, int32_t, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_Icon_Actor(const DataRef<GDS_Actor>&, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_Icon_Skill(const DataRef<ProgramSkillScript>&, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_Icon_BadCondition(const std::string&, bool, bool) { NotBuilt(); }

void CacheMgr::OnCache_EffectSound(AssetBundleType, const std::string&, const std::string&, bool, bool) {
    NotBuilt();
}

void CacheMgr::OnCache_MyBgEffectAndEtcInScenario(const std::vector<Shared<ActorData>>&, const std::string&) {
    NotBuilt();
}

bool CacheMgr::CacheActorItem(const Shared<ActorData>&) {
    NotBuilt();
    return false;
}

bool CacheMgr::CacheActorItem(const std::string&, const std::string&) {
    NotBuilt();
    return false;
}

void CacheMgr::OnCache_ReserveOnlyActorModel(const DataRef<GDS_Actor>&, int32_t) { NotBuilt(); }

void CacheMgr::ClearActorItemCacheCount() { NotBuilt(); }

void CacheMgr::ClearActorSyncCache() { NotBuilt(); }

void CacheMgr::ClearEffectAudioCacheCount() { NotBuilt(); }

void CacheMgr::ClearEffectAudioClip() { NotBuilt(); }

void CacheMgr::ClearUIAudioClip() { NotBuilt(); }

void CacheMgr::ClearUnusedInstance() { NotBuilt(); }

void CacheMgr::InitDefaultCache() { NotBuilt(); }

void CacheMgr::OnChangeScene() { NotBuilt(); }

bool CacheMgr::InitInstance() { return true; }

void CacheMgr::ReleaseInstance() {}
