#include "engine/Program.h"

#include <algorithm>
#include <filesystem>
#include <iostream>
#include <optional>

#include "engine/Engine.h"
#include "engine/Window.h"
#include "engine/assets/Resources.h"
#include "engine/pilot/Pilot.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

PassingDataFolder::PassingDataFolder() : path(std::filesystem::temp_directory_path() / "pilot-XXXXXX") {
    if (mkdtemp(path.data()) == nullptr) throw std::runtime_error("The folder " + path + " cannot be made");
    Files::SetDataFolder(path);
}

PassingDataFolder::~PassingDataFolder() {
    Preferences::Reload();  // or what is unsaved would bring the folder back
    std::error_code error;
    std::filesystem::remove_all(path, error);
}

static int Play(const std::string& script, const std::string& pictures) {
    Pilot pilot;
    pilot.pictures = pictures;
    try {
        pilot.RunFile(script);
    } catch (const PilotError& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
    if (pilot.CountPictures() > 0)
        std::cout << pilot.CountPictures() << " pictures are in "
                  << std::filesystem::absolute(pictures).native() << std::endl;
    return 0;
}

static bool CanKeepData() {
    constexpr const char* trial = "trial";
    if (Files::Write(trial, trial) && Files::Delete(trial)) return true;
    std::cerr << "The game keeps the account and its downloads in " << Files::DataFolder()
              << " and cannot write there. XDG_DATA_HOME may name another place." << std::endl;
    return false;
}

std::string Program::FindOption(std::string_view name, std::string otherwise) {
    const std::vector<std::string>& arguments = Device::Get().arguments;
    for (size_t i = 1; i + 1 < arguments.size(); ++i)
        if (arguments[i] == name) otherwise = arguments[i + 1];
    return otherwise;
}

bool Program::HasOption(std::string_view name) {
    return std::ranges::count(Device::Get().arguments, name) > 0;
}

int Program::Run(const Options& options) try {
    if (HasOption("--has-display")) return Window::HasDisplay() ? 0 : 1;
    std::string script = FindOption("--pilot", "");
    if (!Resources::SetRoot(options.resources)) throw std::runtime_error(options.resources + " is missing");
    if (!Window::Open(options.title)) Window::Open(options.title, false);  // a display that cannot be reached
    if (!Window::IsVisible() && script.empty()) {
        script = options.tour;
        std::cout << "There is no display here. The pilot plays " << script << std::endl;
    }
    std::optional<PassingDataFolder> passing;
    if (!script.empty()) passing.emplace();

    int result = 1;
    if (CanKeepData()) {
        Device::GetId();  // a guest's account opens with it: it is kept while there is room for it
        if (Window::IsVisible()) SoundDevice::Open();
        Engine::Start();
        result = script.empty() ? 0 : Play(script, FindOption("--pictures", "."));
        while (script.empty() && !Engine::IsQuitting()) Engine::RunFrame();
        Engine::Stop();
        SoundDevice::Close();
    }
    Window::Close();
    return result;
} catch (const std::runtime_error& error) {
    std::cerr << error.what() << std::endl;
    return 1;
}

}  // namespace engine
