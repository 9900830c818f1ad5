#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/MissionTables.h"
#include "game/Holdings.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/Rewards.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/BattlePackets.h"
#include "net/packets/DailyPackets.h"
#include "net/packets/MissionPackets.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "support/GameOnline.h"

// Requests of a player who is logged in, against the rules of the server.
namespace {

struct RequestsTest : ::testing::Test, GameOnline {
    RequestsTest() {
        rules.SetSeed(1);
        rules.SetNow(rules.Today() * GameRules::secondsPerDay + 3600);
        state.fatiguelasttime = state.dailydungeontime = rules.Now();
        std::string failure;
        EXPECT_TRUE(network->LoadServerData(QWNetworkMgr::JsonToObject<SC_AccountLogin>(Json::Write(state)),
                                            failure));
        RunUntilAnswered();  // the login asks for the missions of the day
        host.ForgetRequests();
    }

    // The server's reason; empty when it agreed.
    template <class Packet> std::string Refusal(Packet request) {
        request.sessionkey = network->sessionKey;
        return QWNetworkMgr::JsonToObject<SC_Base>(rules.Answer(Json::Write(request)))->packet_reason;
    }
    void Answer(const std::string& reply) { host.Order({GameHost::Trouble::Says, reply}); }
    void Wait(int32_t minutes) { rules.SetNow(rules.Now() + minutes * 60); }
    static int32_t Owned(GDE_PriceType type) { return CurrencyMgr::Instance()->GetCurrency(type); }

    SC_AccountLogin& state = player.state;
    const Shared<AccountMgr> account = AccountMgr::Instance();
};

}  // namespace

TEST_F(RequestsTest, TimeBringsStaminaAndTicketsAndANewDayEndsCorruptionAndPurchases) {
    state.dailydungeonticket = 0;
    for (int32_t i = 0; i < GameDB::DailyTicketMaxPurchase; ++i) network->SendBuyDailyTicket();
    RunUntilAnswered();
    EXPECT_EQ(account->dailyTicket(), 3);
    EXPECT_EQ(Owned(GDE_PriceType::Gem), 1000 - 30 - 60 - 90);
    EXPECT_EQ(Refusal(CS_BuyDailyTicket{}), "network_err_limit");

    Wait(61);
    network->SendFatigueRefresh();
    network->SendDailyRefresh();  // does not queue up
    RunUntilAnswered();
    EXPECT_EQ(account->stamina(), 10);
    EXPECT_EQ(host.Requests().size(), 4u);

    Wait(180);
    network->SendDailyDungeonTicketRefresh();
    RunUntilAnswered();
    EXPECT_EQ(account->dailyTicket(), 4);

    account->SetCorruption(state.corruption = 40);
    Wait(24 * 60);
    network->SendDailyRefresh();
    RunUntilAnswered();
    EXPECT_EQ(account->corruption(), 0);
    EXPECT_EQ(account->dailydungeonpaycount, 0);
    EXPECT_TRUE(account->IsBonusExplore(state.explorebonus->front()->id));
}

TEST_F(RequestsTest, NobodyWaitsForAClockThatWasAheadAndIsSetRight) {
    const int32_t future = rules.Now() + 30 * GameRules::secondsPerDay;
    state.fatigue = 10;
    state.fatiguelasttime = state.dailydungeontime = future;
    state.dailydungeonticket = 0;
    Add(state.explorelist) = {.id = 1, .finishtime = future};
    Add(state.craftlist) = {.slot = 2, .craftid = 1, .rewardid = 20101, .finishtime = future};
    Add(state.shoplimitlist) = {.productid = 21, .resetdate = future, .count = 1};
    EXPECT_EQ(Refusal(CS_FatigueRefresh{}), "");
    Wait(24 * 60);
    EXPECT_EQ(Refusal(CS_FatigueRefresh{}), "");
    EXPECT_EQ(state.fatigue, 0);
    EXPECT_GT(state.dailydungeonticket, 0);
    EXPECT_LT(state.explorelist->back()->finishtime, rules.Now());
    EXPECT_LT(state.craftlist->back()->finishtime, rules.Now());
    EXPECT_LE(state.shoplimitlist->back()->resetdate, rules.Now());
}

