#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The machine as the game sees it. It is found out at the first call and can be replaced, which is how tests
// and scripted runs put the game on another machine.
class Device {
public:
    struct Properties {
        int32_t screenWidth = 1280;
        int32_t screenHeight = 720;
        bool isFullScreen = false;
        std::string model;
        std::string language;  // its English name: "English", "Korean", "ChineseSimplified"; or "Unknown"
        int32_t memoryMegabytes = 0;
        int32_t graphicsMemoryMegabytes = 0;  // 0 where nobody can tell
        std::vector<std::string> arguments;   // of the command line; the first is the program
    };
    // May be written to. The window follows the screen size.
    static Properties& Get();

    // Belongs to this installation and is the same at every start.
    static std::string GetId();
    static void SetId(std::string id);  // until the program ends; empty: its own again

    // Whether there is any network beyond this machine. What is set here holds until the program ends.
    static bool HasNetwork();
    static void SetNetwork(bool reachable);

    // After how many seconds without a touch the screen goes dark. -1: never; -2: when the system wants it.
    static void SetSleepTimeout(int32_t seconds);
    static int32_t GetSleepTimeout();

    // The back key went down in this frame. The window and scripts press it.
    static bool IsBackPressed();
    static void PressBack();

    // Opens a web page outside the game; false for anything but http and https. Every page is recorded, and
    // shown when the game itself is on a display.
    static bool OpenPage(std::string_view address);
    static const std::vector<std::string>& OpenedPages();

    static bool IsOnDisplay();  // a person can see what the game opens
};

}  // namespace engine
