#pragma once

#include <string>

#include "Purchases.h"
#include "core/Game.h"
#include "net/packets/LoginPackets.h"
#include "net/packets/MissionPackets.h"

// One account as the server keeps it.
struct Player {
    DESCRIBED_RECORD

    // Of the battle in `state`: what only its start requests are told.
    struct Battle {
        DESCRIBED_RECORD
        int32_t continues = 0;
        ServerList<ServerDefKillMission> kills;
        ServerList<ServerDefTrophyAchieve> trophies;
        std::vector<int32_t> spawners;  // of a tower's sector
    };

    // An enchantment that was paid for and waits for the player's pick.
    struct Offer {
        DESCRIBED_RECORD
        uint64_t itemidx = 0;
        ServerList<ServerDefAbility> abilities;
    };

    // What the last request of a run of the game was told, for when it comes again because its reply was lost.
    struct Answer {
        DESCRIBED_RECORD
        std::string number;
        std::string reply;
    };

    std::string userid;  // the server's own name for the account
    std::string userkey;
    std::string platformTrace;
    uint64_t lastSerial = 0;       // of items, runes, jewels, materials and mails
    SC_AccountLogin state;         // what the player is told at login
    SC_MissionDailyRequest daily;  // today's missions
    int32_t week = 0;              // of his weekly missions
    ServerList<ServerDefMail> mails;
    Battle battle;
    std::vector<Offer> offers;
    Purchases purchases;
    std::vector<Answer> answers;  // of the latest runs

    uint64_t NewSerial() { return ++lastSerial; }
};
