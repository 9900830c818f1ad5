#include "assets/bundles/BundleMgr.h"

#include <algorithm>
#include <utility>

#include "assets/bundles/AssetBundleLoadOperation.h"
#include "assets/patch/AssetBundlePatch.h"
#include "core/ExceptionHandler.h"
#include "core/managers/GameMgr.h"
#include "engine/Time.h"
#include "engine/assets/Archive.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/world/Scene.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(BundleMgr, SingletonComponent<BundleMgr>, FIELDS())

AssetBundleStorage& BundleMgr::bundleStorage() {
    static AssetBundleStorage storage;  // all it knows lasts as long as the program
    return storage;
}

// ---- Bundles ----

Shared<LoadedAssetBundle> BundleMgr::GetOrLoadAssetBundle(const std::string& _bundle_name,
                                                          const std::string& why) {
    const Shared<LoadedAssetBundle> loaded = GetLoadedAssetBundle(_bundle_name);
    if (!loaded) return LoadAssetBundle(_bundle_name, false, why);
    IncreaseBundleReference(loaded, why);
    return loaded;
}

Shared<LoadedAssetBundle> BundleMgr::GetLoadedAssetBundle(const std::string& _bundle_name) {
    std::string error;
    const Shared<LoadedAssetBundle> loaded = bundleStorage().GetLoadedAssetBundle(_bundle_name, error);
    if (!error.empty() && Log::IsDebugBuild()) Log::Warning(error);
    return loaded;
}

Shared<LoadedAssetBundle> BundleMgr::LoadAssetBundle(const std::string& _bundle_name,
                                                     bool _no_exit_then_download, const std::string&) {
    std::string error;
    const Shared<LoadedAssetBundle> loaded =
        bundleStorage().LoadAssetBundle(_bundle_name, error, _no_exit_then_download);
    if (!error.empty())
        Log::Error(
            FormatText("[BundleMgr] LoadAssetBundle. bundleName='{0}' error ='{1}'", _bundle_name, error));
    return loaded;
}

void BundleMgr::IncreaseBundleReference(const Shared<LoadedAssetBundle>& _use_bundle, const std::string&) {
    bundleStorage().IncreaseBundleReferenceWithDependency(_use_bundle);
}
void BundleMgr::DecreaseBundleReference(const Shared<LoadedAssetBundle>& _use_bundle, const std::string&) {
    bundleStorage().DecreaseBundleReferenceWithDependency(_use_bundle);
}
void BundleMgr::UnloadAssetBundle(const std::string& _bundle_name, bool) {
    bundleStorage().UnloadAssetBundle(_bundle_name);
}

void BundleMgr::UnloadUnusedAssetBundles() {
    if (!AssetBundlePatch::IsValid()) return;
    ReleaseEndedScenes();
    const std::vector<std::string> bundles = AssetBundlePatch::allBundleList();
    for (const std::string& name : bundles) UnloadAssetBundle(name, true);
}

void BundleMgr::CloseOutdatedAssetBundles() {
    if (!AssetBundlePatch::IsValid() || !bundleStorage().HasOutdatedBundles()) return;
    _usingAssetDic->clear();
    _usingSceneDic->clear();
    bundleStorage().CloseAllBundles();
}

void BundleMgr::AddDontUnloadAssetBundle(const std::string& _bundle_name) {
    bundleStorage().AddDontUnloadAssetBundle(_bundle_name);
}
void BundleMgr::RemoveDontUnloadAssetBundle(const std::string& _bundle_name) {
    bundleStorage().RemoveDontUnloadAssetBundle(_bundle_name);
}

// ---- Assets ----

std::string BundleMgr::MakeFileNameWithExtention(const std::string& _file_name, const AssetArgs& _arg) {
    return _arg.empty() ? _file_name : _file_name + "." + _arg[0];
}

// The game's extensions are older than the engine's: templates are packed as ".object", and a ".font" names
// an installed typeface in place of one that comes along.
static std::string PackedName(const Archive& archive, const std::string& fileName) {
    constexpr std::pair<std::string_view, std::string_view> kinds[] = {{".prefab", ".object"},
                                                                       {".ttf", ".font"}};
    if (archive.Contains(fileName)) return fileName;
    for (const auto& [asked, packed] : kinds)
        if (fileName.ends_with(asked))
            return fileName.substr(0, fileName.size() - asked.size()) + std::string(packed);
    return fileName;
}

static void ReportMissing(const std::string& bundleName, const std::string& fileName) {
    const std::string message =
        FormatText("not found resource! bundle = '{0}' file = '{1}'", bundleName, fileName);
    if (Log::IsDebugBuild()) Log::Warning(message);
    ExceptionHandler::Instance()->SendLog(message);
}

