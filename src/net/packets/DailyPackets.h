#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// Expeditions, stamina, tickets and the new day.

struct CS_BuyDailyTicket : CS_Base {
    DESCRIBED_RECORD
    CS_BuyDailyTicket() { cmd = "buy_dailyticket"; }
};

struct SC_BuyDailyTicket : SC_Base {
    DESCRIBED_RECORD

    int32_t dailydungeonticket = 0;
    int32_t dailydungeonpaycount = 0;
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
};

struct CS_DevRefresh : CS_Base {
    DESCRIBED_RECORD
    CS_DevRefresh() { cmd = "dev_refresh"; }

    int32_t category = 0;
};

struct SC_DevRefresh : SC_Base {
    DESCRIBED_RECORD

    int32_t category = 0;
    ServerList<LimitItemInfo> shoplimitlist;
};

struct CS_DailyRefresh : CS_Base {
    DESCRIBED_RECORD
    CS_DailyRefresh() { cmd = "user_daily_refresh"; }
};

struct SC_DailyRefresh : SC_Base {
    DESCRIBED_RECORD

    int32_t corruption = 0;
    int32_t corruptiontime = 0;
    int32_t dailydungeonpaycount = 0;
    int32_t current_time = 0;
    ServerList<ServerDefExploreBonus> explorebonus;
};

struct CS_DailyDungeonTicketRefresh : CS_Base {
    DESCRIBED_RECORD
    CS_DailyDungeonTicketRefresh() { cmd = "user_dailydungeon_refresh"; }
};

struct SC_DailyDungeonTicketRefresh : SC_Base {
    DESCRIBED_RECORD

    int32_t dailydungeonticket = 0;
    int32_t dailydungeontime = 0;
    int32_t dailydungeonpaycount = 0;
};

struct CS_ExploreExtend : CS_Base {
    DESCRIBED_RECORD
    CS_ExploreExtend() { cmd = "user_explore_extend"; }
};

struct SC_ExploreExtend : SC_Base {
    DESCRIBED_RECORD

    int16_t maxexplore = 0;
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
};

struct CS_ExploreFinish : CS_Base {
    DESCRIBED_RECORD
    CS_ExploreFinish() { cmd = "user_explore_finish"; }

    int32_t id = 0;
    uint8_t mode = 0;
    uint8_t cancel = 0;
};

struct SC_ExploreFinish : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    uint8_t cancel = 0;
    uint8_t bigwin = 0;
    ServerList<ServerDefReward> rewardlist;
    Shared<ServerDefReward> rewardrare;
    uint8_t bonusmapreset = 0;
};

struct CS_ExploreStart : CS_Base {
    DESCRIBED_RECORD
    CS_ExploreStart() { cmd = "user_explore_start"; }

    int32_t id = 0;
    int32_t npcid = 0;
};

struct SC_ExploreStart : SC_Base {
    DESCRIBED_RECORD

    int32_t id = 0;
    int32_t npcid = 0;
    uint8_t bonus = 0;
    int32_t cost = 0;
    int32_t gold = 0;
    int32_t finishtime = 0;
};

struct CS_FatigueRefresh : CS_Base {
    DESCRIBED_RECORD
    CS_FatigueRefresh() { cmd = "user_fatigue_refresh"; }
};

struct SC_FatigueRefresh : SC_Base {
    DESCRIBED_RECORD

    int32_t fatigue = 0;
    int32_t fatiguelasttime = 0;
};
