#pragma once

#include "core/LoadTask.h"

// The start of the game behind the intro page, from the configuration to the login scene.
class LoadTask_GameInitialize final : public LoadTask {
public:
    LoadTask_GameInitialize() : LoadTask(LoadTaskType::Initialize) {}

    Routine OnProcess() override;
    void Destory() override {}

    bool _waitRetryConfigParsing = true;
};
