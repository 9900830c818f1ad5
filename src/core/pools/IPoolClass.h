#pragma once

#include "core/Game.h"

// Something that SelfPoolMgr empties at a restart.
class IPoolClass {
public:
    virtual ~IPoolClass() = default;
    virtual void Release() = 0;
};
