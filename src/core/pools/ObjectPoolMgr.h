#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "core/pools/PoolObjectData.h"
#include "core/util/OrderedMap.h"
#include "engine/world/Callback.h"
#include "engine/world/Lasting.h"
#include "engine/world/Routine.h"
#include "engine/world/StaticEvent.h"

// Copies of templates that come and go all the time: units, models, effects, projectiles, sounds, pieces of
// the interface. ResourceMgr has a short operation for each kind. Whoever takes a copy owns it until
// RemoveInstance, and never destroys it; a clear takes all of them back. Within a pool a template is known by
// its file name alone.
class ObjectPoolMgr : public SingletonComponent<ObjectPoolMgr> {
    DESCRIBED_COMPONENT
public:
    using Entry = Shared<PoolObjectData>;

    // At the start of every full clear, for those who would rather go back by themselves.
    inline static StaticEvent<> eventClearObjectPool;

    // ---- Taking and returning ----

    // A used copy is inactive and lies where it was put away. Empty without such a template.
    Ref<SceneObject> Load(PoolObjType poolType, AssetBundleType bundleType, const std::string& fileName,
                          const AssetArgs& args);
    // Its component; empty without one.
    template <class T>
    Ref<T> Load(PoolObjType poolType, AssetBundleType bundleType, const std::string& fileName,
                const AssetArgs& args);
    // Loads the template in the background first, if it is not there yet. No answer comes for a requester
    // that is gone or, without a token, disabled by then. The token goes back with the answer, to tell late
    // ones.
    template <class T>
    void LoadAsync(const Ref<Component>& requester, const Callback<void(Ref<T>)>& result,
                   PoolObjType poolType, AssetBundleType bundleType, const std::string& fileName,
                   const AssetArgs& args);
    template <class T>
    void LoadAsyncWithToken(int32_t token, const Ref<Component>& requester,
                            const Callback<void(Ref<T>, int32_t)>& result, PoolObjType poolType,
                            AssetBundleType bundleType, const std::string& fileName, const AssetArgs& args);
    void RemoveInstance(const Ref<SceneObject>& instance);  // ignores what is not in use
    void RemoveInstanceToDontDestroyCache(const Ref<SceneObject>& instance);

    // ---- Pinning: how many copies survive clears. Takes effect when it is applied. ----

