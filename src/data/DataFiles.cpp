#include "data/DataFiles.h"

#include "assets/ResourceMgr.h"
#include "engine/assets/DataAsset.h"
#include "engine/platform/Log.h"
#include "engine/world/Lasting.h"

namespace {

std::optional<std::string> ReadFromBundle(AssetBundleType bundle, const std::string& name) {
    const Shared<ResourceMgr> resources = ResourceMgr::Instance();
    const Ref<DataAsset> asset = resources->LoadAsset<DataAsset>(bundle, name, {"bytes"});
    if (!asset) return std::nullopt;
    std::string bytes = asset->bytes;  // the next one who loads it gets the same asset
    resources->UnloadAsset(asset);
    return bytes;
}

Lasting<DataFiles::Source> source{&ReadFromBundle};

void LogRefused(std::string_view name) { Log::Error("refused as a file name: " + std::string(name)); }

}  // namespace

void DataFiles::SetSource(Source newSource) { *source = newSource ? std::move(newSource) : &ReadFromBundle; }

void DataFiles::SetSource(std::map<std::string, std::string> files) {
    *source = [files = std::move(files)](AssetBundleType, const std::string& name) {
        const auto file = files.find(name + ".bytes");
        return file == files.end() ? std::nullopt : std::optional(file->second);
    };
}

std::optional<std::string> DataFiles::Read(AssetBundleType bundle, std::string_view name) {
    if (!IsFileName(name)) {
        LogRefused(name);
        return std::nullopt;
    }
    return (*source)(bundle, std::string(name));
}

bool DataFiles::IsFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." &&
           name.find_first_of(std::string_view("/\\:\0", 4)) == name.npos;
}

void DataFiles::ClearUnlessFileName(std::string& name) {
    if (name.empty() || IsFileName(name)) return;
    LogRefused(name);
    name.clear();
}
