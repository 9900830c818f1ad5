#include "BattleRun.h"
#include "data/ProgramItemScript.h"
#include "data/tables/AccountTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/sound/SoundDevice.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "game/Holdings.h"
#include "lobby/bar/TopMenuBar.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/ItemPackets.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SmithyCraftEquipSlot.h"
#include "screens/items/smithy/SmithyCraftEquipWindow.h"
#include "screens/items/smithy/SmithyCraftStatusSlot.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum SmithyCraftSlot::CraftState;
using States = std::vector<SmithyCraftSlot::CraftState>;

class Smithy : public BattleRun {
protected:
    Smithy() { secondsBeforeLook = 0.5f; }

    void OpenSmithy() {
        Play(R"(
            tap GlobalMenu
            tap Entries/Smithy
            wait window SmithyWindow
            run 0.3
        )");
    }
    static bool IsOpen() { return UIMgr::Instance()->IsActiveWindow(WindowType::smithyWindow); }
    template <class T> static Ref<T> Part(std::string_view name) {
        return UIMgr::Instance()
            ->GetWindowUI(WindowType::smithyWindow)
            ->GetObject()
            ->FindInSubtree(name)
            ->GetComponent<T>();
    }
    static const auto& Slots() { return Part<SmithyCraftStatusWindow>("_windowCraftStatus")->statusSlotList; }
    static States Queue() {
        States states;
        for (const auto& slot : Slots()) states.push_back(slot->GetState());
        return states;
    }
    void TapLastSlot() {
        Slots().back()->GetObject()->name = "LastSlot";
        Play("tap LastSlot");
    }
    void Told(const std::string& text) {
        Play("wait text \"" + text + "\"\ntap OK\nwait no window MessageBox");
    }
    void CloseReward() {
        Play(R"(
            wait window SubWindow_Reward
            run 3
            back
            wait no window SubWindow_Reward
            run 0.3
        )");
    }

    static int32_t Materials(int32_t id) { return Helper_Smithy::Held(GDE_RewardType::Material, id); }
    static int32_t Jewels(int32_t id) { return Helper_Smithy::Held(GDE_RewardType::Jewel, id); }
    Shared<EquipItem> Sword() {
        return EquipItemMgr::Instance()->GetEquipItem(account().presetlist->front()->weapon);
    }
    void SetMaterials(int32_t id, int16_t count) {
        Find(account().materiallist, &ServerDefItemMaterial::itemid, id)->count = count;
    }

    // What the smithy can change, as the game has it.
    std::string Owned() {
        std::string all = std::to_string(Helper_Smithy::Gold()) + " " +
                          std::to_string(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem));
        for (const int32_t id : {6, 7, 101, 102, 103, 104, 107, 202})
            all += " " + std::to_string(Materials(id)) + "/" + std::to_string(Jewels(id));
        for (const auto& record : *account().itemlist) {
            const ServerDefItem& info = *EquipItemMgr::Instance()->GetEquipItem(record->itemidx)->_info;
            for (const int32_t value : std::initializer_list<int32_t>{
                     info.itemid, info.level, info.primaryAbilityType, info.primaryAbilityValue,
                     info.randomAbilityType1, info.randomAbilityValue1, info.enchanttype, info.enchantcount,
                     info.jewelSlotCount})
                all += " " + std::to_string(value);
        }
        return all;
    }
    void ExpectTheSameAfterLogin() {
        const std::string before = Owned();
        ComeBack();
        EXPECT_EQ(Owned(), before);
    }
};