Ref<Asset> BundleMgr::LoadAsset(const std::string& _bundle_name, const std::string& _file_name,
                                const AssetArgs& _arg, const TypeInfo& type) {
    const Shared<LoadedAssetBundle> bundle = GetOrLoadAssetBundle(_bundle_name, _file_name);
    if (!bundle) {
        ReportMissing(_bundle_name, _file_name);
        return nullptr;
    }
    const std::string fileName = MakeFileNameWithExtention(_file_name, _arg);
    const std::string packed = PackedName(*bundle->assetBundle, fileName);
    const bool isThere = bundle->assetBundle->Contains(packed);
    return TakeLoaded(bundle, _bundle_name, fileName,
                      isThere ? bundle->assetBundle->Load(packed, type) : nullptr);
}

Ref<Asset> BundleMgr::TakeLoaded(const Shared<LoadedAssetBundle>& bundle, const std::string& bundleName,
                                 const std::string& fileName, const Ref<Asset>& asset) {
    if (asset) {
        IncreaseUsingData(bundleName, fileName, bundle, asset);
    } else {
        DecreaseBundleReference(bundle);
        ReportMissing(bundleName, fileName);
    }
    return asset;
}

Routine BundleMgr::LoadAssetAsync(Callback<void(Ref<Asset>)> _result_func, std::string _bundle_name,
                                  std::string _file_name, AssetArgs _arg, const TypeInfo& type) {
    return LoadInBackground(std::move(_result_func), std::move(_bundle_name), std::move(_file_name),
                            std::move(_arg), &type);
}

Routine BundleMgr::LoadInBackground(Callback<void(Ref<Asset>)> result, std::string bundleName,
                                    std::string fileName, AssetArgs arguments, const TypeInfo* type) {
    if (!result) co_return;
    // A restart may end this while it waits.
    struct Reference {
        ~Reference() { DecreaseBundleReference(bundle); }
        Shared<LoadedAssetBundle> bundle;
    } reference{GetOrLoadAssetBundle(bundleName)};
    Ref<Asset> asset;
    if (reference.bundle) {
        fileName = MakeFileNameWithExtention(fileName, arguments);
        const Shared<Archive> archive = reference.bundle->assetBundle;
        const std::string packed = PackedName(*archive, fileName);
        if (archive->Contains(packed)) {
            const Shared<AssetLoad> load = archive->LoadInBackground(packed, *type);
            while (!load->isDone) co_await NextFrame();
            asset = load->asset;
        }
        TakeLoaded(std::exchange(reference.bundle, nullptr), bundleName, fileName, asset);
    }
    result(asset);
}

Shared<AssetLoad> BundleMgr::LoadAssetOperation(const std::string& _bundle_name,
                                                const std::string& _asset_name, const TypeInfo& _type) {
    const Shared<LoadedAssetBundle> bundle = GetOrLoadAssetBundle(_bundle_name);
    return bundle
               ? bundle->assetBundle->LoadInBackground(PackedName(*bundle->assetBundle, _asset_name), _type)
               : nullptr;
}

void BundleMgr::UnloadAsset(const Ref<Asset>& _asset) { DecreaseUsingData(_asset); }

bool BundleMgr::HasAssetInBundle(const Shared<LoadedAssetBundle>& _bundle, const std::string& _asset_name) {
    return _bundle && !_asset_name.empty() && _bundle->assetBundle->Contains(_asset_name);
}

// ---- Scenes ----

static bool IsDamaged(const Archive& archive, const std::string& fileName) {
    try {
        if (archive.Contains(fileName)) archive.Read(fileName);
        return false;
    } catch (const std::exception& error) {
        Log::Error("cannot load \"" + fileName + "\": " + error.what());
        return true;
    }
}

// Without the scene there would be an empty screen. The next start brings a bundle that is missing or damaged.
Shared<LoadedAssetBundle> BundleMgr::OpenForScene(const std::string& bundleName,
                                                  const std::string& sceneName) {
    const Shared<LoadedAssetBundle> bundle = GetOrLoadAssetBundle(bundleName);
    if (bundle && !IsDamaged(*bundle->assetBundle, sceneName + ".scene")) return bundle;
    DecreaseBundleReference(bundle);
    const std::string message = FormatText("couldn't bundle{0} scene({1}) ", bundleName, sceneName);
    if (Log::IsDebugBuild()) Log::Error(message);
    ExceptionHandler::Instance()->SendLog(message);
    GameMgr::RestartGameForce(Localized("msg_title_read_file_error"));
    return nullptr;
}

void BundleMgr::LoadScene(const std::string& _bundle_name, const std::string& _scene_name, bool _is_additive,
                          const AssetArgs& _arg) {
    const Shared<LoadedAssetBundle> bundle = OpenForScene(_bundle_name, _scene_name);
    if (!bundle) return;
    const std::string sceneName = MakeFileNameWithExtention(_scene_name, _arg);
    IncreaseUsingScene(_bundle_name, sceneName, bundle);
    Scenes::Load(sceneName, _is_additive ? SceneLoadMode::Additive : SceneLoadMode::Single);
}

