#pragma once

#include <string>
#include <typeinfo>

#include "core/Game.h"

// How both kinds of managers begin and end, see SingletonComponent.h and SingletonData.h.
class ManagerLife {
public:
    virtual ~ManagerLife() = default;

    // Runs InitInstance at the first call. False if it failed, then and at every later call.
    virtual bool Initialize();

    // Why the initialisation failed; empty without a failure. The player reads it in the restart box.
    std::string initInstanceError;

protected:
    // Throws on any thread but the game's. A server has no managers: where players run it, in a program of its own,
    // they would all be empty, though in tests it shares the game's.
    static void CheckThread(const std::type_info& asked);

    virtual bool InitInstance() { return true; }
    virtual void ReleaseInstance() {}

    void CallReleaseInstance();  // a failure is logged and holds nobody else up

    bool _initialized = false;
};