    void IncreaseDontDestroyCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                                  const std::string& fileName, const AssetArgs& args);
    void DecreaseDontDestoryCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                                  const std::string& fileName, const AssetArgs& args);
    Entry IncDontDestroy(const Ref<SceneObject>& instance);  // by one, for a copy in use
    void ClearDontDestroyCacheCount(PoolObjType poolType);
    void ApplyDontDestoryCache();
    Routine IEnum_ApplyDontDestoryCache();  // the same over several frames, while a battle loads

    // ---- Free copies made ahead of time ----

    void AddCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                  const std::string& fileName, const AssetArgs& args);
    void SetCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                  const std::string& fileName,
                  const AssetArgs& args);  // of all copies
    void RemoveCache(int32_t count, PoolObjType poolType, AssetBundleType bundleType,
                     const std::string& fileName,
                     const AssetArgs& args);  // below 0: all

    // ---- Questions ----

    int32_t GetUsableInstanceCount(PoolObjType poolType, const std::string& fileName);
    int32_t GetTotalInstanceCount(PoolObjType poolType, const std::string& fileName);
    Entry GetLoadedPoolObjectData(PoolObjType poolType, const std::string& fileName);
    Entry GetPoolObjectData(PoolObjType poolType, AssetBundleType bundleType, const std::string& fileName,
                            const AssetArgs& args);  // loads the template when there is no entry yet
    bool IsExistObject(PoolObjType poolType, const std::string& fileName);

    // ---- Clearing ----

    void Clear();  // at every scene change: only pinned copies stay
    void ClearExcept(PoolObjType poolType);
    void ClearUnusedInstance();
    void ClearUnusedInstance(PoolObjType poolType);
    void TryPurgeActorAndSoundInstanceOnyInBattle(const std::string& fileName);
    void RemoveSoundWithBundleName(const std::string& bundleName);
    void CheckTooltipUI(const std::string& /*position*/) {}

    // How many models may lie idle, and whether that counts. One more, and all idle ones go.
    void SetLargeOverflowUpperLimit(bool overflowcheck);
    void SetOverflowDefaultUpperLimit(bool overflowcheck);
    void SetOverflowSmallUpperLimit(bool overflowcheck);

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    using Pool = OrderedMap<std::string, Entry>;  // by file name
    struct PoolObjUsingData {
        Ref<SceneObject> object;
        PoolObjType type;
        std::string filename;
    };

    Pool* FindPool(PoolObjType poolType);  // nullptr outside the pools
    Entry MakeEntry(PoolObjType poolType, AssetBundleType bundleType, const std::string& fileName,
                    const AssetArgs& args);
    Ref<SceneObject> Take(PoolObjectData& entry);
    void TakeBackUnfit(PoolObjectData& entry, const Ref<SceneObject>& instance, const TypeInfo& wanted);
    void LoadTemplate(const Ref<Component>& requester, bool mustBeEnabled,
                      const std::function<void(bool)>& answer, PoolObjType poolType,
                      AssetBundleType bundleType, const std::string& fileName, const AssetArgs& args);

    void Return(const Ref<SceneObject>& instance, bool pins);
    void ReturnReserved();
    void PutPinned(PoolObjectData& entry, const Ref<SceneObject>& instance);
    void PutFree(PoolObjectData& entry, const Ref<SceneObject>& instance);
    void PutAway(PoolObjectData& entry, const Ref<SceneObject>& instance);
    Ref<SceneObject> CacheContainer();
    Ref<SceneObject> NormalContainer();

    bool ApplyDontDestroyCache(PoolObjectData& entry);  // false when nothing changed
    void AddCache(PoolObjectData& entry, int32_t count);
    void RemoveCache(PoolObjectData& entry, int32_t count);
    void SetDontDestroyCount(PoolObjectData& entry, int32_t count);

    std::vector<Entry> EntriesOf(PoolObjType poolType);
    void ClearAll(PoolObjType except);
    void ClearUnused(PoolObjType poolType, bool withSounds);
    void DestroyEntry(PoolObjectData& entry);
    void CheckModelOverflow();
    void SetOverflow(int32_t limit, bool check, const char* message);

    std::array<Pool, static_cast<size_t>(PoolObjType::End)> _poolArray;
    Ref<SceneObject> _cacheObjContainer;
    Ref<SceneObject> _normalObjContainer;
    int32_t _upperlimit = 6;
    bool _overflowcheckflag = true;

    // Every copy in use, by its identity, which also says in which order they were made.
    std::map<uint64_t, PoolObjUsingData> usingObjectDic;
    // Putting a copy away may make others go back, which then wait for the next take.
    int32_t _isPushingInstanceCount = 0;
    std::vector<Ref<SceneObject>> _reservePushInstance;
};

template <class T>
Ref<T> ObjectPoolMgr::Load(PoolObjType poolType, AssetBundleType bundleType, const std::string& fileName,
                           const AssetArgs& args) {
    const Ref<SceneObject> instance = Load(poolType, bundleType, fileName, args);
    if (!instance) return nullptr;
    const Ref<T> component = instance->template GetComponent<T>();
    if (!component) TakeBackUnfit(*GetLoadedPoolObjectData(poolType, fileName), instance, T::StaticType());
    return component;
}

template <class T>
void ObjectPoolMgr::LoadAsync(const Ref<Component>& requester, const Callback<void(Ref<T>)>& result,
                              PoolObjType poolType, AssetBundleType bundleType, const std::string& fileName,
                              const AssetArgs& args) {
    const auto answer = [=, this](bool isLoaded) {
        if (result) result(isLoaded ? Load<T>(poolType, bundleType, fileName, args) : Ref<T>());
    };
    LoadTemplate(requester, true, answer, poolType, bundleType, fileName, args);
}

template <class T>
void ObjectPoolMgr::LoadAsyncWithToken(int32_t token, const Ref<Component>& requester,
                                       const Callback<void(Ref<T>, int32_t)>& result, PoolObjType poolType,
                                       AssetBundleType bundleType, const std::string& fileName,
                                       const AssetArgs& args) {
    const auto answer = [=, this](bool isLoaded) {
        if (result) result(isLoaded ? Load<T>(poolType, bundleType, fileName, args) : Ref<T>(), token);
    };
    LoadTemplate(requester, false, answer, poolType, bundleType, fileName, args);
}
