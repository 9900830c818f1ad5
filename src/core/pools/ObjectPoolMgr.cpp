#include "core/pools/ObjectPoolMgr.h"

#include "assets/ResourceMgr.h"
#include "assets/bundles/BundleMgr.h"
#include "core/loading/LoadTaskMgr.h"
#include "engine/platform/Log.h"

DESCRIBE_COMPONENT(ObjectPoolMgr, SingletonComponent<ObjectPoolMgr>, FIELDS())

namespace {

std::string DescriptionOf(const PoolObjectData& entry) {
    return "poolType=" + EnumText(entry.PoolType()) + ", bundleType=" + EnumText(entry.BundleType()) +
           ", name=" + entry.FileName();
}

void DestroyCopies(std::vector<Ref<SceneObject>>& copies) {
    for (const Ref<SceneObject>& copy : std::exchange(copies, {})) Destroy(copy);
}

// The first that still exists: a scene that ends takes the free copies in it along.
Ref<SceneObject> TakeFirst(std::vector<Ref<SceneObject>>& copies) {
    std::erase_if(copies, [](const Ref<SceneObject>& copy) { return !copy; });
    if (copies.empty()) return nullptr;
    const Ref<SceneObject> first = copies.front();
    copies.erase(copies.begin());
    return first;
}

}  // namespace

bool ObjectPoolMgr::InitInstance() { return true; }

void ObjectPoolMgr::ReleaseInstance() {
    eventClearObjectPool.Clear();
    _isPushingInstanceCount = 0;
    _reservePushInstance.clear();
    usingObjectDic.clear();
    Destroy(_cacheObjContainer);
    Destroy(_normalObjContainer);
}

// ---- Entries ----

ObjectPoolMgr::Pool* ObjectPoolMgr::FindPool(PoolObjType poolType) {
    const auto index = static_cast<size_t>(poolType);
    return index < _poolArray.size() ? &_poolArray[index] : nullptr;
}

ObjectPoolMgr::Entry ObjectPoolMgr::GetLoadedPoolObjectData(PoolObjType poolType,
                                                            const std::string& fileName) {
    const Pool* pool = FindPool(poolType);
    if (pool == nullptr) return nullptr;
    const auto found = pool->find(fileName);
    return found == pool->end() ? Entry() : found->second;
}

ObjectPoolMgr::Entry ObjectPoolMgr::GetPoolObjectData(PoolObjType poolType, AssetBundleType bundleType,
                                                      const std::string& fileName, const AssetArgs& args) {
    if (const Entry entry = GetLoadedPoolObjectData(poolType, fileName)) {
        if (!entry->PrefabOrg())
            Log::Error("%%%%%%%%%% prefab null " + EnumText(bundleType) + ", name=" + fileName);
        return entry;
    }
    const Ref<Template> prefab = ResourceMgr::Instance()->LoadAsset<Template>(bundleType, fileName, args);
    if (!prefab) {
        const bool hasOwnBundle = bundleType == AssetBundleType::ActorModel && args.size() > 1;
        Log::DebugError("unknown object. bundle=" + (hasOwnBundle ? args[1] : EnumText(bundleType)) +
                        ", name=" + fileName);
        return nullptr;
    }
    const Entry entry = MakeEntry(poolType, bundleType, fileName, args);
    entry->SetPrefabOrg(prefab);
    return entry;
}

ObjectPoolMgr::Entry ObjectPoolMgr::MakeEntry(PoolObjType poolType, AssetBundleType bundleType,
                                              const std::string& fileName, const AssetArgs& args) {
    const Entry entry = MakeShared<PoolObjectData>(
        poolType, bundleType, fileName, AssetBundleMgr::Instance()->GetBundleName(bundleType, args));
    _poolArray.at(static_cast<size_t>(poolType))[fileName] = entry;
    return entry;
}

bool ObjectPoolMgr::IsExistObject(PoolObjType poolType, const std::string& fileName) {
    return static_cast<bool>(GetLoadedPoolObjectData(poolType, fileName));
}

int32_t ObjectPoolMgr::GetUsableInstanceCount(PoolObjType poolType, const std::string& fileName) {
    const Entry entry = GetLoadedPoolObjectData(poolType, fileName);
    return entry ? entry->usableInstanceCount() : 0;
}

