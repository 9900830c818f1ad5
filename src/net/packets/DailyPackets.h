/*
 * Declares eight pairs of plain records, each a request and its reply. A request derives from
 * Request with its message name, a reply from SC_Base. Some values come in several replies,
 * dailydungeonpaycount for one in three of them, so whoever keeps such a value has to take it from
 * each.
 */
#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// Expeditions, stamina, tickets and the new day.

struct CS_BuyDailyTicket : Request<"buy_dailyticket"> {
    // No fields of its own: the message name is all this request adds.
    DESCRIBED_RECORD
};

struct SC_BuyDailyTicket : SC_Base {
    DESCRIBED_RECORD
    int32_t dailydungeonticket = 0;
    int32_t dailydungeonpaycount = 0;
    // This and the next two fields are named and typed as in SC_ExploreExtend, so both replies can
    // be booked in the same way.
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
};

struct CS_DevRefresh : Request<"dev_refresh"> {
    DESCRIBED_RECORD
    int32_t category = 0;
};

struct SC_DevRefresh : SC_Base {
    DESCRIBED_RECORD
    int32_t category = 0;
    ServerList<LimitItemInfo> shoplimitlist;
};

struct CS_DailyRefresh : Request<"user_daily_refresh"> {
    DESCRIBED_RECORD
};

struct SC_DailyRefresh : SC_Base {
    DESCRIBED_RECORD
    int32_t corruption = 0;
    int32_t corruptiontime = 0;
    int32_t dailydungeonpaycount = 0;
    int32_t current_time = 0;
    ServerList<ServerDefExploreBonus> explorebonus;
    Shared<ServerDefAttendance> attendance;  // with a new stamp only
};

struct CS_DailyDungeonTicketRefresh : Request<"user_dailydungeon_refresh"> {
    DESCRIBED_RECORD
};

struct SC_DailyDungeonTicketRefresh : SC_Base {
    DESCRIBED_RECORD
    int32_t dailydungeonticket = 0;
    int32_t dailydungeontime = 0;
    int32_t dailydungeonpaycount = 0;
};

struct CS_ExploreExtend : Request<"user_explore_extend"> {
    DESCRIBED_RECORD
};

struct SC_ExploreExtend : SC_Base {
    DESCRIBED_RECORD
    int16_t maxexplore = 0;
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
};

struct CS_ExploreFinish : Request<"user_explore_finish"> {
    DESCRIBED_RECORD
    int32_t id = 0;
    // Not repeated in the reply, unlike id and cancel; whoever needs it there has to remember it.
    uint8_t mode = 0;
    uint8_t cancel = 0;
};

struct SC_ExploreFinish : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    uint8_t cancel = 0;
    uint8_t bigwin = 0;
    ServerList<ServerDefReward> rewardlist;
    // A single reward beside the list, in a pointer that starts empty: test it before use.
    Shared<ServerDefReward> rewardrare;
    uint8_t bonusmapreset = 0;
};

struct CS_ExploreStart : Request<"user_explore_start"> {
    DESCRIBED_RECORD
    int32_t id = 0;
    int32_t npcid = 0;
};

struct SC_ExploreStart : SC_Base {
    DESCRIBED_RECORD
    int32_t id = 0;
    // The reply repeats id and npcid, so it can be handled without the request at hand.
    int32_t npcid = 0;
    uint8_t bonus = 0;
    int32_t cost = 0;
    int32_t gold = 0;
    int32_t finishtime = 0;
};

struct CS_FatigueRefresh : Request<"user_fatigue_refresh"> {
    DESCRIBED_RECORD
};

struct SC_FatigueRefresh : SC_Base {
    DESCRIBED_RECORD
    int32_t fatigue = 0;
    int32_t fatiguelasttime = 0;
};
