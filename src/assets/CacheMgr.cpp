#include "assets/CacheMgr.h"

#include <algorithm>

#include "assets/IconCacheMgr.h"
#include "assets/ResExtension.h"
#include "assets/ResourceMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/flow/BattleDataMgr.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/ProgramSkillScript.h"
#include "data/sync/ActorAnimSyncData.h"
#include "data/sync/ProjectileIntegratedDataLoader.h"
#include "data/tables/ActorTables.h"
#include "data/tables/SkillTables.h"
#include "engine/math/Math.h"
#include "engine/platform/Log.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"

bool CacheMgr::InitInstance() {
    GameMgr::eventChangeSceneBegin.Add(Bind<&CacheMgr::OnChangeScene>(Self()));
    return true;
}

void CacheMgr::ReleaseInstance() {
    GameMgr::eventChangeSceneBegin.Remove(Bind<&CacheMgr::OnChangeScene>(Self()));
}

// ---- What lasts for the whole run, and what goes with each scene ----

Routine CacheMgr::InitDefaultCache() {
    ActorAnimSyncData::Init();

    struct Entry {
        PoolObjType pool;
        AssetBundleType bundle;
        std::string file;
        int32_t count;
    };
    constexpr PoolObjType unitPool = PoolObjType::ActorComponent;
    constexpr AssetBundleType unitBundle = AssetBundleType::ActorComponent;
    std::vector<Entry> entries = {{unitPool, unitBundle, "ActorBase", 15},
                                  {unitPool, unitBundle, "ActorShadow", 10},
                                  {unitPool, unitBundle, "ActorHPBar", 15}};
    for (int32_t type = 0; type < static_cast<int32_t>(HitType::End); ++type)
        entries.push_back(
            {unitPool, unitBundle, ResourceMgr::GetActorInfluenceFilename(static_cast<HitType>(type)), 15});
    const Entry others[] = {
        {unitPool, unitBundle, ResourceMgr::GetEnemyHitInfluenceFilenmae(), 25},
        {unitPool, unitBundle, ResourceMgr::GetAffectInfluenceFilename(), 15},
        {unitPool, unitBundle, ResourceMgr::GetFireSkillInfluenceFilename(), 15},
        {unitPool, unitBundle, ResourceMgr::GetBreakDownfluenceFilename(), 5},
        {unitPool, unitBundle, "ActorPositionColor", 3},
        {PoolObjType::SoundComponent, AssetBundleType::SoundComponent, "K2SoundComponent", 10},
        {PoolObjType::StroyDialog, AssetBundleType::Cinematic_Story_Prefab, "StoryDialog", 1},
        {PoolObjType::MsgBox, AssetBundleType::UI_MsgBox, "LearnSkillMessage", 1},
        {PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH, "ActorAbilityIcon", 10},
        {PoolObjType::BattleUI, AssetBundleType::UI_Battle_CDH, "SctorStartPopUp", 1},
    };
    entries.insert(entries.end(), std::begin(others), std::end(others));
    // All at once would hold up the loading page.
    constexpr size_t entriesInFrame = 5;
    for (size_t i = 0; i < entries.size(); ++i) {
        if (i > 0 && i % entriesInFrame == 0) co_await NextFrame();
        const Entry& entry = entries[i];
        OnCache(entry.pool, entry.bundle, entry.file, {ResExtension::PREFAB}, entry.count, true, false);
    }
    ObjectPoolMgr::Instance()->ApplyDontDestoryCache();
}

void CacheMgr::OnChangeScene() {
    try {
        IconCacheMgr::Instance()->ClearCache();
        ResourceMgr::Instance()->ClearEffectAudioClip();
        BattleDataMgr::Instance()->ReplayStepWithSmartCaching = BattleScenarioReplayStepEnum::NONE;
        ObjectPoolMgr::Instance()->Clear();
        BundleMgr::UnloadUnusedAssetBundles();
    } catch (const std::exception& error) {
        Log::Exception("CacheMgr::OnChangeScene", error);
    }
}

// ---- The kept units ----

bool CacheMgr::IsCachedActor(const DataRef<GDS_Actor>& row) const {
    return row && std::find(_curDontDestoryActorList.begin(), _curDontDestoryActorList.end(), row) !=
                      _curDontDestoryActorList.end();
}

OrderedMap<DataRef<GDS_Actor>, int32_t> CacheMgr::GetDiffActorDic(const DataRows<GDS_Actor>& oldRows,
                                                                  const DataRows<GDS_Actor>& newRows) {
    OrderedMap<DataRef<GDS_Actor>, int32_t> difference;
    for (const DataRef<GDS_Actor>& row : oldRows) ++difference[row];
    for (const DataRef<GDS_Actor>& row : newRows) --difference[row];
    return difference;
}

