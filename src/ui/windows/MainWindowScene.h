#pragma once

#include "ui/windows/WindowScenes.h"
#include "ui/windows/WindowType.h"

// The main windows that can be loaded.
struct MainWindowScene : WindowScenes<WindowType> {
    static AssetBundleSceneType GetMainWindowBundleSceneType(WindowType type) { return GetBundle(type); }
};
