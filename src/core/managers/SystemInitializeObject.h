#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Component.h"

// Gives every manager its initialisation once the bundles are complete. The start-up task makes it, runs
// Process and goes on when that ends.
class SystemInitializeObject : public Component {
    DESCRIBED_COMPONENT
public:
    // Never ends when a manager failed: the player is asked to restart.
    Routine Process();

    // False with the first manager that failed, and "[its name] reason".
    static bool CheckSingletonData(std::string& singletonName, std::string& initErrorMsg);

private:
    static void TouchComponentManagers();
    Routine FailInitializeToRestart(std::string errSingletonName, std::string errorMsg);
};
