/*
 * Checks that a login reply fills the stores for heroes, equipment, runes, jewels, materials and
 * teams, and that later replies change those stores and fire the right events. A test may edit the
 * fixture's login object first; LoadLogin then hands it to the stores, so edits that the load
 * should see come before that call. After that the test feeds JSON to QWNetworkMgr's handlers or
 * calls a store directly. Results are mostly compared as text: Snapshot describes the whole state,
 * and Changes gives what differs since the last look, followed by the events heard.
 */
#include "RosterWorld.h"

#include "core/managers/SingletonData.h"
#include "engine/platform/Log.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/packets/HeroPackets.h"
#include "net/packets/ItemPackets.h"
#include "net/requests/Send.h"
#include "roster/heroes/ActorData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/RuneItem.h"

namespace {

using Lines = std::vector<std::string>;

struct LoginTest : RosterWorld {};

}  // namespace

TEST_F(LoginTest, FillsTheStores) {
    // The third hero belongs to another team, and the second wears its second preset in this one.
    login->teamlist->at(0)->heroidx3 = 0;
    login->teamlist->at(0)->heroslot2 = 1;
    // Each hero has three presets, so index 4 is the middle one of hero 2, the preset that
    // heroslot2 = 1 selects. That is why item 26 is expected on hero 2 as a weapon.
    login->presetlist->at(4)->weapon = 26;
    LoadLogin();

    const std::pair<const char*, const char*> facts[] = {
        {"hero 1", "level 10, 18 points, Spec1 of Spec1, preset 0"},
        {"hero 1 talents", "5 6 7 8 9 10 11 32"},
        {"hero 1 skills", "1001 1002 1003 1014 1011 1012 1013 7001 7002"},
        {"hero 1 deck", "1011 1012 - 1013"},
        {"hero 1 runes", "1 - - -"},
        {"hero 1 Spec1", "1013 runes 1 0 0"},
        {"hero 1 preset 0", "2 3 4 5 6 7 8"},
        {"hero 1 preset 2", "0 0 0 0 0 0 0"},
        {"item 2", "20102 on 1 Weapon"},
        {"item 8", "25002 on 1 Ring2"},
        {"rune 1", "1011/1 on 1"},
        {"hero 2", "level 10, 18 points, Spec1 of Spec1, preset 1"},
        {"hero 2 deck", "2011 2012 - 2013"},
        {"item 26", "20201 on 2 Weapon"},
        {"hero 3", "level 10, 18 points, Spec1 of Spec1, preset 0"},
        {"hero 3 talents", "805 806 807 808 809 810 811 632"},
        {"hero 3 deck", "3011 3012 - 3013"},  // he is not in the team
        {"item 18", "20302 on 3 None"},
        {"item 32", "25001"},
        {"jewel 48", "404 x5"},
        {"material 72", "204 x50"},
        {"team 0", "1 2 0 led by 1"},
    };
    Facts held = Snapshot();
    // A name that is missing from held yields an empty string, so the comparison fails and prints
    // that name.
    for (const auto& [name, value] : facts) EXPECT_EQ(held[name], value) << name;
    // The count catches facts that the table above does not list. For the heroes the sum is 3 * 11
    // - 3 = 30, ten for each: five lines of its own, three presets and two talent presets.
    // Everything else adds one fact for each record in the login.
    EXPECT_EQ(held.size(), 3 * (6 + 3 + 2) + login->itemlist->size() + login->runelist->size() +
                               login->jewellist->size() + login->materiallist->size() +
                               login->teamlist->size() - 3);

    // Presets and teams are the server's own records.
    EXPECT_EQ(Hero(1)->GetPreset(0), login->presetlist->at(0));
    EXPECT_EQ(teams->GetTeamInfo(2), login->teamlist->at(2));

    // The next login replaces everything.
    login->itemlist = nullptr;
    // A null item list counts as an empty one, so item 2 has to disappear instead of staying from
    // the first load. With one hero record fewer, the count drops from three to two.
    login->herolist->pop_back();
    LoadLogin();
    EXPECT_EQ(equipment->GetEquipItem(2), nullptr);
    EXPECT_EQ(heroes->actorListCount(), 2);
}

