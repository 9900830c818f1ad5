#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <set>

#include "content/ContentServer.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/AccountTables.h"
#include "data/tables/ActorTables.h"
#include "data/tables/ItemTables.h"
#include "engine/Testing.h"
#include "engine/platform/Files.h"
#include "engine/text/Json.h"
#include "game/Command.h"
#include "game/GameHost.h"
#include "game/GameRules.h"
#include "game/Holdings.h"
#include "game/Mailbox.h"
#include "net/packets/DailyPackets.h"
#include "net/packets/ItemPackets.h"
#include "net/packets/LoginPackets.h"
#include "net/packets/MissionPackets.h"
#include "support/SampleWorld.h"

namespace {

void SpendAndFail(Call& call, const Request<"test_fail">&, SC_Base&) {
    call.player().state.diamond = 0;
    call.player().state.itemlist->front()->exp += 7;
    throw std::runtime_error("half way");
}
const CommandTable commands{Command::For<&SpendAndFail>()};

struct StandinGameTest : ::testing::Test {
    StandinGameTest() { EXPECT_TRUE(tables.Initialize()) << tables.initInstanceError; }

    template <class Reply, class Request> static Reply Ask(GameRules& rules, const Request& request) {
        Reply reply;
        Json::Read(rules.Answer(Json::Write(request)), reply);
        return reply;
    }
    static SC_Connect Connect(GameRules& rules, const std::string& platformId) {
        CS_Connect request;
        request.userid = platformId;
        return Ask<SC_Connect>(rules, request);
    }
    static SC_AccountLogin Login(GameRules& rules, const SC_Connect& account) {
        CS_AccountLogin request;
        request.userid = account.userid;
        request.userkey = account.userkey;
        return Ask<SC_AccountLogin>(rules, request);
    }

    TestWorld world;
    SampleWorld sample;
    GameDB tables;
};

}  // namespace

TEST_F(StandinGameTest, AServerSaysThatItsPortIsTakenOrItsFolderIsMissing) {
    GameRules rules(tables);
    const GameHost host(rules);
    const int port = std::stoi(host.Address().substr(host.Address().rfind(':') + 1));
    EXPECT_THROW(GameHost(rules, port), std::runtime_error);
    EXPECT_THROW(ContentServer(".", port), std::runtime_error);
    EXPECT_THROW(ContentServer("nowhere"), std::runtime_error);
}

