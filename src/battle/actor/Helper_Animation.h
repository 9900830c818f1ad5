#pragma once

#include <string_view>

#include "data/sync/AnimationTypes.h"

// Between the names of actions and animation states. The two ways are not each other's reverse.
struct Helper_Animation {
    static ANIM_STATE ConvertAnimState(std::string_view action_type);  // END for an unknown one
    static std::string_view ConvertAnimState(ANIM_STATE anim_state);   // empty for most
};