TEST_F(LoginTest, LeavesOutWhatNobodyKnows) {
    // An id of 0 and an id without a script both keep a record out of its store. The load as a
    // whole must still succeed, since LoadLogin asserts that.
    login->itemlist->at(0)->itemid = 0;
    login->itemlist->at(1)->itemid = 99999;
    login->runelist->at(0)->runeid = 99999;
    login->jewellist->at(0)->jewelid = 99999;
    login->materiallist->at(0)->itemid = 99999;
    // Short keys count when they are there.
    login->itemlist->at(2)->i = 500;
    // The item is expected under serial 500 with id 25006, so i and id are used in place of the
    // long itemidx and itemid.
    login->itemlist->at(2)->id = 25006;
    login->herolist->at(0)->heroid = 99999;
    // The first record with a serial wins: hero 2 stays 1020, and the record of 1030 is dropped
    // with a log line. As hero 1 has an unknown id as well, one of the three heroes is left.
    login->herolist->at(2)->heroidx = 2;  // a second time
    // Has to exist before LoadLogin, because the messages checked below are written during the
    // load.
    LogRecorder log;
    LoadLogin();

    EXPECT_EQ(heroes->actorListCount(), 1);
    EXPECT_EQ(Hero(2)->actorID(), 1020);
    EXPECT_TRUE(log.Contains("unknown actor_id=99999"));
    EXPECT_TRUE(log.Contains("duplicated hero serial. serial='2' hero_id='1030'"));
    EXPECT_EQ(equipment->GetEquipItem(2), nullptr);
    EXPECT_EQ(Snapshot()["item 500"], "25006");
    EXPECT_EQ(runes->GetRuneItem(1), nullptr);
}

