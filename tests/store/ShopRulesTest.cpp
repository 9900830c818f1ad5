#include <filesystem>

#include <gmock/gmock.h>

#include "data/tables/BattleTables.h"
#include "data/tables/ShopTables.h"
#include "engine/platform/Files.h"
#include "game/Holdings.h"
#include "game/Mailbox.h"
#include "net/ServerTime.h"
#include "net/packets/DailyPackets.h"
#include "net/packets/MissionPackets.h"
#include "net/packets/ShopPackets.h"
#include "store/shop/Helper_Shop.h"
#include "store/shop/ShopMgr.h"
#include "support/GameOnline.h"

namespace {

using testing::ElementsAre;
using Category = GDE_ShopCategoryType;

const DateTime sunday(2027, 1, 31, 12);

struct ShopRules : testing::Test, GameOnline {
    ShopRules() { SetClocks(sunday); }

    void SetClocks(DateTime now) {
        rules.SetNow(static_cast<int32_t>(now.ToUnixSeconds()));
        ServerTime::Instance()->SetServerTime(now.ToUnixSeconds(), 0);
    }
    // Before anybody has looked at it, on both sides.
    void ChangeRow(int32_t id, const std::function<void(GDS_Shop&)>& change) {
        change(const_cast<GDS_Shop&>(*tables.FindShopItem(id)));
        change(const_cast<GDS_Shop&>(*GameDB::Instance()->FindShopItem(id)));
    }

