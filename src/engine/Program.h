#pragma once

#include <string>

namespace engine {

// The frame around a game: reads the command line, opens the window and runs frames until the end.
//
//     --pilot FILE         plays a script in place of a person, see pilot/Pilot.h
//     --pictures FOLDER    where its pictures go
//
// Where there is no display, the pilot plays the tour.
class Program {
public:
    struct Options {
        std::string title;
        std::string resources;  // folder or archive of what is part of the program; its first scene is the start
        std::string tour;       // a script that shows what there is
    };

    // Answers the program's exit code.
    static int Run(const Options& options);
};

}  // namespace engine
