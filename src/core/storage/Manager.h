#pragma once

#include "core/Game.h"

namespace DataStorage {

// All sections together.
class Manager {
public:
    static void Init();  // loads them; the last step of the start-up
    static void Reset();
    static void Logout() {}  // the device keeps its settings
};

}  // namespace DataStorage
