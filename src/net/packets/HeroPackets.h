/*
 * Defines plain records for changing a hero's gear, runes, jewels, skills and talents and the
 * make-up of teams. A CS_ request gets its command word from the Request template and the caller
 * fills in the rest; the matching SC_ reply repeats those fields next to what the server reports.
 * A reply carries no command word, so the sender must know which SC_ type to read the answer into.
 */
#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// What the player does with heroes and teams.

struct CS_HeroHelmetOff : Request<"hero_helmet_off"> {
    // Designated initializers must follow the order of declaration, as in
    // CS_HeroHelmetOff{.heroidx = 4, .presetslot = 1, .helmetoff = 1}. The base is left out of the
    // braces and still runs Request(), which puts hero_helmet_off into cmd.
    DESCRIBED_RECORD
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

struct CS_HeroItemEquipPreset : Request<"hero_itemequip_preset"> {
    DESCRIBED_RECORD
    int32_t heroidx = 0;
    int32_t presetslot = 0;
    int32_t itemslottype = 0;
    // Item numbers need 64 bits: 4294967301 kept in an int32_t would come out as 5.
    uint64_t itemidx = 0;
};

struct SC_HeroItemEquipPreset : SC_Base {
    DESCRIBED_RECORD
    int32_t heroidx = 0;
    int32_t presetslot = 0;
    int32_t itemslottype = 0;
    uint64_t itemidx = 0;
    // This and newheroidx have no counterpart in the request, so they can be learned only from the
    // reply.
    uint64_t preitemidx = 0;
    int32_t newheroidx = 0;
};

struct CS_HeroRuneEquipPreset : Request<"hero_itemrune_preset"> {
    DESCRIBED_RECORD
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

// Names no hero, unlike the requests for items and runes, so itemidx alone has to identify what
// receives the jewel.
struct CS_HeroJewelEquip : Request<"hero_jewel_equip"> {
    DESCRIBED_RECORD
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

struct CS_HeroSkillDeck : Request<"hero_skill_deck"> {
    DESCRIBED_RECORD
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
    // From here on the fields concern runes and go beyond the request; a handler that applies only
    // the skill drops this part of the answer.
    uint64_t rune_target_idx = 0;
    int32_t rune_source_slot = 0;
    uint64_t rune_source_idx = 0;
    int32_t rune_target_heroidx = 0;
};

struct CS_HeroTalentChange : Request<"hero_talent_change"> {
    DESCRIBED_RECORD
    int32_t heroidx = 0;
    int32_t talent_type = 0;
};

struct SC_HeroTalentChange : SC_Base {
    DESCRIBED_RECORD
    int32_t heroidx = 0;
    int32_t talent_type = 0;
};

struct CS_HeroTalentLearn : Request<"hero_talent_learn"> {
    DESCRIBED_RECORD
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
    // ServerDefHeroTalent::Convert() copies i and l of an entry to id and level.
    // ServerDefHero::Convert() does that only for a hero's own list, so this one has to be
    // converted separately.
    ServerList<ServerDefHeroTalent> talent_list;
    int32_t talent_type = 0;
};

struct CS_HeroTalentReset : Request<"hero_talent_reset"> {
    DESCRIBED_RECORD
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
    // A single preset, not a list; its Convert() fills the long-named fields only if a is not
    // zero.
    Shared<ServerDefHeroTalentPreset> talent_preset;
};

struct CS_HeroTeam : Request<"hero_team"> {
    DESCRIBED_RECORD
    GDE_MapType mapType{};
    int32_t slot = 0;
    // These keys have an underscore while ServerDefTeam uses heroidx1 to heroidx3, so the names
    // are not interchangeable.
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

struct CS_TeamLeaderUpdate : Request<"team_leader_update"> {
    DESCRIBED_RECORD
    int32_t presetslot = 0;
    int32_t leaderslot = 0;
};

struct SC_TeamLeaderUpdate : SC_Base {
    DESCRIBED_RECORD
    int32_t presetslot = 0;
    int32_t leaderslot = 0;
};