int32_t ObjectPoolMgr::GetTotalInstanceCount(PoolObjType poolType, const std::string& fileName) {
    const Entry entry = GetLoadedPoolObjectData(poolType, fileName);
    return entry ? entry->totalInstanceCount() : 0;
}

// ---- Taking ----

Ref<SceneObject> ObjectPoolMgr::Load(PoolObjType poolType, AssetBundleType bundleType,
                                     const std::string& fileName, const AssetArgs& args) {
    const Entry entry = GetPoolObjectData(poolType, bundleType, fileName, args);
    if (!entry) return nullptr;
    if (!entry->PrefabOrg()) {
        Log::Error("prefab is null when loading " + fileName);
        return nullptr;
    }
    if (_isPushingInstanceCount == 0) ReturnReserved();
    return Take(*entry);
}

Ref<SceneObject> ObjectPoolMgr::Take(PoolObjectData& entry) {
    Ref<SceneObject> instance = TakeFirst(entry._dontRemoveInstanceList);
    if (!instance) instance = TakeFirst(entry._instanceList);
    if (!instance) instance = entry.PrefabOrg()->MakeCopy();
    if (!instance) return nullptr;
    usingObjectDic[instance.GetId()] = {instance, entry.PoolType(), entry.FileName()};
    ++entry._refCount;
    return instance;
}

void ObjectPoolMgr::TakeBackUnfit(PoolObjectData& entry, const Ref<SceneObject>& instance,
                                  const TypeInfo& wanted) {
    usingObjectDic.erase(instance.GetId());
    --entry._refCount;
    instance->SetActive(false);
    PutFree(entry, instance);
    Log::DebugWarning("not found component : " + std::string(wanted.name) + ", " + DescriptionOf(entry));
}

void ObjectPoolMgr::LoadTemplate(const Ref<Component>& requester, bool mustBeEnabled,
                                 const std::function<void(bool)>& answer, PoolObjType poolType,
                                 AssetBundleType bundleType, const std::string& fileName,
                                 const AssetArgs& args) {
    if (!requester) return Log::DebugError("component is null");
    if (!requester->IsActiveAndEnabled()) Log::DebugWarning("disabled component");

    Entry entry = GetLoadedPoolObjectData(poolType, fileName);
    if (entry && entry->PrefabOrg()) return answer(true);
    if (!entry) entry = MakeEntry(poolType, bundleType, fileName, args);
    entry->NowAsyncLoading = true;

    const auto onLoaded = [=, this](const Ref<Asset>& asset) {
        const Ref<Template> prefab = RefCast<Template>(asset);
        // A clear may have dropped the entry meanwhile.
        Entry current = GetLoadedPoolObjectData(poolType, fileName);
        if (prefab) {
            if (!current) current = MakeEntry(poolType, bundleType, fileName, args);
            if (current->PrefabOrg()) {
                Log::Info("&&&&&&&&&&&&& asyn prefab load but pool have prefab already : " +
                          current->PrefabOrg()->name + " filename " + fileName);
                ResourceMgr::Instance()->UnloadAsset(current->PrefabOrg());  // the entry gives back one use
            }
            current->SetPrefabOrg(prefab);
        }
        if (requester && (!mustBeEnabled || requester->IsActiveAndEnabled()))
            answer(static_cast<bool>(prefab));
        if (current) current->NowAsyncLoading = false;
    };
    // The load is this manager's, so that it goes on when the requester is gone.
    ResourceMgr::Instance()->LoadAsync_Asset(Ref<Component>(this), Bind(this, onLoaded), bundleType, fileName,
                                             args, Template::StaticType());
}

// ---- Returning ----

void ObjectPoolMgr::RemoveInstance(const Ref<SceneObject>& instance) { Return(instance, false); }
void ObjectPoolMgr::RemoveInstanceToDontDestroyCache(const Ref<SceneObject>& instance) {
    Return(instance, true);
}

