#include "engine/Program.h"

#include <iostream>
#include <string_view>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/Window.h"
#include "engine/pilot/Pilot.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

static int Play(const std::string& script, const std::string& pictures) {
    Pilot pilot;
    pilot.pictures = pictures;
    try {
        pilot.RunFile(script);
        return 0;
    } catch (const PilotError& error) {
        std::cerr << error.what() << std::endl;
        return 1;
    }
}

// The word behind the option; of several the last one.
static std::string FindOption(std::string_view name, std::string value) {
    const std::vector<std::string>& arguments = Device::Get().arguments;
    for (size_t i = 1; i + 1 < arguments.size(); ++i)
        if (arguments[i] == name) value = arguments[i + 1];
    return value;
}

int Program::Run(const Options& options) {
    std::string script = FindOption("--pilot", "");
    const std::string pictures = FindOption("--pictures", ".");

    if (!Resources::SetRoot(options.resources)) {
        std::cerr << "The folder " << options.resources << " is missing" << std::endl;
        return 1;
    }
    Window::Open(options.title);
    if (Window::IsVisible()) SoundDevice::Open();
    if (!Window::IsVisible() && script.empty()) {
        script = options.tour;
        std::cout << "There is no display here. The pilot plays " << script << " and puts pictures into "
                  << pictures << std::endl;
    }
    Engine::Start();
    int result = 0;
    if (script.empty())
        while (!Engine::IsQuitting()) Engine::RunFrame();
    else
        result = Play(script, pictures);
    Engine::Stop();
    SoundDevice::Close();
    Window::Close();
    return result;
}

}  // namespace engine
