#include <filesystem>

#include <gmock/gmock.h>

#include "BattleRun.h"
#include "core/managers/GameMgr.h"
#include "core/util/Helper_Device.h"
#include "data/tables/ShopTables.h"
#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/text/Format.h"
#include "game/Holdings.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyActor.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/ShopPackets.h"
#include "roster/items/EquipItemMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/shop/ShopMgr.h"
#include "store/shop/SubWindow_BuyShopItem.h"
#include "ui/windows/UIMgr.h"

namespace {

namespace fs = std::filesystem;
using Trouble = GameHost::Trouble;
using enum GDE_PriceType;

const Trouble silence{.kind = Trouble::IsSilent};
const Trouble silenceAfterwards{.kind = Trouble::IsSilent, .isCarriedOut = true};
const Trouble lostAnswer{.kind = Trouble::CutsOff, .isCarriedOut = true};

// The prepared player, at a server that keeps its accounts and the store's orders in files.
struct Shop : BattleRun {
    Shop() {
        secondsBeforeLook = 0.6f;
        RestartGameServer();
    }

    std::string AccountFile() { return AccountFolder() + "/" + player().userid + ".json"; }
    int32_t SavedGems() {
        Player saved;
        Json::Read(Files::ReadAnywhere(AccountFile()).value(), saved);
        return saved.state.diamond;
    }
    static size_t PlaceOf(SubWindowType type) {
        return UIMgr::Instance()->GetSubWindowUI(type)->GetObject()->GetSiblingIndex();
    }
    static int32_t Held(GDE_PriceType type) { return CurrencyMgr::Instance()->GetCurrency(type); }
    std::vector<StorePurchase> Unconsumed() { return rules.store.Unconsumed(Helper_Device::GetServiceId()); }
    void PayElsewhere(const std::string& product) {
        rules.store.Purchase(Helper_Device::GetServiceId(), product);
    }

