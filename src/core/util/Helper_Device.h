#pragma once

#include <string>

#include "core/Game.h"

// The names that people know some devices by.
struct Helper_Device {
    static std::string GetIOSModelName();  // empty for every other device
    static bool IsLowMemoryModelDevice() { return false; }
};
