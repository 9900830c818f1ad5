#pragma once

#include <string>

#include "core/Game.h"

// What this build is, as the servers and the player are told.
namespace AppInfo {

struct RunTime {
    static constexpr const char* GAME_VERSION_AOS = "1.0.34";
    static constexpr int32_t STORE_VERSION_CODE_AOS = 34;  // sent in the version check
    static constexpr int32_t _AppVersion = STORE_VERSION_CODE_AOS;
    static constexpr const char* APP_ID_ANDROID = "com.quellwoodgames.cinderhold";

    static std::string curGameVersion() { return GAME_VERSION_AOS; }
};

}  // namespace AppInfo

using AppInfo::RunTime;

// Where this version lies on the content server.
struct ReleaseInfo {
    static constexpr const char* releaseFolderName = "Real";
    static constexpr const char* curVersionDownloadURL = "Real/Android/1_0_34/";
    static constexpr const char* BuildDate = "2019-01-07 19:06:23";

    // The base address of the content server, with a slash at the end, which the setting may lack.
    static std::string cdnBaseUrl();
};

struct DefGameConfig {
    static constexpr const char* CONFIG_FILENAME = "config.json";
};