Routine CacheMgr::IEnum_ApplyDontDestoryCache_AllTeam(BattleTeamType, int32_t, DataRows<GDS_Actor> enemies,
                                                      bool dontRemove) {
    DataRows<GDS_Actor> wanted;
    AppendTeamMembersToCacheList(TeamMgr::Instance()->GetCurTeamIndex(), wanted);
    wanted.insert(wanted.end(), enemies.begin(), enemies.end());
    co_await IEnum_ApplyDontDestoryCache_ActorList(wanted, dontRemove);
}

Routine CacheMgr::IEnum_ApplyDontDestoryCache_ActorList(DataRows<GDS_Actor> wanted, bool dontRemove) {
    DataRows<GDS_Actor> keptAnyway;
    const OrderedMap<DataRef<GDS_Actor>, int32_t> difference =
        GetDiffActorDic(_curDontDestoryActorList, wanted);
    for (const auto& [row, surplus] : difference) {
        if (surplus == 0) continue;
        const int32_t count = std::abs(surplus);
        if (dontRemove && surplus > 0) {
            keptAnyway.insert(keptAnyway.end(), static_cast<size_t>(count), row);
            continue;
        }
        SetCache_Actor(row, count, true, surplus > 0);
        LoadTaskMgr::Instance()->SetProgressAddWhenBattleLoading(0.1f);
        co_await NextFrame();
    }
    _curDontDestoryActorList = wanted;
    _curDontDestoryActorList.insert(_curDontDestoryActorList.end(), keptAnyway.begin(), keptAnyway.end());
    co_await ObjectPoolMgr::Instance()->IEnum_ApplyDontDestoryCache();
}

void CacheMgr::ClearAllDontDestroyCache(bool apply) {
    const DataRows<GDS_Actor> kept = std::exchange(_curDontDestoryActorList, {});
    for (const DataRef<GDS_Actor>& row : kept)
        if (row) SetCache_Actor(row, 1, true, true);
    if (apply && !kept.empty()) ObjectPoolMgr::Instance()->ApplyDontDestoryCache();
}

// Letting a unit go leaves what its animations use in place until ClearActorSyncCache.
void CacheMgr::SetCache_Actor(const DataRef<GDS_Actor>& row, int32_t count, bool isDontDestroy, bool remove) {
    if (!row) return Log::DebugError("invalid actor");
    OnCache_ActorModel(row, count, isDontDestroy, remove);
    if (!remove && !row->IsPlayer) {
        CacheSync(row, count, {});
        if (const auto skills = GameDB::Instance()->GetActorSkills(row->AIGroupID))
            for (const DataRef<ProgramSkillScript>& skill : *skills)
                OnCache_SkillResources(skill, count, isDontDestroy, false);
    }
    OnCache_Icon_Actor(row, isDontDestroy, remove);
}

// ---- What animations use ----

void CacheMgr::CacheSync(const DataRef<GDS_Actor>& row, int32_t count,
                         const std::vector<Shared<ActorSkillData>>& ownedSkills,
                         const DataRows<ProgramSkillScript>&) {
    if (!row) return;
    const DataRef<ActorAnimSyncData> sync = ActorAnimSyncData::LoadSyncData(row);
    if (!sync) return Log::Error("--failed load sync : " + row->InName);
    // Of a hero's skills only the equipped ones are ever seen.
    std::vector<int32_t> skillSyncs;
    for (const Shared<ActorSkillData>& skill : ownedSkills)
        if (skill->IsEquip() && skill->GetSkillSyncID() > 0) skillSyncs.push_back(skill->GetSkillSyncID());
    for (const DataRef<AnimEvent>& event :
         sync->GetAllAnimEvents(ownedSkills.empty() ? nullptr : &skillSyncs))
        if (event) CacheEvent(*event, *row, count);
    for (const Shared<ActorSkillData>& skill : ownedSkills) OnCache_SkillResources(skill, count, true, false);
}

