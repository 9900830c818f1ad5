#include "assets/bundles/AssetBundleMgr.h"

#include "assets/bundles/AssetBundlePath.h"
#include "assets/bundles/BundleMgr.h"
#include "engine/platform/Log.h"
#include "engine/text/Utf.h"

DESCRIBE_COMPONENT(AssetBundleMgr, SingletonComponent<AssetBundleMgr>, FIELDS())

// What every screen shows stays open.
void AssetBundleMgr::AwakeInstance() {
    for (const AssetBundleType type :
         {AssetBundleType::UI_Icon_Rune, AssetBundleType::UI_Icon_Skill, AssetBundleType::UI_Icon_Actor,
          AssetBundleType::Font, AssetBundleType::Localize, AssetBundleType::GameBinData})
        BundleMgr::AddDontUnloadAssetBundle(GetBundleName(type));
}

// ---- Names ----

std::string AssetBundleMgr::GetBundleName(AssetBundleSceneType type) {
    return ToLower(AssetBundlePath::GetPath(type));
}

std::string AssetBundleMgr::GetBundleName(AssetBundleType type, const AssetArgs& args) {
    const std::string ownName = ParseAssetBundleParam_Name(type, args);
    return ToLower(AssetBundlePath::GetPath(type) + (ownName.empty() ? "" : "/" + ownName));
}

std::string AssetBundleMgr::ParseAssetBundleParam_Name(AssetBundleType type, const AssetArgs& args) {
    switch (type) {
        case AssetBundleType::ActorModel:
        case AssetBundleType::ActorItemModel:
        case AssetBundleType::ActorAni:
        case AssetBundleType::SoundActor:
        case AssetBundleType::Sequence: return args.size() >= 2 ? args[1] : "";
        default: return "";
    }
}

std::string AssetBundleMgr::GetResourcePath(AssetBundleType type, const AssetArgs& args) {
    const std::string ownName = ParseAssetBundleParam_Name(type, args);
    return AssetBundlePath::ASSET_BUNDLE_PATH + AssetBundlePath::GetPath(type) + "/" +
           (ownName.empty() ? "" : ownName + "/");
}

// ---- Assets ----

Ref<Asset> AssetBundleMgr::LoadAsset(AssetBundleType type, const std::string& assetName,
                                     const AssetArgs& args, const TypeInfo& assetType) {
    return BundleMgr::LoadAsset(GetBundleName(type, args), assetName, args, assetType);
}

Routine AssetBundleMgr::LoadAsync_Asset(Callback<void(Ref<Asset>)> result, AssetBundleType type,
                                        std::string assetName, AssetArgs args, const TypeInfo& assetType) {
    const std::string bundleName = GetBundleName(type, args);
    return BundleMgr::LoadAssetAsync(std::move(result), bundleName, std::move(assetName), std::move(args),
                                     assetType);
}

void AssetBundleMgr::UnloadAsset(const Ref<Asset>& asset) { BundleMgr::UnloadAsset(asset); }

// ---- Scenes ----

void AssetBundleMgr::LoadLevel(AssetBundleSceneType type, const std::string& path,
                               const std::string& sceneName, bool isAdditive) {
    if (type == AssetBundleSceneType::None) return Log::Error("invalid AssetBundleSceneType");
    std::string bundleName = GetBundleName(type);
    if (type == AssetBundleSceneType::LightMapLevels)
        bundleName += sceneName.substr(sceneName.size() - std::min<size_t>(sceneName.size(), 3));
    else if (type == AssetBundleSceneType::Level && !path.empty())
        bundleName += "/" + path + "/" + sceneName;
    BundleMgr::LoadScene(bundleName, sceneName, isAdditive);
}

Shared<SceneLoad> AssetBundleMgr::LoadLevelAsync(AssetBundleSceneType type, const std::string&,
                                                 const std::string& sceneName, bool isAdditive) {
    if (type != AssetBundleSceneType::None)
        return BundleMgr::LoadSceneAsync(GetBundleName(type), sceneName, isAdditive);
    Log::Error("invalid AssetBundleSceneType");
    return nullptr;
}

void AssetBundleMgr::UnloadAssetBundleScene(AssetBundleSceneType type) {
    BundleMgr::ReleaseEndedScenes(GetBundleName(type));
}

void AssetBundleMgr::UnloadAllLevelAssetBundles() {
    for (const AssetBundleSceneType type :
         {AssetBundleSceneType::Chat, AssetBundleSceneType::Guild, AssetBundleSceneType::Adventure,
          AssetBundleSceneType::ActorInfo, AssetBundleSceneType::Dictioonary, AssetBundleSceneType::Battle,
          AssetBundleSceneType::LightMapLevels, AssetBundleSceneType::Lobby,
          AssetBundleSceneType::LobbyAlways, AssetBundleSceneType::Common, AssetBundleSceneType::Login})
        UnloadAssetBundleScene(type);
}
