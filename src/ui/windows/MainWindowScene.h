#pragma once

#include <string>

#include "assets/bundles/AssetBundleType.h"
#include "ui/windows/WindowType.h"

// The scene of each main window. Some types have none and cannot be loaded.
struct MainWindowScene {
    static std::string GetSceneName(WindowType type);  // empty without one
    static AssetBundleSceneType GetMainWindowBundleSceneType(WindowType type);
};
