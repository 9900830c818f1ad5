#pragma once

#include <string>
#include <vector>

#include "assets/bundles/AssetBundleMgr.h"
#include "core/pools/PoolObjType.h"
#include "engine/scenefile/Template.h"
#include "engine/world/SceneObject.h"

// What ObjectPoolMgr keeps of one template: the template itself, its free copies, and how many are in use.
// Copies that are pinned survive scene changes; the others are free only until the next clear.
class PoolObjectData {
public:
    PoolObjectData(PoolObjType poolType, AssetBundleType bundleType, std::string fileName,
                   std::string bundleName)
        : _poolType(poolType), _bundleType(bundleType), _filename(std::move(fileName)),
          BundleName(std::move(bundleName)) {}

    const std::string& FileName() const { return _filename; }
    PoolObjType PoolType() const { return _poolType; }
    AssetBundleType BundleType() const { return _bundleType; }
    const Ref<Template>& PrefabOrg() const { return _prefabOrg; }
    void SetPrefabOrg(const Ref<Template>& prefab) { _prefabOrg = prefab; }

    int32_t InstanceListCount() const { return static_cast<int32_t>(_instanceList.size()); }
    int32_t usableInstanceCount() const;  // free and pinned ones
    int32_t totalInstanceCount() const { return usableInstanceCount() + _refCount; }
    bool isDontDestroyPool() const { return _dontDestroyCount > 0; }
    bool usingPool() const { return isDontDestroyPool() || _refCount > 0; }

    // How many copies to keep pinned. Takes effect when the pools apply it.
    void SetDontDestroyCache(int32_t count) { _dontDestroyCount = count > 0 ? count : 0; }
    void IncreaseDontDestroyCache(int32_t count) { SetDontDestroyCache(_dontDestroyCount + count); }

private:
    friend class ObjectPoolMgr;

    const PoolObjType _poolType;
    const AssetBundleType _bundleType;
    const std::string _filename;
    Ref<Template> _prefabOrg;  // empty while it loads
    std::vector<Ref<SceneObject>> _instanceList;
    std::vector<Ref<SceneObject>> _dontRemoveInstanceList;
    int32_t _dontDestroyCount = 0;  // how many to keep pinned, those in use included
    int32_t _refCount = 0;

public:
    const std::string BundleName;
    bool NowAsyncLoading = false;
};