void ObjectPoolMgr::Return(const Ref<SceneObject>& instance, bool pins) {
    if (!instance) return;
    const auto found = usingObjectDic.find(instance.GetId());
    if (found == usingObjectDic.end()) return;
    const Entry entry = GetLoadedPoolObjectData(found->second.type, found->second.filename);
    if (!entry) return;

    ++_isPushingInstanceCount;
    try {
        if (_isPushingInstanceCount == 1) {
            if (pins && entry->_dontDestroyCount == 0) entry->_dontDestroyCount = 1;
            PutAway(*entry, instance);
            usingObjectDic.erase(instance.GetId());
            --entry->_refCount;
        } else {
            _reservePushInstance.push_back(instance);
        }
        instance->SetActive(false);
    } catch (const std::exception& error) {
        Log::DebugWarning(error.what());
    }
    --_isPushingInstanceCount;
    if (entry->PoolType() == PoolObjType::ActorModel) CheckModelOverflow();
}

void ObjectPoolMgr::ReturnReserved() {
    for (const Ref<SceneObject>& instance : std::exchange(_reservePushInstance, {})) RemoveInstance(instance);
}

void ObjectPoolMgr::PutAway(PoolObjectData& entry, const Ref<SceneObject>& instance) {
    if (static_cast<int32_t>(entry._dontRemoveInstanceList.size()) < entry._dontDestroyCount)
        PutPinned(entry, instance);
    else
        PutFree(entry, instance);
}

void ObjectPoolMgr::PutPinned(PoolObjectData& entry, const Ref<SceneObject>& instance) {
    instance->SetParent(CacheContainer());
    entry._dontRemoveInstanceList.push_back(instance);
}

void ObjectPoolMgr::PutFree(PoolObjectData& entry, const Ref<SceneObject>& instance) {
    instance->SetParent(NormalContainer());
    entry._instanceList.push_back(instance);
}

// Survives scene changes with this manager.
Ref<SceneObject> ObjectPoolMgr::CacheContainer() {
    if (!_cacheObjContainer) _cacheObjContainer = SceneObject::Create("CachePoolContainer", GetObject());
    return _cacheObjContainer;
}

// Goes with the scene.
Ref<SceneObject> ObjectPoolMgr::NormalContainer() {
    if (!_normalObjContainer) _normalObjContainer = SceneObject::Create("ObjPoolContainer");
    return _normalObjContainer;
}

// ---- Pinning ----

void ObjectPoolMgr::IncreaseDontDestroyCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                                             const std::string& fileName, const AssetArgs& args) {
    if (const Entry entry = GetPoolObjectData(poolType, bundleType, fileName, args))
        SetDontDestroyCount(*entry, entry->_dontDestroyCount + count);
}

void ObjectPoolMgr::DecreaseDontDestoryCache(int32_t count, PoolObjType poolType, AssetBundleType,
                                             const std::string& fileName, const AssetArgs&) {
    if (const Entry entry = GetLoadedPoolObjectData(poolType, fileName))
        SetDontDestroyCount(*entry, entry->_dontDestroyCount - count);
    else
        Log::DebugWarning("invalid cache count");
}

void ObjectPoolMgr::SetDontDestroyCount(PoolObjectData& entry, int32_t count) {
    if (count < 0) Log::DebugError("invalid cache count");
    entry._dontDestroyCount = std::max(count, 0);
}

ObjectPoolMgr::Entry ObjectPoolMgr::IncDontDestroy(const Ref<SceneObject>& instance) {
    const auto found = usingObjectDic.find(instance.GetId());
    if (found == usingObjectDic.end()) return nullptr;
    const Entry entry = GetLoadedPoolObjectData(found->second.type, found->second.filename);
    if (entry) ++entry->_dontDestroyCount;
    return entry;
}

void ObjectPoolMgr::ClearDontDestroyCacheCount(PoolObjType poolType) {
    for (const Entry& entry : EntriesOf(poolType)) entry->_dontDestroyCount = 0;
}

bool ObjectPoolMgr::ApplyDontDestroyCache(PoolObjectData& entry) {
    if (entry._dontDestroyCount <= 0) {
        if (entry._dontRemoveInstanceList.empty()) return false;
        while (const Ref<SceneObject> pinned = TakeFirst(entry._dontRemoveInstanceList))
            PutFree(entry, pinned);
        return true;
    }
    const auto held = static_cast<int32_t>(entry._dontRemoveInstanceList.size()) + entry._refCount;
    int32_t missing = entry._dontDestroyCount - held;
    if (missing <= 0) return false;
    for (; missing > 0; --missing) {
        const Ref<SceneObject> free = TakeFirst(entry._instanceList);
        if (!free) break;
        PutPinned(entry, free);
    }
    AddCache(entry, missing);
    return true;
}

