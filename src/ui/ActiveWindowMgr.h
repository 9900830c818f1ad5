#pragma once

#include "core/SingletonComponent.h"
#include "engine/Routine.h"

// Steers a program window on a desktop; a phone has none.
class ActiveWindowMgr : public SingletonComponent<ActiveWindowMgr> {
    DESCRIBED_COMPONENT
public:
    Routine IE_UpdateCheckMouse(Ref<Object> obj);
};
