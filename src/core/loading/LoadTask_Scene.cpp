/*
 * Loads the scenes that ship with the program, in one call or in the background, as entries of the
 * loop in LoadTask_SceneBase. That loop leaves out what IsSkipped names and awaits LoadEntry for
 * each other entry, which turns its own advance into a part of the whole bar.
 */
#include "core/loading/LoadTask_Scene.h"

#include "engine/platform/Log.h"
#include "engine/world/Scene.h"

DESCRIBE(SLoadSceneData, scene_type, scene_name, scene_index, localeKey_desc)

namespace {

SceneLoadMode ModeOf(bool isAdditive) { return isAdditive ? SceneLoadMode::Additive : SceneLoadMode::Single; }

}  // namespace

bool LoadTask_Scene::IsSkipped(const SLoadSceneData& data) const {
    return data.scene_type == ELoadSceneType::LoadType_None;
}

Routine LoadTask_Scene::LoadEntry(SLoadSceneData data, bool isAdditive, float first, float share) {
    if (data.IsIndex())
        Scenes::Load(data.scene_index, ModeOf(isAdditive));
    else
        Scenes::Load(data.scene_name, ModeOf(isAdditive));
    co_await NextFrame();
    SetProgress(first + share);
}

Routine LoadTask_Scene_Async::LoadEntry(SLoadSceneData data, bool isAdditive, float first, float share) {
    const Shared<SceneLoad> load = data.IsIndex()
                                       ? Scenes::LoadInBackground(data.scene_index, ModeOf(isAdditive))
                                       : Scenes::LoadInBackground(data.scene_name, ModeOf(isAdditive));
    // An unknown scene gives no load object; the entry ends here and the base class goes on with
    // the next one.
    if (!load) {
        if (Log::IsDebugBuild())
            Log::Error(data.IsIndex() ? "Unknown sceneIndex : " + std::to_string(data.scene_index)
                                      : "Unknown sceneName : " + data.scene_name);
        co_return;
    }
    while (!load->isDone) {
        // For the second of four scenes, first and share are both 0.25, so a half loaded scene
        // shows 0.375.
        SetProgress(first + share * load->progress);
        co_await NextFrame();
    }
}
