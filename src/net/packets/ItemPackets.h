/*
 * Defines the requests and replies for equipment, crafting, enchanting, socketing, item use and
 * rune upgrades. Crafting and enchanting each take two exchanges, a start and a finish, while the
 * others are settled by one. Replies report what was used up as index and count fields beside the
 * result, so the receiver can update its own records from the reply. The types hold data only, and
 * the numeric fields start at zero.
 */
#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// Equipment, runes, jewels and the smithy.

struct CS_CraftSlotUnlock : Request<"craft_slot_unlock"> {
    // CS_CraftSlotUnlock{} is complete as it stands, since Request() has already set cmd.
    DESCRIBED_RECORD
};

struct SC_CraftSlotUnlock : SC_Base {
    DESCRIBED_RECORD
    uint8_t slotcount = 0;
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
};

struct CS_HeroItemDisaaemble : Request<"hero_equipitem_disassemble"> {
    // cmd gets hero_equipitem_disassemble, whatever the type is called. The list has no
    // initializer, so the caller has to supply the vector; a single item goes as a list of one.
    DESCRIBED_RECORD
    Shared<std::vector<uint64_t>> itemidxlist;
};

struct SC_HeroItemDisaaemble : SC_Base {
    DESCRIBED_RECORD
    Shared<std::vector<uint64_t>> itemidxlist;
    // These entries are described by type, itemidx, itemid and param only, so code written for the
    // larger ServerDefReward does not fit them.
    ServerList<ServerDefRewardDisaaemble> rewardlist;
};

struct CS_HeroEquipItemLock : Request<"hero_equipitem_lock"> {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint8_t islock = 0;
};

struct SC_HeroEquipItemLock : SC_Base {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint8_t islock = 0;
};

struct CS_EquipItemReinforce : Request<"hero_equipitem_reinforce"> {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
};

struct SC_EquipItemReinforce : SC_Base {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint64_t main_idx1 = 0;
    int16_t main_count1 = 0;
    int32_t cost = 0;
    int32_t usercost = 0;
    uint16_t itemlevel = 0;
    int32_t exp = 0;
};

struct CS_InvenExtendCount : Request<"inven_extend_count"> {
    DESCRIBED_RECORD
};

struct SC_InvenExtendCount : SC_Base {
    DESCRIBED_RECORD
    int16_t invenequipcount = 0;
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
};

struct CS_ItemCraftFinish : Request<"item_craft_finish"> {
    DESCRIBED_RECORD
    uint8_t slot = 0;
    int32_t craftid = 0;
    uint8_t mode = 0;
};

struct SC_ItemCraftFinish : SC_Base {
    DESCRIBED_RECORD
    uint8_t slot = 0;
    int32_t craftid = 0;
    int32_t rewardtype = 0;
    // If i is set in this item, its Convert() has to run before itemid, level and the other
    // long-named fields are read.
    Shared<ServerDefItem> rewarditem;
    uint8_t mode = 0;
    uint64_t itemidx = 0;
    int16_t itemcount = 0;
};

struct CS_ItemCraftStart : Request<"item_craft_start"> {
    DESCRIBED_RECORD
    uint8_t slot = 0;
    int32_t craftid = 0;
    int32_t main_per1 = 0;
    int32_t main_per2 = 0;
    int32_t main_per3 = 0;
};

struct SC_ItemCraftStart : SC_Base {
    DESCRIBED_RECORD
    uint8_t slot = 0;
    int32_t craftid = 0;
    uint64_t recipe_idx = 0;
    int16_t recipe_count = 0;
    // Index and count belong together by number: main_idx2 goes with main_count2, and sub_idx1
    // with sub_count1. Each pair starts as index 0 and count 0.
    uint64_t main_idx1 = 0;
    uint64_t main_idx2 = 0;
    uint64_t main_idx3 = 0;
    int16_t main_count1 = 0;
    int16_t main_count2 = 0;
    int16_t main_count3 = 0;
    uint64_t sub_idx1 = 0;
    uint64_t sub_idx2 = 0;
    int16_t sub_count1 = 0;
    int16_t sub_count2 = 0;
    int32_t finishtime = 0;
    int32_t rewarditemid = 0;
};

