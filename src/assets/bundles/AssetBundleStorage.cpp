#include "assets/bundles/AssetBundleStorage.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "assets/bundles/BundlePath.h"
#include "assets/bundles/StreamingBundle.h"
#include "assets/patch/AssetBundlePatch.h"
#include "assets/patch/WWWDownloader.h"
#include "core/ExceptionHandler.h"
#include "engine/assets/Archive.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

static std::string BaseName(const std::string& name) {
    return AssetBundlePatch::GetBundleName_ExceptVariant(name);
}

// ---- Opening ----

Shared<LoadedAssetBundle> AssetBundleStorage::LoadAssetBundle(const std::string& _bundle_name,
                                                              std::string& _error,
                                                              bool _no_exit_then_download) {
    _error.clear();
    LoadBundle_Internal(_bundle_name, _no_exit_then_download);
    LoadBundle_Dependencies(_bundle_name, _no_exit_then_download);
    if (_loadedAssetBundles->contains(BaseName(_bundle_name)))
        return GetLoadedAssetBundle(_bundle_name, _error);
    _error = FormatText("not found cached asset bundle. bundleName='{0}'", _bundle_name);
    return nullptr;
}

void AssetBundleStorage::LoadBundle_Internal(const std::string& name, bool downloadIfMissing) {
    Shared<LoadedAssetBundle> bundle;
    if (TryGetLoadedBundle(name, bundle)) {
        ++bundle->referencedCount;
        return;
    }
    if (!WWWDownloader::IsQuitting() && WWWDownloader::Instance()->IsDownloading(name)) return;
    bundle = LoadBundleInStorage(name, downloadIfMissing);
    if (!bundle) return;
    _loadedAssetBundles->emplace(BaseName(name), bundle);
    // Also when it is opened for another: whoever asks for it later holds these, too.
    std::vector<std::string>& dependencies = (*_dependencies)[BaseName(name)];
    dependencies = AssetBundlePatch::GetAllDependency(name);
    for (std::string& dependency : dependencies) dependency = RemapVariantName(dependency);
}

// The patch list names for each bundle also what the others need in turn.
void AssetBundleStorage::LoadBundle_Dependencies(const std::string& name, bool downloadIfMissing) {
    if (!AssetBundlePatch::IsValid()) return Log::Error("Please initialize AssetBundlePatch");
    std::vector<std::string> dependencies;
    TryGetDependencyBundle(name, dependencies);
    for (const std::string& dependency : dependencies) LoadBundle_Internal(dependency, downloadIfMissing);
}

Shared<LoadedAssetBundle> AssetBundleStorage::LoadBundleInStorage(const std::string& name,
                                                                  bool downloadIfMissing) {
    const std::string fileName = AssetBundlePatch::GetBundleName_InclusionVariant(name);
    const bool isShipped = StreamingBundle::Handler::IsStreamingBundle(fileName);
    const std::string path = AssetBundlePatch::MakeHashBundlePath(
        isShipped ? Bundle::Path::StreamingPath() : Bundle::Path::DataStoragePath(), fileName);

    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) {
        if (downloadIfMissing) WWWDownloader::Instance()->DownloadAssetBundle(fileName);
        return nullptr;
    }
    // A damaged download has the right length: it would never be fetched again if it stayed.
    const auto ifDamaged = isShipped ? Archive::IfDamaged::Keep : Archive::IfDamaged::Delete;
    if (const Shared<Archive> archive = Archive::Open(path, ifDamaged))
        return MakeShared<LoadedAssetBundle>(name, archive);
    const std::string message =
        FormatText("fail {0}", FormatText("load bundle from storage. path='{0}'", path));
    Log::Error(message);
    ExceptionHandler::Instance()->SendLog(message);
    return nullptr;
}

// ---- Questions ----

Shared<LoadedAssetBundle> AssetBundleStorage::GetLoadedAssetBundle(const std::string& _bundle_name,
                                                                   std::string& error) {
    error.clear();
    Shared<LoadedAssetBundle> bundle;
    if (!TryGetLoadedBundle(_bundle_name, bundle)) {
        error = FormatText("not found loaded asset bundle. {0}", _bundle_name);
        return nullptr;
    }
    std::vector<std::string> dependencies;
    TryGetDependencyBundle(_bundle_name, dependencies);
    for (const std::string& dependency : dependencies) {
        if (_loadedAssetBundles->contains(BaseName(dependency))) continue;
        error = FormatText("not found loaded dependent bundle. {0}", dependency);
        return nullptr;
    }
    return bundle;
}

