#include "assets/bundles/BundlePath.h"

#include <set>
#include <sstream>

#include "assets/ResExtension.h"
#include "core/Settings.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/world/Lasting.h"

// Logs each place once.
static std::string Tell(const char* what, std::string path) {
    static Lasting<std::set<std::string>> told;
    if (told->insert(what).second) Log::Info(what + path);
    return path;
}

static std::string StreamingFolder() { return Settings::Get("streamingAssets", "StreamingAssets") + "/"; }

std::string Bundle::Path::DataStoragePath() { return Tell("cache path: ", DataStorageRoot() + "/"); }
std::string Bundle::Path::DataStorageRoot() { return Files::DataFolder(); }
std::string Bundle::Path::StreamingPath() { return Tell("streaming path: ", StreamingFolder()); }
std::string Bundle::Path::StreamingURL() { return Tell("streaming url: ", StreamingFolder()); }

// The last folder or file name that has ".pak" in it, else the last one.
std::string Bundle::Path::SplitPackName(const std::string& name) {
    std::string leaf, pack;
    std::istringstream segments(name);
    while (std::getline(segments, leaf, '/'))
        if (leaf.find(ResExtension::BUNDLE_DOT_PACK) != std::string::npos) pack = leaf;
    return pack.empty() ? leaf : pack;
}

std::string Bundle::Path::MakePackFileName(const std::string& name) {
    return name.empty() ? "" : SplitPackName(name) + ResExtension::BUNDLE_DOT_PACK;
}