TEST_F(RequestsTest, AnExpeditionCostsGoldTakesItsTimeAndBringsMaterials) {
    const auto ask = [&](auto send, auto... arguments) {
        (network.Get()->*send)(arguments...);
        RunUntilAnswered();
    };
    EXPECT_EQ(Refusal(CS_ExploreStart{.id = 3}), "network_err_locked");  // its chapter is not cleared
    ask(&QWNetworkMgr::SendExploreStart, 1, 3);
    EXPECT_EQ(account->GetExplore(1)->npcid, 1);
    EXPECT_EQ(Owned(GDE_PriceType::Gold), 50000 - 100);
    EXPECT_EQ(Refusal(CS_ExploreStart{.id = 2}), "network_err_limit");
    EXPECT_EQ(Refusal(CS_ExploreFinish{.id = 1}), "network_err_explore");

    ask(&QWNetworkMgr::SendExploreExtend);
    ask(&QWNetworkMgr::SendExploreStart, 2, 1);
    EXPECT_EQ(account->curExploreSlot(), 2);
    ask(&QWNetworkMgr::SendExploreFinish, 2, 1, 0);
    EXPECT_EQ(MaterialItemMgr::Instance()->GetMaterialItemByItemID(103)->_count, 50);

    Wait(30);
    account->allRevExplore = true;
    ask(&QWNetworkMgr::SendExploreFinish, 1, 0, 0);
    EXPECT_GE(MaterialItemMgr::Instance()->GetMaterialItemByItemID(101)->_count, 60);
    EXPECT_EQ(account->curExploreSlot(), 0);
    EXPECT_FALSE(account->allRevExplore);
    EXPECT_FALSE(account->IsBonusExplore(1));

    // Who comes back a day later leaves that day's luck.
    Add(state.explorebonus).id = 1;
    ask(&QWNetworkMgr::SendExploreStart, 1, 1);
    Wait(24 * 60);
    ask(&QWNetworkMgr::SendDailyRefresh);
    state.explorebonus->front()->id = 1;
    account->LoadExploreBonusList(state.explorebonus);
    ask(&QWNetworkMgr::SendExploreFinish, 1, 0, 0);
    EXPECT_TRUE(account->IsBonusExplore(1));
    EXPECT_EQ(state.explorebonus->size(), 1u);
}

TEST_F(RequestsTest, TheGuidePaysOnceForAStepThatIsDoneAndOpensWhatFollows) {
    // It asks for map 5, which no report of kills can stand for.
    const auto kills = MakeShared<std::vector<Shared<ServerDefKillMission>>>();
    kills->push_back(MakeShared<ServerDefKillMission>(
        ServerDefKillMission{.type = GDE_MissionType::CompleteMap, .param = 5, .count = 1}));
    for (const int32_t map : {4, 5}) {
        EXPECT_EQ(Refusal(CS_GuideMissionReward{.id = 13}), "network_err_mission");
        const std::vector<int32_t> sectors = *tables.GetSectors(map);
        ASSERT_EQ(Refusal(CS_MapPlayStart{
                      .mapType = GDE_MapType::Adventure, .mapID = map, .sectorID = sectors.front()}),
                  "");
        for (const int32_t sector : sectors)
            ASSERT_EQ(Refusal(CS_MapPlayFinish{.mapType = GDE_MapType::Adventure,
                                               .mapID = map,
                                               .sectorID = sector,
                                               .playResult = QWPlayResult::Win,
                                               .killlist = kills}),
                      "");
    }
    network->SendGuideMissionReward(13);
    RunUntilAnswered();
    EXPECT_EQ(Owned(GDE_PriceType::Gem), 1000 + 20);
    EXPECT_EQ(state.guidemissionlist->back()->id, tables.FindGuideMissionToID(13)->NextMission);
    EXPECT_EQ(Refusal(CS_GuideMissionReward{.id = 13}), "network_err_mission");

    state.unlockcontentlist->clear();
    ContentsUnlockChecker::Instance()->Initialize();
    state.guidemissionlist->back()->count = 1;
    network->SendGuideMissionReward(19);
    RunUntilAnswered();
    EXPECT_TRUE(ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::Tower));
}

