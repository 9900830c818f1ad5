/*
 * Describes the records nested in server replies and brings their two spellings together. Several
 * records can carry a value under a long name or under a key of one to three characters, and both
 * are members. After such a record has been read, Convert() copies the short members over the long
 * ones, which the rest of the program can then use. The short members are not cleared, so a later
 * call would overwrite changes made to the long ones since.
 */
#include "net/packets/ServerRecords.h"

// Where a record has short keys they are listed beside the long names, so either spelling can be
// read; the description itself does not link the two.
DESCRIBE(ServerDefAbility, type, value)
DESCRIBE(ServerDefAchieve, id, count, isreward, isnew, a, b, c, d)
DESCRIBE(ServerDefAttendance, attendanceDay, attendanceState, isReset, attendanceDate)
DESCRIBE(ServerDefBattleResultItem, itemidx, exp, addexp)
DESCRIBE(ServerDefCurrency, priceType, priceValue)
DESCRIBE(ServerDefCurrentBattle, mapType, mapID, sectorID, teamslot, sectorList, sectorIndex, playTime,
         heroidx1, HP1, MP1, heroidx2, HP2, MP2, heroidx3, HP3, MP3, hero1cool, hero2cool, hero3cool, npc_HP,
         npc_MP, battleStatus)
DESCRIBE(ServerDefExplore, id, bonus, npcid, finishtime)
DESCRIBE(ServerDefExploreBonus, id)
DESCRIBE(ServerDefGuideMission, id, count, isreward, a, b, c)
DESCRIBE(ServerDefHeroTalent, id, level, i, l)
DESCRIBE(ServerDefHero, heroidx, heroid, presetmaxslot, talent_list, talent_type, talent_unlock_type,
         spent_talent, add_talent, talent_point)
DESCRIBE(ServerDefHeroPreset, heroidx, slot, weapon, chest, helmet, back, neck, ring1, ring2, helmetoff)
DESCRIBE(ServerDefHeroTalentPreset, heroidx, talenttype, ultimate_skill, runeidx1, runeidx2, runeidx4, a, b,
         c, d, e, f)
DESCRIBE(ServerDefItem, itemidx, i, heroidx, hi, itemid, id, level, lv, exp, e, randomColorR, R, randomColorG,
         G, randomColorB, B, mainAbilityType, mT, mainAbilityValue, mV, primaryAbilityType, pT,
         primaryAbilityValue, pV, randomAbilityCount, rC, randomAbilityType1, rT1, randomAbilityValue1, rV1,
         randomAbilityType2, rT2, randomAbilityValue2, rV2, randomAbilityType3, rT3, randomAbilityValue3, rV3,
         jewelSlotCount, jC, jewelSlotID1, j1, jewelSlotID2, j2, jewelSlotID3, j3, enchanttype, eT,
         enchantcount, eC, islock, l)
DESCRIBE(ServerDefItemCraft, slot, craftid, rewardtype, rewardid, rewardlevel, rewardcount, finishtime,
         iscomplete)
DESCRIBE(ServerDefItemJewel, jewelidx, jewelid, count, a, b, c)
DESCRIBE(ServerDefItemMaterial, itemidx, itemid, count, a, b, c)
DESCRIBE(ServerDefItemRune, runeidx, heroidx, runeid, level, a, b, c, d)
DESCRIBE(ServerDefKillMission, type, param, count)
DESCRIBE(ServerDefMail, mailidx, mailType, eventId, rewardType, rewardID, rewardCount, rewardType2, rewardID2,
         rewardCount2, rewardType3, rewardID3, rewardCount3, expireDate, senderuseridx, param, subject,
         contents)
DESCRIBE(ServerDefMap, mapType, mapID, clearTime, clearCount, clearLevel, a, b, c, d, e)
DESCRIBE(ServerDefMission, id, count, isreward, isnew, a, b, c, d)
DESCRIBE(ServerDefReward, createType, type, value, param, newcount, itemidx, itemid, level, randomColorR,
         randomColorG, randomColorB, mainAbilityType, mainAbilityValue, primaryAbilityType,
         primaryAbilityValue, randomAbilityCount, randomAbilityType1, randomAbilityValue1, randomAbilityType2,
         randomAbilityValue2, randomAbilityType3, randomAbilityValue3, jewelSlotCount)
