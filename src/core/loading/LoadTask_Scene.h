#pragma once

#include <string>

#include "core/loading/LoadTask_SceneBase.h"

DESCRIBED_ENUM(ELoadSceneType, int32_t, LoadType_None = 0, LoadType_Name, LoadType_Index)

// One of the scenes that ship with the program, by its index in their list or by name, and the text key that
// the loading page shows meanwhile.
struct SLoadSceneData {
    DESCRIBED_RECORD
    ELoadSceneType scene_type = ELoadSceneType::LoadType_None;  // None: left out
    std::string scene_name;
    int32_t scene_index = -1;
    std::string localeKey_desc;

    SLoadSceneData() = default;
    SLoadSceneData(int32_t index, std::string localeKey)
        : scene_type(ELoadSceneType::LoadType_Index), scene_index(index),
          localeKey_desc(std::move(localeKey)) {}
    SLoadSceneData(std::string name, std::string localeKey)
        : scene_type(ELoadSceneType::LoadType_Name), scene_name(std::move(name)),
          localeKey_desc(std::move(localeKey)) {}

    bool IsIndex() const { return scene_type == ELoadSceneType::LoadType_Index; }
};

// Loads scenes at once.
class LoadTask_Scene : public LoadTask_SceneBase<SLoadSceneData> {
public:
    using LoadTask_SceneBase::AddSceneData;
    void AddSceneData(int32_t sceneIndex, const std::string& localeKey) {
        AddSceneData({sceneIndex, localeKey});
    }
    void AddSceneData(const std::string& sceneName, const std::string& localeKey) {
        AddSceneData(SLoadSceneData(sceneName, localeKey));
    }

protected:
    bool IsSkipped(const SLoadSceneData& data) const override;
    const std::string& GetDescriptionKey(const SLoadSceneData& data) const override {
        return data.localeKey_desc;
    }
    Routine LoadEntry(SLoadSceneData data, bool isAdditive, float first, float share) override;
};

// Loads them in the background.
class LoadTask_Scene_Async final : public LoadTask_Scene {
protected:
    Routine LoadEntry(SLoadSceneData data, bool isAdditive, float first, float share) override;
};
