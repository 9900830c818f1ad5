#include "assets/bundles/StreamingBundle.h"

#include <algorithm>
#include <filesystem>

#include "assets/bundles/BundlePath.h"
#include "assets/bundles/BundleStorageHandler.h"
#include "assets/patch/AssetBundlePatch.h"

using StreamingBundle::Handler;

Routine Handler::Init() {
    validStreamingList->clear();
    std::error_code error;
    const bool ships = std::filesystem::is_directory(Bundle::Path::StreamingPath(), error);
    if (!ships || !AssetBundlePatch::IsValid()) co_return;
    const std::vector<std::string> bundles = AssetBundlePatch::allBundleList();
    for (const std::string& name : bundles) {
        if (IsExistBundleInStreamingAsset(name)) {
            BundleStorageHandler::SetNoBackupFlag(
                AssetBundlePatch::MakeHashBundleURL(Bundle::Path::StreamingURL(), name));
            AddValidStreamingBundle(name);
        }
        co_await NextFrame();
    }
}

bool Handler::IsStreamingBundle(const std::string& name) {
    return std::find(validStreamingList->begin(), validStreamingList->end(), name) !=
           validStreamingList->end();
}

void Handler::AddValidStreamingBundle(const std::string& name) {
    if (!IsStreamingBundle(name)) validStreamingList->push_back(name);
}

bool Handler::IsExistBundleInStreamingAsset(const std::string& name) {
    std::error_code error;
    return std::filesystem::is_regular_file(
        AssetBundlePatch::MakeHashBundlePath(Bundle::Path::StreamingPath(), name), error);
}
