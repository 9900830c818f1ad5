#pragma once

#include <string>

#include "core/PlatformType.h"

// Where bundle files lie on this machine: "<folder><hash>-<crc>/<leaf of the bundle's name>.pak". The cache
// is the folder of the game's data; the bundles that ship with the program have a folder of their own.
namespace Bundle {

struct Path {
    static std::string DataStoragePath();  // with a slash at the end
    static std::string DataStorageRoot();  // without
    static std::string StreamingPath();
    static std::string StreamingURL();

    static std::string curPlatformName() { return "Android"; }
    static std::string PlatformName(PlatformType) { return "Android"; }

    static std::string SplitPackName(const std::string& name);
    static std::string MakePackFileName(const std::string& name);  // an empty name stays empty
};

}  // namespace Bundle

// Movies that ship with the program.
struct StreamingAssetFiles {
    static constexpr const char* GOOGLE_SPLASH_MOVIE = "Google_Splash.mp4";
    static constexpr const char* PROLOGUE_MOVIE = "Opening.mp4";
};