TEST_F(RequestsTest, AnAccountThatIsOlderThanTheGuidesOrderGoesOnWithIt) {
    state.unlockcontentlist->clear();
    for (const auto& [step, next] : {std::pair{13, 19}, {16, 17}}) {  // they went by their ids
        state.guidemissionlist->clear();
        for (uint8_t id = 1; id <= step; ++id)
            Add(state.guidemissionlist) = {.id = id, .count = 1, .isreward = id < step};
        ASSERT_EQ(Refusal(CS_GuideMissionReward{.id = step}), "");
        EXPECT_EQ(state.guidemissionlist->back()->id, next);
    }
    // What the steps open that he had not come to.
    CS_AccountLogin login;
    login.userid = player.userid;
    login.userkey = player.userkey;
    ASSERT_EQ(Refusal(login), "");
    EXPECT_TRUE(Find(state.unlockcontentlist, &ServerDefUnlockContent::id,
                     tables.FindContentsUnlock(GDE_ContentsType::ItemUpgrade)->ID));
    EXPECT_EQ(state.herolist->front()->talent_unlock_type, ToInt(GDE_SkillTalentType::Spec2));
}

TEST_F(RequestsTest, ADailyMissionIsNewOnce) {
    Wait(24 * 60);
    for (const bool isNew : {true, false}) {
        network->SendMissionDailyRequest();
        RunUntilAnswered();
        EXPECT_EQ(MissionMgr::Instance()->_dailyMissions.at(0)->isNew(), isNew);
    }
}

TEST_F(RequestsTest, AMissionMayBeFulfilledWhenItBegins) {
    using enum GDE_MissionType;
    for (const auto& [type, param] : {std::pair{CompleteMap, 1},
                                      {RuneLevelOver, 1},
                                      {MarkSpec1TalentLevel, 1},
                                      {LionTotalTalentLevel, 1}}) {
        SCOPED_TRACE(EnumText(type));
        const auto ask = [&](const auto& row) {
            auto& changed = const_cast<std::decay_t<decltype(*row)>&>(*row);
            changed.MissionType = type;
            changed.MissionParam = param;
        };
        for (const GameDB* const game :
             std::initializer_list<const GameDB*>{&tables, GameDB::Instance().Get()}) {
            for (const auto& [id, row] : game->DB_MissionMgr.DataList) ask(row);
            ask(game->FindWeeklyMission(2));
        }
        Wait(24 * 60);
        network->SendMissionDailyRequest();
        RunUntilAnswered();
        const int32_t id = player.daily.dailymissionlist->front()->id;
        EXPECT_TRUE(MissionMgr::Instance()->GetDailyMissionData(id)->IsCanReqReward());
        EXPECT_EQ(Refusal(CS_MissionDailyReward{.id = id}), "");

        *state.weeklymissionlist->front() = {.id = 1, .count = 10};
        for (const int32_t step : {1, 2}) EXPECT_EQ(Refusal(CS_MissionWeeklyReward{.id = step}), "");
    }
}

TEST_F(RequestsTest, TheServerRefusesABattleThatCannotBeAndChargesNothingForIt) {
    using enum GDE_MapType;
    rules.SetNow((rules.Today() / 7 * 7 + 13) * GameRules::secondsPerDay);  // a Wednesday, the day of gold
    state.corruptiontime = state.dailydungeontime = rules.Now();
    state.dailydungeonticket = 0;
    state.corruption = 100;
    const std::pair<CS_MapPlayStart, const char*> cases[] = {
        {{.mapType = Adventure, .mapID = 99, .sectorID = 991}, "network_err_map"},
        {{.mapType = DailyGold, .mapID = 1, .sectorID = 11}, "network_err_map"},
        {{.mapType = Adventure, .mapID = 1, .sectorID = 12}, "network_err_map"},
        {{.mapType = Raid, .mapID = 401, .sectorID = 4011}, "network_err_map"},
        {{.mapType = Adventure, .mapID = 1, .sectorID = 11, .teamslot = 7}, "network_err_team"},
        {{.mapType = AdventureHard, .mapID = 101, .sectorID = 1011}, "network_err_corruption"},
        {{.mapType = DailyGold, .mapID = 331, .sectorID = 3311}, "network_err_ticket"},
        {{.mapType = DailyEquipExp, .mapID = 311, .sectorID = 3111}, "network_err_locked"},
        {{.mapType = Tower, .mapID = 2}, "network_err_locked"},
    };
    for (const auto& [request, reason] : cases) EXPECT_EQ(Refusal(request), reason) << request.mapID;
    EXPECT_EQ(Refusal(CS_MapPlayContinue{.mapType = Adventure, .mapID = 1, .sectorID = 11}),
              "network_err_battle");
    EXPECT_EQ(Refusal(CS_MapPlayFinish{.playResult = QWPlayResult::Win}), "network_err_battle");
    EXPECT_EQ(Refusal(CS_MapPlayFinish{.playResult = QWPlayResult::Cancel}), "");
    EXPECT_FALSE(state.currentbattle);
    EXPECT_EQ(Holdings(player, rules).FindMaterial(GDE_ItemMaterialType::TicketTower)->count, 50);
}

