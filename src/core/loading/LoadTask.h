#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Routine.h"
#include "engine/world/Shared.h"
#include "engine/world/Type.h"

// The lists of a load, in the order in which they run.
DESCRIBED_ENUM(LoadTaskType, int32_t, Initialize = 0, PatchInit, PatchLoad, System, Scene, Cache, Prefab,
               Custom, End)

// One piece of a load, see LoadTaskMgr. Its work is a routine that ends with OnTaskDone.
class LoadTask : public SharedSelf<LoadTask> {
public:
    explicit LoadTask(LoadTaskType taskType) : taskType(taskType) {}
    virtual ~LoadTask() = default;

    virtual Routine OnProcess() = 0;
    virtual void Destory() = 0;  // after the load: lets go of what the task holds

    float progress() const { return _progress; }  // 0 to 1
    bool isDone() const { return _isDone; }

    LoadTaskType taskType;

    void OnTaskDone();
    void SetProgress(float value);
    void IncreaseProgress(float maxProgress, float interval);

protected:
    Routine WaitProgress(float yieldProgress, float interval);  // adds the interval each frame

    // What the loading page says meanwhile.
    void SetDescription(const std::string& desc);
    void SetDescription_Locale(const std::string& key, const std::vector<std::string>& arg = {});

private:
    float _progress = 0;
    bool _isDone = false;
};