// Every serial in the reply belongs to something that it brings along, and every id to a row of the tables.
TEST_F(StandinGameTest, ANewPlayerHasAllThatHangsTogether) {
    GameRules rules(tables);
    const SC_AccountLogin login = Login(rules, Connect(rules, "phone"));
    ASSERT_EQ(login.packet_status, 0);

    std::map<uint64_t, int32_t> wearers;
    for (const auto& item : *login.itemlist) {
        EXPECT_TRUE(tables.FindItem(item->itemid));
        EXPECT_TRUE(wearers.emplace(item->itemidx, item->heroidx).second);
    }
    for (const auto& rune : *login.runelist) {
        EXPECT_TRUE(tables.FindRuneItem(rune->runeid));
        EXPECT_TRUE(wearers.emplace(rune->runeidx, rune->heroidx).second);
    }
    for (const auto& jewel : *login.jewellist) EXPECT_TRUE(tables.FindJewelItem(jewel->jewelid));
    for (const auto& material : *login.materiallist) EXPECT_TRUE(tables.FindMaterialItem(material->itemid));

    const auto isWorn = [&](uint64_t serial, int32_t hero) {
        return serial == 0 || (wearers.contains(serial) && wearers[serial] == hero);
    };
    std::map<int32_t, int32_t> presets;
    for (const auto& preset : *login.presetlist) {
        EXPECT_EQ(preset->slot, presets[preset->heroidx]++);
        for (const uint64_t serial : {preset->weapon, preset->chest, preset->helmet, preset->back,
                                      preset->neck, preset->ring1, preset->ring2}) {
            EXPECT_TRUE(isWorn(serial, preset->heroidx));
            EXPECT_EQ(serial != 0, preset->slot == 0);
        }
    }

    std::set<int32_t> heroes;
    for (const auto& hero : *login.herolist) {
        heroes.insert(hero->heroidx);
        EXPECT_EQ(presets[hero->heroidx], hero->presetmaxslot);
        const DataRef<GDS_Actor> row = tables.FindActor(hero->heroid);
        ASSERT_TRUE(row);

        // Two active skills and an ultimate one, or the hero cannot go into battle.
        hero->Convert();
        std::set<int32_t> skills;
        int32_t active = 0;
        const auto learn = [&](const GDS_Actor_Talent& talent) {
            const auto skill = tables.FindSkill(talent.SkillID);
            if (skill && skill->SkillType == GDE_SkillType::Active) ++active;
            skills.insert(talent.SkillID);
        };
        const auto talents = tables.GetActorClassTalents(row->ActorClassType);
        for (const auto& talent : *talents)
            if (talent->IsStartingSkill) learn(*talent);
        for (const auto& talent : *hero->talent_list) {
            ASSERT_TRUE(tables.FindActorTalent(talent->id));
            EXPECT_EQ(talent->level, 1);
            learn(*tables.FindActorTalent(talent->id));
        }
        EXPECT_EQ(active, 2);
        int32_t styles = 0;
        for (const auto& preset : *login.presettalentlist) {
            if (preset->heroidx != hero->heroidx) continue;
            ++styles;
            EXPECT_TRUE(skills.contains(preset->ultimate_skill));
            EXPECT_TRUE(isWorn(preset->runeidx1, hero->heroidx));
        }
        EXPECT_EQ(styles, hero->talent_unlock_type);
    }
    EXPECT_EQ(heroes.size(), 3u);

    for (size_t slot = 0; slot < login.teamlist->size(); ++slot) {
        const ServerDefTeam& team = *login.teamlist->at(slot);
        EXPECT_EQ(team.slot, static_cast<int32_t>(slot));
        EXPECT_EQ((std::set{team.heroidx1, team.heroidx2, team.heroidx3}), heroes);
    }
    for (const auto& map : *login.maplist) EXPECT_TRUE(tables.FindBattleMap(map->mapID));
    for (const auto& content : *login.unlockcontentlist) EXPECT_TRUE(tables.FindContentsUnlock(content->id));
    for (const auto& mission : *login.weeklymissionlist) EXPECT_TRUE(tables.FindWeeklyMission(mission->id));
    for (const auto& mission : *login.personalmissionlist)
        EXPECT_TRUE(tables.FindPersonalMission(mission->id));
    for (const auto& mission : *login.guidemissionlist) EXPECT_TRUE(tables.FindGuideMissionToID(mission->id));
    for (const auto& achieve : *login.achievelist) EXPECT_TRUE(tables.FindAchieveToID(achieve->id));
    EXPECT_EQ(login.tutoriallist->at(2)->id, 3);      // the prologue is over
    EXPECT_FALSE(login.attendance->attendanceState);  // today is stamped already
}

TEST_F(StandinGameTest, AccountsOutliveTheServer) {
    const std::string folder = Files::DataFolder();
    CS_ChangeNickName rename;
    rename.nickname = "Ünal";
    SC_Connect account;
    {
        GameRules rules(tables, folder);
        account = Connect(rules, "phone");
        EXPECT_NE(Connect(rules, "other phone").userid, account.userid);
        EXPECT_EQ(Ask<SC_Base>(rules, rename).packet_status, 100);
        rename.sessionkey = Login(rules, account).sessionkey;
        EXPECT_EQ(Ask<SC_ChangeNickName>(rules, rename).nickname, "Ünal");
    }
    GameRules rules(tables, folder);
    EXPECT_EQ(Connect(rules, "phone").userkey, account.userkey);
    rules.SetNow(rules.Now() + 3600);
    const SC_AccountLogin login = Login(rules, account);
    EXPECT_EQ(login.nickname, "Ünal");
    EXPECT_EQ(login.fatigue, 10);  // one point is back every six minutes

    CS_MissionDailyRequest daily;
    daily.sessionkey = login.sessionkey;
    const auto today = Ask<SC_MissionDailyRequest>(rules, daily);
    ASSERT_EQ(today.dailymissionlist->size(), 3u);
    for (const auto& mission : *today.dailymissionlist) EXPECT_TRUE(tables.FindMission(mission->id));

    account.userkey = "guessed";
    EXPECT_NE(Login(rules, account).packet_status, 0);
    EXPECT_EQ(Ask<SC_Base>(rules, CS_Base()).packet_reason, "network_err_command");
}