TEST_F(RequestsTest, CoolDownsTravelAsWholeSecondsAndAStartForAnotherMapIsIgnored) {
    BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::DailyGold, 331, 0);
    BattleHandle& handle = *BattleDataMgr::Instance()->selectedBattleHandle();
    Answer(R"({"mapType":1,"mapID":1,"hero1_HP":9})");
    handle.TryStartBattle(true, true);
    EXPECT_TRUE(handle.isSendStartBattle());
    RunUntilAnswered();
    EXPECT_FALSE(handle.isSendStartBattle());
    EXPECT_EQ(handle.heroStatus[0].hp, 0);

    network->Send_MapPlayStart(GDE_MapType::Adventure, 1, 11, 0, {{{1, 9, 9, 2.5f}, {2, 9, 9, 3.5f}}}, 0, 0);
    RunUntilAnswered();
    EXPECT_EQ(state.currentbattle->hero1cool, 2);
    EXPECT_EQ(state.currentbattle->hero2cool, 4);
    EXPECT_EQ(handle.heroStatus[0].hp, 0);
}

TEST_F(RequestsTest, ClaimsAndPurchasesCreditEachRewardOnce) {
    const std::string gold = R"([{"type":1,"value":7},null])";
    const auto expectGain = [&](const std::string& reply, int32_t gain, const std::function<void()>& send) {
        const int32_t before = Owned(GDE_PriceType::Gold);
        Answer(reply);
        send();
        RunUntilAnswered();
        EXPECT_EQ(Owned(GDE_PriceType::Gold) - before, gain) << reply;
    };
    const std::string all = R"({"idlist":[1,2,3],"missiontoken":5,"rewardlist":)" + gold + "}";
    expectGain(all, 7, [&] { network->SendAchieveRewardAll({1, 2, 3}); });
    expectGain(all, 7, [&] { network->SendMissionWeeklyRewardAll({1, 2, 3}); });
    expectGain(all, 7, [&] { network->SendMissionDailyRewardAll({1, 2, 3}); });
    EXPECT_EQ(Owned(GDE_PriceType::MissionToken), 105);
    expectGain(all, 0, [&] { network->SendMailRecvAll({1}); });  // it names no mail
    expectGain(all, 7, [&] { network->SendMailRecv(1); });
    EXPECT_EQ(MissionMgr::Instance()->_latestRewards->popupType, RewardPopupType::Mail);

    const auto buy = [&] { network->SendBuyProduct("1", "", "", "", 0); };
    expectGain(R"({"productid":"1","result_list":)" + gold + "}", 7, buy);
    expectGain(R"({"productid":"1","isretry":1,"result_list":)" + gold + "}", 0, buy);
    expectGain(R"({"productid":"987","result_list":)" + gold + "}", 0, buy);
    expectGain(R"({"id":1,"pricetype":3,"value":1,"rewardlist":)" + gold + "}", 7,
               [&] { network->SendBuyShopGambleItem(1); });
    EXPECT_EQ(Owned(GDE_PriceType::Gem), 1000);
}

TEST_F(RequestsTest, ANewLeaderIsKeptOnBothSides) {
    network->SendTeamLeaderUpdate(0, 3);
    RunUntilAnswered();
    EXPECT_EQ(TeamMgr::Instance()->GetLeader(), 3u);
    EXPECT_EQ(state.teamlist->front()->leaderslot, 3);
}