TEST_F(LoginTest, LaterRepliesChangeTheStores) {
    // Opens a socket on item 2, which a later row needs when it puts jewel 101 into it.
    login->itemlist->at(0)->jewelSlotCount = 1;
    LoadLogin();
    using Net = QWNetworkMgr;
    // The rows build on each other: each one starts from the stores as the row before left them,
    // so moving, removing or inserting a row changes what the following rows must expect. For
    // example, the row that takes the helmet off relies on item 28 having been put on just before.
    const struct {
        const char* what;
        // Receive wraps a handler so that it takes the raw reply. The rows therefore also cover
        // the parsing of the JSON and the check of packet_status, not just the handler's own work.
        void (Net::*handler)(int32_t, std::string, std::string, std::string);
        const char* reply;
        // Changed facts come first, sorted by name as text, so "item 16" stands before "item 7"
        // and "Spec1" before "deck". Removed entries follow as "gone", then the events, marked
        // with "! ", in the order they fired. An empty list demands that the reply changes nothing
        // and fires nothing, as for an unknown hero or a refused request.
        Lines changes;
    } rows[] = {
        {"a talent is learned, and its skill is there at once",
         &Net::Receive<&Net::OnRecvHeroTalentLearn>,
         R"({"heroidx":1,"talent_id":33,"talent_point":17,"talent_list":[{"i":32,"l":1},{"i":33,"l":1},{"i":36,"l":1},{"i":37,"l":2}]})",
         {"hero 1: level 10, 17 points, Spec1 of Spec1, preset 0", "hero 1 deck: 1011 1041 - 1013",
          "hero 1 skills: 1001 1002 1003 1014 1045/2 1046/2 1011 1041 1013 7001 7002",
          "hero 1 talents: 5 6 7 8 9 10 32 33 36 37/2", "! hero 1 points 18 to 17", "! hero 1 talents"}},
        {"another ultimate skill, to which a rune moves",
         &Net::Receive<&Net::OnRecvHeroSkillDeck>,
         R"({"heroidx":1,"talent_type":2,"skillslot":4,"skillid":1044,"rune_target_idx":1,"rune_source_slot":1})",
         {"hero 1 Spec1: 1044 runes 0 0 1", "hero 1 deck: 1011 1041 - 1044", "hero 1 runes: - - - 1",
          "hero 1 skills: 1001 1002 1003 1014 1045/2 1046/2 1011 1041 1044 7001 7002"}},
        {"another style",
         &Net::Receive<&Net::OnRecvHeroTalentChange>,
         R"({"heroidx":1,"talent_type":1})",
         {"hero 1: level 10, 17 points, Basic of Spec1, preset 0", "hero 1 deck: 1011 - - 1013",
          "hero 1 runes: - - - -", "hero 1 skills: 1001 1002 1003 1014 1011 1013"}},
        {"nothing is known of that hero",
         &Net::Receive<&Net::OnRecvHeroTalentChange>,
         R"({"heroidx":7,"talent_type":1})",
         {}},
        {"the server refuses",
         &Net::Receive<&Net::OnRecvHeroTalentChange>,
         R"({"packet_status":3,"packet_reason":"network_err_cost","heroidx":1,"talent_type":2})",
         {}},
        {"a new helmet",
         &Net::Receive<&Net::OnRecvHeroEquipItem>,
         R"({"heroidx":1,"presetslot":0,"itemslottype":1,"itemidx":28,"preitemidx":3})",
         {"hero 1 preset 0: 2 28 4 5 6 7 8", "item 28: 21001/15 on 1 Helmet", "item 3: 21002",
          "! hero 1 preset 0 on 28 off 3"}},
        {"and off again",
         &Net::Receive<&Net::OnRecvHeroEquipItem>,
         R"({"heroidx":1,"presetslot":0,"itemslottype":1,"itemidx":0,"preitemidx":28})",
         {"hero 1 preset 0: 2 0 4 5 6 7 8", "item 28: 21001/15", "! hero 1 preset 0 on 0 off 28"}},
        {"a ring from another hero's other hand",
         &Net::Receive<&Net::OnRecvHeroEquipItem>,
         R"({"heroidx":1,"presetslot":0,"itemslottype":8,"itemidx":16,"preitemidx":7})",
         {"hero 1 preset 0: 2 0 4 5 6 16 8", "hero 2 preset 0: 10 11 12 13 14 15 0",
          "item 16: 25002 on 1 Ring1", "item 7: 25002", "! hero 1 preset 0 on 16 off 7"}},
        {"an item that the store does not know",
         &Net::Receive<&Net::OnRecvHeroEquipItem>,
         R"({"heroidx":1,"presetslot":0,"itemslottype":8,"itemidx":777,"preitemidx":16})",
         {}},
        {"a helmet out of sight",
         &Net::Receive<&Net::OnRecvHeroHelmetOff>,
         R"({"heroidx":2,"presetslot":0,"helmetoff":1})",
         {"hero 2 preset 0: 10 11 12 13 14 15 0 bareheaded", "! hero 2 preset 0 on 11 off 0"}},
        {"a rune moves on",
         &Net::Receive<&Net::OnRecvHeroRuneEquip>,
         R"({"heroidx":2,"talent_type":2,"runeslot":2,"runeidx":17,"unequipruneidx":0})",
         {"hero 2 Spec1: 2013 runes 9 17 0", "hero 2 runes: 9 17 - -",
          "hero 2 skills: 2001 2002 2003 2014 2011 2012 2013 7003 7004 7001 7002", "rune 17: 3011/1 on 2"}},
        {"a rune comes out",
         &Net::Receive<&Net::OnRecvHeroRuneEquip>,
         R"({"heroidx":2,"talent_type":2,"runeslot":1,"runeidx":0,"unequipruneidx":9})",
         {"hero 2 Spec1: 2013 runes 0 17 0", "hero 2 runes: - 17 - -",
          "hero 2 skills: 2001 2002 2003 2014 2011 2012 2013 7001 7002", "rune 9: 2011/1"}},
        {"no such place for a rune",
         &Net::Receive<&Net::OnRecvHeroRuneEquip>,
         R"({"heroidx":2,"talent_type":2,"runeslot":5,"runeidx":9})",
         {}},
        {"the last jewel of a stack goes into a socket",
         &Net::Receive<&Net::OnRecvHeroJewelEquip>,
         R"({"itemidx":2,"jewelslot":1,"jewelidx":33,"jewelid":101,"jewelcount":0})",
         {"item 2: 20102 on 1 Weapon jewels 101 0", "jewel 33: gone", "! item 2"}},
        {"another leader",
         &Net::Receive<&Net::OnRecvTeamLeaderUpdate>,
         R"({"presetslot":0,"leaderslot":2})",
         {"team 0: 1 2 3 led by 2", "! leader 2"}},
        {"no leader",
         &Net::Receive<&Net::OnRecvTeamLeaderUpdate>,
         R"({"presetslot":0,"leaderslot":5})",
         {"team 0: 1 2 3 led by 5", "! leader 0"}},
        {"a piece is locked",
         &Net::Receive<&Net::OnRecvHeroEquipItemLock>,
         R"({"itemidx":2,"islock":1})",
         {"item 2: 20102 on 1 Weapon jewels 101 0 locked", "! item 2"}},
        {"and gets better",
         &Net::Receive<&Net::OnRecvEquipItemReinforce>,
         R"({"itemidx":2,"itemlevel":12,"main_idx1":61,"main_count1":40})",
         {"item 2: 20102/12 on 1 Weapon jewels 101 0 locked", "material 61: 101 x40", "! item 2",
          "! Craft x40"}},
        {"a socket for another, with the last of a material",
         &Net::Receive<&Net::OnRecvItemSocketing>,
         R"({"itemidx":25,"slotcount":1,"material_itemidx":61,"material_count":0})",
         {"item 25: 20101 jewels 0 0", "material 61: gone", "! item 25"}},
        {"pieces taken apart",
         &Net::Receive<&Net::OnRecvHeroItemDisasemble>,
         R"({"itemidxlist":[25,8]})",
         {"hero 1 preset 0: 2 0 4 5 6 16 0", "item 25: gone", "item 8: gone", "! hero 1 preset 0 on 0 off 8",
          "! item 25 x0", "! item 8 x0"}},
        {"a rune rises",
         &Net::Receive<&Net::OnRecvRuneUpgrade>,
         R"({"idx":9,"result":1,"level":2,"upgradecount":1})",
         {"rune 9: 2011/2"}},
        {"another does not",
         &Net::Receive<&Net::OnRecvRuneUpgrade>,
         R"({"idx":9,"result":0,"level":3,"upgradecount":0})",
         {}},
        {"a hero reads books",
         &Net::Receive<&Net::OnRecvItemUse>,
         R"({"idx":49,"heroidx":3,"count":48,"value1":20})",
         {"hero 3: level 10, 20 points, Spec1 of Spec1, preset 0", "material 49: 3 x48", "! TalentPoint x48",
          "! hero 3 points 18 to 20"}},
        {"jewels become a better one",
         &Net::Receive<&Net::OnRecvItemCraftMaterialStart>,
         R"({"resultitemtype":8,"itemcrafttype":3,"rewarditem":{"type":7,"itemidx":35,"itemid":103,"param":6},
             "main_idx1":34,"main_count1":2})",
         {"jewel 34: 102 x2", "jewel 35: 103 x6"}},
        {"materials become a new one",
         &Net::Receive<&Net::OnRecvItemCraftMaterialStart>,
         R"({"resultitemtype":6,"itemcrafttype":4,"rewarditem":{"type":6,"itemidx":900,"itemid":101,"param":1},
             "main_idx1":62,"main_count1":45})",
         {"material 62: 102 x45", "material 900: 101 x1", "! Craft x45"}},
        {"all talents forgotten",
         &Net::Receive<&Net::OnRecvHeroTalentReset>,
         R"({"heroidx":2,"talent_type":2,"talent_point":20,"item_idx":54,"item_count":0,
             "talent_preset":{"a":2,"b":2,"c":2013},"runelist":[{"slot":2,"runeidx":17}]})",
         {"hero 2: level 10, 20 points, Spec1 of Spec1, preset 0", "hero 2 Spec1: 2013 runes 0 0 0",
          "hero 2 deck: 2011 - - 2013", "hero 2 runes: - - - -",
          "hero 2 skills: 2001 2002 2003 2014 2011 2013", "hero 2 talents: 404 405 406 407 408 409",
          "rune 17: 3011/1 on 3", "material 54: gone", "! hero 2 points 18 to 20", "! hero 2 talents",
          "! ResetTalent x0"}},
    };
    // The first argument is the HTTP status. A refusal by the game server still arrives with 200
    // and shows only in packet_status within the reply.
    for (const auto& row : rows) {
        (QWNetworkMgr::Instance().Get()->*row.handler)(200, "", "", row.reply);
        // Changes also moves the baseline forward, so it must run exactly once per row. EXPECT_EQ
        // lets the loop go on after a mismatch, and the later rows are still compared with the
        // state they find.
        EXPECT_EQ(Changes(), row.changes) << row.what;
    }
}