void CacheMgr::CacheEvent(const AnimEvent& event, const GDS_Actor& row, int32_t count) {
    OnCache_EffectSound(event.eSoundAssetBundleType, event.info.sSoundName, row.Bundle, true, false);
    if (event.eEventType != ANIMEVENT_TYPE::PROJECTILE) {
        OnCache_Effect(event.info.sEffectName, count * std::max(1, event.info._cacheCount), true, false);
        return;
    }
    DataRef<ProjectileData> projectile;
    if (ProjectileIntegratedDataLoader::Load(event.info.sProjectileName, projectile) !=
        PROJECTILE_LOAD_RESULT::Success)
        return;
    const int32_t withCopies = count + projectile->info.copy_count;
    OnCache_Projectile(event.info.sProjectileName, withCopies, true, false);
    OnCache_Effect(projectile->info.sHitEffectName, withCopies, true, false);
    OnCache_Effect(projectile->info.sHitEffectName_second, count, true, false);
    OnCache_EffectSound(projectile->eSoundAssetBundleType, projectile->info.sHitSoundName, row.Bundle, true,
                        false);
}

// ---- Single resources ----

void CacheMgr::OnCache(PoolObjType poolType, AssetBundleType bundleType, const std::string& name,
                       const AssetArgs& args, int32_t count, bool isDontDestroy, bool remove) {
    const Ref<ObjectPoolMgr> pools = ObjectPoolMgr::Instance();
    if (isDontDestroy && remove)
        pools->DecreaseDontDestoryCache(count, poolType, bundleType, name, args);
    else if (isDontDestroy)
        pools->IncreaseDontDestroyCache(count, poolType, bundleType, name, args);
    else if (remove)
        pools->RemoveCache(count, poolType, bundleType, name, args);
    else
        pools->AddCache(count, poolType, bundleType, name, args);
}

void CacheMgr::OnCache_ActorModel(const DataRef<GDS_Actor>& row, int32_t count, bool isDontDestroy,
                                  bool remove) {
    OnCache(PoolObjType::ActorModel, AssetBundleType::ActorModel, row->Model,
            {ResExtension::PREFAB, row->Bundle}, count, isDontDestroy, remove);
}

void CacheMgr::OnCache_Effect(const std::string& name, int32_t count, bool isDontDestroy, bool remove) {
    if (ResourceMgr::IsvalidEffectName(name))
        OnCache(PoolObjType::Effect, AssetBundleType::Effects, name, {ResExtension::PREFAB}, count,
                isDontDestroy, remove);
}

void CacheMgr::OnCache_AffectEffect(const std::string& name, int32_t count, bool isDontDestroy, bool remove) {
    if (ResourceMgr::IsvalidEffectName(name))
        OnCache(PoolObjType::Effect_Affect, AssetBundleType::Effect_Affect, name, {ResExtension::PREFAB},
                count, isDontDestroy, remove);
}

void CacheMgr::OnCache_Projectile(const std::string& name, int32_t count, bool isDontDestroy, bool remove) {
    if (ResourceMgr::IsvalidEffectName(name))
        OnCache(PoolObjType::Projectile, AssetBundleType::Projectiles, name, {ResExtension::PREFAB}, count,
                isDontDestroy, remove);
}

void CacheMgr::SetCacheEffect(const std::string& name, int32_t count, bool isDontDestroy, bool remove) {
    OnCache_Effect(name, count, isDontDestroy, remove);
}

void CacheMgr::OnCache_Icon_Actor(const DataRef<GDS_Actor>& row, bool isDontDestroy, bool remove) {
    if (row && IsValidName(row->IconPath))
        IconCacheMgr::Instance()->OnCache(AssetBundleType::UI_Icon_Actor, row->IconPath, isDontDestroy,
                                          remove);
}

void CacheMgr::OnCache_Icon_Skill(const DataRef<ProgramSkillScript>& skill, bool isDontDestroy, bool remove) {
    if (skill && IsValidName(skill->IconPath))
        IconCacheMgr::Instance()->OnCache(AssetBundleType::UI_Icon_Skill, skill->IconPath, isDontDestroy,
                                          remove);
}

void CacheMgr::OnCache_Icon_BadCondition(const std::string& iconPath, bool isDontDestroy, bool remove) {
    if (IsValidName(iconPath))
        IconCacheMgr::Instance()->OnCache(AssetBundleType::UI_Icon_Condition, iconPath, isDontDestroy,
                                          remove);
}

void CacheMgr::OnCache_EffectSound(AssetBundleType soundBundleType, const std::string& soundName,
                                   const std::string& actorBundle, bool isDontDestroy, bool remove) {
    if (!soundName.empty())
        ResourceMgr::Instance()->SetCacheEffectAudioClip(soundBundleType, soundName, actorBundle,
                                                         isDontDestroy, remove);
}

