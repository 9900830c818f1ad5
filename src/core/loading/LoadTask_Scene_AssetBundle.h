#pragma once

#include <string>

#include "assets/bundles/AssetBundleMgr.h"
#include "core/loading/LoadTask_SceneBase.h"

// Loads scenes out of their bundles, and lets go of the bundles of the scenes before them.
class LoadTask_Scene_AssetBundle final : public LoadTask_SceneBase<AssetBundleSceneData> {
public:
    using LoadTask_SceneBase::AddSceneData;
    void AddSceneData(AssetBundleSceneType _scene_type, const std::string& path,
                      const std::string& _scene_name, const std::string& _locale_key) {
        AddSceneData({_scene_type, path, _scene_name, _locale_key});
    }

protected:
    bool IsSkipped(const AssetBundleSceneData& data) const override;
    const std::string& GetDescriptionKey(const AssetBundleSceneData& data) const override {
        return data.localeKeyDesc;
    }
    Routine LoadEntry(AssetBundleSceneData data, bool isAdditive, float first, float share) override;
};
