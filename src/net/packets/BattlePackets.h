/*
 * Declares plain records for three exchanges with the server: a battle starts, is continued or
 * finishes. Each request carries its message name as a template argument and has a reply that
 * repeats the map and the sector. Hero values travel as numbered fields for three places and not
 * as a list. Plain number fields start at 0, so one that nobody fills cannot be told from a real
 * 0.
 */
#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"
#include "net/NetTypes.h"

// How a battle starts, goes on and ends.

struct CS_MapPlayContinue : Request<"map_play_continue"> {
    // Pairs with the DESCRIBE_DERIVED entry for this struct in the .cpp, which names the fields
    // again.
    DESCRIBED_RECORD
    GDE_MapType mapType{};
    int32_t mapID = 0;
    int32_t sectorID = 0;
    // Three values belong to each place, so a change for one hero has to be made for 1, 2 and 3
    // alike.
    int32_t heroidx1 = 0;
    int32_t HP1 = 0;
    int32_t MP1 = 0;
    int32_t heroidx2 = 0;
    int32_t HP2 = 0;
    int32_t MP2 = 0;
    int32_t heroidx3 = 0;
    int32_t HP3 = 0;
    int32_t MP3 = 0;
    int32_t hero1cool = 0;
    int32_t hero2cool = 0;
    int32_t hero3cool = 0;
};

struct SC_MapPlayContinue : SC_Base {
    DESCRIBED_RECORD
    GDE_MapType mapType{};
    int32_t mapID = 0;
    int32_t sectorID = 0;
    int32_t continuecount = 0;
    // A plain number, while CurrencyMgr takes a GDE_PriceType: it needs a cast on the way there.
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
    int32_t heroidx1 = 0;
    int32_t HP1 = 0;
    int32_t MP1 = 0;
    int32_t heroidx2 = 0;
    int32_t HP2 = 0;
    int32_t MP2 = 0;
    int32_t heroidx3 = 0;
    int32_t HP3 = 0;
    int32_t MP3 = 0;
    int32_t hero1cool = 0;
    int32_t hero2cool = 0;
    int32_t hero3cool = 0;
};

struct CS_MapPlayFinish : Request<"map_play_finish"> {
    DESCRIBED_RECORD
    GDE_MapType mapType{};
    int32_t mapID = 0;
    int32_t sectorID = 0;
    QWPlayResult playResult{};
    int32_t playTime = 0;
    int32_t clearLevel = 0;
    int32_t hpratio = 0;
    int32_t heroidx1 = 0;
    int32_t HP1 = 0;
    int32_t MP1 = 0;
    int32_t heroidx2 = 0;
    int32_t HP2 = 0;
    int32_t MP2 = 0;
    int32_t heroidx3 = 0;
    int32_t HP3 = 0;
    int32_t MP3 = 0;
    int32_t hero1cool = 0;
    int32_t hero2cool = 0;
    int32_t hero3cool = 0;
    int32_t npc_HP = 0;
    int32_t npc_MP = 0;
    ServerList<ServerDefKillMission> killlist;
    ServerList<ServerDefTrophyAchieve> trophylist;
};

struct SC_MapPlayFinish : SC_Base {
    DESCRIBED_RECORD
    GDE_MapType mapType{};
    int32_t mapID = 0;
    int32_t sectorID = 0;
    int32_t sectorIndex = 0;
    int32_t fatigue = 0;
    int32_t lastrefreshtime = 0;
    int32_t corruption = 0;
    int32_t dailydungeonticket = 0;
    int32_t dailydungeontime = 0;
    // This and clearLevel are in the request too; playTime, hpratio and the hero values have no
    // counterpart in the reply.
    QWPlayResult playResult{};
    int32_t clearLevel = 0;
    int32_t isfinishmap = 0;
    int32_t account_level = 0;
    int32_t reward_accountexp = 0;
    int32_t reward_itemexp = 0;
    int32_t reward_gold = 0;
    // Starts as an empty pointer, so test it before use.
    Shared<ServerDefReward> firstreward;
    ServerList<ServerDefReward> rewardlist;
    ServerList<ServerDefBattleResultItem> heroitemdata;
    // 64 bits wide, unlike mapID or sectorID: a copy in an int32_t would cut it.
    uint64_t ticket_idx = 0;
    int32_t ticket_count = 0;
    Shared<ServerDefRuneUpgrade> runeupgrade;
};

struct CS_MapPlayStart : Request<"map_play_start"> {
    DESCRIBED_RECORD
    GDE_MapType mapType{};
    int32_t mapID = 0;
    int32_t sectorID = 0;
    // Apart from this and the two npc values, the request has the same fields as
    // CS_MapPlayContinue.
    int32_t teamslot = 0;
    int32_t heroidx1 = 0;
    int32_t HP1 = 0;
    int32_t MP1 = 0;
    int32_t heroidx2 = 0;
    int32_t HP2 = 0;
    int32_t MP2 = 0;
    int32_t heroidx3 = 0;
    int32_t HP3 = 0;
    int32_t MP3 = 0;
    int32_t hero1cool = 0;
    int32_t hero2cool = 0;
    int32_t hero3cool = 0;
    int32_t npc_HP = 0;
    int32_t npc_MP = 0;
};

struct SC_MapPlayStart : SC_Base {
    DESCRIBED_RECORD
    GDE_MapType mapType{};
    int32_t mapID = 0;
    int32_t sectorID = 0;
    int32_t clearCount = 0;
    int32_t battleStatus = 0;
    int32_t teamslot = 0;
    // The counterpart of heroidx1, HP1 and MP1 in the request, under other names.
    int32_t hero1_IDX = 0;
    int32_t hero1_HP = 0;
    int32_t hero1_MP = 0;
    int32_t hero2_IDX = 0;
    int32_t hero2_HP = 0;
    int32_t hero2_MP = 0;
    int32_t hero3_IDX = 0;
    int32_t hero3_HP = 0;
    int32_t hero3_MP = 0;
    int32_t hero1cool = 0;
    int32_t hero2cool = 0;
    int32_t hero3cool = 0;
    int32_t npc_HP = 0;
    int32_t npc_MP = 0;
    // A pointer to a list, so there are two ways to have nothing: no list, or an empty one.
    Shared<std::vector<int32_t>> sectorList;
    int32_t sectorIndex = 0;
    int32_t continuecount = 0;
    ServerList<ServerDefKillMission> killlist;
    ServerList<ServerDefTrophyAchieve> trophylist;
    Shared<std::vector<int32_t>> spawnerIDList;
    uint64_t ticket_idx = 0;
    int32_t ticket_count = 0;
};