void CacheMgr::OnCache_ReserveOnlyActorModel(const DataRef<GDS_Actor>& row, int32_t reserve) {
    if (!row) return;
    const int32_t missing =
        reserve - ObjectPoolMgr::Instance()->GetUsableInstanceCount(PoolObjType::ActorModel, row->Model);
    if (missing > 0) OnCache_ActorModel(row, missing, false, false);
}

void CacheMgr::OnCache_LobbyActorModel(const DataRef<GDS_Actor>& row, int32_t limit) {
    if (!row) return;
    const int32_t missing =
        limit - ObjectPoolMgr::Instance()->GetTotalInstanceCount(PoolObjType::ActorModel, row->Model);
    if (missing > 0) OnCache_ActorModel(row, missing, false, false);
}

void CacheMgr::OnCache_Sequence_Actor(const std::string& model, const std::string& bundle) {
    OnCache(PoolObjType::Sequence, AssetBundleType::Sequence, model, {ResExtension::PREFAB, bundle}, 1, false,
            false);
}

void CacheMgr::FindCacheActorList(const std::vector<int32_t>& actorIDs,
                                  std::vector<CacheData_Actor>& needed) {
    for (const int32_t id : actorIDs) {
        auto found = std::ranges::find(needed, id, &CacheData_Actor::actor_id);
        if (found == needed.end()) found = needed.insert(found, {id, 0});
        found->cache_count =
            std::max(found->cache_count, static_cast<int32_t>(std::ranges::count(actorIDs, id)));
    }
}

bool CacheMgr::CacheActorItem(const std::string& bundle, const std::string& file) {
    if (bundle.empty() || file.empty()) return false;
    OnCache(PoolObjType::ActorItemModel, AssetBundleType::ActorItemModel, file,
            {ResExtension::PREFAB, bundle}, 1, true, false);
    return true;
}

// ---- Clearing ----

void CacheMgr::ClearActorItemCacheCount() {
    ObjectPoolMgr::Instance()->ClearDontDestroyCacheCount(PoolObjType::ActorItemModel);
}

void CacheMgr::ClearActorSyncCache() {
    ClearEffectAudioCacheCount();
    for (const PoolObjType type : {PoolObjType::Projectile, PoolObjType::Effect, PoolObjType::Effect_Affect})
        ObjectPoolMgr::Instance()->ClearDontDestroyCacheCount(type);
    for (const auto& [shape, count] : std::exchange(_pinnedShapes, {}))
        OnCache_ActorModel(shape, count, true, true);
}

void CacheMgr::ClearEffectAudioCacheCount() { ResourceMgr::Instance()->ClearEffectAudioCacheCount(); }
void CacheMgr::ClearEffectAudioClip() { ResourceMgr::Instance()->ClearEffectAudioClip(); }
void CacheMgr::ClearUIAudioClip() { ResourceMgr::Instance()->ClearUIAudioClip(); }

void CacheMgr::ClearUnusedInstance() {
    if (!ObjectPoolMgr::IsQuitting()) ObjectPoolMgr::Instance()->ClearUnusedInstance();
}

void CacheMgr::ClearUnusedInstance(PoolObjType poolType) {
    if (!ObjectPoolMgr::IsQuitting()) ObjectPoolMgr::Instance()->ClearUnusedInstance(poolType);
}

// ---- Heroes and their skills ----

void CacheMgr::AppendTeamMembersToCacheList(int32_t teamIndex, DataRows<GDS_Actor>& destination) {
    for (const Shared<ActorData>& hero : TeamMgr::Instance()->GetTeamActors(teamIndex)) {
        if (!hero) continue;
        const DataRef<GDS_Actor> row = hero->actorScript();
        if (std::find(destination.begin(), destination.end(), row) == destination.end())
            destination.push_back(row);
    }
}

// Monsters' skills hit many at once, and each of those shows the affects.
void CacheMgr::OnCache_SkillResources(const DataRef<ProgramSkillScript>& skill, int32_t count,
                                      bool isDontDestroy, bool remove) {
    if (!skill) return;
    OnCache_Icon_Skill(skill, isDontDestroy, remove);
    count *= std::clamp(skill->MaxMultiTarget, 1, 10);
    const std::pair<int32_t, int32_t> affects[] = {{skill->AffectSkillID1, skill->AffectUpgradeID1},
                                                   {skill->AffectSkillID2, skill->AffectUpgradeID2},
                                                   {skill->AffectSkillID3, skill->AffectUpgradeID3},
                                                   {skill->SelfAffectSkillID, skill->SelfAffectUpgradeID}};
    for (const auto& [affect, upgrade] : affects)
        OnCache_SkillAffectResources(affect, {upgrade}, count, isDontDestroy, remove);
}