bool AssetBundleStorage::TryGetLoadedBundle(const std::string& _bundle_name,
                                            Shared<LoadedAssetBundle>& _loaded_bundle) {
    const auto found = _loadedAssetBundles->find(BaseName(_bundle_name));
    if (found == _loadedAssetBundles->end()) return false;
    _loaded_bundle = found->second;
    return true;
}

bool AssetBundleStorage::TryGetDependencyBundle(const std::string& _bundle_name,
                                                std::vector<std::string>& _dependencyList) {
    const auto found = _dependencies->find(BaseName(_bundle_name));
    if (found == _dependencies->end()) return false;
    _dependencyList = found->second;
    return true;
}

// ---- References ----

void AssetBundleStorage::IncreaseBundleReferenceWithDependency(const Shared<LoadedAssetBundle>& _use_bundle) {
    ChangeReferences(_use_bundle, 1);
}
void AssetBundleStorage::DecreaseBundleReferenceWithDependency(const Shared<LoadedAssetBundle>& _use_bundle) {
    ChangeReferences(_use_bundle, -1);
}

void AssetBundleStorage::ChangeReferences(const Shared<LoadedAssetBundle>& bundle, int32_t change) {
    if (!bundle) return;
    bundle->referencedCount += change;
    std::vector<std::string> dependencies;
    TryGetDependencyBundle(bundle->Name, dependencies);
    Shared<LoadedAssetBundle> dependency;
    for (const std::string& name : dependencies)
        if (TryGetLoadedBundle(name, dependency)) dependency->referencedCount += change;
}

// ---- Closing ----

void AssetBundleStorage::UnloadAssetBundle(const std::string& _bundle_name) {
    const std::string base = BaseName(_bundle_name);
    if (std::find(_dontUnloadAssets->begin(), _dontUnloadAssets->end(), base) != _dontUnloadAssets->end())
        return;
    Shared<LoadedAssetBundle> bundle;
    if (!TryGetLoadedBundle(_bundle_name, bundle) || bundle->referencedCount > 0) return;
    if (const auto use = bundle->usingData.lock(); use && use->refCount > 0) return;
    std::vector<std::string> dependencies;
    TryGetDependencyBundle(_bundle_name, dependencies);
    UnloadAssetBundle_Internal(_bundle_name);
    for (const std::string& dependency : dependencies) UnloadAssetBundle_Internal(dependency);
}

void AssetBundleStorage::UnloadAssetBundle_Internal(const std::string& name) {
    Shared<LoadedAssetBundle> bundle;
    if (!TryGetLoadedBundle(name, bundle) || bundle->referencedCount > 0) return;
    _loadedAssetBundles->erase(BaseName(name));
    _dependencies->erase(BaseName(name));
    bundle->Unload();
}

bool AssetBundleStorage::HasOutdatedBundles() const {
    return std::any_of(_loadedAssetBundles->begin(), _loadedAssetBundles->end(), [](const auto& entry) {
        const std::string fileName = AssetBundlePatch::GetBundleName_InclusionVariant(entry.second->Name);
        const std::filesystem::path path = entry.second->assetBundle->GetPath();
        std::error_code error;
        return path.parent_path().filename() != AssetBundlePatch::GetHashFolderName(fileName) ||
               !std::filesystem::exists(path, error);
    });
}

void AssetBundleStorage::CloseAllBundles() {
    _dependencies->clear();
    for (const auto& [name, bundle] : std::exchange(*_loadedAssetBundles, {})) bundle->Unload();
}

void AssetBundleStorage::AddDontUnloadAssetBundle(const std::string& _bundle_name) {
    RemoveDontUnloadAssetBundle(_bundle_name);
    _dontUnloadAssets->push_back(BaseName(_bundle_name));
}

void AssetBundleStorage::RemoveDontUnloadAssetBundle(const std::string& _bundle_name) {
    std::erase(*_dontUnloadAssets, BaseName(_bundle_name));
}

// ---- Variants ----

std::string AssetBundleStorage::RemapVariantName(const std::string& _bundle_name) {
    const std::vector<std::string>& listed = AssetBundlePatch::variants();
    if (!AssetBundlePatch::IsValid() || std::find(listed.begin(), listed.end(), _bundle_name) == listed.end())
        return _bundle_name;
    const std::string base = _bundle_name.substr(0, _bundle_name.find('.'));
    auto best = _variants->end();
    std::string chosen = _bundle_name;
    for (const std::string& candidate : listed) {
        const size_t dot = candidate.find('.');
        if (dot == std::string::npos || candidate.substr(0, dot) != base) continue;
        const std::string suffix = candidate.substr(dot + 1, candidate.find('.', dot + 1) - dot - 1);
        const auto place = std::find(_variants->begin(), _variants->end(), suffix);
        if (place >= best) continue;
        best = place;
        chosen = candidate;
    }
    return chosen;
}
