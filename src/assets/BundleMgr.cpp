#include "assets/BundleMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(BundleMgr, SingletonComponent<BundleMgr>, FIELDS())

Shared<LoadedAssetBundle> BundleMgr::GetOrLoadAssetBundle(const std::string&, const std::string&) {
    NotBuilt();
    return {};
}

Shared<LoadedAssetBundle> BundleMgr::GetLoadedAssetBundle(const std::string&) {
    NotBuilt();
    return {};
}

Shared<LoadedAssetBundle> BundleMgr::LoadAssetBundle(const std::string&, bool, const std::string&) {
    NotBuilt();
    return {};
}

void BundleMgr::IncreaseBundleReference(const Shared<LoadedAssetBundle>&, const std::string&) { NotBuilt(); }

void BundleMgr::DecreaseBundleReference(const Shared<LoadedAssetBundle>&, const std::string&) { NotBuilt(); }

void BundleMgr::UnloadAssetBundle(const std::string&, bool) { NotBuilt(); }

void BundleMgr::UnloadUnusedAssetBundles() { NotBuilt(); }

void BundleMgr::AddDontUnloadAssetBundle(const std::string&) { NotBuilt(); }

void BundleMgr::RemoveDontUnloadAssetBundle(const std::string&) { NotBuilt(); }

std::string BundleMgr::activatedVariant() {
    NotBuilt();
    return {};
}

void BundleMgr::SetVariant(const std::string&) { NotBuilt(); }

bool BundleMgr::isBundleOperating() {
    NotBuilt();
    return false;
}

Ref<Asset> BundleMgr::LoadAsset(const std::string&, const std::string&, const AssetArgs&, const TypeInfo&) {
    NotBuilt();
    return {};
}

Routine BundleMgr::LoadAssetAsync(Callback<void(Ref<Asset>)>, std::string, std::string, AssetArgs,
                                  const TypeInfo&) {
    NotBuilt();
    return {};
}

void BundleMgr::UnloadAsset(const Ref<Asset>&) { NotBuilt(); }

void BundleMgr::LoadScene(const std::string&, const std::string&, bool) { NotBuilt(); }

Shared<SceneLoad> BundleMgr::LoadSceneAsync(const std::string&, const std::string&, bool) {
    NotBuilt();
    return {};
}

void BundleMgr::UnloadScene(const std::string&) { NotBuilt(); }

void BundleMgr::AwakeInstance() {}

bool BundleMgr::InitInstance() { return true; }

void BundleMgr::ReleaseInstance() {}
