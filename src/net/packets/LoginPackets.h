/*
 * Defines the messages that open and close a player's stay. SC_Connect brings a userid and a
 * userkey, the two fields that CS_CommonSession and CS_AccountLogin then send. Both of their
 * replies bring a sessionkey, which requests carry in the CS_Base header. SC_AccountLogin also
 * delivers the player's starting state, from gold to the hero, item and mission lists.
 */
#pragma once

#include "net/packets/PacketBase.h"
#include "net/packets/ServerRecords.h"

// The player comes in: version, account, session, name.

struct CS_ChangeNickName : Request<"account_nickname"> {
    DESCRIBED_RECORD
    std::string nickname;
};

struct SC_ChangeNickName : SC_Base {
    DESCRIBED_RECORD
    std::string nickname;
};

struct CS_CommonSession : Request<"common_session"> {
    DESCRIBED_RECORD
    std::string userid;
    std::string userkey;
};

// These two fields also open SC_AccountLogin; this reply stops there and brings no player data.
struct SC_CommonSession : SC_Base {
    DESCRIBED_RECORD
    std::string sessionkey;
    int32_t servertime = 0;
};

struct CS_VersionCheck : Request<"common_version"> {
    // On this type .version means the string; the header's number has to be written as
    // CS_Base::version.
    DESCRIBED_RECORD
    // Hides the number of the same key in the header; both are written, this one first.
    std::string version;
};

struct SC_VersionCheck : SC_Base {
    DESCRIBED_RECORD
    int32_t version = 0;
    int32_t forceupdate = 0;
};

struct CS_Connect : Request<"connect"> {
    DESCRIBED_RECORD
    std::string userid;
    std::string fbsource;
    std::string adflag;
    std::string agent;
    std::string language;
    std::string pushtoken;
    std::string deviceid;
    int32_t pushon = 0;
};

struct SC_Connect : SC_Base {
    DESCRIBED_RECORD
    std::string userid;
    int32_t useridx = 0;
    std::string userkey;
};

struct CS_AccountLogin : Request<"login"> {
    DESCRIBED_RECORD
    std::string userid;
    std::string userkey;
};

struct SC_AccountLogin : SC_Base {
    DESCRIBED_RECORD
    std::string sessionkey;
    int32_t servertime = 0;
    int32_t useridx = 0;
    std::string name;
    std::string nickname;
    int32_t gold = 0;
    int32_t diamond = 0;
    int32_t missiontoken = 0;
    int32_t exp = 0;
    int32_t level = 0;
    uint8_t maxcraftslot = 0;
    int32_t presetcurslot = 0;
    int32_t presetmaxslot = 0;
    int16_t invenequipcount = 0;
    int32_t fatigue = 0;
    int32_t fatiguelasttime = 0;
    int32_t corruption = 0;
    int32_t corruptiontime = 0;
    int32_t dailydungeonticket = 0;
    int32_t dailydungeontime = 0;
    int32_t dailydungeonpaycount = 0;
    uint8_t isHaveMail = 0;
    int32_t maxexplore = 0;
    Shared<ServerDefCurrentBattle> currentbattle;
    // A list can be null as well as empty, so test it before walking it, as
    // ServerDefHero::Convert() does with talent_list. That method converts the hero's talents and
    // nothing else in the record.
    ServerList<ServerDefHero> herolist;
    ServerList<ServerDefItemCraft> craftlist;
    // Items may arrive with short keys, and then Convert() has to run on each one before its
    // long-named fields mean anything.
    ServerList<ServerDefItem> itemlist;
    ServerList<ServerDefItemJewel> jewellist;
    ServerList<ServerDefItemRune> runelist;
    ServerList<ServerDefItemMaterial> materiallist;
    ServerList<ServerDefMap> maplist;
    ServerList<ServerDefTeam> teamlist;
    // Two kinds of preset follow each other: this one holds a skill and runes for a talent type,
    // and presetlist holds the gear of a slot.
    ServerList<ServerDefHeroTalentPreset> presettalentlist;
    ServerList<ServerDefHeroPreset> presetlist;
    ServerList<ServerDefAchieve> achievelist;
    ServerList<ServerDefGuideMission> guidemissionlist;
    ServerList<ServerDefUnlockContent> unlockcontentlist;
    Shared<ServerDefRuneUpgrade> runeupgrade;
    Shared<ServerDefAttendance> attendance;
    ServerList<ServerDefMission> weeklymissionlist;
    ServerList<ServerDefMission> personalmissionlist;
    ServerList<ServerDefTutorial> tutoriallist;
    ServerList<LimitItemInfo> shoplimitlist;
    ServerList<ServerDefExplore> explorelist;
    ServerList<ServerDefExploreBonus> explorebonus;
};

// Adds no field, so nothing but the header can tell the server whose session ends.
struct CS_AccountLogout : Request<"logout"> {
    DESCRIBED_RECORD
};
