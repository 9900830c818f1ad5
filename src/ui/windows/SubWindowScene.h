#pragma once

#include <string>

#include "assets/bundles/AssetBundleType.h"
#include "ui/windows/SubWindowType.h"

// The scene of each sub-window. Some types have none and cannot be loaded.
struct SubWindowScene {
    static std::string GetSceneName(SubWindowType type);  // empty without one
    static AssetBundleSceneType GetSubWindowBundleSceneType(SubWindowType type);
};
