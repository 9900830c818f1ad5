#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Type.h"

class GameRules;
struct Player;

// What an account has bought and redeemed. How often it bought a limited row is in its `shoplimitlist`.
struct Purchases {
    DESCRIBED_RECORD

    // Days count from 1970, in UTC.
    struct DailyGems {
        DESCRIBED_RECORD
        int32_t packageID = 0;
        int32_t paidDay = 0;  // up to which its gems were mailed
        int32_t lastDay = 0;
    };

    std::vector<std::string> payments;  // the store's orders that were delivered
    std::vector<DailyGems> dailyGems;
    std::vector<std::string> coupons;
};

// At a login and on a new day: forgets the counts whose time is over, and mails the gems of every day since the last one.
void VisitShop(Player& player, GameRules& rules);