void CacheMgr::OnCache_SkillResources(const Shared<ActorSkillData>& skill, int32_t count, bool isDontDestroy,
                                      bool remove) {
    if (!skill) return;
    OnCache_Icon_Skill(skill->script(), isDontDestroy, remove);
    const auto cache = [&](int32_t affect, const std::vector<int32_t>& upgrades) {
        OnCache_SkillAffectResources(affect, upgrades, count, isDontDestroy, remove);
    };
    cache(skill->GetAffectSkillID1(), skill->GetAffectUpgradeID1());
    cache(skill->GetAffectSkillID2(), skill->GetAffectUpgradeID2());
    cache(skill->GetAffectSkillID3(), skill->GetAffectUpgradeID3());
    cache(skill->GetSelfAffectSkillID(), skill->GetSelfAffectUpgradeID());
}

void CacheMgr::OnCache_SkillAffectResources(int32_t affectID, const std::vector<int32_t>& upgradeIDs,
                                            int32_t count, bool isDontDestroy, bool remove) {
    const DataRef<GDS_SkillAffect> row = GameDB::Instance()->FindSkillAffect(affectID);
    if (!row) return;
    DataRows<GDS_SkillAffect> upgrades;
    for (const int32_t id : upgradeIDs)
        if (const auto upgrade = id != 0 ? GameDB::Instance()->FindSkillAffect(id) : nullptr)
            upgrades.push_back(upgrade);
    AttackInfoAffect affect;
    affect.JustInitUpgradeAffect(row, upgrades, 1);
    OnCache_Icon_BadCondition(affect.GetIconPath(), isDontDestroy, remove);
    OnCache_AffectEffect(affect.GetEffectName(), count, isDontDestroy, remove);

    const float shapeID = affect.GetAffectConditionParam();
    if (affect.GetAffectConditionType() != GDE_ConditionType::CC_Polymorph || shapeID <= 0) return;
    const DataRef<GDS_Actor> shape = GameDB::Instance()->FindActor(Math::RoundToInt(shapeID));
    if (!shape) return;
    OnCache_ActorModel(shape, count, isDontDestroy, remove);
    if (isDontDestroy && !remove) _pinnedShapes.emplace_back(shape, count);
}

// The backgrounds of the heroes' special skills. They are free copies, which the battle's start clears again.
void CacheMgr::OnCache_MyBgEffectAndEtcInScenario(const std::vector<Shared<ActorData>>& heroes,
                                                  const std::string& bgmName) {
    SoundMgr::Instance()->CacheBGM(bgmName);
    for (const Shared<ActorData>& hero : heroes)
        if (hero)
            OnCache_Effect(Helper_Skill::FindSpecialBGEffectNeme(hero->actorScript()->ID), 1, false, false);
}

void CacheMgr::OnCache_MyBgEffectAndEtcInArena(const std::vector<Shared<ActorData>>& heroes,
                                               const std::string& bgmName) {
    OnCache(PoolObjType::BattleUI, AssetBundleType::UI_Battle, "ArenaStart", {ResExtension::PREFAB}, 1, false,
            false);
    OnCache_MyBgEffectAndEtcInScenario(heroes, bgmName);
}

void CacheMgr::OnCache_MyBgEffectAndEtcInExpedition(const std::vector<Shared<ActorData>>& heroes,
                                                    const std::string& bgmName) {
    OnCache(PoolObjType::BattleUI, AssetBundleType::UI_Battle, "ExpeditionActorChange",
            {ResExtension::PREFAB}, 1, false, false);
    OnCache_MyBgEffectAndEtcInScenario(heroes, bgmName);
}

// Only what is visible on the hero: a costume hides everything else.
bool CacheMgr::CacheActorItem(const Shared<ActorData>& hero) {
    const GDE_ActorClassType heroClass = hero->actorScript()->ActorClassType;
    const auto pin = [&](GDE_ItemSlotType slot) {
        const Shared<EquipItem> item = EquipItemMgr::Instance()->GetEquipItem(hero->actorSerialID(), slot);
        if (item) CacheActorItem(item->_script->BundlePath, item->_script->GetModelFile(heroClass));
        return static_cast<bool>(item);
    };
    if (pin(GDE_ItemSlotType::Costume)) return true;
    for (const GDE_ItemSlotType slot : {GDE_ItemSlotType::Helmet, GDE_ItemSlotType::Chest,
                                        GDE_ItemSlotType::Back, GDE_ItemSlotType::Weapon})
        pin(slot);
    return true;
}
