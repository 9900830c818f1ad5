#pragma once

#include <string>

#include "core/Game.h"

// What others know the device by.
struct Helper_Device {
    // For every service but the game server. The device's own identifier opens a guest's account; this one is made
    // from it and does not lead back.
    static std::string GetServiceId();
    static std::string GetIOSModelName();  // empty for every other device
    static bool IsLowMemoryModelDevice() { return false; }
};
