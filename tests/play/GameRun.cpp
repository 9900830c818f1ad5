#include "GameRun.h"

#include <algorithm>
#include <filesystem>
#include <stdlib.h>

#include "core/storage/GameOption.h"
#include "engine/Engine.h"
#include "engine/Window.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Format.h"
#include "support/GameData.h"
#include "ui/localize/LocalizeTypes.h"

namespace fs = std::filesystem;

GameRun::GameRun() {
    std::string name = fs::temp_directory_path() / "play-XXXXXX";
    data = mkdtemp(name.data());
    Serve(GameDataFolder());
    StartGameServer();
    pilot.patience = 60;
    Start();
    if (const char* const folder = getenv("PICTURES")) {
        pilot.pictures = folder;
        if (!Window::IsOpen()) Window::Open("Tests", false);
    }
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
    content->SetGameServer(address);
    services = host->ServiceSettings();
}

void GameRun::RestartGameServer() {
    StopGameServer();
    const int32_t now = rules.Now();
    std::destroy_at(&rules);
    std::construct_at(&rules, tables, AccountFolder());
    rules.SetNow(now);
    StartGameServer();
}

void GameRun::SkipTo(DayOfWeek day) {
    DateTime noon = DateTime::FromUnixSeconds(rules.Now()).GetDate().AddHours(12);
    while (noon.GetDayOfWeek() != day) noon = noon.AddDays(1);
    rules.SetNow(static_cast<int32_t>(noon.ToUnixSeconds()));
}

void GameRun::Serve(const std::string& packed) {
    content = std::make_unique<ContentServer>(packed + "/server");
    if (host) content->SetGameServer(host->Address());
    seenRequests = 0;
}

void GameRun::Start() {
    Preferences::Save();
    Testing::Reset();
    Files::SetDataFolder(data);
    ASSERT_TRUE(Resources::SetRoot(GameDataFolder() + "/resources.pak"));
    Device::Get().arguments = arguments;
    Device::Get().arguments.insert(Device::Get().arguments.end(), services.begin(), services.end());
    Device::Get().arguments.push_back("--cdnBaseUrl=" + content->Address() + "Bundle/Cinderhold/");
    Engine::Start();
}

void GameRun::SignInAsGuest() {
    Play(R"(
        wait text "must be downloaded"
        tap OK
        wait object Guest
        run 0.5
        tap Guest
        tap OK
    )");
}

void GameRun::PlayToLobby() {
    SignInAsGuest();
    Play(R"(
        wait window CreateNickNameWindow
        type Brynhild
        enter
        wait scene scLobby
        wait no object LoadPage_Lobby(Clone)
        run 1
    )");
}

void GameRun::EnterAgain() {
    pilot.Run(R"(
        wait scene scLobby
        wait no object LoadPage_Lobby(Clone)
        run 1
    )");
}

void GameRun::KeepLanguage() {
    const char* const code = getenv("LANGUAGE");
    if (code == nullptr) return;
    for (int32_t i = 0; i < ToInt(LanguageType::End); ++i)
        if (std::string_view(code) == CLanguageType::LanguageTypeToCountryCode(LanguageType{i}))
            DataStorage::GameOption::SaveLanguage(LanguageType{i}, true);
}

int GameRun::CountDownloads() {
    const std::vector<std::string> requests = content->Requests();
    const auto count = std::count_if(requests.begin() + static_cast<ptrdiff_t>(seenRequests), requests.end(),
                                     [](const std::string& path) { return path.ends_with(".pak"); });
    seenRequests = requests.size();
    return static_cast<int>(count);
}

void GameRun::Look(const std::string& name) {
    if (getenv("PICTURES") == nullptr) return;
    const std::string suite = testing::UnitTest::GetInstance()->current_test_suite()->name();
    Play(FormatText("run {0}", secondsBeforeLook));
    const Device::Properties& device = Device::Get();
    for (const auto& [width, height] :
         {std::pair(2340, 1080), std::pair(device.screenWidth, device.screenHeight)})
        Play(FormatText(R"(
            screen {0} {1}
            run 2 frames
            picture {2}-{3}-{0}
        )",
                        width, height, suite, name));
}
