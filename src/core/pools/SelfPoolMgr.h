#pragma once

#include "core/Game.h"

class IPoolClass;
class SelfPoolObject;

// Knows every pool outside ObjectPoolMgr, from its making to its end, and empties them all at each restart.
class SelfPoolMgr {
public:
    static void Add(SelfPoolObject* _obj);
    static void Add(IPoolClass* _class);
    static void Remove(SelfPoolObject* _obj);
    static void Remove(IPoolClass* _class);

    static void Release();
    static void ReleaseObjects();
    static void ReleaseClasses();
};