TEST_F(Smithy, ACraftOutlastsARestartAndAnotherIsFinishedAtOnce) {
    Enter();
    using Shares = SmithyCraftEquipSlot::Percentages;
    const std::tuple<Shares, size_t, Shares> steps[] = {{{10, -5, -5}, 0, {20, -10, -10}},
                                                        {{20, -10, -10}, 0, {20, -10, -10}},
                                                        {{10, -5, -5}, 1, {5, 5, -10}},
                                                        {{5, 5, -10}, 1, {-5, 15, -10}},
                                                        {{15, -5, -10}, 0, {20, -10, -10}}};
    for (const auto& [before, raised, after] : steps)
        EXPECT_EQ(SmithyCraftEquipSlot::Raised(before, raised), after);

    OpenSmithy();
    Play(R"(
        tap SmithyCraftStatusSlot_1
        tap Odds
        see text 76.19%
        see text 19.05%
        see text 4.76%
        see no text Legendary
    )");
    Look("odds");
    Play(R"(
        tap CloseOdds
        tap _material1/Plus
        see text "22 needed"
        see text "19 needed"
        see no text "20 needed"
    )");
    Look("craft");
    const auto panel = Part<SmithyCraftEquipSlot>("_craftEquipSlot");
    panel->RefreshInventory();
    Play("see text \"20 needed\"\ntap _material1/Plus");
    SubWindow_Reward::eventClosed.Raise();  // a claim above the panel leaves the weights
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 200});
    Play("tap craftButton");
    panel->OnRequestCraft();
    Play("wait text \"Finish now\"");
    EXPECT_EQ(Requests<CS_ItemCraftStart>().size(), 1u);
    EXPECT_EQ((Shares{Materials(101), Materials(102), Materials(202)}), (Shares{28, 31, 49}));

    ComeBack();
    OpenSmithy();
    EXPECT_EQ(Queue(), (States{Ing, None, Lock, Lock, Lock}));
    EXPECT_FALSE(Part<Image>("craftNotice")->IsEnabled());
    rules.SetNow(rules.Now() + 300);
    ServerTime::Instance()->SetServerTime(rules.Now(), 0);
    Play("run 2\nsee text \"Collect\"");
    EXPECT_TRUE(Part<Image>("craftNotice")->IsEnabled());
    Play("wait text \"The smith has finished\" 40");
    Play("tap SmithyCraftStatusSlot_2\ntap craftButton\nwait text \"Finish now\"");
    Look("queue");

    const int32_t pieces = EquipItemMgr::Instance()->GetItemCount();
    Play("tap SmithyCraftStatusSlot_1");
    CloseReward();
    EXPECT_FALSE(Part<Image>("craftNotice")->IsEnabled());
    Play("tap SmithyCraftStatusSlot_2\nsee text \"1 needed\"");
    Look("instant");
    Play("tap btnOk_InstantSlot");
    CloseReward();
    EXPECT_EQ(EquipItemMgr::Instance()->GetItemCount(), pieces + 2);
    EXPECT_EQ(Materials(6), 49);

    TapLastSlot();
    Look("unlock");
    host->Order(GameHost::Refusal(1, "network_err_limit"));
    Play("tap confirmBtn");
    Told("reached the limit");
    EXPECT_EQ(Queue(), (States{None, None, Lock, Lock, Lock}));
    Slots().back()->OnUnLockSlotButton();
    Slots().back()->OnUnLockSlotButton();
    Play("wait text \"new anvil\"");
    UntilAnswered();
    EXPECT_EQ(Queue(), (States{None, None, None, Lock, Lock}));
    EXPECT_EQ(account().diamond, 950);
    ExpectTheSameAfterLogin();
}

TEST_F(Smithy, WhoComesBeforeTheGuideLeadsHereLearnsWhatOpensTheCraft) {
    rules.newAccounts = NewAccount::Taught;
    Enter();
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    Play(R"(
        open smithyWindow
        run 0.5
        tap SmithyCraftStatusSlot_1
        tap craftButton
        wait text "The smithy opens with the reward of Guide 5"
    )");
}

TEST_F(Smithy, ASynthesisIsSentAsItWasConfirmedAndOnce) {
    Enter();
    OpenSmithy();
    Play("tap TabJewels\ntap Combine");
    Told("Notice");
    Play("tap \"Flawless Ruby\"");
    Told("Lv 15 Flawless Ruby");
    Play("tap \"Plain Ruby\"\ntap Combine");
    Told("Choose how many.");
    Play(R"(
        tap plusBg
        tap plusBg
        see text "1 / 1"
        see text 500
    )");
    SubWindow_Reward::eventClosed.Raise();  // a claim above the panel leaves the number
    Look("jewels");
    Play(R"(
        tap Combine
        tap Combine
        tap "Polished Ruby"
        tap maxBg
        tap Combine
        tap JewelTopaz
        wait text Finished
        tap OK
        run 2
    )");
    EXPECT_EQ(Requests<CS_ItemCraftMaterailStart>().size(), 1u);
    EXPECT_EQ(std::tuple(Jewels(101), Jewels(102), Helper_Smithy::Gold()), std::tuple(2, 6, 49500));
    Play(R"(
        tap JewelEmerald
        tap "Plain Emerald"
        tap plusBg
        tap Combine
        wait text Finished
        tap OK
        run 1
        see no object NoRecipe
    )");
    Play(R"(
        tap JewelRuby
        tap _ableCraftJewel
        see no text "Plain Ruby"
        see text "Polished Ruby"
    )");
    Look("jewels-empty");
    Play("tap _ableCraftJewel\ntap \"Plain Ruby\"\ntap Combine");
    Told("not have enough materials");

    // What a first craft may need is not for sale.
    Play("tap TabMaterials\ntap Steel");
    Told("Lv 15 Steel");
    Look("materials-locked");
    Holdings(player(), rules).GiveExp(tables.FindAccountExpScript(15)->ReqExp);
    ComeBack();
    OpenSmithy();

    // Leaving the tab does not take it back.
    Play(R"(
        tap TabMaterials
        see text "Choose what to make"
        tap Steel
        see no text "Choose what to make"
        tap maxBg
        see text "10 / 10"
        see text 2,000
    )");
    Look("materials");
    Play("tap Combine\ntap TabEquipment");
    UntilAnswered();
    EXPECT_EQ(std::tuple(Materials(101), Materials(104)), std::tuple(0, 60));
    ExpectTheSameAfterLogin();
}

