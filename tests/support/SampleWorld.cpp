#include "support/SampleWorld.h"

#include "assets/bundles/AssetBundleType.h"
#include "core/managers/SingletonData.h"
#include "data/DataFiles.h"
#include "engine/world/Lasting.h"

namespace {

const DataBuilder::Files& Built(DataBuilder::Files (*build)(const std::string&), const std::string& folder) {
    static std::map<std::string, DataBuilder::Files> known;
    const auto [files, isNew] = known.try_emplace(folder);
    if (isNew) files->second = build(folder);
    return files->second;
}

}  // namespace

SampleWorld::SampleWorld()
    : tables(Built(&DataBuilder::BuildTables, "content/tables")),
      animSyncs(Built(&DataBuilder::BuildAnimSyncs, "content/animsync")),
      projectiles(Built(&DataBuilder::BuildProjectiles, "content/projectiles")) {
    DataFiles::SetSource(
        [this](AssetBundleType bundle, const std::string& name) -> std::optional<std::string> {
            const DataBuilder::Files& files = bundle == AssetBundleType::GameBinData    ? tables
                                              : bundle == AssetBundleType::AnimSyncData ? animSyncs
                                                                                        : projectiles;
            const auto file = files.find(name + ".bytes");
            return file == files.end() ? std::nullopt : std::optional(file->second);
        });
}

SampleWorld::~SampleWorld() {
    SingletonData<>::ReleaseSingletons();
    LastingState::ResetAll();
}
