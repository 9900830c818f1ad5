#pragma once

#include "core/Game.h"
#include "net/ServerList.h"

struct ServerDefBattleResultItem;

// What the server paid for the sector that just ended; zeros until it has answered.
struct SectorResult {
    int32_t accountExp = 0;
    int32_t rewardGold = 0;
    int32_t itemExp = 0;
    ServerList<ServerDefBattleResultItem> resultItemList;  // may be absent
};