DESCRIBE(ServerDefRewardDisaaemble, type, itemidx, itemid, param)
DESCRIBE(ServerDefRuneUpgrade, count, maplevel)
DESCRIBE(ServerDefTalentResetRune, slot, runeidx, heroidx)
DESCRIBE(ServerDefTalentUnlock, heroidx, talent_unlock_type, ultimate_skillid)
DESCRIBE(ServerDefTeam, slot, leaderslot, heroidx1, heroslot1, heroidx2, heroslot2, heroidx3, heroslot3)
DESCRIBE(ServerDefTrophyAchieve, id, param)
DESCRIBE(ServerDefTutorial, id)
DESCRIBE(ServerDefUnlockContent, id)
DESCRIBE(LimitItemInfo, productid, resetdate, count)

void ServerDefAchieve::Convert() {
    // A zero in a counts as a record without short keys, and the long-named fields stay as they
    // are. Otherwise all four are replaced, zeros included: a = 7, b = 3, c = 1, d = 0 gives id 7,
    // count 3, isreward 1 and isnew 0.
    if (a == 0) return;
    id = a;
    count = b;
    isreward = c;
    isnew = d;
}

void ServerDefGuideMission::Convert() {
    if (a == 0) return;
    id = a;
    count = b;
    // The mapping ends at c, because a guide mission has no isnew.
    isreward = c;
}

void ServerDefHeroTalent::Convert() {
    // There is no test for zero here, so id and level are replaced on each call, even by zeros.
    // Values that were set under the long names do not survive it.
    id = i;
    level = l;
}

void ServerDefHero::Convert() {
    // A hero without a talent list is left alone; without this test the loop would go through a
    // null list.
    if (!talent_list) return;
    for (const Shared<ServerDefHeroTalent>& talent : *talent_list) talent->Convert();
}

void ServerDefHeroTalentPreset::Convert() {
    if (a == 0) return;
    heroidx = a;
    talenttype = b;
    ultimate_skill = c;
    runeidx1 = d;
    runeidx2 = e;
    // The last key goes to runeidx4, not to a third rune: d, e and f fill runeidx1, runeidx2 and
    // runeidx4.
    runeidx4 = f;
}

void ServerDefItem::Convert() {
    // The test is on i, the short key of itemidx. In this record id is a short key too, the one
    // for itemid, so it must not be taken for the item's own number.
    if (i == 0) return;
    itemidx = i;
    // Copied even when hi is 0, so a heroidx set earlier does not remain.
    heroidx = hi;
    itemid = id;
    level = lv;
    exp = e;
    randomColorR = R;
    randomColorG = G;
    randomColorB = B;
    mainAbilityType = mT;
    mainAbilityValue = mV;
    primaryAbilityType = pT;
    primaryAbilityValue = pV;
    randomAbilityCount = rC;
    randomAbilityType1 = rT1;
    randomAbilityValue1 = rV1;
    randomAbilityType2 = rT2;
    randomAbilityValue2 = rV2;
    randomAbilityType3 = rT3;
    randomAbilityValue3 = rV3;
    jewelSlotCount = jC;
    jewelSlotID1 = j1;
    jewelSlotID2 = j2;
    jewelSlotID3 = j3;
    enchanttype = eT;
    enchantcount = eC;
    // The letter l means islock here but level in ServerDefHeroTalent; short keys have a meaning
    // only within their own record.
    islock = l;
}

void ServerDefItemJewel::Convert() {
    if (a == 0) return;
    jewelidx = a;
    jewelid = b;
    count = c;
}

void ServerDefItemMaterial::Convert() {
    // Only a decides, so a count of zero still gets through: a = 9, b = 40, c = 0 gives itemidx 9,
    // itemid 40 and count 0.
    if (a == 0) return;
    itemidx = a;
    itemid = b;
    count = c;
}

void ServerDefItemRune::Convert() {
    if (a == 0) return;
    runeidx = a;
    // The hero comes second, before the kind of rune, so b and c must not be swapped.
    heroidx = b;
    runeid = c;
    level = d;
}

void ServerDefMap::Convert() {
    // The key tested is the map type, not the map's number: with a at 0 the values in b to e are
    // ignored.
    if (a == 0) return;
    mapType = a;
    mapID = b;
    clearTime = c;
    clearCount = d;
    clearLevel = e;
}

void ServerDefMission::Convert() {
    // Uses the same letters as ServerDefAchieve. This serves the daily, weekly and personal
    // missions alike, as they share the record.
    if (a == 0) return;
    id = a;
    count = b;
    isreward = c;
    isnew = d;
}
