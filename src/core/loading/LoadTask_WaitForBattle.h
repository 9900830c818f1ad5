#pragma once

#include "core/loading/LoadTask.h"

// Keeps the loading page up until the battle stage of the new map is ready.
class LoadTask_WaitForBattle final : public LoadTask {
public:
    LoadTask_WaitForBattle() : LoadTask(LoadTaskType::Custom) {}

    Routine OnProcess() override;
    void Destory() override {}

    bool SetFinish = false;  // ends the wait whatever the stage says
};
