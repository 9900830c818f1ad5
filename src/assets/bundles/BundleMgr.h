#pragma once

#include <map>
#include <string>
#include <vector>

#include "assets/bundles/AssetBundleMgr.h"
#include "assets/bundles/AssetBundleStorage.h"
#include "core/managers/SingletonComponent.h"

namespace engine {
struct AssetLoad;
}

class AssetBundleLoadOperation;

// Opens bundles and counts who uses them, their assets and their scenes. A bundle closes with its last use,
// or else in the next sweep. AssetBundleMgr stands in front of it.
class BundleMgr : public SingletonComponent<BundleMgr> {
    DESCRIBED_COMPONENT
public:
    static constexpr int64_t MAX_CACHE_DISK_SPACE = 1'572'864'000;
    static constexpr bool useEncryptBundle = true;  // no load asks for it: bundles are plain files

    // ---- Bundles. Whoever gets one holds a reference to it and to each of its dependencies. ----

    static Shared<LoadedAssetBundle> GetOrLoadAssetBundle(const std::string& _bundle_name,
                                                          const std::string& why = {});
    static Shared<LoadedAssetBundle> GetLoadedAssetBundle(const std::string& _bundle_name);  // counts nothing
    static Shared<LoadedAssetBundle> LoadAssetBundle(const std::string& _bundle_name,
                                                     bool _no_exit_then_download = false,
                                                     const std::string& why = {});
    static void IncreaseBundleReference(const Shared<LoadedAssetBundle>& _use_bundle,
                                        const std::string& why = {});
    static void DecreaseBundleReference(const Shared<LoadedAssetBundle>& _use_bundle,
                                        const std::string& why = {});
    // Closes it if nobody uses it.
    static void UnloadAssetBundle(const std::string& _bundle_name, bool bFromCheckingUnused = false);
    // Gives back the uses of scenes that have ended, then closes every unused bundle.
    static void UnloadUnusedAssetBundles();
    // For the start of the game, when a patch list has come. Bundles stay open through a restart; if the list
    // has another version of any of them, all are closed, since what lies in one refers to the others.
    static void CloseOutdatedAssetBundles();
    static void AddDontUnloadAssetBundle(const std::string& _bundle_name);
    static void RemoveDontUnloadAssetBundle(const std::string& _bundle_name);

    static std::string activatedVariant() { return *_activatedVariant; }
    static void SetVariant(const std::string& _cur) { *_activatedVariant = _cur; }
    static bool isBundleOperating() { return *_isBundleOperating; }
    static int64_t maxCacheDiskSpace() { return 0; }  // the engine keeps no bundles of its own

    // ---- Assets, by the name of their bundle. Each one handed out counts as a use until UnloadAsset. ----

    static Ref<Asset> LoadAsset(const std::string& _bundle_name, const std::string& _file_name,
                                const AssetArgs& _arg, const TypeInfo& type);
    static Routine LoadAssetAsync(Callback<void(Ref<Asset>)> _result_func, std::string _bundle_name,
                                  std::string _file_name, AssetArgs _arg, const TypeInfo& type);
    // Without a use of its own: the caller keeps the bundle's reference. Empty when the bundle cannot be had.
    static Shared<AssetLoad> LoadAssetOperation(const std::string& _bundle_name,
                                                const std::string& _asset_name, const TypeInfo& _type);
    static void UnloadAsset(const Ref<Asset>& _asset);
    static bool HasAssetInBundle(const Shared<LoadedAssetBundle>& _bundle, const std::string& _asset_name);
    static std::string MakeFileNameWithExtention(const std::string& _file_name, const AssetArgs& _arg);

    // ---- Scenes ----

    static void LoadScene(const std::string& _bundle_name, const std::string& _scene_name, bool _is_additive,
                          const AssetArgs& _arg = {});
    static Shared<SceneLoad> LoadSceneAsync(const std::string& _bundle_name, const std::string& _scene_name,
                                            bool _is_additive, const AssetArgs& _arg = {});
    // Whether the game's content has it at all.
    static bool HasScene(const std::string& bundleName, const std::string& sceneName);
    static void UnloadScene(const std::string& _scene_name);
    // Gives back the uses of scenes out of that bundle, or of any, that the engine no longer has: a single
    // load ends the scenes before it without asking.
    static void ReleaseEndedScenes(const std::string& _bundle_name = {});

protected:
    void OnUpdate() override;

private:
    static AssetBundleStorage& bundleStorage();
    static Routine LoadInBackground(Callback<void(Ref<Asset>)> result, std::string bundleName,
                                    std::string fileName, AssetArgs arguments, const TypeInfo* type);
    static Ref<Asset> TakeLoaded(const Shared<LoadedAssetBundle>& bundle, const std::string& bundleName,
                                 const std::string& fileName, const Ref<Asset>& asset);
    static Shared<SceneLoad> LoadSceneOperation(const std::string& bundleName, const std::string& sceneName,
                                                bool isAdditive);
    static Shared<LoadedAssetBundle> OpenForScene(const std::string& bundleName,
                                                  const std::string& sceneName);

    static void IncreaseUsingData(const std::string& bundleName, const std::string& assetName,
                                  const Shared<LoadedAssetBundle>& bundle, const Ref<Asset>& asset);
    static void DecreaseUsingData(const Ref<Asset>& asset);
    static UsingAssetScene& IncreaseUsingScene(const std::string& bundleName, const std::string& sceneName,
                                               const Shared<LoadedAssetBundle>& bundle);
    static void DecreaseUsingScene(const std::string& sceneName);
    static void DecreaseUsing(const Shared<UsingAssetData>& use);

    inline static Lasting<std::string> _activatedVariant{"kr"};
    inline static Lasting<std::vector<Shared<AssetBundleLoadOperation>>> _inProgressOperations;
    inline static Lasting<bool> _isBundleOperating;
    inline static Lasting<std::map<Ref<Asset>, Shared<UsingAssetData>>> _usingAssetDic;  // by identity
    inline static Lasting<std::map<std::string, Shared<UsingAssetScene>>> _usingSceneDic;
};
