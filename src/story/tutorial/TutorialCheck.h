#pragma once

#include <string>
#include <vector>

class TutorialDataStorage;

// Looks for what the script names and the content lacks: texts, stories, pictures, windows. It asks the running
// game.
struct TutorialCheck {
    // One line for each: "Tutorial 12: there is no text tutorial_12_1". Empty when all is there.
    static std::vector<std::string> Run(const TutorialDataStorage& script);
};