    void Choose(int32_t row) {
        Play(FormatText("tap ShopItem_{0}/Buy\nwait window SubWindow_BuyShopItem", row));
    }
    void Buy(int32_t row) {
        Choose(row);
        Play("tap btnBuy");
    }
    void Thanked() {
        Play("wait text \"Bought: \"\ntap Ok/Yes");
        Settle();
    }
    // Until the game, the store and the server have nothing more to say to each other.
    void Settle() {
        Play("run 0.1");
        Until(
            [] {
                return PlatformSDKMgr::Instance()->IsReadyState() && !QWNetworkMgr::IsWaitingRecv() &&
                       !HttpExchange::IsAnyUnderWay();
            },
            60);
    }
    void StartAgain() {
        host->LetGo();
        ComeBack();
        Settle();
        while (!ScreenReader::FindObjects("Ok/Yes").empty()) Play("back\nrun 2 frames");
    }
    void ClaimNewestMail() {
        QWNetworkMgr::Instance()->SendMailList(0);
        Settle();
        QWNetworkMgr::Instance()->SendMailRecv(player().mails->back()->mailidx);
        Settle();
    }
};

TEST_F(Shop, GoldGemsAPackageAndAGambleAreBoughtAndAreThereAtTheNextStart) {
    Enter();
    Play("open globalMenu");
    Look("menu");
    Play(R"(
        tap Entries/Shop
        wait text "$ 4.99"
        see text "$ 1.19"
        see no object Ways
    )");
    const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby();
    EXPECT_TRUE(lobby->lobbyShopActor()->cameraObj->IsActive());
    Look("gems");
    Play("tap TabGold");
    Look("gold");
    Buy(11);
    Thanked();
    EXPECT_EQ(std::pair(Held(Gem), Held(Gold)), std::pair(980, 55'000));

    Log::SetDebugBuild(true);
    Play("tap TabGem");
    Choose(2);
    Look("question");
    Play("tap btnBuy\nwait text \"nothing is charged\"");
    Look("sheet");
    Play("tap Pay");
    Thanked();
    Play("see text 1,530");
    EXPECT_TRUE(log.Contains("af_purchase product_id='2'"));
    EXPECT_FALSE(log.Contains(Requests<CS_BuyProduct>().back().signedrequest));

    Play("tap TabPackage\nsee no object ShopItem_42");
    Look("packages");
    Choose(41);
    Look("package");
    Play("tap btnBuy\ntap Pay");
    Thanked();
    Play("see object ShopItem_42\nsee no object ShopItem_41\ntap refundObj");
    EXPECT_THAT(Device::OpenedPages(), testing::Contains(testing::HasSubstr("refunds")));

    // The tabs of a window above the shop are not the shop's.
    Play(R"(
        open option
        tap qualityTab/Middle
        tap qualityTab/Low
        back
        see object ShopItem_42
        back
        run 0.2
    )");
    Play("see no window ShopWindow\nsee object Ways");
    EXPECT_FALSE(lobby->lobbyShopActor()->cameraObj->IsActive());
    EXPECT_FALSE(lobby->curSelectActor);

    const size_t pieces = account().itemlist->size();
    Play("open globalMenu\ntap Entries/RandomShop\nwait text \"Unknown Ring\"");
    Look("random");
    Play("tap OfferWeapon/buttonImage\nwait window SubWindow_BuyShopGambleItem");
    Look("gamble");
    Play("tap btnBuy\nwait window SubWindow_Reward\nwait text \"Weapon Collector\"");
    EXPECT_GT(PlaceOf(SubWindowType::missionAlarm), PlaceOf(SubWindowType::reward));
    EXPECT_EQ(Held(MissionToken), 80);
    const auto room = std::exchange(account().invenequipcount, 1);
    Play(R"(
        tap 60 360
        run 3
        see window SubWindow_Reward
        tap 60 360
        run 0.3
        tap OfferRing/buttonImage
        tap btnBuy
        wait text "is in your mail"
        tap Ok/Yes
    )");
    account().invenequipcount = room;

    const auto bread = [&] {
        return Holdings(player(), rules).FindMaterial(GDE_ItemMaterialType::RecoverFatigue)->count;
    };
    const int32_t loaves = bread();
    Play("open mailbox\nwait text \"Traveller's Package\"");
    Look("mail");
    Play("tap \"Traveller's Package\"\ntap btnReceive\nwait text 1,730");
    EXPECT_EQ(bread(), loaves + 3);
    for (int start = 0; start < 2; ++start) {
        if (start == 1) RestartGameServer(), StartAgain();
        EXPECT_EQ(std::tuple(Held(Gem), Held(Gold), Held(MissionToken)), std::tuple(1'730, 65'000, 60));
        EXPECT_EQ(account().itemlist->size(), pieces + 1);
        EXPECT_TRUE(EquipItemMgr::Instance()->GetEquipItem(account().itemlist->back()->itemidx));
    }

    // The hero for whom something was lacking is there again afterwards.
    Play("open actorInfo\nrun 1");
    ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Package);
    Play("wait object ShopItem_42\nsee no object ShopItem_41");
    Look("from-hero");
    Play(R"(
        run 1
        back
        wait window HeroInfoWindow
        run 1
        see no object Ways
    )");
    Look("back-to-hero");
    EXPECT_TRUE(LobbyMgr::Instance()->curLobby()->curSelectActor->actorScript);
}

TEST_F(Shop, TheStallOpensTheShopAndOtherWindowsGiveItBack) {
    Enter();
    Play(R"(
        drag 1100 330 100 330 0.3
        drag 1100 330 100 330 0.3
        drag 1100 330 100 330 0.3
        run 2
    )");
    Look("stall");
    Play("tap Places/Shop\nwait object ShopItem_1\ntap TabPackage");
    for (const int32_t row : {41, 42}) {
        Play("see no text \"sold out\"");
        Buy(row);
        Play("tap Pay");
        Thanked();
    }
    Play("see text \"sold out\"");
    Look("sold-out");
    for (const char* entry : {"RandomShop", "Mail", "Inventory", "Heroes"}) {
        SCOPED_TRACE(entry);
        Play(FormatText(R"(
            open globalMenu
            tap Entries/{0}
            run 1.5
            see no object Ways
        )",
                        entry));
        Play("back\nwait text \"sold out\"\nsee no object Ways");
        EXPECT_TRUE(LobbyMgr::Instance()->curLobby()->lobbyShopActor()->cameraObj->IsActive());
    }
}

TEST_F(Shop, DailyGemsComeAtOnceAndThenByMail) {
    Enter();
    Play("open shop");
    Choose(4);
    Look("daily");
    Play("tap btnBuy");
    Play("tap Pay");
    Thanked();
    for (const int32_t gems : {1120, 1140}) {
        rules.SetNow(rules.Now() + GameRules::secondsPerDay);
        account().attendance->attendanceDate = rules.Today();  // or its board would come first
        StartAgain();
        ClaimNewestMail();
        Play("wait text " + FormatInteger(gems, "N0"));
    }
}

TEST_F(Shop, LimitsRefuseUntilMidnight) {
    Enter();
    // A group whose rows have daily limits has none itself.
    for (const DataRef<GDS_Shop>& row : {GameDB::Instance()->FindShopItem(21), tables.FindShopItem(21)})
        const_cast<GDS_Shop&>(*row).LimitGroupID = 9;
    Play("open shop\ntap TabCraft");
    for (const int32_t row : {24, 25}) Buy(row), Thanked();
    Look("materials");
    Play(R"(
        see text "This week: 2 of 2"
        tap ShopItem_24/Buy
        wait text "reached the limit"
        back
        tap TabItem
    )");
    for (int i = 0; i < 3; ++i) Buy(21), Thanked();
    Look("items");
    Play(R"(
        see text "Today: 3 of 3"
        tap ShopItem_21/Buy
        wait text "reached the limit"
        back
    )");

    const int32_t lastSecond = (rules.Today() + 1) * GameRules::secondsPerDay - 1;
    ServerTime::Instance()->SetServerTime(lastSecond, 0);
    rules.SetNow(lastSecond + 2);
    Play("wait text \"Today: 0 of 3\"");
    Settle();
    Buy(21);
    Thanked();
    Play("see text \"Today: 1 of 3\"\ndrag 1100 400 500 400 0.3\nrun 1");
    Buy(32);
    Thanked();
    EXPECT_EQ(Held(Gem), 1000 - 2 * 40 - 4 * 30 - 50);

    // A midnight passes while the shop is closed.
    Play("back\nwait no window ShopWindow");
    rules.SetNow(rules.Now() + GameRules::secondsPerDay);
    ServerTime::Instance()->SetServerTime(rules.Now(), 0);
    Settle();
    Play("open shop\ntap TabItem\nsee text \"Today: 0 of 3\"");
}

TEST_F(Shop, WhatIsNotSoldSaysWhyAndTheButtonsGoOnWorking) {
    Enter();
    account().diamond = 19;
    Play("open shop");
    Buy(2);
    Play(R"(
        wait text "nothing is charged"
        back
        wait text "Nothing was bought"
        tap Ok/Yes
    )");

    StopGameServer();
    Buy(2);
    Play("tap Pay\nwait text \"store cannot be reached\"\ntap Ok/Yes");
    StartGameServer();

    host->OrderForServices(silence);
    Buy(2);
    Play("tap Pay");
    Until([&] { return host->IsHolding(); });
    Engine::RunFrame(21 * Time::ticksPerSecond);
    Play("wait text \"store cannot be reached\" 1\ntap Ok/Yes");
    host->LetGo();

    Play("tap TabGold");
    Buy(11);
    Play("wait text \"not have enough gems\"\ntap Ok/Yes\ntap TabGem");

    // The player leaves while the store is at work.
    host->OrderForServices({.kind = Trouble::IsSlow, .number = 300});
    Buy(2);
    Play(R"(
        tap Pay
        run 2 frames
        back
        run 2 frames
        see no window SubWindow_BuyShopItem
    )");
    EXPECT_EQ(PlatformSDKMgr::Instance()->curState(), PlatformState::InappPurchase_Ing);
    Thanked();
    EXPECT_EQ(account().diamond, 19 + 550);

    account().missiontoken = 0;
    Play("back\nopen randomShop");
    CurrencyMgr::Instance()->SetFinalCurrency(MissionToken, 19);
    Play(R"(
        tap OfferWeapon/buttonImage
        wait text "not have enough mission tokens"
        see no window SubWindow_BuyShopGambleItem
    )");
    Look("random-short");
    CurrencyMgr::Instance()->SetFinalCurrency(MissionToken, 20);
    Play(R"(
        run 5
        tap OfferWeapon/buttonImage
        tap btnBuy
        wait text "not have enough mission tokens"
        tap Ok/Yes
    )");
    account().missiontoken = 20;
    Play("tap OfferWeapon/buttonImage\ntap btnBuy\nwait window SubWindow_Reward");
}

TEST_F(Shop, ASecondTapBuysNothingAndASheetThatVanishesIsCancelled) {
    Enter();
    Play("open shop");
    Choose(2);
    for (int tap = 0; tap < 2; ++tap) Scenes::FindComponent<SubWindow_BuyShopItem>()->OnClicyBuy();
    Play("wait text \"nothing is charged\"");
    EXPECT_EQ(ScreenReader::FindTexts("nothing is charged").size(), 1);

    Begin(1);
    Settle();
    Play("see no text \"nothing is charged\"");
    EXPECT_EQ(ShopMgr::Instance()->curProductID, 0);
    EXPECT_EQ(Unconsumed().size(), 0);
    EXPECT_EQ(SavedGems(), 1000);
}

TEST_F(Shop, ADefeatedTeamBuysGemsAndFightsOn) {
    showsResults = true;
    Enter();
    account().diamond = 0;
    CurrencyMgr::Instance()->SetFinalCurrency(Gem, 0);
    Begin(1);
    Kill(ActorType::Player);
    Play("tap _btnShop\nwait window SubWindow_InGameShop");
    Look("battle");
    Buy(1);
    Play("tap Pay");
    Thanked();
    Play(R"(
        tap InGameShop/Panel/Close
        tap _btnOk
        wait no window CombatLoseWindow
        run 3
    )");
    EXPECT_TRUE(stage()->IsPlaying());
    EXPECT_EQ(account().diamond, 100 - 30);

    UntilMapIsOver();
    Until([&] { return log.Contains("[AppEvent] PlayMap"); }, 60);
    EXPECT_TRUE(log.Contains("fb_content_type='1' fb_description='finishMap:FinishMap, finishType:Win'"));
    // Over the result the shopkeeper is a picture.
    Play(R"(
        wait object Reward
        run 5
        open shop
        wait object stallPicture
        run 0.5
    )");
    Look("over-result");
    Play("tap _backBtn/Back\nwait no window ShopWindow\nopen teamLevelUP");
    EXPECT_TRUE(log.Contains("[AppEvent] fb_mobile_level_achieved"));

    // From the result the menu leads to the shop by way of the lobby.
    while (UIMgr::Instance()->IsActiveSubWindow()) Play("run 3\nback\nrun 0.5");
    Play(R"(
        open globalMenu
        tap Entries/Shop
        wait scene scLobby
        wait text "$ 4.99"
    )");
    Play("see no object stallPicture");
}

TEST_F(Shop, WhateverGoesWrongAPaidOrderIsDeliveredOnce) {
    const auto pay = [&] { Play("tap Pay"); };
    const auto killed = [&] {
        pay();
        Until([&] { return host->IsHolding(); });
    };
    const auto goesOn = [&] {
        pay();
        Settle();
    };
    const auto serverRestarts = [&] {
        killed();
        RestartGameServer();
        Settle();
    };
    const auto cannotWrite = [&] {
        const std::string file = AccountFile();
        fs::rename(file, file + ".aside");
        fs::create_directories(file + "/in the way");
        goesOn();
        fs::remove_all(file);
        fs::rename(file + ".aside", file);
        EXPECT_NE(Errors(), "");
    };
    const struct {
        const char* name;
        std::vector<Trouble> store;  // for the purchase, then for the consume
        Trouble server;
        std::function<void()> run;
        bool isDeliveredAtOnce;
        size_t ordersLeft;
        int32_t gain = 550;
    } runs[] = {
        {"killed at the sheet", {}, {}, [] {}, false, 0, 0},
        {"killed once the store has the order", {silenceAfterwards}, {}, killed, false, 1},
        {"killed before the server hears", {}, silence, killed, false, 1},
        {"killed with the goods saved", {}, silenceAfterwards, killed, true, 1},
        {"killed before the consume", {{}, silence}, {}, killed, true, 1},
        {"killed after the consume", {{}, silenceAfterwards}, {}, killed, true, 0},
        {"the store's answer is lost", {lostAnswer}, {}, goesOn, false, 1},
        {"the server's answer is lost", {}, lostAnswer, goesOn, true, 0},
        {"the consume's answer is lost", {{}, lostAnswer}, {}, goesOn, true, 0},
        {"the server restarts before the repetition", {}, silenceAfterwards, serverRestarts, true, 0},
        {"the server refuses", {}, GameHost::Refusal(1, "network_err_server"), goesOn, false, 1},
        {"the server cannot write", {}, {}, cannotWrite, false, 1},
    };
    Enter();
    int32_t gems = 1000;
    for (const auto& run : runs) {
        SCOPED_TRACE(run.name);
        Play("open shop");
        Buy(2);
        Play("wait text \"nothing is charged\"");
        for (const Trouble& trouble : run.store) host->OrderForServices(trouble);
        if (run.server.kind != Trouble::Nothing) host->Order(run.server);
        run.run();
        EXPECT_EQ(SavedGems(), gems + (run.isDeliveredAtOnce ? 550 : 0));
        EXPECT_EQ(Unconsumed().size(), run.ordersLeft);

        StartAgain();
        gems += run.gain;
        Play("see text " + FormatInteger(gems, "N0"));
        EXPECT_EQ(Held(Gem), gems);
        EXPECT_EQ(SavedGems(), gems);
        EXPECT_EQ(Unconsumed().size(), 0);
    }
}

TEST_F(Shop, AProductWhoseOrderIsStillOpenIsSoldAgainAfterTheNextTry) {
    Enter();
    Play("open shop");
    const auto refused = [&] {
        Play("run 0.5");  // or the last box's place takes no tap before the thanks lie over the refusal
        Buy(2);
        Play("tap Pay\nwait text \"store cannot be reached\"\ntap Ok/Yes");
    };
    host->OrderForServices(lostAnswer);  // to the purchase: what was paid for comes with the next one
    refused();
    Settle();
    refused();
    Thanked();
    EXPECT_EQ(Held(Gem), 1550);

    host->OrderForServices({});
    host->OrderForServices({.kind = Trouble::Fails, .number = 503});  // the consume
    Buy(2);
    Play("tap Pay");
    Thanked();
    refused();
    Settle();
    Buy(2);
    Play("tap Pay");
    Thanked();
    EXPECT_EQ(std::pair(Held(Gem), SavedGems()), std::pair(2650, 2650));
    EXPECT_EQ(Unconsumed().size(), 0);
}

TEST_F(Shop, TheRestoreSendsEachOrderOnceAndGoesOnAfterTrouble) {
    Enter();
    const auto sent = [&] {
        std::vector<std::string> rows;
        for (const CS_BuyProduct& request : Requests<CS_BuyProduct>()) rows.push_back(request.productid);
        host->ForgetRequests();
        return rows;
    };

    PayElsewhere("gem_500");
    PayElsewhere("package_starter");
    StartAgain();
    EXPECT_THAT(sent(), testing::ElementsAre("2", "41"));
    EXPECT_EQ(Held(Gem), 1550);
    EXPECT_EQ(Unconsumed().size(), 0);
    EXPECT_TRUE(ShopMgr::Instance()->FindShopItem(42));

    // The first is refused and the second cannot be consumed; the third is of a row that is sold out.
    for (const char* product : {"gem_100", "gem_500", "package_starter"}) PayElsewhere(product);
    GameMgr::TryRestart();
    Play("wait no scene scLobby\nwait scene scLobby");
    Settle();
    host->Order(GameHost::Refusal(1, "network_err_server"));
    host->OrderForServices({.kind = Trouble::Fails, .number = 503});
    Until([&] { return Requests<CS_BuyProduct>().size() == 3; });
    Settle();
    EXPECT_THAT(sent(), testing::ElementsAre("1", "2", "41"));
    EXPECT_EQ(Held(Gem), 2100);

    // A purchase for gems ends neither of the two.
    while (!ScreenReader::FindObjects("Ok/Yes").empty()) Play("back\nrun 2 frames");
    Play("open shop\ntap TabGold");
    Buy(11);
    Thanked();
    EXPECT_EQ(Unconsumed().size(), 2);

    // Another account on the device gets the one that nobody has got, and nothing for the other.
    const std::string first = player().userid;
    player().platformTrace.clear();
    rules.AccountOf(Device::GetId()).state.nickname = "Sigrun";
    StartAgain();
    EXPECT_NE(player().userid, first);
    EXPECT_EQ(Held(Gem), 1100);
    EXPECT_EQ(SavedGems(), 1100);
    EXPECT_EQ(Unconsumed().size(), 0);
}

TEST_F(Shop, ACouponsGemsComeByMail) {
    arguments.push_back("--coupon=WELCOME100");
    Start();
    Enter();
    Settle();
    ClaimNewestMail();
    EXPECT_EQ(Held(Gem), 1100);

    // A code that comes again while the service is at work is not sent again: that would be answered at once.
    host->OrderForServices(silence);
    Play("coupon TWICE");
    Until([&] { return host->IsHolding(); });
    Play("coupon TWICE\nrun 0.1");
    Engine::RunFrame(21 * Time::ticksPerSecond);
    Play("wait text (timeout) 1\ntap Ok/Yes\nsee no text (TWICE)");
    host->LetGo();

    Start();
    Errors();
    Play("wait text \"used this coupon already\"\ntap Ok/Yes");
    Play(R"(
        coupon WRONG1
        wait text "There is no such coupon."
        see text (WRONG1)
        tap Ok/Yes
    )");
    Play("coupon WRONG1\nrun 1\nsee no text (WRONG1)");
    for (const auto& [trouble, word] :
         {std::pair{lostAnswer, "www_error"}, {{Trouble::Says, "<html>"}, "parsing"}}) {
        host->OrderForServices(trouble);
        Play(FormatText("coupon {0}-code\nwait text ({0})\ntap Ok/Yes", word));
    }
    EXPECT_FALSE(log.Contains("WELCOME100") || log.Contains("WRONG1"));
}

}  // namespace