// The guide's steps once followed each other by their ids, and a level took half the experience.
TEST_F(StandinGameTest, AnAccountFromBeforeAChangeOfTheTablesGoesOnFromWhereItStands) {
    GameRules rules(tables);
    rules.newAccounts = NewAccount::Taught;
    for (int32_t current = 1; current <= 22; ++current) {
        SCOPED_TRACE(current);
        const SC_Connect account = Connect(rules, "phone " + std::to_string(current));
        SC_AccountLogin& state = rules.FindAccount(account.userid, account.userkey)->state;
        state.guidemissionlist->clear();
        for (int32_t id = 1; id <= current; ++id)
            state.guidemissionlist->push_back(
                MakeShared<ServerDefGuideMission>(ServerDefGuideMission{.id = id, .isreward = id < current}));
        state.level = 29;
        state.exp = 21700;
        CS_GuideMissionReward claim;
        claim.sessionkey = Login(rules, account).sessionkey;
        EXPECT_EQ(state.exp, tables.FindAccountExpScript(29)->ReqExp);

        for (SC_GuideMissionReward reply{.newguidemission = state.guidemissionlist->back()};
             reply.newguidemission; reply = Ask<SC_GuideMissionReward>(rules, claim)) {
            claim.id = reply.newguidemission->id;
            state.guidemissionlist->back()->count = 1;
            // Some ask for each hero's second style.
            if (claim.id != current && claim.id >= 19 && claim.id <= 21) {
                const auto& hero = state.herolist->at(static_cast<size_t>(claim.id - 19));
                EXPECT_GE(hero->talent_unlock_type, ToInt(GDE_SkillTalentType::Spec2)) << claim.id;
            }
        }
        EXPECT_EQ(claim.id, 22);

        state.unlockcontentlist->clear();
        Login(rules, account);
        EXPECT_TRUE(Find(state.unlockcontentlist, &ServerDefUnlockContent::id,
                         tables.FindContentsUnlock(GDE_ContentsType::Tower)->ID));
    }
}

TEST_F(StandinGameTest, AnUpdateBringsOldAccountsWhatIsNew) {
    GameRules rules(tables);
    const SC_Connect account = Connect(rules, "phone");
    SC_AccountLogin& state = rules.FindAccount(account.userid, account.userkey)->state;
    const auto ids = [](const auto& missions) {
        std::vector<int32_t> all;
        for (const auto& mission : *missions) all.push_back(mission->id);
        return all;
    };
    constexpr int32_t gone = 99999;
    *state.weeklymissionlist->front() = {.id = 3, .isreward = 1};           // is still the last of its chain
    state.weeklymissionlist->pop_back();                                    // this chain was not there
    *state.achievelist->front() = {.id = 2, .count = 1000, .isreward = 1};  // was the last
    state.achievelist->at(1)->id = gone;
    state.personalmissionlist->front()->id = 102;
    state.personalmissionlist->pop_back();
    state.guidemissionlist->back()->id = gone;
    const int32_t raid = tables.FindContentsUnlock(GDE_ContentsType::Raid)->ID;  // no step opens it
    std::erase_if(*state.unlockcontentlist, [&](const auto& content) { return content->id == raid; });
    const int32_t level = state.level;
    state.exp = tables.FindAccountExpScript(level + 1)->ReqExp;
    state.maxcraftslot = 0;
    Login(rules, account);
    EXPECT_TRUE(Find(state.unlockcontentlist, &ServerDefUnlockContent::id, raid));
    EXPECT_EQ(state.level, level + 1);
    EXPECT_EQ(state.maxcraftslot, GameDB::BaseCraftSlot);
    EXPECT_THAT(ids(state.weeklymissionlist), testing::ElementsAre(3, 11, 21));
    EXPECT_THAT(ids(state.achievelist), testing::UnorderedElementsAre(3, 11, 21));
    EXPECT_EQ(state.achievelist->front()->count, 1000);
    EXPECT_THAT(ids(state.personalmissionlist), testing::ElementsAre(102, 201, 301));
    EXPECT_EQ(state.guidemissionlist->back()->id, 13);

    rules.SetNow(rules.Now() + 7 * GameRules::secondsPerDay);
    Login(rules, account);
    EXPECT_THAT(ids(state.weeklymissionlist), testing::ElementsAre(1, 11, 21));
}

