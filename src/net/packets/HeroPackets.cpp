/*
 * Lists, for each hero and team message, the fields it adds to its header, so that
 * DESCRIBE_DERIVED can tie them to the type and to CS_Base or SC_Base. Header fields such as cmd
 * and packet_status stay out, since PacketBase.cpp describes them once for all messages. Each
 * reply repeats the fields of its request, and some add results of their own.
 */
#include "net/packets/HeroPackets.h"

// The base named is CS_Base although the struct derives from Request, because Request adds only a
// static word and no field of its own. A field added to a struct has to be added here too, or its
// description does not include it.
DESCRIBE_DERIVED(CS_HeroHelmetOff, CS_Base, heroidx, presetslot, helmetoff)
DESCRIBE_DERIVED(SC_HelmetOff, SC_Base, heroidx, presetslot, helmetoff)
DESCRIBE_DERIVED(CS_HeroItemEquipPreset, CS_Base, heroidx, presetslot, itemslottype, itemidx)
DESCRIBE_DERIVED(SC_HeroItemEquipPreset, SC_Base, heroidx, presetslot, itemslottype, itemidx, preitemidx,
                 newheroidx)
DESCRIBE_DERIVED(CS_HeroRuneEquipPreset, CS_Base, heroidx, talent_type, runeslot, runeidx)
DESCRIBE_DERIVED(SC_HeroRuneEquipPreset, SC_Base, heroidx, talent_type, runeslot, runeidx, unequipruneidx,
                 unequipruneheroidx)
DESCRIBE_DERIVED(CS_HeroJewelEquip, CS_Base, itemidx, jewelslot, jewelidx)
DESCRIBE_DERIVED(SC_HeroJewelEquip, SC_Base, itemidx, jewelslot, jewelidx, jewelid, jewelcount)
DESCRIBE_DERIVED(CS_HeroSkillDeck, CS_Base, heroidx, talent_type, skillslot, skillid)
DESCRIBE_DERIVED(SC_HeroSkillDeck, SC_Base, heroidx, talent_type, skillslot, skillid, rune_target_idx,
                 rune_source_slot, rune_source_idx, rune_target_heroidx)
DESCRIBE_DERIVED(CS_HeroTalentChange, CS_Base, heroidx, talent_type)
DESCRIBE_DERIVED(SC_HeroTalentChange, SC_Base, heroidx, talent_type)
DESCRIBE_DERIVED(CS_HeroTalentLearn, CS_Base, heroidx, talent_id, talent_type)
DESCRIBE_DERIVED(SC_HeroTalentLearn, SC_Base, heroidx, talent_id, talent_point, spent_talent, talent_list,
                 talent_type)
DESCRIBE_DERIVED(CS_HeroTalentReset, CS_Base, heroidx, talent_type)
DESCRIBE_DERIVED(SC_HeroTalentReset, SC_Base, heroidx, talent_type, talent_point, spent_talent, talent_list,
                 item_idx, item_count, pricetype, value, cost, runelist, talent_preset)
DESCRIBE_DERIVED(CS_HeroTeam, CS_Base, mapType, slot, heroidx_1, heroidx_2, heroidx_3)
DESCRIBE_DERIVED(SC_HeroTeam, SC_Base, mapType, slot, heroidx_1, heroidx_2, heroidx_3)
DESCRIBE_DERIVED(CS_TeamLeaderUpdate, CS_Base, presetslot, leaderslot)
DESCRIBE_DERIVED(SC_TeamLeaderUpdate, SC_Base, presetslot, leaderslot)
