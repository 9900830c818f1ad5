#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// What the player does with heroes and teams.

struct CS_HeroHelmetOff : CS_Base {
    DESCRIBED_RECORD
    CS_HeroHelmetOff() { cmd = "hero_helmet_off"; }

    int32_t heroidx = 0;
    int32_t presetslot = 0;
    uint8_t helmetoff = 0;
};

struct SC_HelmetOff : SC_Base {
    DESCRIBED_RECORD

    uint64_t heroidx = 0;
    int32_t presetslot = 0;
    uint8_t helmetoff = 0;
};

struct CS_HeroItemEquipPreset : CS_Base {
    DESCRIBED_RECORD
    CS_HeroItemEquipPreset() { cmd = "hero_itemequip_preset"; }

    int32_t heroidx = 0;
    int32_t presetslot = 0;
    int32_t itemslottype = 0;
    uint64_t itemidx = 0;
};

struct SC_HeroItemEquipPreset : SC_Base {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t presetslot = 0;
    int32_t itemslottype = 0;
    uint64_t itemidx = 0;
    uint64_t preitemidx = 0;
    int32_t newheroidx = 0;
};

struct CS_HeroRuneEquipPreset : CS_Base {
    DESCRIBED_RECORD
    CS_HeroRuneEquipPreset() { cmd = "hero_itemrune_preset"; }

    int32_t heroidx = 0;
    int32_t talent_type = 0;
    int32_t runeslot = 0;
    uint64_t runeidx = 0;
};

struct SC_HeroRuneEquipPreset : SC_Base {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t talent_type = 0;
    int32_t runeslot = 0;
    uint64_t runeidx = 0;
    uint64_t unequipruneidx = 0;
    int32_t unequipruneheroidx = 0;
};

struct CS_HeroJewelEquip : CS_Base {
    DESCRIBED_RECORD
    CS_HeroJewelEquip() { cmd = "hero_jewel_equip"; }

    uint64_t itemidx = 0;
    int32_t jewelslot = 0;
    uint64_t jewelidx = 0;
};

struct SC_HeroJewelEquip : SC_Base {
    DESCRIBED_RECORD

    uint64_t itemidx = 0;
    int32_t jewelslot = 0;
    uint64_t jewelidx = 0;
    int32_t jewelid = 0;
    int32_t jewelcount = 0;
};

struct CS_HeroSkillDeck : CS_Base {
    DESCRIBED_RECORD
    CS_HeroSkillDeck() { cmd = "hero_skill_deck"; }

    int32_t heroidx = 0;
    int32_t talent_type = 0;
    int32_t skillslot = 0;
    int32_t skillid = 0;
};

struct SC_HeroSkillDeck : SC_Base {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t talent_type = 0;
    int32_t skillslot = 0;
    int32_t skillid = 0;
    uint64_t rune_target_idx = 0;
    int32_t rune_source_slot = 0;
    uint64_t rune_source_idx = 0;
    int32_t rune_target_heroidx = 0;
};

struct CS_HeroTalentChange : CS_Base {
    DESCRIBED_RECORD
    CS_HeroTalentChange() { cmd = "hero_talent_change"; }

    int32_t heroidx = 0;
    int32_t talent_type = 0;
};

struct SC_HeroTalentChange : SC_Base {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t talent_type = 0;
};

struct CS_HeroTalentLearn : CS_Base {
    DESCRIBED_RECORD
    CS_HeroTalentLearn() { cmd = "hero_talent_learn"; }

    int32_t heroidx = 0;
    int32_t talent_id = 0;
    int32_t talent_type = 0;
};

struct SC_HeroTalentLearn : SC_Base {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t talent_id = 0;
    int32_t talent_point = 0;
    int32_t spent_talent = 0;
    ServerList<ServerDefHeroTalent> talent_list;
    int32_t talent_type = 0;
};

struct CS_HeroTalentReset : CS_Base {
    DESCRIBED_RECORD
    CS_HeroTalentReset() { cmd = "hero_talent_reset"; }

    int32_t heroidx = 0;
    int32_t talent_type = 0;
};

struct SC_HeroTalentReset : SC_Base {
    DESCRIBED_RECORD

    int32_t heroidx = 0;
    int32_t talent_type = 0;
    int32_t talent_point = 0;
    int32_t spent_talent = 0;
    ServerList<ServerDefHeroTalent> talent_list;
    uint64_t item_idx = 0;
    int32_t item_count = 0;
    int32_t pricetype = 0;
    int32_t value = 0;
    int32_t cost = 0;
    ServerList<ServerDefTalentResetRune> runelist;
    Shared<ServerDefHeroTalentPreset> talent_preset;
};

struct CS_HeroTeam : CS_Base {
    DESCRIBED_RECORD
    CS_HeroTeam() { cmd = "hero_team"; }

    GDE_MapType mapType{};
    int32_t slot = 0;
    int32_t heroidx_1 = 0;
    int32_t heroidx_2 = 0;
    int32_t heroidx_3 = 0;
};

struct SC_HeroTeam : SC_Base {
    DESCRIBED_RECORD

    GDE_MapType mapType{};
    int32_t slot = 0;
    int32_t heroidx_1 = 0;
    int32_t heroidx_2 = 0;
    int32_t heroidx_3 = 0;
};

struct CS_TeamLeaderUpdate : CS_Base {
    DESCRIBED_RECORD
    CS_TeamLeaderUpdate() { cmd = "team_leader_update"; }

    int32_t presetslot = 0;
    int32_t leaderslot = 0;
};

struct SC_TeamLeaderUpdate : SC_Base {
    DESCRIBED_RECORD

    int32_t presetslot = 0;
    int32_t leaderslot = 0;
};
