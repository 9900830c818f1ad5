#pragma once

#include <set>
#include <string>

#include "core/Game.h"
#include "engine/world/Lasting.h"

// The codes that were sent since the program began, whatever came of them.
struct UsedCoupon {
    static void UseCoupon(const std::string& code) { usedList->insert(code); }
    static bool IsUsedCoupon(const std::string& code) { return usedList->contains(code); }

    inline static Lasting<std::set<std::string>> usedList;
};