TEST_F(StandinGameTest, WhatAnUpdateRemovedIsInNobodysWay) {
    GameRules rules(tables);
    const SC_Connect account = Connect(rules, "phone");
    Player& player = *rules.FindAccount(account.userid, account.userkey);
    SC_AccountLogin& state = player.state;
    ServerDefHero& hero = *state.herolist->front();
    const int32_t talentPoints = hero.talent_point + hero.spent_talent, gems = state.diamond;
    constexpr int32_t gone = 99999;
    state.level = gone;
    constexpr int32_t everybodys = 8;
    hero.talent_list->front()->id = gone;
    hero.talent_list->back()->id = everybodys;
    const int32_t ultimate = std::exchange(state.presettalentlist->front()->ultimate_skill, gone);
    for (const auto& rune : *state.runelist) rune->runeid = gone;
    for (const auto& item : *state.itemlist) item->itemid = gone;
    Add(state.craftlist) = {.slot = 1, .craftid = 1, .rewardid = gone};
    Add(state.explorelist) = {.id = gone};
    player.mails->front()->mailType = 99;
    player.mails->back()->rewardID3 = gone;  // behind 30 gems
    player.mails->back()->rewardType2 = ToInt(GDE_RewardType::ShopPackage);
    player.mails->back()->rewardID2 = gone;

    CS_MailRecvAll claim;
    claim.mailidxlist = MakeShared<std::vector<uint64_t>>(std::vector{player.mails->back()->mailidx});
    for (const auto type : {GDE_RewardType::ShopPackage, GDE_RewardType::ItemEquip})
        claim.mailidxlist->push_back(
            Mailbox(player, rules).Send(GDE_MailType::Mail_Package, {{type, gone, 1}}).mailidx);
    const size_t mails = player.mails->size();
    claim.sessionkey = Login(rules, account).sessionkey;
    EXPECT_EQ(state.level, tables.FindLastAccountExpScript()->Level);
    EXPECT_EQ(hero.talent_point + hero.spent_talent, talentPoints);
    EXPECT_EQ(hero.spent_talent, std::ssize(*hero.talent_list));
    EXPECT_FALSE(Find(hero.talent_list, &ServerDefHeroTalent::id, everybodys));
    EXPECT_EQ(state.presettalentlist->front()->ultimate_skill, ultimate);
    EXPECT_TRUE(state.craftlist->empty() && state.explorelist->empty());
    state.invenequipcount = 1;  // nobody sees the pieces that are gone
    EXPECT_EQ(Ask<SC_Base>(rules, claim).packet_status, 0);
    EXPECT_EQ(state.diamond, gems + 30);
    EXPECT_EQ(player.mails->size(), mails - 1);  // what was paid for waits

    const auto isBattleKept = [&](GDE_MapType type, int32_t map, int32_t lastSector) {
        state.currentbattle = MakeShared<ServerDefCurrentBattle>(ServerDefCurrentBattle{
            .mapType = ToInt(type),
            .mapID = map,
            .sectorList = MakeShared<std::vector<int32_t>>(std::vector{11, lastSector})});
        return static_cast<bool>(Login(rules, account).currentbattle);
    };
    EXPECT_TRUE(isBattleKept(GDE_MapType::Adventure, 1, 12));
    EXPECT_FALSE(isBattleKept(GDE_MapType::Adventure, 1, gone));
    EXPECT_FALSE(isBattleKept(GDE_MapType::Adventure, gone, 12));
    EXPECT_TRUE(isBattleKept(GDE_MapType::Tower, 1, 12));
    EXPECT_FALSE(isBattleKept(GDE_MapType::Tower, gone, 12));
}