// Finishing names an enchantindex where starting names an enchanttype; the reply to the finish
// carries both.
struct CS_ItemEnchantFinish : Request<"item_enchant_finish"> {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint8_t enchantindex = 0;
};

struct SC_ItemEnchantFinish : SC_Base {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint8_t enchantindex = 0;
    uint8_t enchanttype = 0;
    uint8_t type = 0;
    int16_t value = 0;
};

struct CS_ItemEnchantStart : Request<"item_enchant_start"> {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint8_t enchanttype = 0;
};

struct SC_ItemEnchantStart : SC_Base {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint8_t enchanttype = 0;
    uint8_t enchantcount = 0;
    uint64_t main_idx1 = 0;
    uint64_t main_idx2 = 0;
    uint64_t main_idx3 = 0;
    int16_t main_count1 = 0;
    int16_t main_count2 = 0;
    int16_t main_count3 = 0;
    int32_t cost = 0;
    int32_t usercost = 0;
    // Each entry has a type and a value, the same two names that SC_ItemEnchantFinish uses for its
    // single pair.
    ServerList<ServerDefAbility> abilitylist;
};

// Look for this exchange by its word, item_jewel_material_craft_start, which does not follow the
// name of the type.
struct CS_ItemCraftMaterailStart : Request<"item_jewel_material_craft_start"> {
    DESCRIBED_RECORD
    int32_t craftid = 0;
    int32_t multicraft = 0;
};

struct SC_ItemCraftMaterialStart : SC_Base {
    DESCRIBED_RECORD
    int32_t craftid = 0;
    uint64_t main_idx1 = 0;
    uint64_t main_idx2 = 0;
    uint64_t main_idx3 = 0;
    int16_t main_count1 = 0;
    int16_t main_count2 = 0;
    int16_t main_count3 = 0;
    int32_t resultitemtype = 0;
    int32_t resultitemid = 0;
    // Only 16 bits and signed, so 32767 is the largest count it can report, although multicraft in
    // the request has 32 bits.
    int16_t resultitemcount = 0;
    int32_t finishtime = 0;
    int32_t itemcrafttype = 0;
    // A ServerDefReward here, while SC_ItemCraftFinish uses the same field name for a
    // ServerDefItem; the two cannot be handled by the same code.
    Shared<ServerDefReward> rewarditem;
    int32_t costtype = 0;
    int32_t cost = 0;
    int32_t usercost = 0;
};

struct CS_ItemSocketing : Request<"item_socketing"> {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
};

struct SC_ItemSocketing : SC_Base {
    DESCRIBED_RECORD
    uint64_t itemidx = 0;
    uint8_t slotcount = 0;
    int32_t spent_currency = 0;
    int32_t cur_currency = 0;
    uint64_t material_itemidx = 0;
    int16_t material_count = 0;
};

struct CS_ItemUse : Request<"item_use"> {
    DESCRIBED_RECORD
    uint64_t idx = 0;
    // Starts at 0, not 1, so a caller who wants a single use has to set it.
    int32_t usecount = 0;
    int32_t heroidx = 0;
};

struct SC_ItemUse : SC_Base {
    DESCRIBED_RECORD
    uint64_t idx = 0;
    int32_t usecount = 0;
    int32_t heroidx = 0;
    int32_t count = 0;
    int32_t value1 = 0;
    int32_t value2 = 0;
    ServerList<ServerDefReward> rewardlist;
};

struct CS_RuneUpgrade : Request<"rune_upgrade"> {
    DESCRIBED_RECORD
    uint64_t idx = 0;
};

struct SC_RuneUpgrade : SC_Base {
    DESCRIBED_RECORD
    uint64_t idx = 0;
    // Separate from packet_status: the header tells whether the server handled the request, and
    // this number belongs to the upgrade itself. Check the header first.
    uint8_t result = 0;
    int32_t level = 0;
    int32_t upgradecount = 0;
};
