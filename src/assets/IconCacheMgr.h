#pragma once

#include <array>
#include <map>
#include <string>

#include "assets/PoolIconType.h"
#include "assets/bundles/AssetBundleType.h"
#include "core/managers/SingletonComponent.h"
#include "data/tables/DesignEnums.h"

namespace engine {
class Sprite;
}

// One icon; without a sprite when there is none of that name. It uses its bundle until Unload.
class IconCacheData {
public:
    IconCacheData(PoolIconType poolType, AssetBundleType bundleType, const std::string& iconName,
                  bool isDontUnload);

    const Ref<Sprite>& Load() const { return _icon; }
    void Unload();

    const PoolIconType _poolType;
    const AssetBundleType _bundleType;
    const std::string _iconName;
    const bool isDontUnload;

private:
    Ref<Sprite> _icon;
};

struct IconDictionary {
    void Clear();  // gives all of them back

    std::map<std::string, Shared<IconCacheData>> iconDic;
};

// Keeps the icons that were shown, by kind and name, until the next clear: that is, through one scene.
class IconCacheMgr : public SingletonComponent<IconCacheMgr> {
    DESCRIBED_COMPONENT
public:
    // Empty when there is no such icon, or when icons of that kind are not cached.
    Ref<Sprite> Load(AssetBundleType bundleType, const std::string& iconName);
    Ref<Sprite> Load(PoolIconType poolType, const std::string& iconName);
    Ref<Sprite> LoadItemGrade(GDE_ItemGradeType grade);  // the frame of an item icon
    void Unload(const Ref<Sprite>&) {}                   // it stays until the next clear
    Shared<IconCacheData> GetCachedIconData(AssetBundleType bundleType, const std::string& iconName);

    // Loads an icon ahead of time, or drops it. All of them go with the next clear, whatever the keep flag
    // says.
    void OnCache(AssetBundleType bundleType, const std::string& iconName, bool isDontUnload, bool remove);
    void AddCache(PoolIconType poolType, AssetBundleType bundleType, const std::string& iconName,
                  bool isDontUnload);
    void RemoveCache(PoolIconType poolType, AssetBundleType bundleType, const std::string& iconName,
                     bool isDontUnload);
    void ClearCache();
    void ClearDontUnloadCache();
    void InitDefaultCache() {}

    PoolIconType GetIconPoolType(AssetBundleType assetType) const;
    AssetBundleType GetAssetBundleType(PoolIconType _iconType) const;
    bool IsValidPoolType(PoolIconType poolType) const;

protected:
    void ReleaseInstance() override;

private:
    using Caches = std::array<IconDictionary, static_cast<size_t>(PoolIconType::End)>;

    IconDictionary& CacheOf(PoolIconType poolType, bool isDontUnload);

    Caches _dontUnloadCacheArray;  // searched first
    Caches _cacheArray;
};