TEST_F(LoginTest, WhatAReplyGrantsIsOwnedAtOnce) {
    LoadLogin();
    using Net = QWNetworkMgr;
    const Ref<Net> net = Net::Instance();
    const Shared<MaterialItemMgr> materials = MaterialItemMgr::Instance();
    const auto reward = [](GDE_RewardType type) { return std::to_string(ToInt(type)); };
    // A JSON text left open after the type, so that each call below can append its own param and
    // close the list and the object in its own way.
    const std::string stack =
        R"({"rewardlist":[{"itemidx":900,"itemid":101,"type":)" + reward(GDE_RewardType::Material);

    net->Receive<&Net::OnRecvHeroItemDisasemble>(200, "", "", stack + R"(,"param":3}],"itemidxlist":[25]})");
    EXPECT_EQ(materials->GetMaterialItem(900)->_count, 3);

    uint64_t package = 0;
    // Finds a material of the Package kind to use up; if there are several, the last one is taken.
    // Each login material must be in the store, because the result of the lookup is used at once.
    for (const auto& record : *login->materiallist)
        if (materials->GetMaterialItem(record->itemidx)->_script->ItemMaterialType ==
            GDE_ItemMaterialType::Package)
            package = record->itemidx;
    net->Receive<&Net::OnRecvItemUse>(200, "", "",
                                      stack + R"(,"param":8}],"idx":)" + std::to_string(package) + "}");
    // The param of a reward is the new total and not an addition: the stack held 3, the reply says
    // 8, and 8 is expected, not 11.
    EXPECT_EQ(materials->GetMaterialItem(900)->_count, 8);

    net->Receive<&Net::OnRecvItemCraftFinish>(
        200, "", "",
        R"({"rewarditem":{"itemidx":901,"itemid":21001},"rewardtype":)" + reward(GDE_RewardType::ItemEquip) +
            "}");
    // Equipment that was just granted is marked as new.
    EXPECT_TRUE(equipment->GetEquipItem(901)->isNew);
}