TEST_F(Smithy, TheWornSwordIsEnchantedAndGetsASocket) {
    Enter();
    *SmithyWindow::_reservedTab = GDE_Smithy_Menu::Enchant;
    *SmithyWindow::_reservedEnchant = Sword();
    OpenSmithy();
    EXPECT_FALSE(UIMgr::Instance()->topMenu->_craft->IsActive());
    Play(R"(
        tap enchantBtn
        wait text Notice
        tap OK
        tap Ranges
        see text "2.4 ~ 3.6%"
    )");
    Look("ranges");
    Play(R"(
        back
        tap TabSockets
        tap TabEnchant
        see no object Random1
        tap Choose
        tap Random1
        see text 1552
    )");
    Look("enchant");
    Play("tap enchantBtn\ntap Offer3");
    Look("offer");

    // An offer can be left once it is there, and its pick does not answer the next.
    Play(R"(
        back
        see no object Offer3
        tap Choose
        see text 2327
        tap Abilities/_primarySlot
        tap enchantBtn
        back
        wait object Offer3
        tap enchantBtn
        wait text Notice
        tap OK
        run 1.5
    )");
    EXPECT_TRUE(Requests<CS_ItemEnchantFinish>().empty());
    EXPECT_EQ(Requests<CS_ItemEnchantStart>().at(1).enchanttype, 2);
    const ServerDefAbility picked = *Sword()->GetSelectAbilList().at(1);
    const Vector2 button =
        *ScreenReader::FindTouchPoint(ScreenReader::FindObjects("enchantBtn").at(0)).position;
    const std::string again = FormatText("\ntap {0:F0} {1:F0}\n", button.x, button.y);
    Play("tap Offer2\ntap enchantBtn\ntap Offer3" + again + "tap PartRing");
    UntilAnswered();
    EXPECT_EQ(Requests<CS_ItemEnchantFinish>().size(), 1u);
    EXPECT_EQ(Sword()->_info->randomAbilityType1, picked.type);
    EXPECT_EQ(Sword()->_info->randomAbilityValue1, picked.value);
    EXPECT_EQ(Helper_Smithy::Gold(), 50000 - 1552 - 2327);

    // Undisturbed, it is heard, and the panel comes back with the next price. One tap too many does not pay that.
    Play(R"(
        tap Choose
        tap Abilities/_primarySlot
        tap enchantBtn
        tap Offer1
        run 0.5
        tap enchantBtn
        run 0.1
    )");
    EXPECT_TRUE(SoundDevice::IsPlaying("ui_craft_finish"));
    Play("wait text 2327\nrun 0.2" + again);
    EXPECT_EQ(Requests<CS_ItemEnchantStart>().size(), 3u);
    const int32_t gold = Helper_Smithy::Gold(), drills = Materials(7);
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 1999);
    Play(R"(
        tap TabSockets
        tap Drill
        wait text 2000
        tap btnOk_socket
        wait text "not have enough gold"
    )");
    Look("socket-short");
    Play(R"(
        tap OkCancel/Yes
        wait window ShopWindow
        run 1
        back
        wait window SmithyWindow
        run 1
    )");
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, gold);
    Play("tap TabSockets\ntap Drill\nwait text 2000");
    Look("socket");
    Play(R"(
        tap btnOk_socket
        wait text "new socket"
        wait no window SubWindow_Socketing
        run 4
    )");
    EXPECT_EQ(std::tuple(Sword()->GetNumOpeneSocket(), Helper_Smithy::Gold(), Materials(7)),
              std::tuple(1, gold - 2000, drills - 2));
    EXPECT_FALSE(UIMgr::Instance()->topMenu->_craft->IsActive());
    Look("sockets");
    Play(R"(
        tap Drill
        wait text "already has its socket"
        see no window SubWindow_Socketing
    )");
    ExpectTheSameAfterLogin();
}

