#pragma once

#include <string>
#include <vector>

#include "assets/bundles/AssetBundleType.h"
#include "core/managers/SingletonComponent.h"
#include "engine/world/Callback.h"
#include "engine/world/Routine.h"

namespace engine {
class Asset;
struct SceneLoad;
}  // namespace engine

// What to know of an asset beside its bundle and name: first the file extension (see ResExtension), then, for
// bundles that exist once per hero or item, the name of that bundle.
using AssetArgs = std::vector<std::string>;

// One scene of a scene load: where it lies, and the key of the text that the loading page shows meanwhile.
struct AssetBundleSceneData {
    AssetBundleSceneType sceneType = AssetBundleSceneType::None;
    std::string _path;  // of level scenes only
    std::string sceneName;
    std::string localeKeyDesc;
};

// Every load goes through bundles.
struct AssetBundleSimulate {
    static constexpr bool active = true;
};

// Loads assets and scenes by kind and name; knows which bundle each kind lies in. Everybody outside this
// folder loads through this manager or ResourceMgr, never through BundleMgr.
class AssetBundleMgr : public SingletonComponent<AssetBundleMgr> {
    DESCRIBED_COMPONENT
public:
    // Empty when it cannot be had. Each asset handed out counts as one use until UnloadAsset.
    template <class T>
    Ref<T> LoadAsset(AssetBundleType type, const std::string& assetName, const AssetArgs& args = {}) {
        return RefCast<T>(LoadAsset(type, assetName, args, T::StaticType()));
    }
    Ref<Asset> LoadAsset(AssetBundleType type, const std::string& assetName, const AssetArgs& args,
                         const TypeInfo& assetType);
    // For the caller to run. `result` is called exactly once, with the asset or an empty reference.
    Routine LoadAsync_Asset(Callback<void(Ref<Asset>)> result, AssetBundleType type, std::string assetName,
                            AssetArgs args, const TypeInfo& assetType);
    void UnloadAsset(const Ref<Asset>& asset);

    // `path` is the folder of a level scene; other kinds ignore it.
    void LoadLevel(AssetBundleSceneType type, const std::string& path, const std::string& sceneName,
                   bool isAdditive);
    // Empty when the scene cannot be had.
    Shared<SceneLoad> LoadLevelAsync(AssetBundleSceneType type, const std::string& path,
                                     const std::string& sceneName, bool isAdditive);
    // Before each scene load: gives back what earlier scenes of that kind, or of all kinds, held.
    void UnloadAssetBundleScene(AssetBundleSceneType type);
    void UnloadAllLevelAssetBundles();

    std::string GetBundleName(AssetBundleSceneType type);
    std::string GetBundleName(AssetBundleType type, const AssetArgs& args = {});
    // The second argument, for the kinds that have a bundle per hero or item; else empty.
    std::string ParseAssetBundleParam_Name(AssetBundleType type, const AssetArgs& args);
    std::string GetResourcePath(AssetBundleType type, const AssetArgs& args);

protected:
    void AwakeInstance() override;
};
