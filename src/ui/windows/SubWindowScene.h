#pragma once

#include "ui/windows/SubWindowType.h"
#include "ui/windows/WindowScenes.h"

// The sub-windows that can be loaded.
struct SubWindowScene : WindowScenes<SubWindowType> {
    static AssetBundleSceneType GetSubWindowBundleSceneType(SubWindowType type) { return GetBundle(type); }
};
