#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Type.h"
#include "net/ServerList.h"

// What replies carry. Several records arrive with their long keys or, to save traffic, with keys of one or two
// letters; Convert copies the short form onto the long one, and whoever loads such a record calls it first.

// One ability roll.
struct ServerDefAbility {
    DESCRIBED_RECORD

    uint8_t type = 0;
    int16_t value = 0;
};

// Achievement progress.
struct ServerDefAchieve {
    DESCRIBED_RECORD

    int32_t id = 0;
    int32_t count = 0;
    uint8_t isreward = 0;
    uint8_t isnew = 0;

    // The short form.
    int32_t a = 0;
    int32_t b = 0;
    uint8_t c = 0;
    uint8_t d = 0;

    void Convert();
};

// Attendance state at login.
struct ServerDefAttendance {
    DESCRIBED_RECORD

    int32_t attendanceDay = 0;
    bool attendanceState = false;  // copied into the account's IsTodayAttendance
    bool isReset = false;
    int32_t attendanceDate = 0;
};

// Experience of one equipped item after a battle.
struct ServerDefBattleResultItem {
    DESCRIBED_RECORD

    uint64_t itemidx = 0;
    int32_t exp = 0;
    int32_t addexp = 0;
};

// One currency amount.
struct ServerDefCurrency {
    DESCRIBED_RECORD

    int32_t priceType = 0;  // a GDE_PriceType
    int32_t priceValue = 0;
};

// The battle left unfinished, at login.
struct ServerDefCurrentBattle {
    DESCRIBED_RECORD

    int32_t mapType = 0;
    int32_t mapID = 0;
    int32_t sectorID = 0;
    int32_t teamslot = 0;
    Shared<std::vector<int32_t>> sectorList;
    int32_t sectorIndex = 0;
    int32_t playTime = 0;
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
    int32_t battleStatus = 0;
};

// A running expedition.
struct ServerDefExplore {
    DESCRIBED_RECORD

    int32_t id = 0;
    uint8_t bonus = 0;
    int32_t npcid = 0;
    int32_t finishtime = 0;  // server seconds
};

// An expedition with a bonus.
struct ServerDefExploreBonus {
    DESCRIBED_RECORD

    int32_t id = 0;
};

// Guide mission progress.
struct ServerDefGuideMission {
    DESCRIBED_RECORD

    int32_t id = 0;
    uint8_t count = 0;
    uint8_t isreward = 0;

    // The short form.
    int32_t a = 0;
    uint8_t b = 0;
    uint8_t c = 0;

    void Convert();
};

// A learned talent.
struct ServerDefHeroTalent {
    DESCRIBED_RECORD

    int32_t id = 0;
    int32_t level = 0;

    // The short form.
    int32_t i = 0;
    int32_t l = 0;

    void Convert();
};

// An owned hero.
struct ServerDefHero {
    DESCRIBED_RECORD

    int32_t heroidx = 0;  // the hero's serial
    int32_t heroid = 0;   // its definition
    int32_t presetmaxslot = 0;
    ServerList<ServerDefHeroTalent> talent_list;
    int32_t talent_type = 0;
    int32_t talent_unlock_type = 0;
    int32_t spent_talent = 0;
    int32_t add_talent = 0;
    int32_t talent_point = 0;

    void Convert();
};

// A hero's equipment preset.
struct ServerDefHeroPreset {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t slot = 0;
    uint64_t weapon = 0;  // item serial, 0 = empty
    uint64_t chest = 0;   // item serial, 0 = empty
    uint64_t helmet = 0;  // item serial, 0 = empty
    uint64_t back = 0;    // item serial, 0 = empty
    uint64_t neck = 0;    // item serial, 0 = empty
    uint64_t ring1 = 0;   // item serial, 0 = empty
    uint64_t ring2 = 0;   // item serial, 0 = empty
    uint8_t helmetoff = 0;
};

// A hero's set per talent type.
struct ServerDefHeroTalentPreset {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t talenttype = 0;
    int32_t ultimate_skill = 0;
    uint64_t runeidx1 = 0;
    uint64_t runeidx2 = 0;
    uint64_t runeidx4 = 0;

