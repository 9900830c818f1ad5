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
        std::string tour;            // a script that shows what there is
        void (*start)() = nullptr;   // makes the first scene, if no list of scenes names one
    };

    // Answers the program's exit code.
    static int Run(const Options& options);
};

}  // namespace engine
