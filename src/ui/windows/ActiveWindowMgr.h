#pragma once

#include "core/managers/SingletonComponent.h"
#include "engine/world/Routine.h"

// Hides things that the next press is meant to end.
class ActiveWindowMgr : public SingletonComponent<ActiveWindowMgr> {
    DESCRIBED_COMPONENT
public:
    Routine IE_UpdateCheckMouse(Ref<SceneObject> obj);  // for the caller to run
};
