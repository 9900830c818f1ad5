#include "PackedContent.h"

#include <filesystem>
#include <stdlib.h>

#include "engine/platform/Files.h"
#include "pack/Packer.h"
#include "support/GameData.h"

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
    for (const auto& [path, bytes] : files) engine::Files::WriteAnywhere(content / path, bytes);
    Packer(content, folder + "/out").Run();
}

PackedContent::~PackedContent() { fs::remove_all(folder); }

void PackedContent::Use() const { UsePackedWorld(folder + "/out"); }
