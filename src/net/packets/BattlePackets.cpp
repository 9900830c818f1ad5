/*
 * Lists, for each battle message declared in the header, its base and its own fields, as the
 * counterpart of DESCRIBED_RECORD inside the struct. There is no logic here; the header holds the
 * types and defaults, and this list has to keep step with it.
 */
#include "net/packets/BattlePackets.h"

// A request names CS_Base here, although its struct derives from Request with the message name.
// The fields stand in the order of their declaration; one that is added to a struct has to be
// added here as well, or the description lacks it.
DESCRIBE_DERIVED(CS_MapPlayContinue, CS_Base, mapType, mapID, sectorID, heroidx1, HP1, MP1, heroidx2, HP2,
                 MP2, heroidx3, HP3, MP3, hero1cool, hero2cool, hero3cool)
DESCRIBE_DERIVED(SC_MapPlayContinue, SC_Base, mapType, mapID, sectorID, continuecount, pricetype, value, cost,
                 heroidx1, HP1, MP1, heroidx2, HP2, MP2, heroidx3, HP3, MP3, hero1cool, hero2cool, hero3cool)
DESCRIBE_DERIVED(CS_MapPlayFinish, CS_Base, mapType, mapID, sectorID, playResult, playTime, clearLevel,
                 hpratio, heroidx1, HP1, MP1, heroidx2, HP2, MP2, heroidx3, HP3, MP3, hero1cool, hero2cool,
                 hero3cool, npc_HP, npc_MP, killlist, trophylist)
DESCRIBE_DERIVED(SC_MapPlayFinish, SC_Base, mapType, mapID, sectorID, sectorIndex, fatigue, lastrefreshtime,
                 corruption, dailydungeonticket, dailydungeontime, playResult, clearLevel, isfinishmap,
                 account_level, reward_accountexp, reward_itemexp, reward_gold, firstreward, rewardlist,
                 heroitemdata, ticket_idx, ticket_count, runeupgrade)
DESCRIBE_DERIVED(CS_MapPlayStart, CS_Base, mapType, mapID, sectorID, teamslot, heroidx1, HP1, MP1, heroidx2,
                 HP2, MP2, heroidx3, HP3, MP3, hero1cool, hero2cool, hero3cool, npc_HP, npc_MP)
DESCRIBE_DERIVED(SC_MapPlayStart, SC_Base, mapType, mapID, sectorID, clearCount, battleStatus, teamslot,
                 hero1_IDX, hero1_HP, hero1_MP, hero2_IDX, hero2_HP, hero2_MP, hero3_IDX, hero3_HP, hero3_MP,
                 hero1cool, hero2cool, hero3cool, npc_HP, npc_MP, sectorList, sectorIndex, continuecount,
                 killlist, trophylist, spawnerIDList, ticket_idx, ticket_count)