TEST_F(Smithy, WhatAPieceLacksCannotBeEnchanted) {
    Enter();
    Sword()->_info->primaryAbilityType = 0;
    const_cast<ProgramItemScript&>(*Sword()->_script).EnchantID = 0;
    *SmithyWindow::_reservedTab = GDE_Smithy_Menu::Enchant;
    *SmithyWindow::_reservedEnchant = Sword();
    OpenSmithy();
    Play("see no object Abilities/_primarySlot\ntap Random1\ntap enchantBtn");
    Told("Notice");
    EXPECT_TRUE(Requests<CS_ItemEnchantStart>().empty());
}

TEST_F(Smithy, EachLackSaysWhy) {
    Enter();
    account().gold = 1600;
    account().diamond = 49;
    SetMaterials(6, 0);
    for (const int32_t id : {7, 107, 202}) SetMaterials(id, 1);
    SetMaterials(101, 41);
    ComeBack();
    OpenSmithy();
    Play(R"(
        tap SmithyCraftStatusSlot_1
        tap craftButton
        wait text "Finish now"
        tap SmithyCraftStatusSlot_1
        wait text "need this: Hourglass"
        see no object _instantConfirm
        run 4
    )");
    Play("tap SmithyCraftStatusSlot_2\ntap _material1/Plus\ntap craftButton");
    Told("not have enough materials");
    Look("craft-short");
    Play("tap _material2/Plus\ntap _material3/Plus\ntap craftButton");
    Told("You need this recipe: Good Recipe");
    EXPECT_EQ(Requests<CS_ItemCraftStart>().size(), 1u);  // the one that went well
    Play("see object craftButton\nback");
    TapLastSlot();
    Play(R"(
        tap Shop
        wait window ShopWindow
        run 0.3
        back
        wait window SmithyWindow
        see no object _unLockConfirm
    )");

    Play(R"(
        tap TabJewels
        tap "Polished Ruby"
        tap plusBg
        tap Combine
    )");
    Told("not have enough gold");
    Play(R"(
        tap TabEnchant
        tap Choose
        tap Random1
        tap enchantBtn
    )");
    Told("not have enough essences");
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 1551);
    Play("tap enchantBtn");
    Told("not have enough gold");
    Play("tap TabSockets\ntap Drill\ntap btnOk_socket");
    Told("not have enough gold");
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 2000);
    Play("tap btnOk_socket");
    Told("not have enough drills");
    EXPECT_TRUE(Requests<CS_ItemEnchantStart>().empty() && Requests<CS_ItemSocketing>().empty() &&
                Requests<CS_ItemCraftMaterailStart>().empty());
}

TEST_F(Smithy, AFullInventoryStopsTheFinishUntilItHasGrown) {
    Enter();
    while (account().itemlist->size() < 100)
        Holdings(player(), rules).AddEquipment(*tables.FindItem(20101), 1);
    ComeBack();
    OpenSmithy();
    const std::string finish = "tap SmithyCraftStatusSlot_1\ntap btnOk_InstantSlot\n";
    Play("tap SmithyCraftStatusSlot_1\ntap craftButton\nwait text \"Finish now\"\n" + finish +
         "wait text \"full (100/100)\"");
    Look("full");
    Play("tap Three/Other\nwait window InventoryWindow\nrun 0.3\nback\nwait window SmithyWindow\n" + finish +
         "tap Three/Yes\ntap btnOk_expand\nwait no window SubWindow_IncreaseInven\nrun 0.3");
    EXPECT_TRUE(Requests<CS_ItemCraftFinish>().empty());
    Play(finish);
    CloseReward();
    EXPECT_EQ(EquipItemMgr::Instance()->GetItemCount(), 101);
}

