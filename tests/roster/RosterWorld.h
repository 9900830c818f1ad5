#pragma once

#include <map>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "net/packets/LoginPackets.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItemMgr.h"
#include "support/SampleWorld.h"

// The sample world's design data, and what its game server tells a new player at login: heroes 1 to 3 (Mark,
// Lion and Scarlet) in the uncommon equipment of their class, each with a rune, and a spare piece of every
// common item.
struct RosterWorld : ::testing::Test {
    RosterWorld();

    // A login with that reply, which a test may change before.
    void LoadLogin();
    Shared<ActorData> Hero(uint64_t serial) { return heroes->FindActor(serial); }
    // Adds a piece of equipment that nobody wears.
    Shared<EquipItem> AddItem(int32_t itemid, int32_t level = 1);

    // What the stores hold, by what it belongs to: "hero 1 deck" -> "1011 1012 - 1013".
    using Facts = std::map<std::string, std::string>;
    Facts Snapshot();
    // What has changed since the last call, as "hero 1 deck: ..." or "jewel 7: gone", and after it what was
    // announced.
    std::vector<std::string> Changes();

    TestWorld world;
    SampleWorld sample;
    Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    Shared<EquipItemMgr> equipment = EquipItemMgr::Instance();
    Shared<RuneItemMgr> runes = RuneItemMgr::Instance();
    Shared<JewelItemMgr> jewels = JewelItemMgr::Instance();
    Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    Shared<TeamMgr> teams = TeamMgr::Instance();
    Shared<SC_AccountLogin> login;

private:
    struct Announcements;
    Shared<Announcements> announcements;
    Facts known;
};
