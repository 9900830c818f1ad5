#include "GameRun.h"

#include <algorithm>
#include <filesystem>
#include <stdlib.h>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Resources.h"
#include "support/GameData.h"
#include "support/SampleWorld.h"

namespace fs = std::filesystem;

GameRun::Tables::Tables() {
    const SampleWorld sample;
    EXPECT_TRUE(Initialize()) << initInstanceError;
}

GameRun::GameRun() : content(GameDataFolder() + "/server") {
    std::string name = fs::temp_directory_path() / "play-XXXXXX";
    data = mkdtemp(name.data());
    StartGameServer();
    pilot.patience = 60;
    Start();
}

GameRun::~GameRun() {
    Testing::Reset();
    Log::SetOutput(true);
    fs::remove_all(data);
}

void GameRun::StartGameServer() {
    host = std::make_unique<GameHost>(rules, gamePort);
    const std::string address = host->Address();
    gamePort = std::stoi(address.substr(address.rfind(':') + 1));  // it comes back where it was
    content.SetGameServer(address);
}

void GameRun::Start() {
    Preferences::Save();
    Testing::Reset();
    Files::SetDataFolder(data);
    ASSERT_TRUE(Resources::SetRoot(GameDataFolder() + "/resources.pak"));
    Device::Get().arguments = {"game", "--cdnBaseUrl=" + content.Address() + "Bundle/Cinderhold/"};
    Engine::Start();
}

void GameRun::Play(std::string_view commands) {
    try {
        pilot.Run(commands);
    } catch (const PilotError& error) {
        FAIL() << error.what();
    }
}

int GameRun::CountDownloads() {
    const std::vector<std::string> requests = content.Requests();
    const auto count = std::count_if(requests.begin() + static_cast<ptrdiff_t>(seenRequests), requests.end(),
                                     [](const std::string& path) { return path.ends_with(".pak"); });
    seenRequests = requests.size();
    return static_cast<int>(count);
}
