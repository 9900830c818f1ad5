#pragma once

#include <vector>

#include "core/loading/LoadTask.h"
#include "core/managers/GameMgr.h"

// What the scene tasks share: they load the scenes of their list one after the other, announce the change
// around it, and let each entry say on the loading page what it is. The first scene replaces the loaded ones,
// the others are added to it.
template <class Data> class LoadTask_SceneBase : public LoadTask {
public:
    LoadTask_SceneBase() : LoadTask(LoadTaskType::Scene) {}

    Routine OnProcess() final;
    void Destory() final { sceneList.clear(); }

    void AddSceneData(const Data& data) { sceneList.push_back(data); }

    std::vector<Data> sceneList;

protected:
    virtual bool IsSkipped(const Data& data) const = 0;
    virtual const std::string& GetDescriptionKey(const Data& data) const = 0;
    // `first` is the progress before this entry, `share` what the entry is worth.
    virtual Routine LoadEntry(Data data, bool isAdditive, float first, float share) = 0;
};

template <class Data> Routine LoadTask_SceneBase<Data>::OnProcess() {
    if (!sceneList.empty()) {
        GameMgr::OnChangeScene_Begin();
        const std::vector<Data> scenes = sceneList;
        const float share = 1 / static_cast<float>(scenes.size());
        for (size_t n = 0; n < scenes.size(); ++n) {
            if (IsSkipped(scenes[n])) continue;
            SetDescription_Locale(GetDescriptionKey(scenes[n]));
            co_await LoadEntry(scenes[n], n > 0, static_cast<float>(n) * share, share);
        }
        GameMgr::OnChangeScene_End();
    }
    OnTaskDone();
}