void ObjectPoolMgr::ApplyDontDestoryCache() {
    for (size_t pool = 0; pool < _poolArray.size(); ++pool)
        for (const Entry& entry : EntriesOf(static_cast<PoolObjType>(pool))) ApplyDontDestroyCache(*entry);
    ClearUnusedInstance();
}

Routine ObjectPoolMgr::IEnum_ApplyDontDestoryCache() {
    constexpr float step = 0.006f;
    float progress = step;
    const auto report = [&] {
        LoadTaskMgr::Instance()->SetProgressAddWhenBattleLoading(progress);
        progress = step;
    };
    for (size_t pool = 0; pool < _poolArray.size(); ++pool) {
        for (const Entry& entry : EntriesOf(static_cast<PoolObjType>(pool))) {
            // Entries may go while this waits.
            if (GetLoadedPoolObjectData(entry->PoolType(), entry->FileName()) != entry) continue;
            if (ApplyDontDestroyCache(*entry)) {
                report();
                co_await NextFrame();
            } else {
                progress += step;
            }
        }
        if (pool % 2 == 0) {
            report();
            co_await NextFrame();
        }
    }
    report();
    ClearUnusedInstance();
}

// ---- Free copies ----

void ObjectPoolMgr::AddCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                             const std::string& fileName, const AssetArgs& args) {
    if (const Entry entry = GetPoolObjectData(poolType, bundleType, fileName, args)) AddCache(*entry, count);
}

void ObjectPoolMgr::AddCache(PoolObjectData& entry, int32_t count) {
    for (; count > 0 && entry.PrefabOrg(); --count) {
        const Ref<SceneObject> copy = entry.PrefabOrg()->MakeCopy();
        if (!copy) continue;
        copy->SetActive(false);
        PutAway(entry, copy);
    }
}

void ObjectPoolMgr::SetCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                             const std::string& fileName, const AssetArgs& args) {
    const Entry entry = GetPoolObjectData(poolType, bundleType, fileName, args);
    if (!entry) return;
    const int32_t total = entry->totalInstanceCount();
    if (total < count) AddCache(*entry, count - total);
    if (total > count) RemoveCache(*entry, total - count);
}

void ObjectPoolMgr::RemoveCache(int32_t count, PoolObjType poolType, AssetBundleType,
                                const std::string& fileName, const AssetArgs&) {
    if (const Entry entry = GetLoadedPoolObjectData(poolType, fileName)) RemoveCache(*entry, count);
}

void ObjectPoolMgr::RemoveCache(PoolObjectData& entry, int32_t count) {
    const int32_t removed =
        count < 0 ? entry.InstanceListCount() : std::min(count, entry.InstanceListCount());
    const auto end = entry._instanceList.begin() + removed;
    std::vector<Ref<SceneObject>> gone(entry._instanceList.begin(), end);
    entry._instanceList.erase(entry._instanceList.begin(), end);
    DestroyCopies(gone);
}

// ---- Clearing ----

std::vector<ObjectPoolMgr::Entry> ObjectPoolMgr::EntriesOf(PoolObjType poolType) {
    std::vector<Entry> entries;
    if (const Pool* pool = FindPool(poolType))
        for (const auto& [fileName, entry] : *pool) entries.push_back(entry);
    return entries;
}

void ObjectPoolMgr::Clear() { ClearAll(PoolObjType::None); }
void ObjectPoolMgr::ClearExcept(PoolObjType poolType) { ClearAll(poolType); }

void ObjectPoolMgr::ClearAll(PoolObjType except) {
    eventClearObjectPool.Raise();
    const std::map<uint64_t, PoolObjUsingData> inUse = usingObjectDic;
    for (const auto& [id, data] : inUse) RemoveInstance(data.object);
    // What is left was destroyed, or went back from inside another return.
    ReturnReserved();
    for (const auto& [id, data] : usingObjectDic)
        if (const Entry entry = GetLoadedPoolObjectData(data.type, data.filename)) --entry->_refCount;
    usingObjectDic.clear();

    ClearUnused(PoolObjType::ActorModel, true);
    for (size_t pool = 0; pool < _poolArray.size(); ++pool)
        if (static_cast<PoolObjType>(pool) != except) ClearUnused(static_cast<PoolObjType>(pool), false);
    BundleMgr::UnloadUnusedAssetBundles();
    _normalObjContainer = nullptr;
}

