// Shows one window without the way to it: the game starts as a new installation with a sample player, goes to the
// lobby and opens the window. Both servers are part of this program, so the window's requests are answered.
//
//     preview mailbox                      writes mailbox.png and prints the texts and controls
//     preview option --language Korean     a sub-window, in another language
//     preview lobby --pilot try.txt        no window; a script goes on from there, see engine/pilot/Pilot.h
//     preview mailbox --stay               where there is a display, a person goes on
//
// --pictures FOLDER says where the pictures go. It is run from the root of the project.
#include <chrono>
#include <filesystem>
#include <iostream>
#include <set>

#include "content/ContentServer.h"
#include "core/storage/Account.h"
#include "core/storage/GameOption.h"
#include "engine/Engine.h"
#include "engine/Program.h"
#include "engine/Window.h"
#include "engine/assets/Resources.h"
#include "engine/pilot/Pilot.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/sound/SoundDevice.h"
#include "game/GameHost.h"
#include "game/GameRules.h"
#include "game/Tables.h"

namespace {

// The device and the server know each other already, so nothing is asked but whether to download.
void MakeSamplePlayer(GameRules& rules) {
    rules.AccountOf(Device::GetId()).state.nickname = "Brynhild";
    DataStorage::Account::SaveLoginType(LoginType::Guest);
    const std::string language = Program::FindOption("--language", "English");
    const EnumMember* const member = TypeOf<LanguageType>().FindMember(language, true);
    if (member == nullptr) throw std::runtime_error("There is no language \"" + language + "\"");
    DataStorage::GameOption::SaveLanguage(static_cast<LanguageType>(member->value), true);
}

// The pilot has taken the clocks; from here they go with the real time.
void HandOver() {
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    for (auto last = std::chrono::steady_clock::now(); !Engine::IsQuitting();) {
        const auto now = std::chrono::steady_clock::now();
        Engine::RunFrame(std::chrono::duration_cast<Ticks>(now - std::exchange(last, now)).count());
    }
}

void Play(const std::string& window) {
    Pilot pilot;
    pilot.pictures = Program::FindOption("--pictures", ".");
    pilot.Run("tap Ok/Yes 60\n"
              "wait scene scLobby 300\n"
              "wait no object LoadPage_Lobby(Clone) 60\n"
              "run 1");
    if (window != "lobby") pilot.Run("open " + window + "\nrun 1");

    const std::string script = Program::FindOption("--pilot", "");
    if (!script.empty()) return pilot.RunFile(script);
    if (Window::IsVisible()) return HandOver();
    pilot.Run("picture " + window + "\nprint");
    std::cout << "The picture is " << pilot.pictures << "/" << window << ".png" << std::endl;
}

int Preview(const std::string& window) {
    const std::string packed = std::filesystem::canonical("/proc/self/exe").parent_path() / "game-data";
    const PassingDataFolder data;
    const Tables tables("content/tables");
    GameRules rules(tables);
    MakeSamplePlayer(rules);
    const GameHost host(rules);
    ContentServer content(packed + "/server");
    content.SetGameServer(host.Address());
    std::vector<std::string> settings = host.ServiceSettings();
    settings.push_back("--cdnBaseUrl=" + content.Address() + "Bundle/Cinderhold/");
    std::vector<std::string>& arguments = Device::Get().arguments;
    arguments.insert(arguments.begin() + 1, settings.begin(), settings.end());  // the caller's go before them
    if (!Resources::SetRoot(packed + "/resources.pak")) throw std::runtime_error(packed + " is not built");

    Window::Open("Cinderhold", Program::HasOption("--stay"));
    if (Window::IsVisible()) SoundDevice::Open();
    const LogRecorder log;  // the game switches its output off
    Log::SetOutput(false);
    Engine::Start();
    int result = 0;
    try {
        Play(window);
    } catch (const PilotError& error) {
        std::cerr << error.what() << std::endl;
        result = 1;
    }
    std::set<std::string> said;
    for (const LogRecorder::Line& line : log.lines)
        if (line.level == LogLevel::Error && said.insert(line.text).second)
            std::cerr << "Error: " << line.text << "\n";
    Engine::Stop();
    SoundDevice::Close();
    Window::Close();
    return result;
}

}  // namespace

int main(int count, char** arguments) try {
    if (count >= 2 && arguments[1][0] != '-') return Preview(arguments[1]);
    std::cerr
        << "Usage: preview WINDOW_TYPE|lobby [--language NAME] [--pilot FILE] [--pictures FOLDER] [--stay]\n";
    return 2;
} catch (const std::exception& error) {
    std::cerr << "preview: " << error.what() << "\n";
    return 1;
}
