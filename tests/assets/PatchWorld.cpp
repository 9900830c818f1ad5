#include "PatchWorld.h"

#include <chrono>
#include <filesystem>
#include <stdlib.h>
#include <thread>

#include "assets/bundles/BundlePath.h"
#include "assets/bundles/BundleStorageHandler.h"
#include "assets/bundles/StreamingBundle.h"
#include "assets/patch/AssetBundlePatch.h"
#include "assets/patch/WWWDownloadMgr.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/platform/Preferences.h"
#include "net/GameServer.h"
#include "pack/Packer.h"

namespace fs = std::filesystem;

PatchWorld::PatchWorld() {
    std::string name = fs::temp_directory_path() / "patch-XXXXXX";
    folder = mkdtemp(name.data());
    fs::create_directories(folder + "/out/server");
    Serve(folder + "/out");
}

void PatchWorld::Serve(const std::string& packed) {
    packedFolder = packed;
    server = std::make_unique<ContentServer>(packed + "/server");
    BeginProgram();
}

PatchWorld::~PatchWorld() {
    start = {};
    server = nullptr;
    fs::remove_all(folder);
}

void PatchWorld::BeginProgram() {
    start = {};
    Testing::Reset();
    if (fs::exists(packedFolder + "/resources.pak")) Resources::SetRoot(packedFolder + "/resources.pak");
    Device::Get().arguments = {"test", "--cdnBaseUrl=" + server->Address() + "Bundle/Cinderhold/"};
}

void PatchWorld::Pack(const Sources& sources) {
    fs::remove_all(folder + "/content");
    Files::WriteAnywhere(folder + "/content/config.json", Files::ReadAnywhere("content/config.json").value());
    for (const auto& [path, bytes] : sources) Files::WriteAnywhere(folder + "/content/" + path, bytes);
    Packer(folder + "/content", folder + "/out").Run();
}

std::string PatchWorld::CachedFile(const std::string& bundle) const {
    const std::string path = AssetBundlePatch::MakeHashBundlePath(Bundle::Path::DataStoragePath(), bundle);
    const std::string bytes = Files::Read(path).value_or("");
    return Crc32(bytes) == AssetBundlePatch::GetBundleCRC(bundle) ? path : "";
}

bool PatchWorld::RunUntil(const std::function<bool()>& isSo, float downloadSeconds) {
    for (int i = 0; i < 5000; ++i) {
        if (isSo()) return true;
        Testing::RunFrame(HttpExchange::IsAnyUnderWay() ? downloadSeconds : 0.1f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the server has a clock of its own
    }
    return isSo();
}

static Routine StartUp() {
    const Ref<WWWDownloadMgr> manager = WWWDownloadMgr::Instance();
    GameServer::InitDefaultAuthServer();
    co_await manager->Init_Config();
    co_await manager->Init_PatchList();
    co_await BundleStorageHandler::DeleteUnusedBundles();
    co_await StreamingBundle::Handler::Init();
    co_await manager->AskBundleDownloadMsgBox(nullptr);
    co_await manager->DownloadBundles();
}

void PatchWorld::BeginStart() { start = StartUp(); }

bool PatchWorld::IsStarted() { return !start.Step(); }

bool PatchWorld::StartAgain() {
    const fs::path kept = folder + "/kept";
    fs::remove_all(kept);
    Preferences::Save();
    fs::copy(Files::DataFolder(), kept, fs::copy_options::recursive);
    BeginProgram();
    fs::copy(kept, Files::DataFolder(), fs::copy_options::recursive | fs::copy_options::overwrite_existing);
    Preferences::Reload();

    BeginStart();
    return RunUntil([this] { return IsStarted(); });
}
