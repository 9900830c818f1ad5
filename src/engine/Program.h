#pragma once

#include <string>
#include <string_view>

namespace engine {

// The frame around a game: reads the command line, opens the window and runs frames until the end.
//
//     --pilot FILE         plays a script in place of a person, see pilot/Pilot.h
//     --pictures FOLDER    where its pictures go
//     --has-display        only tells by the exit code whether there is a display
//
// Where there is no display, the pilot plays the tour. A script always plays as a new installation, never on the
// person's account.
class Program {
public:
    struct Options {
        std::string title;
        // The folder or archive of what is part of the program; its first scene is the start.
        std::string resources;
        std::string tour;  // a script that shows what there is
    };

    // Answers the program's exit code.
    static int Run(const Options& options);

    // The word behind the option on the command line; of several the last one.
    static std::string FindOption(std::string_view name, std::string otherwise);
    static bool HasOption(std::string_view name);
};

// While it lives the game's data lie in a new folder, which goes with it. Throws when that cannot be made.
class PassingDataFolder {
public:
    PassingDataFolder();
    ~PassingDataFolder();
    PassingDataFolder(const PassingDataFolder&) = delete;

private:
    std::string path;
};

}  // namespace engine
