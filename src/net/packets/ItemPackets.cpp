/*
 * Describes the fields of the messages for equipment, runes, crafting, enchanting and item use,
 * each on top of its CS_Base or SC_Base header. The lists are input for the macro and hold no
 * logic. Numbered fields such as main_idx1 to main_idx3 and main_count1 to main_count3 stand in
 * two groups, so an index and its count are matched by their number, not by their position.
 */
#include "net/packets/ItemPackets.h"

// An empty field list is enough here: the request adds nothing to the header, and cmd alone says
// what is wanted. In the other lists each name must be spelled exactly like the member in the
// struct. The name is also the key under which the value travels, so renaming a member changes
// what is exchanged with the server.
DESCRIBE_DERIVED(CS_CraftSlotUnlock, CS_Base)
DESCRIBE_DERIVED(SC_CraftSlotUnlock, SC_Base, slotcount, pricetype, value, cost)
DESCRIBE_DERIVED(CS_HeroItemDisaaemble, CS_Base, itemidxlist)
DESCRIBE_DERIVED(SC_HeroItemDisaaemble, SC_Base, itemidxlist, rewardlist)
DESCRIBE_DERIVED(CS_HeroEquipItemLock, CS_Base, itemidx, islock)
DESCRIBE_DERIVED(SC_HeroEquipItemLock, SC_Base, itemidx, islock)
DESCRIBE_DERIVED(CS_EquipItemReinforce, CS_Base, itemidx)
DESCRIBE_DERIVED(SC_EquipItemReinforce, SC_Base, itemidx, main_idx1, main_count1, cost, usercost, itemlevel,
                 exp)
DESCRIBE_DERIVED(CS_InvenExtendCount, CS_Base)
DESCRIBE_DERIVED(SC_InvenExtendCount, SC_Base, invenequipcount, pricetype, value, cost)
DESCRIBE_DERIVED(CS_ItemCraftFinish, CS_Base, slot, craftid, mode)
DESCRIBE_DERIVED(SC_ItemCraftFinish, SC_Base, slot, craftid, rewardtype, rewarditem, mode, itemidx, itemcount)
DESCRIBE_DERIVED(CS_ItemCraftStart, CS_Base, slot, craftid, main_per1, main_per2, main_per3)
DESCRIBE_DERIVED(SC_ItemCraftStart, SC_Base, slot, craftid, recipe_idx, recipe_count, main_idx1, main_idx2,
                 main_idx3, main_count1, main_count2, main_count3, sub_idx1, sub_idx2, sub_count1, sub_count2,
                 finishtime, rewarditemid)
DESCRIBE_DERIVED(CS_ItemEnchantFinish, CS_Base, itemidx, enchantindex)
DESCRIBE_DERIVED(SC_ItemEnchantFinish, SC_Base, itemidx, enchantindex, enchanttype, type, value)
DESCRIBE_DERIVED(CS_ItemEnchantStart, CS_Base, itemidx, enchanttype)
DESCRIBE_DERIVED(SC_ItemEnchantStart, SC_Base, itemidx, enchanttype, enchantcount, main_idx1, main_idx2,
                 main_idx3, main_count1, main_count2, main_count3, cost, usercost, abilitylist)
DESCRIBE_DERIVED(CS_ItemCraftMaterailStart, CS_Base, craftid, multicraft)
DESCRIBE_DERIVED(SC_ItemCraftMaterialStart, SC_Base, craftid, main_idx1, main_idx2, main_idx3, main_count1,
                 main_count2, main_count3, resultitemtype, resultitemid, resultitemcount, finishtime,
                 itemcrafttype, rewarditem, costtype, cost, usercost)
DESCRIBE_DERIVED(CS_ItemSocketing, CS_Base, itemidx)
DESCRIBE_DERIVED(SC_ItemSocketing, SC_Base, itemidx, slotcount, spent_currency, cur_currency,
                 material_itemidx, material_count)
DESCRIBE_DERIVED(CS_ItemUse, CS_Base, idx, usecount, heroidx)
DESCRIBE_DERIVED(SC_ItemUse, SC_Base, idx, usecount, heroidx, count, value1, value2, rewardlist)
DESCRIBE_DERIVED(CS_RuneUpgrade, CS_Base, idx)
DESCRIBE_DERIVED(SC_RuneUpgrade, SC_Base, idx, result, level, upgradecount)
