#pragma once

#include <functional>
#include <iosfwd>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/world/Object.h"

namespace engine {

class LogRecorder;

// A command that could not be carried out. The text says which, why, and what was on the screen instead.
struct PilotError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Plays by script, for tests and for people (`--pilot file`). It drives the clocks by hand, so a minute of
// play takes a moment; only answers of the network are waited for in real time.
//
// One command a line; `#` begins a comment; arguments with blanks stand in double quotes. Objects go by their
// name or the end of their path ("list/row"), positions are in pixels from the bottom left corner. Whatever
// waits gives up after `patience`, or after the seconds that the command ends with.
//
//     wait scene Lobby             until the scene is loaded
//     wait object list/row         until such an object is active
//     wait window ShopWindow       until a component of that type, or else an object of that name, is active
//     wait text "Welcome"          until a visible text contains it
//     wait no text "Loading" 30    the other way, for each of these
//     see text "Gold"              the same at once: fails if it is not so; `see no ...` fails if it is
//     tap Start                    an object, or else a visible text, as soon as a finger reaches it
//     tap 640 360                  at once, also where InputSystem::CanPress says no
//     drag 100 360 900 360 0.5     from, to, seconds
//     type "some text"             into the field that is being edited
//     enter                        the return key
//     back                         the back key
//     run 2.5                      seconds; or: run 3 frames
//     screen 1920 1080             another screen size
//     picture lobby                writes lobby.png
//     print                        the visible texts and controls as an indented tree
//     log                          what was logged since the last time
//
// A game adds commands of its own with AddCommand.
class Pilot {
public:
    Pilot();
    ~Pilot();
    Pilot(const Pilot&) = delete;

    std::string pictures = ".";  // the folder for them
    float patience = 10;         // in seconds

    // One command, or several lines of them. Throws PilotError at the first that fails.
    void Run(std::string_view commands);
    // The same from a file, whose name and line the error tells.
    void RunFile(const std::string& path);

    // Where `print` and `log` write; standard output unless set.
    void SetOutput(std::ostream& stream) { output = &stream; }

    int32_t CountPictures() const { return pictureCount; }

    using Words = std::vector<std::string>;  // the first is the command's name
    struct Command {
        std::string_view name;
        size_t fewestArguments;
        std::function<void(Pilot&, const Words&)> run;  // throws PilotError
        std::string_view usage;
    };
    static bool AddCommand(Command command);  // answers true, for a constant that a source file initialises
    // Runs frames until `isDone`; false when that took too long.
    bool RunUntil(const std::function<bool()>& isDone, float seconds);

private:
    static std::vector<Command>& Commands();

    void RunLines(std::string_view lines, const std::string& file);
    void RunWords(const Words& words);

    void Wait(const Words& words);
    void See(const Words& words);
    void Tap(const Words& words);
    void Drag(const Words& words);
    void Type(const Words& words);
    void PressEnter(const Words& words);
    void PressBack(const Words& words);
    void RunTime(const Words& words);
    void SetScreen(const Words& words);
    void TakePicture(const Words& words);
    void Print(const Words& words);
    void PrintLog(const Words& words);

    void RunFrames(int32_t count);

    std::unique_ptr<LogRecorder> log;
    std::ostream* output;
    int32_t pictureCount = 0;
};

}  // namespace engine
