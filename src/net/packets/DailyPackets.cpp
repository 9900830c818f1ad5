/*
 * Lists the base and the fields of the messages from the header, each request followed by its
 * reply. It has no logic of its own and must follow every change of a field there.
 */
#include "net/packets/DailyPackets.h"

// A request without fields still has its entry, with nothing but the base to name.
DESCRIBE_DERIVED(CS_BuyDailyTicket, CS_Base)
DESCRIBE_DERIVED(SC_BuyDailyTicket, SC_Base, dailydungeonticket, dailydungeonpaycount, pricetype, value, cost)
DESCRIBE_DERIVED(CS_DevRefresh, CS_Base, category)
DESCRIBE_DERIVED(SC_DevRefresh, SC_Base, category, shoplimitlist)
DESCRIBE_DERIVED(CS_DailyRefresh, CS_Base)
DESCRIBE_DERIVED(SC_DailyRefresh, SC_Base, corruption, corruptiontime, dailydungeonpaycount, current_time,
                 explorebonus, attendance)
DESCRIBE_DERIVED(CS_DailyDungeonTicketRefresh, CS_Base)
DESCRIBE_DERIVED(SC_DailyDungeonTicketRefresh, SC_Base, dailydungeonticket, dailydungeontime,
                 dailydungeonpaycount)
DESCRIBE_DERIVED(CS_ExploreExtend, CS_Base)
DESCRIBE_DERIVED(SC_ExploreExtend, SC_Base, maxexplore, pricetype, value, cost)
DESCRIBE_DERIVED(CS_ExploreFinish, CS_Base, id, mode, cancel)
DESCRIBE_DERIVED(SC_ExploreFinish, SC_Base, id, cancel, bigwin, rewardlist, rewardrare, bonusmapreset)
DESCRIBE_DERIVED(CS_ExploreStart, CS_Base, id, npcid)
DESCRIBE_DERIVED(SC_ExploreStart, SC_Base, id, npcid, bonus, cost, gold, finishtime)
DESCRIBE_DERIVED(CS_FatigueRefresh, CS_Base)
DESCRIBE_DERIVED(SC_FatigueRefresh, SC_Base, fatigue, fatiguelasttime)
