/*
 * Reads the server addresses and versions from the configuration and answers which address applies
 * now. Init fills one map per service through GetServerInfo; the Cur... methods then look up the
 * kind that curGameServerType gives. Until Init has run with a node, those lookups come back
 * empty.
 */
#include "net/ServerConfig.h"

#include "engine/platform/Http.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Json.h"

static GameServerType ToServerType(std::string_view name) {
    // Names that match no member of the enum become Unknown, which for the pinned server means
    // that none is pinned.
    const EnumMember* const member = TypeOf<GameServerType>().FindMember(name);
    return member == nullptr ? GameServerType::Unknown : static_cast<GameServerType>(member->value);
}

bool ServerConfig::Init(const JsonNode& node) {
    // Emptied before the node is checked, so a failed Init leaves no old addresses behind. The two
    // versions keep their values in that case.
    _gameServerURL->clear();
    _chatServerURL->clear();
    _cdnServerURL->clear();
    *_fixedGameServerType = GameServerType::Unknown;
    if (!node) return false;
    GetServerInfo(node, "game_server", *_gameServerURL);
    GetServerInfo(node, "chat_server", *_chatServerURL);
    GetServerInfo(node, "cdn_server", *_cdnServerURL);
    *_fixedGameServerType = ToServerType(node["fixed_game_server"].Text());
    *_appVersion = node["app_version"].Int();
    *_bundleVersion = node["bundle_version"].Int();
    return true;
}

void ServerConfig::GetServerInfo(const JsonNode& root, std::string_view key, Addresses& result) {
    if (!root || key.empty()) return;
    result.clear();
    const JsonNode& list = root[key];
    if (!list) return;
    // Names outside this list are ignored. A listed name whose address is missing or refused still
    // gets an entry, with empty text.
    for (const std::string& name : GetValidServerNames()) {
        std::string address = list[name].Text();
        if (!address.empty() && !IsSafeAddress(address)) {
            Log::Error("the address of " + name + " in " + std::string(key) +
                       " is refused: it must begin with https");
            address.clear();
        }
        result.emplace(ToServerType(name), address);
    }
}

bool ServerConfig::IsSafeAddress(std::string_view address) {
    return address.starts_with("https://") ||
           (address.starts_with("http://") && HttpExchange::IsOnThisMachine(address));
}

static std::string Find(const ServerConfig::Addresses& addresses) {
    const auto found = addresses.find(ServerConfig::curGameServerType());
    return found == addresses.end() ? "" : found->second;
}

std::string ServerConfig::CurGameServerIP() { return Find(*_gameServerURL); }
std::string ServerConfig::CurChatServerIP() { return Find(*_chatServerURL); }
std::string ServerConfig::CurCDNServerIP() { return Find(*_cdnServerURL); }

GameServerType ServerConfig::curGameServerType() {
    // While a server is pinned, a selection is stored but does not show here.
    return *_fixedGameServerType != GameServerType::Unknown ? *_fixedGameServerType : *_curGameServerType;
}

void ServerConfig::SetCurGameServerType(GameServerType type) {
    if (type == *_curGameServerType) return;
    *_curGameServerType = type;
    SaveLastServiceGameServer(type);
}

std::vector<std::string> ServerConfig::GetValidServerNames() {
    // These serve both as keys in the configuration and as enum names, so a new one needs a member
    // of GameServerType too.
    return {"Dev", "Dev_QA", "Real", "Real_QA", "IOS_TEST"};
}

void ServerConfig::SaveLastServiceGameServer(GameServerType type) {
    // Overwrites an older entry with Unknown instead of leaving it in place.
    const GameServerType saved = IsServiceGameServerType(type) ? type : GameServerType::Unknown;
    Preferences::SetText(KEY_LAST_SERVICE_GAME_SERVER_KEY, EnumName(saved));
}

GameServerType ServerConfig::LoadLastServiceGameServer() {
    // Stored by name, so renaming a member of the enum makes earlier entries read as Unknown.
    return ToServerType(Preferences::GetText(KEY_LAST_SERVICE_GAME_SERVER_KEY));
}