    // The short form.
    int32_t a = 0;
    int32_t b = 0;
    int32_t c = 0;
    uint64_t d = 0;
    uint64_t e = 0;
    uint64_t f = 0;

    void Convert();
};

// An owned equipment item.
struct ServerDefItem {
    DESCRIBED_RECORD

    uint64_t itemidx = 0;
    int32_t heroidx = 0;
    int32_t itemid = 0;
    uint16_t level = 0;
    int32_t exp = 0;
    uint8_t randomColorR = 0;
    uint8_t randomColorG = 0;
    uint8_t randomColorB = 0;
    uint8_t mainAbilityType = 0;
    int16_t mainAbilityValue = 0;
    uint8_t primaryAbilityType = 0;
    int16_t primaryAbilityValue = 0;
    uint8_t randomAbilityCount = 0;
    uint8_t randomAbilityType1 = 0;
    int16_t randomAbilityValue1 = 0;
    uint8_t randomAbilityType2 = 0;
    int16_t randomAbilityValue2 = 0;
    uint8_t randomAbilityType3 = 0;
    int16_t randomAbilityValue3 = 0;
    uint8_t jewelSlotCount = 0;
    int32_t jewelSlotID1 = 0;
    int32_t jewelSlotID2 = 0;
    int32_t jewelSlotID3 = 0;
    uint8_t enchanttype = 0;
    uint8_t enchantcount = 0;
    uint8_t islock = 0;

    // The short form.
    uint64_t i = 0;
    int32_t hi = 0;
    int32_t id = 0;
    uint16_t lv = 0;
    int32_t e = 0;
    uint8_t R = 0;
    uint8_t G = 0;
    uint8_t B = 0;
    uint8_t mT = 0;
    int16_t mV = 0;
    uint8_t pT = 0;
    int16_t pV = 0;
    uint8_t rC = 0;
    uint8_t rT1 = 0;
    int16_t rV1 = 0;
    uint8_t rT2 = 0;
    int16_t rV2 = 0;
    uint8_t rT3 = 0;
    int16_t rV3 = 0;
    uint8_t jC = 0;
    int32_t j1 = 0;
    int32_t j2 = 0;
    int32_t j3 = 0;
    uint8_t eT = 0;
    uint8_t eC = 0;
    uint8_t l = 0;

    void Convert();
};

// A smithy slot.
struct ServerDefItemCraft {
    DESCRIBED_RECORD

    uint8_t slot = 0;
    int32_t craftid = 0;
    int32_t rewardtype = 0;
    int32_t rewardid = 0;
    int32_t rewardlevel = 0;
    int32_t rewardcount = 0;
    int32_t finishtime = 0;  // server seconds
    uint8_t iscomplete = 0;
};

// An owned jewel stack.
struct ServerDefItemJewel {
    DESCRIBED_RECORD

    uint64_t jewelidx = 0;
    int32_t jewelid = 0;
    int16_t count = 0;

    // The short form.
    uint64_t a = 0;
    int32_t b = 0;
    int16_t c = 0;

    void Convert();
};

// An owned material stack.
struct ServerDefItemMaterial {
    DESCRIBED_RECORD

    uint64_t itemidx = 0;
    int32_t itemid = 0;
    int16_t count = 0;

    // The short form.
    uint64_t a = 0;
    int32_t b = 0;
    int16_t c = 0;

    void Convert();
};

// An owned rune.
struct ServerDefItemRune {
    DESCRIBED_RECORD

    uint64_t runeidx = 0;
    int32_t heroidx = 0;
    int32_t runeid = 0;
    uint16_t level = 0;

    // The short form.
    uint64_t a = 0;
    int32_t b = 0;
    int32_t c = 0;
    uint16_t d = 0;

    void Convert();
};

// A kill mission of a battle.
struct ServerDefKillMission {
    DESCRIBED_RECORD

    GDE_MissionType type{};
    int32_t param = 0;
    int32_t count = 0;
};

// A mail.
struct ServerDefMail {
    DESCRIBED_RECORD

