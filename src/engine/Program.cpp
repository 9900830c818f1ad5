#include "engine/Program.h"

#include <algorithm>
#include <iostream>
#include <string_view>

#include "engine/Device.h"
#include "engine/Engine.h"
#include "engine/Window.h"
#include "engine/pilot/Pilot.h"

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

// The word behind the option; empty when it was not given.
static std::string FindOption(std::string_view name) {
    const std::vector<std::string>& arguments = Device::Get().arguments;
    const auto found = std::find(arguments.begin(), arguments.end(), name);
    return found == arguments.end() || found + 1 == arguments.end() ? "" : found[1];
}

int Program::Run(const Options& options) {
    std::string script = FindOption("--pilot");
    std::string pictures = FindOption("--pictures");
    if (pictures.empty()) pictures = ".";

    Window::Open(options.title);
    if (!Window::IsVisible() && script.empty()) {
        script = options.tour;
        std::cout << "There is no display here. The pilot plays " << script << " and puts pictures into "
                  << pictures << std::endl;
    }
    Engine::Start();
    if (options.start != nullptr) options.start();
    int result = 0;
    if (script.empty())
        while (!Engine::IsQuitting()) Engine::RunFrame();
    else
        result = Play(script, pictures);
    Engine::Stop();
    Window::Close();
    return result;
}

}  // namespace engine
