#pragma once

#include <string>
#include <vector>

#include "assets/AssetBundleMgr.h"
#include "core/SingletonComponent.h"

class LoadedAssetBundle;

// Opens bundles and counts who uses them, their assets and their scenes. AssetBundleMgr stands in front of
// it.
class BundleMgr : public SingletonComponent<BundleMgr> {
    DESCRIBED_COMPONENT
public:
    static constexpr int64_t MAX_CACHE_DISK_SPACE = 1'572'864'000;

    // ---- Bundles. Whoever gets one holds a reference to it and to each of its dependencies. ----

    static Shared<LoadedAssetBundle> GetOrLoadAssetBundle(const std::string& bundleName,
                                                          const std::string& why = {});
    static Shared<LoadedAssetBundle> GetLoadedAssetBundle(const std::string& bundleName);  // counts nothing
    static Shared<LoadedAssetBundle> LoadAssetBundle(const std::string& bundleName,
                                                     bool noExistThenDownload = false,
                                                     const std::string& why = {});
    static void IncreaseBundleReference(const Shared<LoadedAssetBundle>& bundle, const std::string& why = {});
    static void DecreaseBundleReference(const Shared<LoadedAssetBundle>& bundle, const std::string& why = {});
    static void UnloadAssetBundle(const std::string& bundleName,
                                  bool fromCheckingUnused = false);  // if unused
    static void UnloadUnusedAssetBundles();
    static void AddDontUnloadAssetBundle(const std::string& bundleName);
    static void RemoveDontUnloadAssetBundle(const std::string& bundleName);

    static std::string activatedVariant();
    static void SetVariant(const std::string& variant);
    static bool isBundleOperating();
    static int64_t maxCacheDiskSpace() { return 0; }

    // ---- Assets and scenes, by the name of their bundle ----

    static Ref<Asset> LoadAsset(const std::string& bundleName, const std::string& fileName,
                                const AssetArgs& args, const TypeInfo& assetType);
    static Routine LoadAssetAsync(Callback<void(Ref<Asset>)> result, std::string bundleName,
                                  std::string fileName, AssetArgs args, const TypeInfo& assetType);
    static void UnloadAsset(const Ref<Asset>& asset);

    static void LoadScene(const std::string& bundleName, const std::string& sceneName, bool isAdditive);
    static Shared<SceneLoad> LoadSceneAsync(const std::string& bundleName, const std::string& sceneName,
                                            bool isAdditive);
    static void UnloadScene(const std::string& sceneName);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
