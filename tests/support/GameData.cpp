#include "support/GameData.h"

#include <filesystem>

#include "assets/bundles/StreamingBundle.h"
#include "assets/patch/AssetBundlePatch.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "pack/Packer.h"

namespace fs = std::filesystem;

std::string GameDataFolder() { return fs::canonical("/proc/self/exe").parent_path() / "game-data"; }

void UsePackedWorld(const std::string& folder) {
    const std::string release = folder + "/server/" + Packer::releaseFolder;
    Device::Get().arguments = {"test", "--streamingAssets=" + release};
    Resources::SetRoot(folder + "/resources.pak");
    for (const fs::directory_entry& entry : fs::directory_iterator(release))
        if (entry.path().filename().native().starts_with("patch_list"))
            AssetBundlePatch::LoadPatchData(Files::ReadAnywhere(entry.path()).value());
    for (const std::string& bundle : AssetBundlePatch::allBundleList())
        StreamingBundle::Handler::AddValidStreamingBundle(bundle);
}
