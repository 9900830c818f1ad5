#pragma once

#include <string>

#include "core/Game.h"
#include "data/ExpData.h"
#include "data/tables/DesignEnums.h"

// Small services around the account: levels, amounts of goods as text, why a feature is still closed.
struct Helper_Account {
    // The level of a total experience, and the range of that level.
    static int32_t FindAccountLevel(int32_t cur_exp, int32_t& min_exp, int32_t& max_exp);
    static int32_t GetLevelMaxExp();
    static bool IsvalidExpData(const ExpData* account_exp_table);

    // "999,999", and from a million on "1,234K" with a coloured unit.
    static std::string ConvertGoodsNumber(int32_t number);
    static std::string ConvertGoodsNumber(float number);  // without colour

    // Tells the player what opens the feature. Always false, so that callers can return it.
    static bool ShowContentsLockMsg(GDE_ContentsType contentType);
    // Popups wait that come before the tutorial.
    static bool CheckAutoPopupPrevTutorial();
};