void ObjectPoolMgr::ClearUnusedInstance() {
    ClearUnused(PoolObjType::ActorModel, true);
    for (size_t pool = 0; pool < _poolArray.size(); ++pool)
        ClearUnused(static_cast<PoolObjType>(pool), false);
    BundleMgr::UnloadUnusedAssetBundles();
}

void ObjectPoolMgr::ClearUnusedInstance(PoolObjType poolType) { ClearUnused(poolType, false); }

void ObjectPoolMgr::ClearUnused(PoolObjType poolType, bool withSounds) {
    for (const Entry& entry : EntriesOf(poolType)) {
        DestroyCopies(entry->_instanceList);
        if (entry->usingPool()) continue;
        if (withSounds) ResourceMgr::Instance()->ClearEffectAudioClipByBundleName(entry->BundleName);
        DestroyEntry(*entry);
        FindPool(poolType)->erase(entry->FileName());
    }
}

void ObjectPoolMgr::DestroyEntry(PoolObjectData& entry) {
    DestroyCopies(entry._dontRemoveInstanceList);
    if (!entry.PrefabOrg())
        return Log::Info("when destroy object pool data prefab is null " + entry.FileName());
    DestroyCopies(entry._instanceList);
    if (entry._refCount > 0)
        Log::DebugError("using instance(" + std::to_string(entry._refCount) + ") " + DescriptionOf(entry));
    ResourceMgr::Instance()->UnloadAsset(entry.PrefabOrg());
    entry.SetPrefabOrg(nullptr);
}

void ObjectPoolMgr::TryPurgeActorAndSoundInstanceOnyInBattle(const std::string& fileName) {
    const Entry entry = GetLoadedPoolObjectData(PoolObjType::ActorModel, fileName);
    if (!entry) return;
    DestroyCopies(entry->_instanceList);
    if (entry->usingPool()) return;
    ResourceMgr::Instance()->ClearEffectAudioClipByBundleName(entry->BundleName);
    DestroyEntry(*entry);
    FindPool(PoolObjType::ActorModel)->erase(fileName);
}

void ObjectPoolMgr::RemoveSoundWithBundleName(const std::string& bundleName) {
    for (const Entry& entry : EntriesOf(PoolObjType::EffectSound)) {
        if (entry->BundleName != bundleName) continue;
        DestroyCopies(entry->_instanceList);
        if (entry->usingPool()) continue;
        DestroyEntry(*entry);
        FindPool(PoolObjType::EffectSound)->erase(entry->FileName());
    }
}

// ---- Idle models ----

void ObjectPoolMgr::CheckModelOverflow() {
    if (!_overflowcheckflag) return;
    std::vector<Entry> entries = EntriesOf(PoolObjType::ActorModel);
    std::erase_if(entries,
                  [](const Entry& entry) { return entry->isDontDestroyPool() || entry->NowAsyncLoading; });
    int32_t idle = 0;
    for (const Entry& entry : entries) idle += entry->InstanceListCount();
    if (idle <= _upperlimit) return;

    for (const Entry& entry : entries) TryPurgeActorAndSoundInstanceOnyInBattle(entry->FileName());
    Log::Info("actor model cache size overflow :" + std::to_string(idle) +
              "upper limit is :" + std::to_string(_upperlimit));
}

void ObjectPoolMgr::SetLargeOverflowUpperLimit(bool overflowcheck) {
    SetOverflow(11, overflowcheck, "!!!!!!!!!!!!!! set overflow upperlimit : ");
}
void ObjectPoolMgr::SetOverflowDefaultUpperLimit(bool overflowcheck) {
    SetOverflow(6, overflowcheck, "@@@@@@@@@@@@@@@ set overflow  default upperlimit : ");
}
void ObjectPoolMgr::SetOverflowSmallUpperLimit(bool overflowcheck) {
    SetOverflow(2, overflowcheck, "@@@@@@@@@@@@@@@ set overflow  small upperlimit : ");
}

void ObjectPoolMgr::SetOverflow(int32_t limit, bool check, const char* message) {
    _upperlimit = limit;
    _overflowcheckflag = check;
    if (Log::IsDebugBuild()) Log::Info(message + std::to_string(limit));
}
