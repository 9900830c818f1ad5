#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Callback.h"

// The social network's login prompt.
struct FBLogin {
    using Answer = Callback<void(int32_t, std::string)>;  // 0, -2 cancelled or -3 failed; the error text

    inline static const std::vector<std::string> readPermissions{"public_profile"};
    inline static const std::vector<std::string> publishPermissions{"publish_actions"};

    static void PromptForLogin(const Answer& callback, bool bAutoLogin);
    static bool HavePublishActions();
};