TEST_F(StandinGameTest, ACommandIsKeptWholeOrNotAtAll) {
    const std::string folder = Files::DataFolder();
    GameRules rules(tables, folder);
    const SC_Connect account = Connect(rules, "phone");
    const std::string path = folder + "/" + account.userid + ".json";
    CS_ChangeNickName request;
    request.sessionkey = Login(rules, account).sessionkey;
    request.nickname = "Other";
    const std::string before = Json::Write(rules.AccountOf("phone"));

    std::filesystem::create_directories(path + ".new/blocked");  // where the file is written first
    for (const char* const command : {"account_nickname", "test_fail"}) {
        request.cmd = command;
        EXPECT_EQ(Ask<SC_Base>(rules, request).packet_status, 500);
        EXPECT_EQ(Json::Write(rules.AccountOf("phone")), before);
        EXPECT_EQ(Files::ReadAnywhere(path), before);
        std::filesystem::remove_all(path + ".new");
    }
}

TEST_F(StandinGameTest, AMissingOrDamagedAccountHarmsNoOther) {
    const std::string folder = Files::DataFolder();
    std::string first, second;
    {
        GameRules rules(tables, folder);
        first = Connect(rules, "first").userid;
        second = Connect(rules, "second").userid;
    }
    const std::string path = folder + "/" + first + ".json";
    std::filesystem::remove(path);
    GameRules rules(tables, folder);
    EXPECT_NE(Connect(rules, "third").userid, second);

    Files::WriteAnywhere(path, "{");
    EXPECT_THAT([&] { GameRules(tables, folder); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(path)));
}

TEST_F(StandinGameTest, WhatCannotBeClaimedDeletedOrNamedIsRefusedWhole) {
    GameRules rules(tables);
    const SC_Connect account = Connect(rules, "phone");
    const std::string session = Login(rules, account).sessionkey;
    const auto player = [&]() -> Player& { return *rules.FindAccount(account.userid, account.userkey); };
    const auto ask = [&](const std::string& command, const std::string& fields) {
        return rules.Answer(R"({"cmd":")" + command + R"(","sessionkey":")" + session + "\"," + fields + "}");
    };
    const std::string notice = std::to_string(player().mails->at(0)->mailidx);
    const std::string present = std::to_string(player().mails->at(1)->mailidx);
    player().state.weeklymissionlist->front()->count = 10;
    const auto expectRefusal = [&](const std::string& command, const std::string& fields) {
        const std::string before = Json::Write(player());
        SC_Base reply;
        Json::Read(ask(command, fields), reply);
        EXPECT_EQ(reply.packet_status, 1) << command << fields;
        EXPECT_EQ(Json::Write(player()), before) << command << fields;
    };
    const std::pair<std::string, std::string> refused[] = {
        {"mission_weekly_reward_all", R"("idlist":[1,11])"},
        {"mission_weekly_reward_all", R"("idlist":[1,1])"},
        {"mission_achieve_reward_all", R"("idlist":[77])"},
        {"mission_personal_reward", R"("id":101)"},
        {"mail_recv", R"("mailidx":9999)"},
        {"mail_delete", R"("mailidx":)" + notice},
        {"mail_delete", R"("mailidx":)" + present},
        {"account_nickname", R"("nickname":"Ü")"},
        {"account_nickname", R"("nickname":"Abcdefghijklmnopq")"},
    };
    for (const auto& [command, fields] : refused) expectRefusal(command, fields);

    SC_MissionWeeklyRewardAll week;
    Json::Read(ask("mission_weekly_reward_all", R"("idlist":[1])"), week);
    EXPECT_EQ(week.newmissionlist->at(0)->id, 2);

    // It holds a ring.
    const auto room =
        std::exchange(player().state.invenequipcount, static_cast<int16_t>(player().state.itemlist->size()));
    expectRefusal("mail_recv", R"("mailidx":)" + present);
    expectRefusal("mail_recv_all", R"("mailidxlist":[)" + present + "]");
    player().state.invenequipcount = room;

    rules.SetNow(rules.Now() + 7 * GameRules::secondsPerDay);
    expectRefusal("mail_recv", R"("mailidx":)" + present);
    SC_MailRecvAll all;
    Json::Read(ask("mail_recv_all", R"("mailidxlist":[9999,)" + notice + "," + present + "]"), all);
    EXPECT_TRUE(all.mailidxlist->empty() && !all.rewardlist);
}

