#include "PackedContent.h"

#include <filesystem>
#include <stdlib.h>

#include "assets/AssetBundlePatch.h"
#include "assets/StreamingBundle.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Resources.h"
#include "pack/Packer.h"

namespace fs = std::filesystem;

PackedContent::PackedContent(const std::map<std::string, std::string>& files,
                             const std::vector<std::string>& folders) {
    std::string name = fs::temp_directory_path() / "content-XXXXXX";
    folder = mkdtemp(name.data());
    const fs::path content = folder + "/content";
    fs::create_directories(content);
    fs::copy("content/config.json", content / "config.json");
    for (const std::string& each : folders) {
        fs::create_directories((content / each).parent_path());
        fs::copy("content/" + each, content / each, fs::copy_options::recursive);
    }
    for (const auto& [path, bytes] : files) Files::WriteAnywhere(content / path, bytes);
    Packer(content, folder + "/out").Run();
}

PackedContent::~PackedContent() { fs::remove_all(folder); }

void PackedContent::Use() const {
    const std::string release = folder + "/out/server/" + Packer::releaseFolder;
    Device::Get().arguments = {"test", "--streamingAssets=" + release};
    Resources::SetRoot(folder + "/out/resources.pak");
    for (const fs::directory_entry& entry : fs::directory_iterator(release))
        if (entry.path().filename().native().starts_with("patch_list"))
            AssetBundlePatch::LoadPatchData(Files::ReadAnywhere(entry.path()).value());
    for (const std::string& bundle : AssetBundlePatch::allBundleList())
        StreamingBundle::Handler::AddValidStreamingBundle(bundle);
}
