#pragma once

#include "core/Game.h"

#include <cstdint>

// The range of experience of one level of the account, and of the level after it. Both ends belong to it.
struct ExpData {
    int32_t curr_level = 0;
    int32_t curr_min_exp = 0;
    int32_t curr_max_exp = 0;
    int32_t next_level = 0;
    int32_t next_min_exp = 0;
    int32_t next_max_exp = 0;
};