TEST_F(LoginTest, WhatAReplyPushesOutOfItsPlaceIsNotForgotten) {
    LoadLogin();
    using Net = QWNetworkMgr;
    const Ref<Net> net = Net::Instance();
    // Item 16 is the second ring of hero 2 and moves to the first ring place of hero 1, pushing
    // out item 7. Because newheroidx names hero 2, item 7 goes to the place that item 16 left.
    // Without that field, as in the table of the test above, item 7 ends up with no owner and the
    // place stays empty.
    net->Receive<&Net::OnRecvHeroEquipItem>(
        200, "", "",
        R"({"heroidx":1,"presetslot":0,"itemslottype":8,"itemidx":16,"preitemidx":7,"newheroidx":2})");
    EXPECT_EQ(Snapshot()["hero 1 preset 0"], "2 3 4 5 6 16 8");
    EXPECT_EQ(Snapshot()["hero 2 preset 0"], "10 11 12 13 14 15 7");
    EXPECT_EQ(Snapshot()["item 7"], "25002 on 2 Ring2");

    EXPECT_TRUE(runes->GetRuneItem(9)->IsOwner());
    // Rune 9 sits in place 1 of hero 2. The reply puts another skill there and names no rune, so
    // the rune must lose its owner and become free.
    net->Receive<&Net::OnRecvHeroSkillDeck>(200, "", "",
                                            R"({"heroidx":2,"talent_type":2,"skillslot":1,"skillid":2013})");
    EXPECT_FALSE(runes->GetRuneItem(9)->IsOwner());
}

