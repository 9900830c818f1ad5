#include "assets/bundles/BundleStorageHandler.h"

#include "assets/bundles/BundlePath.h"
#include "assets/patch/AssetBundlePatch.h"
#include "core/ExceptionHandler.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Format.h"

bool BundleStorageHandler::Exist(const std::string& name, int32_t size) {
    return AssetBundlePatch::IsValid() && ExistInStorage(name, size);
}

bool BundleStorageHandler::ExistInStorage(const std::string& name, int32_t size) {
    const std::string path = AssetBundlePatch::MakeHashBundlePath(Bundle::Path::DataStoragePath(), name);
    const int64_t length = Files::Size(path);  // below 0: missing, or nobody can tell
    return length > 0 && length == size;
}

// A text that is not there counts as changed, so that such a list cleans up at every start.
static bool IsUnchanged(const char* key, const std::string& text) {
    return !text.empty() && Preferences::GetText(key) == text;
}

static void Remember(const char* key, const std::string& text) {
    if (!text.empty()) Preferences::SetText(key, text);
}

Routine BundleStorageHandler::DeleteUnusedBundles() {
    if (!AssetBundlePatch::IsValid()) co_return;
    const std::string version = AssetBundlePatch::patchlistVersion();
    const std::string time = AssetBundlePatch::patchlistTimeStamp();
    if (IsUnchanged("PatchListVersion", version) && IsUnchanged("PatchListTimeStamp", time)) co_return;

    Folders unused;
    GetExistInTempCache(unused);
    const std::vector<std::string> bundles = AssetBundlePatch::allBundleList();
    for (const std::string& bundle : bundles) {
        if (unused.empty()) break;
        unused.erase(AssetBundlePatch::GetHashFolderName(bundle));
        co_await NextFrame();
    }
    co_await DeleteUnusedBundleDirectory(unused);
    // Only now, or a start that is broken off before would leave them for good.
    Remember("PatchListVersion", version);
    Remember("PatchListTimeStamp", time);
}

void BundleStorageHandler::GetExistInTempCache(Folders& result) {
    constexpr size_t shortestHash = 32;  // other folders of the game have shorter names
    const std::string root = Bundle::Path::DataStorageRoot();
    for (const std::string& name : Files::ListFolders(root))
        if (name.size() >= shortestHash) result[name] = root + "/" + name;
}

static bool DeleteFolder(const std::string& path) {
    for (const std::string& file : Files::ListFiles(path))
        if (!Files::Delete(path + "/" + file)) return false;
    Log::Info(FormatText("DeleteBundle. path='{0}'", path));
    return Files::Delete(path);
}

Routine BundleStorageHandler::DeleteUnusedBundleDirectory(Folders folders) {
    for (const auto& [name, path] : folders) {
        if (!Files::FolderExists(path)) continue;
        if (!DeleteFolder(path)) {
            const std::string message =
                FormatText("DeleteUnusedBundles fail. error='{0}'", "cannot delete " + path);
            Log::Error(message);
            ExceptionHandler::Instance()->SendLog(message);
        }
        co_await NextFrame();
    }
}
