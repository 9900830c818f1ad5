#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The machine as the game sees it. Everything is found out at the first call and can be replaced, which is how
// tests and scripted runs put the game on another machine.
class Device {
public:
    struct Properties {
        int32_t screenWidth = 1280;
        int32_t screenHeight = 720;
        bool isFullScreen = false;
        std::string model;
        std::string id;                // of this installation; the same at every start
        std::string language;          // its English name: "English", "Korean", "ChineseSimplified", "Unknown"
        int32_t memoryMegabytes = 0;
        int32_t graphicsMemoryMegabytes = 0;
        std::vector<std::string> arguments;  // of the command line, with the program's name
    };
    // May be written to. The window follows the screen size.
    static Properties& Get();

    // Whether any network can be reached.
    static bool HasNetwork();
    static void SetNetwork(bool reachable);

    // The back key: went down since the last frame. The window and scripts press it.
    static bool IsBackPressed();
    static void PressBack();

    // Ends the program after this frame.
    static void Quit();
    static bool IsQuitting();

    // Opens a web page outside the game; false for anything but http and https. Pages are always recorded, and
    // shown when there is a display.
    static bool OpenPage(std::string_view address);
    static const std::vector<std::string>& OpenedPages();

    // Called by the engine at the start of each frame.
    static void Update();
    // As at the start of the program.
    static void Reset();
};

}  // namespace engine