    uint64_t mailidx = 0;
    uint8_t mailType = 0;
    int32_t eventId = 0;
    uint8_t rewardType = 0;
    int32_t rewardID = 0;
    int32_t rewardCount = 0;
    uint8_t rewardType2 = 0;
    int32_t rewardID2 = 0;
    int32_t rewardCount2 = 0;
    uint8_t rewardType3 = 0;
    int32_t rewardID3 = 0;
    int32_t rewardCount3 = 0;
    int32_t expireDate = 0;
    int32_t senderuseridx = 0;
    int32_t param = 0;
    std::string subject;
    std::string contents;
};

// A cleared map.
struct ServerDefMap {
    DESCRIBED_RECORD

    int32_t mapType = 0;
    int32_t mapID = 0;
    int32_t clearTime = 0;
    int32_t clearCount = 0;
    int32_t clearLevel = 0;

    // The short form.
    int32_t a = 0;
    int32_t b = 0;
    int32_t c = 0;
    int32_t d = 0;
    int32_t e = 0;

    void Convert();
};

// Daily, weekly or personal mission progress.
struct ServerDefMission {
    DESCRIBED_RECORD

    int32_t id = 0;
    int32_t count = 0;
    uint8_t isreward = 0;
    uint8_t isnew = 0;

    // The short form.
    int32_t a = 0;
    int32_t b = 0;
    uint8_t c = 0;
    uint8_t d = 0;

    void Convert();
};

// One granted reward.
struct ServerDefReward {
    DESCRIBED_RECORD

    int32_t createType = 0;
    int32_t type = 0;
    int32_t value = 0;
    int32_t param = 0;
    int32_t newcount = 0;
    uint64_t itemidx = 0;
    int32_t itemid = 0;
    uint16_t level = 0;
    uint8_t randomColorR = 0;
    uint8_t randomColorG = 0;
    uint8_t randomColorB = 0;
    uint8_t mainAbilityType = 0;
    int16_t mainAbilityValue = 0;
    uint8_t primaryAbilityType = 0;
    int16_t primaryAbilityValue = 0;
    uint8_t randomAbilityCount = 0;
    uint8_t randomAbilityType1 = 0;
    int16_t randomAbilityValue1 = 0;
    uint8_t randomAbilityType2 = 0;
    int16_t randomAbilityValue2 = 0;
    uint8_t randomAbilityType3 = 0;
    int16_t randomAbilityValue3 = 0;
    uint8_t jewelSlotCount = 0;
};

// One result of taking equipment apart.
struct ServerDefRewardDisaaemble {
    DESCRIBED_RECORD

    int32_t type = 0;
    uint64_t itemidx = 0;
    int32_t itemid = 0;
    int32_t param = 0;
};

// Rune-upgrade allowance.
struct ServerDefRuneUpgrade {
    DESCRIBED_RECORD

    int32_t count = 0;
    int32_t maplevel = 0;
};

// A rune taken off by a talent reset.
struct ServerDefTalentResetRune {
    DESCRIBED_RECORD

    uint8_t slot = 0;
    uint64_t runeidx = 0;
    int32_t heroidx = 0;
};

// A talent unlock granted.
struct ServerDefTalentUnlock {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    uint8_t talent_unlock_type = 0;
    int32_t ultimate_skillid = 0;
};

// A team preset.
struct ServerDefTeam {
    DESCRIBED_RECORD

    int32_t slot = 0;
    int32_t leaderslot = 0;
    int32_t heroidx1 = 0;
    int32_t heroslot1 = 0;
    int32_t heroidx2 = 0;
    int32_t heroslot2 = 0;
    int32_t heroidx3 = 0;
    int32_t heroslot3 = 0;
};

// A trophy of a battle.
struct ServerDefTrophyAchieve {
    DESCRIBED_RECORD

    int32_t id = 0;
    int32_t param = 0;
};

// A completed tutorial.
struct ServerDefTutorial {
    DESCRIBED_RECORD

    uint16_t id = 0;
};

// An unlocked content.
struct ServerDefUnlockContent {
    DESCRIBED_RECORD

    int32_t id = 0;
};

// A small value record: purchase-limit state of one shop product.
struct LimitItemInfo {
    DESCRIBED_RECORD

    int32_t productid = 0;
    int32_t resetdate = 0;
    int32_t count = 0;
};
