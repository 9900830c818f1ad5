#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/world/Lasting.h"
#include "net/NetTypes.h"

namespace engine {
class JsonNode;
}

// Where the servers are, by kind, and which kind is in use; all of it from the configuration file. An address
// must begin with https, except on this very machine: any other one reads as missing.
class ServerConfig {
public:
    using Addresses = std::map<GameServerType, std::string>;

    static constexpr const char* KEY_LAST_SERVICE_GAME_SERVER_KEY = "KEY_LAST_SERVICE_GAME_SERVER_KEY";

    // Takes over the whole file. False without one.
    static bool Init(const JsonNode& node);
    static void GetServerInfo(const JsonNode& root, std::string_view key, Addresses& result);

    static const Addresses& gameServerURL() { return *_gameServerURL; }
    static const Addresses& chatServerURL() { return *_chatServerURL; }
    static const Addresses& cdnServerURL() { return *_cdnServerURL; }
    // Base addresses for the kind in use; empty when there is none.
    static std::string CurGameServerIP();
    static std::string CurChatServerIP();
    static std::string CurCDNServerIP();
    static bool IsSafeAddress(std::string_view address);

    static GameServerType curGameServerType();  // the one that the file pins, else the selected one
    static void SetCurGameServerType(GameServerType type);
    static GameServerType fixedServer() { return *_fixedGameServerType; }
    static std::vector<std::string> GetValidServerNames();

    static bool IsServiceGameServerType(GameServerType) { return false; }
    static void SaveLastServiceGameServer(GameServerType type);
    static GameServerType LoadLastServiceGameServer();
    static bool HasLastServiceGameServer() { return IsServiceGameServerType(LoadLastServiceGameServer()); }

    inline static Lasting<int32_t> _appVersion;
    inline static Lasting<int32_t> _bundleVersion;
    // What the server answered to the version check.
    inline static Lasting<bool> _hasMinClientVersion;
    inline static Lasting<int32_t> _minClientVersion;
    inline static Lasting<int32_t> _forceUpdate;

private:
    inline static Lasting<Addresses> _gameServerURL;
    inline static Lasting<Addresses> _chatServerURL;
    inline static Lasting<Addresses> _cdnServerURL;
    inline static Lasting<GameServerType> _curGameServerType{GameServerType::Unknown};
    inline static Lasting<GameServerType> _fixedGameServerType{GameServerType::Unknown};
};
