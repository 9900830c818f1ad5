#pragma once

#include <string>

#include "assets/patch/DownloadTypes.h"
#include "engine/text/Json.h"

// Reads "config.json", the first file of every start: whether the game may start, and where its servers are.
struct GameConfigFile {
    static constexpr const char* KEY_ISSUE = "issue";
    static constexpr const char* KEY_ISSUE_TYPE = "issue_type";
    static constexpr const char* KEY_SERVICE = "service";
    static constexpr const char* KEY_SERVICE_TYPE = "service_type";
    static constexpr const char* KEY_GAME_SERVER_LIST = "game_server";
    static constexpr const char* KEY_CHAT_SERVER_LIST = "chat_server";
    static constexpr const char* KEY_CDN_SERVER_LIST = "cdn_server";
    static constexpr const char* KEY_FIXED_GAME_SERVER = "fixed_game_server";
    static constexpr const char* KEY_APP_VERSION = "app_version";
    static constexpr const char* KEY_BUNDLE_VERSION = "bundle_version";

    // True when the game may go on; the server addresses are known then. Else `error` holds the name of the
    // issue, or says what is wrong with the file.
    static bool Parse(const std::string& text, PatchIssue& issue, ServiceType& service,
                      bool& reDownloadAndParsing, std::string& error);
    // Missing for an empty text and for one that is no JSON; only the latter has an error.
    static JsonNode ParseJSON(const std::string& text, std::string& error);
    // Below which the patch list and the bundles of this version lie.
    static std::string GetPatchDownloadURL();
};
