#pragma once

#include <string>
#include <vector>

#include "assets/bundles/AssetBundleMgr.h"
#include "battle/states/macros/MacroTypes.h"
#include "core/managers/SingletonData.h"
#include "core/pools/PoolObjType.h"
#include "core/util/OrderedMap.h"
#include "data/tables/DataRef.h"
#include "engine/world/Routine.h"

class ActorData;
class ActorSkillData;
struct ProgramSkillScript;
struct AnimEvent;
struct GDS_Actor;

// How many units of one kind a battle field needs at the same time.
struct CacheData_Actor {
    int32_t actor_id = 0;
    int32_t cache_count = 0;
};

// Gets ready, and keeps through the sectors of a battle, all that its units will need: models, effects,
// projectiles, icons, sounds. `isDontDestroy` keeps, `remove` undoes.
class CacheMgr : public SingletonData<CacheMgr> {
public:
    bool IsCachedActor(const DataRef<GDS_Actor>& row) const;
    // Makes the kept units equal to the hero team and the enemies.
    Routine IEnum_ApplyDontDestoryCache_AllTeam(BattleTeamType teamType, int32_t teamIndex,
                                                DataRows<GDS_Actor> enemies, bool dontRemove);
    Routine IEnum_ApplyDontDestoryCache_ActorList(DataRows<GDS_Actor> wanted, bool dontRemove);
    void AppendTeamMembersToCacheList(int32_t teamIndex, DataRows<GDS_Actor>& destination);
    void ClearAllDontDestroyCache(bool apply);
    void SetCache_Actor(const DataRef<GDS_Actor>& row, int32_t count, bool isDontDestroy, bool remove);
    void CacheSync(const DataRef<GDS_Actor>& row, int32_t count,
                   const std::vector<Shared<ActorSkillData>>& ownedSkills,
                   const DataRows<ProgramSkillScript>& skills = {});

    void OnCache_ActorModel(const DataRef<GDS_Actor>& row, int32_t count, bool isDontDestroy, bool remove);
    void OnCache_Effect(const std::string& name, int32_t count, bool isDontDestroy, bool remove);
    void OnCache_AffectEffect(const std::string& name, int32_t count, bool isDontDestroy, bool remove);
    void OnCache_Projectile(const std::string& name, int32_t count, bool isDontDestroy, bool remove);
    void SetCacheEffect(const std::string& name, int32_t count, bool isDontDestroy, bool remove);
    void OnCache_SkillResources(const DataRef<ProgramSkillScript>& skill, int32_t count, bool isDontDestroy,
                                bool remove);
    void OnCache_SkillResources(const Shared<ActorSkillData>& skill, int32_t count, bool isDontDestroy,
                                bool remove);
    void OnCache_Icon_Actor(const DataRef<GDS_Actor>& row, bool isDontDestroy, bool remove);
    void OnCache_Icon_Skill(const DataRef<ProgramSkillScript>& skill, bool isDontDestroy, bool remove);
    void OnCache_Icon_BadCondition(const std::string& iconPath, bool isDontDestroy, bool remove);
    void OnCache_EffectSound(AssetBundleType soundBundleType, const std::string& soundName,
                             const std::string& actorBundle, bool isDontDestroy, bool remove);
    void OnCache_MyBgEffectAndEtcInScenario(const std::vector<Shared<ActorData>>& heroes,
                                            const std::string& bgmName);
    void OnCache_MyBgEffectAndEtcInArena(const std::vector<Shared<ActorData>>& heroes,
                                         const std::string& bgmName);
    void OnCache_MyBgEffectAndEtcInExpedition(const std::vector<Shared<ActorData>>& heroes,
                                              const std::string& bgmName);
    bool CacheActorItem(const Shared<ActorData>& hero);
    bool CacheActorItem(const std::string& bundle, const std::string& file);
    static bool IsValidName(const std::string& name) { return !name.empty() && name != "None"; }
    // Of each row: how often it stands in the old list, less how often in the new one. In the order of the
    // lists.
    static OrderedMap<DataRef<GDS_Actor>, int32_t> GetDiffActorDic(const DataRows<GDS_Actor>& oldRows,
                                                                   const DataRows<GDS_Actor>& newRows);
    void OnCache_ReserveOnlyActorModel(const DataRef<GDS_Actor>& row, int32_t reserve);  // so many free ones
    void OnCache_LobbyActorModel(const DataRef<GDS_Actor>& row, int32_t limit);          // so many in all
    void OnCache_Sequence_Actor(const std::string& model, const std::string& bundle);
    // Counts the units of one field into `needed`, where each kind keeps the largest count of any field.
    static void FindCacheActorList(const std::vector<int32_t>& actorIDs,
                                   std::vector<CacheData_Actor>& needed);

    void ClearActorItemCacheCount();
    void ClearActorSyncCache();
    void ClearEffectAudioCacheCount();
    void ClearEffectAudioClip();
    void ClearUIAudioClip();
    void ClearUnusedInstance();
    void ClearUnusedInstance(PoolObjType poolType);

    Routine InitDefaultCache();  // at start-up: what every battle shows
    void OnChangeScene();

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    // What the four kinds of calls do to a pool: pin and unpin, make free copies and drop them.
    static void OnCache(PoolObjType poolType, AssetBundleType bundleType, const std::string& name,
                        const AssetArgs& args, int32_t count, bool isDontDestroy, bool remove);
    void OnCache_SkillAffectResources(int32_t affectID, const std::vector<int32_t>& upgradeIDs, int32_t count,
                                      bool isDontDestroy, bool remove);
    void CacheEvent(const AnimEvent& event, const GDS_Actor& row, int32_t count);

    // The units whose models are pinned, once for each of them.
    DataRows<GDS_Actor> _curDontDestoryActorList;
    std::vector<std::pair<DataRef<GDS_Actor>, int32_t>> _pinnedShapes;  // of polymorphs, and how often
};
