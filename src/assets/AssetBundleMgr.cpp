#include "assets/AssetBundleMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(AssetBundleMgr, SingletonComponent<AssetBundleMgr>, FIELDS())

Ref<Asset> AssetBundleMgr::LoadAsset(AssetBundleType, const std::string&, const AssetArgs&, const TypeInfo&) {
    NotBuilt();
    return {};
}

Routine AssetBundleMgr::LoadAsync_Asset(Callback<void(Ref<Asset>)>, AssetBundleType, std::string, AssetArgs,
                                        const TypeInfo&) {
    NotBuilt();
    return {};
}

void AssetBundleMgr::UnloadAsset(const Ref<Asset>&) { NotBuilt(); }

void AssetBundleMgr::LoadLevel(AssetBundleSceneType, const std::string&, const std::string&, bool) {
    NotBuilt();
}

Shared<SceneLoad> AssetBundleMgr::LoadLevelAsync(AssetBundleSceneType, const std::string&, const std::string&,
                                                 bool) {
    NotBuilt();
    return {};
}

void AssetBundleMgr::UnloadAssetBundleScene(AssetBundleSceneType) { NotBuilt(); }

void AssetBundleMgr::UnloadAllLevelAssetBundles() { NotBuilt(); }

std::string AssetBundleMgr::GetBundleName(AssetBundleSceneType) {
    NotBuilt();
    return {};
}

std::string AssetBundleMgr::GetBundleName(AssetBundleType, const AssetArgs&) {
    NotBuilt();
    return {};
}

std::string AssetBundleMgr::ParseAssetBundleParam_Name(AssetBundleType, const AssetArgs&) {
    NotBuilt();
    return {};
}

std::string AssetBundleMgr::GetResourcePath(AssetBundleType, const AssetArgs&) {
    NotBuilt();
    return {};
}

void AssetBundleMgr::AwakeInstance() {}

bool AssetBundleMgr::InitInstance() { return true; }

void AssetBundleMgr::ReleaseInstance() {}