TEST_F(StandinGameTest, ALoginTellsOfTheDaysStampUntilAReplyHasArrived) {
    GameRules rules(tables);
    const SC_Connect account = Connect(rules, "phone");
    CS_AccountLogin request;
    request.userid = account.userid;
    request.userkey = account.userkey;
    CS_DailyRefresh refresh;
    const auto expectStamp = [&](const std::string& number, bool isTold, int32_t day) {
        SCOPED_TRACE(number);
        SC_AccountLogin reply;
        Json::Read(rules.Answer(Json::Write(request), number), reply);
        EXPECT_EQ(reply.attendance->attendanceState, isTold);
        EXPECT_EQ(reply.attendance->attendanceDay, day);
        refresh.sessionkey = reply.sessionkey;
    };
    rules.SetNow(rules.Now() + GameRules::secondsPerDay);
    expectStamp("1", true, 7);
    expectStamp("1", true, 7);
    expectStamp("2", true, 7);
    rules.Answer(Json::Write(refresh), "3");
    expectStamp("4", false, 7);

    // The game was closed before it heard of the new day.
    rules.SetNow(rules.Now() + GameRules::secondsPerDay);
    rules.Answer(Json::Write(refresh), "5");
    expectStamp("6", true, 8);
}

// A phone leaves its network while it buys, and comes back to it minutes later.
TEST_F(StandinGameTest, WhatADeadConnectionHeldBackIsNotPaidAgain) {
    GameRules rules(tables);
    const Player& player = rules.AccountOf("phone");
    CS_InvenExtendCount purchase;
    CS_DailyRefresh other;
    purchase.sessionkey = other.sessionkey = rules.BeginSession(player);
    const auto pay = [&](const char* number) {
        const int32_t before = player.state.diamond;
        rules.Answer(Json::Write(purchase), number);
        return before - player.state.diamond;
    };
    EXPECT_GT(pay("phone-9"), 0);
    EXPECT_EQ(pay("phone-9"), 0);
    EXPECT_GT(pay("tablet-1"), 0);
    EXPECT_EQ(pay("phone-9"), 0);
    for (int i = 10; i < 30; ++i) rules.Answer(Json::Write(other), "phone-" + std::to_string(i));
    EXPECT_EQ(pay("phone-9"), 0);
    EXPECT_EQ(pay("tablet-1"), 0);
    EXPECT_GT(pay("phone-30"), 0);
}

TEST_F(StandinGameTest, ABeginnersDailyMissionsAskForNothingThatIsClosed) {
    GameRules rules(tables);
    rules.newAccounts = NewAccount::Fresh;
    const SC_Connect account = Connect(rules, "phone");
    Add(rules.AccountOf("phone").state.unlockcontentlist).id =
        tables.FindContentsUnlock(GDE_ContentsType::DailyMission)->ID;
    std::set<int32_t> given;
    for (int32_t day = 0; day < 8; ++day, rules.SetNow(rules.Now() + GameRules::secondsPerDay)) {
        CS_MissionDailyRequest daily;
        CS_MissionDailyChange change;
        daily.sessionkey = change.sessionkey = Login(rules, account).sessionkey;
        const auto today = Ask<SC_MissionDailyRequest>(rules, daily);
        EXPECT_EQ(today.dailymissionlist->size(), 3u);
        for (const auto& mission : *today.dailymissionlist) given.insert(change.id = mission->id);
        given.insert(Ask<SC_MissionDailyChange>(rules, change).dailymission->id);
    }
    EXPECT_EQ(given, (std::set{1, 2, 3, 8}));
}

TEST_F(StandinGameTest, WhoHasANameHasFinishedThePrologue) {
    GameRules rules(tables);
    rules.newAccounts = NewAccount::Fresh;
    const SC_Connect account = Connect(rules, "phone");
    EXPECT_FALSE(Login(rules, account).tutoriallist);
    rules.AccountOf("phone").state.nickname = "Sigrun";
    EXPECT_EQ(Login(rules, account).tutoriallist->at(0)->id, 3);
}
