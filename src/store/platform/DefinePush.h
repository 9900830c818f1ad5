#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "store/platform/PushType.h"

// The ids and texts of the local notifications.
struct DefinePush {
    static int32_t GetPushID(PushType type);  // 0 for what is no notification
    // Title and message; both empty for what is no notification.
    static std::vector<std::string> GetPushMessage(PushType type, const std::string& explore_name);
    static std::string PushStateType(int32_t state);
};