TEST_F(LoginTest, AccountLevelsGiveTalentPoints) {
    LoadLogin();
    const Shared<AccountMgr> account = AccountMgr::Instance();
    // This experience lifts the account from level 10 to 12, and all heroes follow. Each level is
    // worth two talent points, so 18 becomes 22. For each hero the level is announced before the
    // points.
    account->SetAccountExp(3850);
    EXPECT_EQ(Changes(), (Lines{"hero 1: level 12, 22 points, Spec1 of Spec1, preset 0",
                                "hero 2: level 12, 22 points, Spec1 of Spec1, preset 0",
                                "hero 3: level 12, 22 points, Spec1 of Spec1, preset 0", "! hero 1 level 12",
                                "! hero 1 points 18 to 22", "! hero 2 level 12", "! hero 2 points 18 to 22",
                                "! hero 3 level 12", "! hero 3 points 18 to 22"}));
    // Going back from 12 to 10 lowers the hero's level but takes no talent points away, so 22
    // remain.
    heroes->OnChangeAccountLevel(12, 10);
    EXPECT_EQ(Hero(1)->actorLevel(), 10);
    EXPECT_EQ(Hero(1)->talent_point(), 22);
}

TEST_F(LoginTest, HeroEventsAndOwnSerialsOutliveARestart) {
    LoadLogin();
    const uint64_t first = heroes->AddClientActor(1010, 7)->actorSerialID();
    // Serials made by the client start above this number, which keeps them apart from the small
    // serials in the login.
    EXPECT_GT(first, 2'100'000'000);
    SingletonData<>::ReleaseSingletons();
    // The events of ActorData keep their listeners when the singletons are released, while those
    // of ActorDataMgr lose them.
    EXPECT_TRUE(ActorData::eventChangedLevel.HasListeners());
    EXPECT_FALSE(ActorDataMgr::eventSelectedActorData.HasListeners());

    // The result is dropped; the call only empties the list of events and renews the baseline. The
    // fixture's heroes handle still points to the old store here, as it is replaced on the next
    // line.
    Changes();
    heroes = ActorDataMgr::Instance();
    EXPECT_EQ(heroes->actorListCount(), 0);
    // The new store is empty, yet the numbering goes on where the old store stopped, so a serial
    // is not handed out a second time.
    EXPECT_EQ(heroes->AddClientActor(1010, 7)->actorSerialID(), first + 1);
}

TEST_F(LoginTest, TeamsWithoutHeroesOrWithoutARecord) {
    // A negative serial stands for no hero: the team list skips it, so team 1 yields two heroes
    // instead of three.
    login->teamlist->at(1)->heroidx2 = -1;
    LoadLogin();
    EXPECT_EQ(teams->GetTeamActors(0).size(), 3);
    EXPECT_EQ(teams->GetTeamActors(1).size(), 2);
    // Widened to 64 bits, -1 has all bits set and equals ~0ull. It is found in the second place,
    // which has index 1 because places count from 0.
    EXPECT_EQ(teams->GetSlotIndex(1, ~0ull), 1);  // serials are sign-extended
    // One index below the first team and one past the last. Both must give harmless answers: no
    // heroes, leader 0, and not all alive even for an empty list.
    for (const int32_t index : {-1, 3}) {
        EXPECT_TRUE(teams->GetTeamActors(index).empty());
        teams->SetCurTeamIndex(index);
        EXPECT_EQ(teams->GetLeader(), 0);
        EXPECT_FALSE(teams->IsAllAlive({}));
        EXPECT_FALSE(Hero(1)->isCurBattleTeamMember());
    }
    teams->ClearTeam();
    // Place 1 is the second one, so the serial appears in the middle of the team. It is below
    // 2147483647 and thus stays positive as a signed 32-bit number.
    teams->AddLocalTeamMember(1, 2'100'000'001, 0);
    EXPECT_EQ(Snapshot()["team 0"], "0 2100000001 0 led by 1");
}
