#include "data/DesignDataLife.h"

#include "assets/bundles/AssetBundlePath.h"
#include "assets/bundles/AssetBundleType.h"
#include "assets/patch/AssetBundlePatch.h"
#include "data/GameDB.h"
#include "data/sync/ActorAnimSyncData.h"
#include "data/sync/ProjectileIntegratedDataLoader.h"
#include "engine/text/Utf.h"
#include "engine/world/Lasting.h"

static std::string CurrentVersion() {
    std::string version;
    for (const AssetBundleType type :
         {AssetBundleType::GameBinData, AssetBundleType::AnimSyncData, AssetBundleType::ProjectileInfoData})
        version += AssetBundlePatch::GetHashFolderName(ToLower(AssetBundlePath::GetPath(type))) + " ";
    return version;
}

void DesignDataLife::StayThroughRestart() {
    std::erase_if(*SingletonData<>::singletonList, [](const Shared<SingletonData<>>& manager) {
        return SharedCast<GameDB>(manager) && manager->initInstanceError.empty();
    });
}

void DesignDataLife::DropOutdated() {
    static Lasting<std::string> version;
    const std::string current = CurrentVersion();
    if (!version->empty() && *version != current) {
        GameDB::Instance()->ReleaseSingleton();
        ActorAnimSyncData::Clear();
        ProjectileIntegratedDataLoader::Clear();
    }
    *version = current;
}
