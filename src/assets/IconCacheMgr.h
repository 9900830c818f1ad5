#pragma once

#include <string>

#include "assets/AssetBundleType.h"
#include "assets/PoolIconType.h"
#include "core/SingletonComponent.h"
#include "data/DesignEnums.h"

namespace engine {
class Sprite;
}

// Keeps the icons that were shown, by kind and name, until the next clear.
class IconCacheMgr : public SingletonComponent<IconCacheMgr> {
    DESCRIBED_COMPONENT
public:
    // Empty when there is no such icon, or when icons of that kind are not cached.
    Ref<Sprite> Load(AssetBundleType bundleType, const std::string& iconName);
    Ref<Sprite> Load(PoolIconType poolType, const std::string& iconName);
    Ref<Sprite> LoadItemGrade(GDE_ItemGradeType grade);  // the frame of an item icon
    void Unload(const Ref<Sprite>& icon);                // does nothing: it stays until the next clear

    // Loads an icon ahead of time, or drops it.
    void OnCache(AssetBundleType bundleType, const std::string& iconName, bool isDontUnload, bool remove);
    void AddCache(PoolIconType poolType, AssetBundleType bundleType, const std::string& iconName,
                  bool isDontUnload);
    void RemoveCache(PoolIconType poolType, AssetBundleType bundleType, const std::string& iconName,
                     bool isDontUnload);
    void ClearCache();
    void ClearDontUnloadCache();
    void InitDefaultCache();

    PoolIconType GetIconPoolType(AssetBundleType type);
    AssetBundleType GetAssetBundleType(PoolIconType type);
    bool IsValidPoolType(PoolIconType type);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