    template <class Reply, class Packet> Reply Ask(Packet request) {
        request.sessionkey = rules.BeginSession(player);
        Reply reply;
        Json::Read(rules.Answer(Json::Write(request)), reply);
        return reply;
    }
    SC_BuyProduct Send(int32_t row, const StorePurchase& receipt) {
        return Ask<SC_BuyProduct>(CS_BuyProduct{.productid = std::to_string(row),
                                                .paymentid = receipt.orderId,
                                                .signedrequest = receipt.token,
                                                .isretry = 1});
    }
    std::string Buy(int32_t row) { return Send(row, {.orderId = rules.RandomKey()}).packet_reason; }
    StorePurchase Pay(const std::string& product) {
        const StorePurchase receipt = rules.store.Purchase("phone", product).purchases.at(0);
        rules.store.Consume("phone", receipt.token);
        return receipt;
    }
    SC_AccountLogin LogIn() {
        CS_AccountLogin request;
        request.userid = player.userid;
        request.userkey = player.userkey;
        return Ask<SC_AccountLogin>(request);
    }
    auto CountMails(GDE_MailType type) {
        return std::ranges::count(Entries(player.mails), ToInt(type),
                                  [](const auto& mail) { return int{mail->mailType}; });
    }
    static std::vector<int32_t> Listed(Category category) {
        DataRows<GDS_Shop> rows;
        ShopMgr::Instance()->FindShopCategoryList(category, rows);
        std::vector<int32_t> ids;
        for (const auto& row : rows) ids.push_back(row->ID);
        return ids;
    }
};

TEST(SalePeriod, LastsFromJustAfterItsFirstMidnightThroughItsLastDay) {
    const GDS_Shop row{.StartTime = "2018-06-01", .EndTime = "2018-06-03 10:00"};
    EXPECT_FALSE(Helper_Shop::IsOnSale(row, DateTime(2018, 6, 1)));
    EXPECT_TRUE(Helper_Shop::IsOnSale(row, DateTime(2018, 6, 1, 0, 0, 1)));
    EXPECT_TRUE(Helper_Shop::IsOnSale(row, DateTime(2018, 6, 3, 23, 59, 59)));
    EXPECT_FALSE(Helper_Shop::IsOnSale(row, DateTime(2018, 6, 4)));
    EXPECT_TRUE(
        Helper_Shop::IsOnSale({.StartTime = "2018-06", .EndTime = "2018-06-03"}, DateTime(2020, 1, 1)));
}

TEST_F(ShopRules, OfAChainOnlyOneRowIsOfferedAndSold) {
    for (const int32_t id : {11, 12, 13})
        ChangeRow(id, [=](GDS_Shop& row) { row.AccountLimit = 1, row.NextID = id + 1; });
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    shop->ShopListup();
    shop->AddShopItem(11);
    EXPECT_THAT(Listed(Category::Gold), ElementsAre(11));
    EXPECT_EQ(Buy(13), "network_err_product");
    for (const int32_t id : {11, 12}) {
        network->SendBuyProduct(std::to_string(id), rules.RandomKey(), "", "", 0);
        network->sessionKey = rules.BeginSession(player);
        RunUntilAnswered();
        EXPECT_THAT(Listed(Category::Gold), ElementsAre(id + 1));
    }
    EXPECT_EQ(Buy(11), "network_err_limit");
}

TEST_F(ShopRules, CountsLastADayAWeekAMonthOrForEverOnBothSides) {
    ChangeRow(22, [](GDS_Shop& row) { row.AccountLimit = 5; });
    const Ref<ShopMgr> shop = ShopMgr::Instance();
    const struct {
        DateTime bought;
        std::vector<int32_t> countedNextDay;
    } cases[] = {{DateTime(2027, 3, 7, 12), {26, 22}},      // a Sunday
                 {DateTime(2027, 3, 8, 12), {26, 22, 23}},  // a Monday
                 {DateTime(2027, 3, 31, 12), {22, 23}},     // a Wednesday
                 {DateTime(2027, 12, 31, 12), {22, 23}}};   // a Friday
    for (const auto& [bought, counted] : cases) {
        SetClocks(bought);
        for (const int32_t row : {21, 23, 26, 22}) {
            EXPECT_EQ(Buy(row), "");
            shop->AddLimitItemInfo(row, 1, 0);
        }
        SetClocks(bought.GetDate().AddDays(1));
        shop->OnChangeDay();
        std::vector<int32_t> onServer, inGame;
        const auto refreshed = Ask<SC_DevRefresh>(CS_DevRefresh{.category = 1});
        for (const auto& entry : *refreshed.shoplimitlist) onServer.push_back(entry->productid);
        for (const int32_t row : {21, 22, 23, 26})
            if (shop->CountPurchases(row) > 0) inGame.push_back(row);
        EXPECT_THAT(onServer, testing::UnorderedElementsAreArray(counted));
        EXPECT_THAT(inGame, testing::UnorderedElementsAreArray(counted));
    }

    // The game may notice the new day only after somebody has bought something in it.
    shop->AddLimitItemInfo(21, 1, Send(21, {.orderId = rules.RandomKey()}).resetdate);
    shop->OnChangeDay();
    EXPECT_EQ(shop->CountPurchases(21), 1);
}

TEST_F(ShopRules, TheServerRefusesWhatIsNotToBeHadAndChargesNothing) {
    for (const int32_t row : {21, 21, 21, 24, 25}) EXPECT_EQ(Buy(row), "");
    const StorePurchase receipt = Pay("gem_100");
    SetClocks(sunday);
    player.state.diamond = 79;
    EXPECT_EQ(Buy(21), "network_err_limit");
    EXPECT_EQ(Buy(25), "network_err_limit");  // its group's
    EXPECT_EQ(Buy(23), "network_err_cost");
    EXPECT_EQ(Buy(99), "network_err_product");
    EXPECT_EQ(Send(3, receipt).packet_reason, "network_err_receipt");
    EXPECT_EQ(Send(1, {.orderId = receipt.orderId, .token = "made up"}).packet_reason, "network_err_receipt");
    SetClocks(DateTime(2036, 1, 1));
    EXPECT_EQ(Buy(26), "network_err_product");
    EXPECT_THAT(Listed(Category::Item), testing::Not(testing::Contains(26)));
    EXPECT_EQ(player.state.diamond, 79);

    // Nobody can take an order by paying for something else under its number.
    EXPECT_EQ(Send(22, {.orderId = receipt.orderId}).packet_reason, "");
    player.state.diamond = 79;
    ChangeRow(1, [](GDS_Shop& row) { row.StartTime = row.EndTime = "2020-01-01"; });
    EXPECT_EQ(Send(1, receipt).isretry, 0);
    EXPECT_EQ(Send(1, receipt).isretry, 1);
    EXPECT_EQ(player.state.diamond, 179);
}

TEST_F(ShopRules, NobodyPaysForMoreThanHeCanHold) {
    constexpr int32_t most = INT32_MAX;
    player.state.gold = most - 4999;
    EXPECT_EQ(Buy(11), "network_err_amount");
    EXPECT_EQ(player.state.diamond, 1000);
    player.state.diamond = most - 99;
    EXPECT_EQ(Send(1, Pay("gem_100")).packet_reason, "");
    EXPECT_EQ(std::pair(player.state.gold, player.state.diamond), std::pair(most - 4999, most));

    const Shared<ServerDefItemMaterial> stack = player.state.materiallist->front();
    stack->count = INT16_MAX - 1;
    Mailbox(player, rules).Send(GDE_MailType::Mail_Package, {{GDE_RewardType::Material, stack->itemid, 2}});
    const auto claim = [&] {
        return Ask<SC_MailRecv>(CS_MailRecv{.mailidx = player.mails->back()->mailidx}).packet_reason;
    };
    EXPECT_EQ(claim(), "network_err_amount");
    Find(player.state.materiallist, &ServerDefItemMaterial::itemid, stack->itemid)->count -= 1;
    EXPECT_EQ(claim(), "");
}

TEST_F(ShopRules, ARuneByMailIsOfTheFirstLevel) {
    Mailbox(player, rules).Send(GDE_MailType::Mail_Event_Push, {{GDE_RewardType::Rune, 1011, 1}});
    Ask<SC_MailRecv>(CS_MailRecv{.mailidx = player.mails->back()->mailidx});
    EXPECT_EQ(player.state.runelist->back()->level, 1);
}

TEST_F(ShopRules, ALoginOrAMidnightBringsTheDailyGemsOfAllDaysSinceTheLast) {
    SetClocks(sunday.AddDays(400));  // by mistake
    Send(4, Pay("gem_daily"));
    EXPECT_EQ(player.state.diamond, 1100);
    // Two periods of 30 days; days without a login lose nothing.
    const std::pair<int32_t, int32_t> daysPaid[] = {{0, 0},   {1, 1},   {1, 1},  {2, 2},
                                                    {31, 31}, {70, 60}, {71, 60}};
    for (const auto& [day, paid] : daysPaid) {
        SetClocks(sunday.AddDays(day));
        if (day == 1)
            Ask<SC_DailyRefresh>(CS_DailyRefresh{});
        else
            LogIn();
        int32_t gems = 0;
        for (const auto& mail : *player.mails)
            if (mail->mailType == ToInt(GDE_MailType::Mail_DailyGem1)) gems += mail->rewardCount;
        EXPECT_EQ(gems, 20 * paid) << day;
        if (day == 2) Send(4, Pay("gem_daily"));
    }
}

TEST_F(ShopRules, MailThatWasPaidForWaitsForYears) {
    Send(41, Pay("package_starter"));
    Send(4, Pay("gem_daily"));
    SetClocks(sunday.AddDays(1));
    LogIn();
    SetClocks(sunday.AddDays(3000));
    Ask<SC_MailList>(CS_MailList{});
    EXPECT_EQ(CountMails(GDE_MailType::Mail_Package), 1);
    EXPECT_EQ(CountMails(GDE_MailType::Mail_DailyGem1), 1);
    EXPECT_EQ(CountMails(GDE_MailType::Mail_Check_Attendance), 0);
}

TEST_F(ShopRules, OnlyTheGamblesOfThePlayersChapterAreSold) {
    const auto sold = [&] {
        std::vector<int32_t> ids;
        for (const int32_t id : {1, 7})
            if (Ask<SC_BuyShopGambleItem>(CS_BuyShopGambleItem{.id = id}).packet_status == 0)
                ids.push_back(id);
        return ids;
    };
    EXPECT_THAT(sold(), ElementsAre(7));
    for (const auto& map : *tables.FindMapList(2))
        Add(player.state.maplist) = {.mapType = ToInt(map->MapType), .mapID = map->ID};
    EXPECT_THAT(sold(), ElementsAre(7));
    player.state.maplist->clear();
    EXPECT_THAT(sold(), ElementsAre(1));
    EXPECT_EQ(player.state.missiontoken, 100 - 20 - 20 - 10);
}

TEST_F(ShopRules, AGambleWithAFullInventoryComesByMail) {
    player.state.invenequipcount = static_cast<int16_t>(player.state.itemlist->size() + 1);
    const auto kept = Ask<SC_BuyShopGambleItem>(CS_BuyShopGambleItem{.id = 7});
    EXPECT_NEAR(kept.rewardlist->at(0)->level, player.state.level, 1);
    const auto mailed = Ask<SC_BuyShopGambleItem>(CS_BuyShopGambleItem{.id = 7});
    EXPECT_EQ(std::tuple(kept.isMail, mailed.isMail, mailed.value), std::tuple(0, 1, 60));
    EXPECT_FALSE(mailed.rewardlist);
    EXPECT_EQ(player.mails->back()->rewardType, ToInt(GDE_RewardType::ItemEquip));
    EXPECT_EQ(std::ssize(*player.state.itemlist), player.state.invenequipcount);
}

TEST_F(ShopRules, TheStoreSellsNothingTwiceAndNothingThatItCannotWriteDown) {
    const std::string file = Files::DataFolder() + "/orders";
    const StorePurchase order = Store(rules, file).Purchase("phone", "gem_100").purchases.at(0);
    Store store(rules, file);
    EXPECT_EQ(store.Purchase("phone", "gem_100").code, StoreAnswer::alreadyOwned);
    EXPECT_EQ(store.Consume("another phone", order.token).code, StoreAnswer::notOwned);

    std::filesystem::remove(file);
    std::filesystem::create_directories(file + "/in the way");
    EXPECT_EQ(store.Purchase("phone", "gem_500").code, StoreAnswer::failed);
    EXPECT_EQ(store.Consume("phone", order.token).code, StoreAnswer::failed);
    EXPECT_EQ(store.Unconsumed("phone").size(), 1);
}

}  // namespace