Shared<SceneLoad> BundleMgr::LoadSceneAsync(const std::string& _bundle_name, const std::string& _scene_name,
                                            bool _is_additive, const AssetArgs& _arg) {
    const auto operation =
        MakeShared<AssetBundleLoadLevelOperation>(&BundleMgr::LoadSceneOperation, _bundle_name,
                                                  MakeFileNameWithExtention(_scene_name, _arg), _is_additive);
    _inProgressOperations->push_back(operation);
    *_isBundleOperating = true;
    return operation->operation();
}

Shared<SceneLoad> BundleMgr::LoadSceneOperation(const std::string& bundleName, const std::string& sceneName,
                                                bool isAdditive) {
    const Shared<LoadedAssetBundle> bundle = OpenForScene(bundleName, sceneName);
    if (!bundle) return nullptr;
    UsingAssetScene& use = IncreaseUsingScene(bundleName, sceneName, bundle);
    use.load =
        Scenes::LoadInBackground(sceneName, isAdditive ? SceneLoadMode::Additive : SceneLoadMode::Single);
    return use.load;
}

bool BundleMgr::HasScene(const std::string& bundleName, const std::string& sceneName) {
    if (AssetBundlePatch::GetTotalData(bundleName) == nullptr) return false;
    const Shared<LoadedAssetBundle> bundle = GetOrLoadAssetBundle(bundleName);
    if (!bundle) return true;  // damaged, which shows when the scene is loaded
    const bool has = HasAssetInBundle(bundle, sceneName + ".scene");
    DecreaseBundleReference(bundle);
    return has;
}

void BundleMgr::UnloadScene(const std::string& _scene_name) {
    DecreaseUsingScene(_scene_name);
    Scenes::Unload(_scene_name);
}

void BundleMgr::ReleaseEndedScenes(const std::string& _bundle_name) {
    std::vector<std::string> ended;
    for (const auto& [name, use] : *_usingSceneDic) {
        if (!_bundle_name.empty() && use->bundleName != _bundle_name) continue;
        const bool isComing = use->askedAtFrame == Time::FrameCount() || (use->load && !use->load->isDone);
        if (isComing) continue;
        const std::vector<Scene*> loaded = Scenes::Loaded();
        const auto count = std::count_if(loaded.begin(), loaded.end(),
                                         [&](const Scene* scene) { return scene->GetName() == name; });
        ended.insert(ended.end(), static_cast<size_t>(std::max<int64_t>(use->refCount - count, 0)), name);
    }
    for (const std::string& name : ended) DecreaseUsingScene(name);
}

void BundleMgr::OnUpdate() {
    if (!*_isBundleOperating) return;
    std::erase_if(*_inProgressOperations,
                  [](const Shared<AssetBundleLoadOperation>& operation) { return !operation->Update(); });
    *_isBundleOperating = !_inProgressOperations->empty();
}

// ---- Who uses what ----

void BundleMgr::IncreaseUsingData(const std::string& bundleName, const std::string& assetName,
                                  const Shared<LoadedAssetBundle>& bundle, const Ref<Asset>& asset) {
    const auto [use, isNew] = _usingAssetDic->try_emplace(asset);
    if (!isNew) return use->second->IncreaseRef();
    use->second = MakeShared<UsingAssetData>(bundleName, assetName, bundle);
    bundle->usingData = use->second.Std();
}

void BundleMgr::DecreaseUsingData(const Ref<Asset>& asset) {
    const auto use = _usingAssetDic->find(asset);
    if (use == _usingAssetDic->end()) return;
    const Shared<UsingAssetData> data = use->second;
    if (data->refCount <= 1) _usingAssetDic->erase(use);
    DecreaseUsing(data);
}

UsingAssetScene& BundleMgr::IncreaseUsingScene(const std::string& bundleName, const std::string& sceneName,
                                               const Shared<LoadedAssetBundle>& bundle) {
    Shared<UsingAssetScene>& use = (*_usingSceneDic)[sceneName];
    if (use) {
        use->IncreaseRef();
    } else {
        use = MakeShared<UsingAssetScene>(bundleName, sceneName, bundle);
        bundle->usingData = use.Std();
    }
    use->askedAtFrame = Time::FrameCount();
    return *use;
}

void BundleMgr::DecreaseUsingScene(const std::string& sceneName) {
    const auto use = _usingSceneDic->find(sceneName);
    if (use == _usingSceneDic->end()) return;
    const Shared<UsingAssetScene> data = use->second;
    if (data->refCount <= 1) _usingSceneDic->erase(use);
    DecreaseUsing(data);
}

void BundleMgr::DecreaseUsing(const Shared<UsingAssetData>& use) {
    use->DecreaseRef();
    const Shared<LoadedAssetBundle> bundle = use->loadedAssetBundle;
    DecreaseBundleReference(bundle);
    if (bundle->referencedCount >= 1) return;
    bundle->usingData.reset();
    UnloadAssetBundle(use->bundleName);
}
