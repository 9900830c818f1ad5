/*
 * Loads one scene from its bundle per entry, after the level bundles held so far have been
 * unloaded.
 */
#include "core/loading/LoadTask_Scene_AssetBundle.h"

bool LoadTask_Scene_AssetBundle::IsSkipped(const AssetBundleSceneData& data) const {
    return data.sceneType == AssetBundleSceneType::None;
}

Routine LoadTask_Scene_AssetBundle::LoadEntry(AssetBundleSceneData data, bool isAdditive, float first,
                                              float share) {
    co_await EndOfFrame();
    AssetBundleMgr::Instance()->UnloadAllLevelAssetBundles();
    AssetBundleMgr::Instance()->LoadLevel(data.sceneType, data._path, data.sceneName, isAdditive);
    co_await NextFrame();
    // With two scenes the bar stands at 0.45 after the first and 0.95 after the second.
    SetProgress(first + share * 0.9f);
}
