#pragma once

#include <string>

#include "assets/bundles/AssetBundleType.h"

// The folder of each kind of bundle. Bundles are named like their folders, in lower case.
struct AssetBundlePath {
    static constexpr const char* ASSET_BUNDLE_PATH = "RorEzadu/";
    static constexpr const char* ROOT_PATH = "Assets/RorEzadu/";
    static constexpr const char* ASSET_BUNDLE_SCENE_PATH = "Scenes/";
    static constexpr const char* SOUND_PATH = "Sounds/";
    static constexpr const char* CARTOON_PATH = "Cartoon/";
    static constexpr const char* UI_PATH = "UI/";
    static constexpr const char* UI_ICON_PATH = "UI/Icons/";
    static constexpr const char* ENVIRONMENT_PATH = "Environment/";
    static constexpr const char* LEVELS_PATH = "Scenes/LightmapLevels/";
    static constexpr const char* CINEMATIC_PATH = "Cinematic/";
    static constexpr const char* ChapterLevelPath = "level";
    static constexpr const char* ASSET_BUNDLE_SCENE_LOGIN = "Scenes/Login";
    static constexpr const char* UI_ICON_ACTOR = "UI/Icons/Actor";
    static constexpr const char* UI_BATTLE_K5 = "UI/UI_Battle_K5";
    static constexpr const char* UI_BATTLE_CDH = "UI/UI_Battle_CDH";
    static constexpr const char* ENV_LOBBY = "Environment/Env_Lobby";
    static constexpr const char* SHADER_PATH = "Shader";

    // Empty for kinds without a folder.
    static std::string GetPath(AssetBundleSceneType type);
    static std::string GetPath(AssetBundleType type);
};
