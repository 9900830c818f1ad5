#pragma once

#include <string>
#include <vector>

#include "net/ServerConfig.h"

// The game server in use, and the player's country.
class GameServer {
public:
    static constexpr const char* AUTH_APPEND = "/api/interface.php";
    static constexpr GameServerType DEFAULT_GAME_SERVER_TYPE = GameServerType::Real;

    static std::string curBaseAddress() { return ServerConfig::CurGameServerIP(); }
    static std::string curAuthServerAddress() { return curBaseAddress() + AUTH_APPEND; }  // takes requests
    static std::string curGameserverAddress() { return curBaseAddress(); }

    // Before the configuration file is read. True when the address of that server is known.
    static bool InitDefaultAuthServer() {
        ServerConfig::SetCurGameServerType(DEFAULT_GAME_SERVER_TYPE);
        return !curBaseAddress().empty();
    }
    // There is one for all regions and languages.
    static GameServerType GetDefaultGameServerType() { return DEFAULT_GAME_SERVER_TYPE; }
    static GameServerType NetworkIPToGameServer() { return DEFAULT_GAME_SERVER_TYPE; }
    static GameServerType SystemLanguageToGameServer() { return DEFAULT_GAME_SERVER_TYPE; }
    static std::vector<std::string> GetAuthServerNames() { return ServerConfig::GetValidServerNames(); }

    static const std::string& countryCode() { return *_countryCode; }
    static void SetCountryCode(const std::string& code) {
        if (!code.empty()) *_countryCode = code;
    }

private:
    inline static Lasting<std::string> _countryCode;
};
