#pragma once

#include <string>

#include "assets/AssetBundleType.h"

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

    // Empty for kinds without a folder.
    static std::string GetPath(AssetBundleSceneType type);
    static std::string GetPath(AssetBundleType type);
};