// The way from the smithy to itself: the new piece, its comparison with the worn one, that one's socket.
TEST_F(Smithy, ACraftThatEndedMeanwhileIsComparedAndTheJewelListLeadsToTheJewelTab) {
    Enter();
    OpenSmithy();
    Play("tap SmithyCraftStatusSlot_1\ntap craftButton\nwait text \"Finish now\"");
    account().craftlist->front()->rewardid = 20105;
    account().itemlist->front()->jewelSlotCount = 1;
    rules.SetNow(rules.Now() + 3600);
    ComeBack();
    OpenSmithy();
    const std::string jewels = "tap jewelGroup/SocketLine\nwait window UIInvenJewel\n";
    Play(
        "tap Collect\nwait window SubWindow_Reward\nrun 3\ntap _grownUpObj\n" + jewels +
        "tap Rows/JewelSlot_0\ntap btnOk_jewel\nwait no window UIInvenJewel\nsee window SubWindow_CompareItem");
    EXPECT_EQ(Sword()->_info->jewelSlotID1, 101);
    Play(jewels +
         "tap Panel/Topazes\ntap MakeJewels\nwait text \"Plain Topaz\"\nsee window SmithyCraftJewelWindow\n"
         "wait no window SubWindow_MissionAlarm\nrun 0.3\nback\nrun 0.2");
    EXPECT_FALSE(IsOpen());
    OpenSmithy();
    Play("see window SmithyCraftEquipWindow");
}

TEST_F(Smithy, NoDialogStaysOnTheBackKey) {
    Enter();
    OpenSmithy();
    Play("tap SmithyCraftStatusSlot_1\ntap craftButton\nwait text \"Finish now\"");
    const std::pair<const char*, std::function<void()>> dialogs[] = {
        {"_instantConfirm", [&] { Play("tap SmithyCraftStatusSlot_1"); }},
        {"_unLockConfirm", [&] { TapLastSlot(); }},
        {"_rewardWindow", [&] { Play("tap SmithyCraftStatusSlot_2\ntap Odds"); }},
        {"_infoWindow", [&] { Play("tap TabEnchant\ntap Choose\ntap Ranges"); }}};
    for (const auto& [name, open] : dialogs) {
        for (const char* const leave :
             {"tap TabJewels", "open shop\nrun 0.3\nback\nwait window SmithyWindow"}) {
            SCOPED_TRACE(std::string(name) + ", " + leave);
            open();
            Play(std::string("see object ") + name + "\n" + leave + "\nrun 0.2\nsee no object " + name +
                 "\nback\nrun 0.2");
            ASSERT_FALSE(IsOpen());
            Play(R"(
                back
                wait window SubWindow_GameQuit
                back
                run 0.2
            )");
            OpenSmithy();
        }
    }
}

TEST_F(Smithy, LongListsRecycleTheirCellsAndEveryPageHasItsHelp) {
    Enter();
    account().invenequipcount = 400;
    std::erase_if(*account().itemlist, [&](const auto& item) {
        return tables.FindItem(item->itemid)->ItemPartsType == GDE_ItemPartsType::Back;
    });
    for (const auto& preset : *account().presetlist) preset->back = 0;
    for (int32_t i = 0; i < 300; ++i)
        Holdings(player(), rules).AddEquipment(*tables.FindItem(20102 + i % 4), 1 + i % 20);
    ComeBack();
    OpenSmithy();
    for (const auto& [tab, list] :
         {std::pair{"TabEnchant", "_enchantScrollContent"}, {"TabSockets", "_socketItemContent"}}) {
        Play(std::string("tap ") + tab);
        const Ref<SceneObject> content = Part<Component>(list)->GetObject();
        const auto cells = content->GetChildren();
        Play("drag 300 100 300 480 0.1\nrun 1");
        EXPECT_GT(content->GetRect().GetAnchoredPosition().y, 400);
        EXPECT_EQ(content->GetChildren(), cells);
        if (tab == std::string("TabEnchant")) Play("tap 300 300");
        Look(std::string("long") + tab);
        Play("tap PartBack\nsee text \"no piece of this kind\"");
        Look(std::string("empty") + tab);
    }

    const std::pair<std::string, std::string> pages[] = {{"TabJewels", "Three jewels"},
                                                         {"TabMaterials", "Plain materials"},
                                                         {"TabEnchant", "one of its abilities to change"},
                                                         {"TabSockets", "one socket"},
                                                         {"TabEquipment", "Tap an empty anvil"},
                                                         {"SmithyCraftStatusSlot_1", "a weapon likelier"},
                                                         {"CancelCraft", "Tap an empty anvil"}};
    for (const auto& [way, help] : pages) {
        Play("tap " + way + "\ntap _helpBtn/Help\nsee text \"" + help + "\"");
        if (way != "CancelCraft") Look("help" + way);
        Play("back\nsee no text \"" + help + "\"");
    }
}

}  // namespace
