#pragma once

#include "core/Game.h"

// Scenes that are loaded by name.
struct SceneNameConst {
    static constexpr const char* LOGIN_UI = "scLogin";
    static constexpr const char* LOBBY = "scLobby";
    static constexpr const char* LOBBY_UI = "lobbyUI";  // the lobby adds it to itself
    static constexpr const char* RESTART = "scRestart";
    static constexpr const char* BATTLE_UI_DEFAULT = "battleUI_Default";
};
