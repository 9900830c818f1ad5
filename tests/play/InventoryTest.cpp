#include "BattleRun.h"
#include "data/ProgramItemScript.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "game/Holdings.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/ItemPackets.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "store/shop/ShopMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

// The prepared heroes wear an Uncommon piece in every slot, and there is a spare Common one of each kind.
struct Inventory : BattleRun {
    // The server's account, also before the first login.
    Player& Seeded() { return rules.AccountOf(Device::GetId()); }
    ServerDefItem& Own(int32_t id) {
        return Holdings(Seeded(), rules).AddEquipment(*tables.FindItem(id), 10);
    }

    void Open() {
        Play(R"(
            tap GlobalMenu
            tap Entries/Inventory
            wait window InventoryWindow
            run 0.2
        )");
    }
    void Do(const std::string& taps) {
        Play(taps);
        UntilAnswered();
        Play("run 0.3");
    }
    void Refuse(const std::string& taps) {
        const std::string before = Belongings();
        host->Order(GameHost::Refusal(1, "network_err_item"));
        Play(taps + "\nwait text \"cannot be done\"\ntap Ok/Yes\nrun 0.5");
        EXPECT_EQ(Belongings(), before);
    }
    void TakeRewards() {
        Play(R"(
            wait window SubWindow_Reward
            tap _confirmButton
            wait no window SubWindow_Reward
        )");
    }

    static int32_t Materials(int32_t id) {
        const Shared<MaterialItem> stack = MaterialItemMgr::Instance()->GetMaterialItemByItemID(id);
        return stack ? stack->_count : 0;
    }
    static int32_t Owned(GDE_PriceType type) { return CurrencyMgr::Instance()->GetCurrency(type); }
    static int32_t Pieces() { return EquipItemMgr::Instance()->GetItemCount(); }
    static size_t Marks() { return ScreenReader::FindObjects("_selectObj").size(); }
    // All that the game believes the player to own.
    static std::string Belongings() {
        std::string text = FormatText("{0} {1} {2}", Owned(GDE_PriceType::Gold), Owned(GDE_PriceType::Gem),
                                      AccountMgr::Instance()->maxInventorySlot());
        for (const auto& item :
             EquipItemMgr::Instance()->GetPartsTypeEquipList({}, false, {}, 0, false, false))
            text += FormatText("\n{0} {1} {2} {3} {4} {5}", item->_script->ID, item->baseLevel(),
                               item->_info->exp, item->_info->jewelSlotID1, item->GetPrimaryTotalAbility(0),
                               item->GetRandomTotalAbility(0, 0) + item->GetRandomTotalAbility(2, 0));
        for (const auto& stack : MaterialItemMgr::Instance()->GetMaterialsByInvenType({}))
            text += FormatText(" {0}x{1}", stack->_script->ID, stack->_count);
        for (const auto& stack : JewelItemMgr::Instance()->GetJewelListByType({}))
            text += FormatText(" {0}x{1}", stack->_script->ID, stack->_count);
        return text;
    }
    void ExpectTheSameAtNextLogin() {
        const std::string before = Belongings();
        ComeBack();
        EXPECT_EQ(Belongings(), before);
    }
};

TEST_F(Inventory, PiecesAreTakenApartSinglyByChoiceAndByKind) {
    Own(25005);
    Own(24001).islock = 1;
    Enter();
    Open();
    Look("equipment");
    const int32_t pieces = Pieces();

    // A piece that was spared in the detail panel is not marked afterwards.
    Play(R"(
        tap hideEquipFilter
        tap Filters/Rings
        tap Row_0/_eventButton
        tap btnForge
        tap btnDisassemble
        wait window SubWindow_Disassemble
        tap btnCancel_disassemble
        see no window UIItemDetail
        tap Filters/Rings
    )");
    EXPECT_EQ(Marks(), 0u);
    Play(R"(
        tap Row_0/_eventButton
        tap btnForge
        tap btnDisassemble
        tap btnOk_disassemble
        wait text "legendary or belong"
    )");
    Do("tap OkCancel/Yes");
    TakeRewards();
    Play("see no window UIItemDetail\nsee no object Row_1");
    EXPECT_EQ(Materials(108), 53);

    Play(R"(
        tap itemDisassembleBtn
        tap Row_0/_eventButton
        tap Filters/Cloaks
        tap Row_0/_eventButton
        tap hideEquipFilter
        tap Row_0/_eventButton
        wait text "A hero wears this piece"
        tap Filters/Weapons
        tap Row_0/_eventButton
        wait text "wears this weapon"
        tap Filters/Cloaks
        see text "2 of 10"
    )");
    EXPECT_EQ(Marks(), 1u);
    Look("choosing");
    Play(R"(
        tap itemDisassembleOk
        tap Piece_1
        see text "apart: 1"
        tap Piece_0
        see text "apart: 0"
    )");
    EXPECT_FALSE(Scenes::FindObject("btnOk_disassemble")->GetComponent<Button>()->IsInteractive());
    Look("spared");
    Play(R"(
        tap Piece_0
        back
        see text "1 of 10"
    )");
    EXPECT_EQ(Marks(), 0u);
    Refuse("tap itemDisassembleOk\ntap btnOk_disassemble");
    // The back key does not get between request and reply.
    const size_t sent = Requests<CS_HeroItemDisaaemble>().size();
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 300});
    Do("tap btnOk_disassemble\nback");
    TakeRewards();
    Play(R"(
        see object itemDisassembleBtn
        tap itemDisassembleBtn
        back
        see object itemDisassembleBtn
    )");
    EXPECT_EQ(Requests<CS_HeroItemDisaaemble>().size(), sent + 1);
    EXPECT_EQ(Pieces(), pieces - 2);

    Play(R"(
        tap Filters/Necklaces
        tap itemBatchDisassembleBtn
        see text 0/10
        tap _commonTooggle
        tap _uncomonTooggle
        see text 1/10
        tap _helmetTooggle
        tap _armorTooggle
        tap _capeTooggle
        see text 4/10
    )");
    Look("batch");
    Play("tap _grayUI\ntap Piece_0");
    Look("disassemble");
    Do("tap btnOk_disassemble");
    TakeRewards();
    Play("see no window ItemDisassemble\nback\nwait no window InventoryWindow");
    EXPECT_EQ(Pieces(), pieces - 5);

    // What a hero wears goes only by its detail panel.
    Open();
    Do(R"(
        tap Filters/Helmets
        tap Row_0/_eventButton
        tap btnForge
        tap btnDisassemble
        tap equipActors/Panel/btnConfirm
        tap btnOk_disassemble
    )");
    TakeRewards();
    Play(R"(
        see no window UIItemDetail
        see no object Row_3
        back
        wait no window InventoryWindow
    )");
    EXPECT_EQ(account().presetlist->front()->helmet, 0u);
    ExpectTheSameAtNextLogin();
}

TEST_F(Inventory, ANewPlayerTakesNothingApartUntilTheGuideOpensIt) {
    constexpr int32_t step = 16;
    rules.newAccounts = NewAccount::Taught;
    Seeded().state.guidemissionlist = nullptr;
    Add(Seeded().state.guidemissionlist) = {.id = step, .count = 1};
    Enter();
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    Open();
    Play(R"(
        see no object itemDisassembleBtn
        see no object itemBatchDisassembleBtn
        tap Row_0/_eventButton
        wait window UIItemDetail
        see no object btnForge
        back
    )");
    QWNetworkMgr::Instance()->SendGuideMissionReward(step);
    TakeRewards();
    Play("see object itemDisassembleBtn");
}

TEST_F(Inventory, APieceIsReinforcedAndTheSwordGetsAJewel) {
    Seeded().state.itemlist->front()->jewelSlotCount = 1;
    Enter();
    Open();
    Play(R"(
        tap Filters/Helmets
        tap Row_3/_eventButton
        tap btnForge
        tap reinforce
        wait window SubWindow_Reinforce
        see text "Level 15 / 15"
        see text "Level 15 / 20"
        see text "2 needed"
    )");
    Look("reinforce");
    Refuse("tap btnOk_reinforce");
    Do("tap btnOk_reinforce");
    Play(R"(
        wait text "can gain further levels"
        tap Ok/Yes
        run 0.5
        see text "Level 15 / 20"
        tap btnForge
        tap reinforce
        wait text "reach its max level"
        tap closeEvent
    )");
    EXPECT_EQ(std::pair(Owned(GDE_PriceType::Gold), Materials(5)), std::pair(50000 - 400, 48));

    const auto attack = [] {
        const Shared<ActorData> mark = ActorDataMgr::Instance()->FindActorDataByActorID(GameDB::ActorID_Mark);
        LobbyActor_Status status;
        status.Init(mark->actorScript(), mark->actorSerialID());
        return status.GetAttackPower();
    };
    const float plain = attack();
    Play(R"(
        tap Filters/Weapons
        tap Row_0/_eventButton
        tap jewelGroup/SocketLine
        wait window UIInvenJewel
        see no text "Chipped Topaz"
    )");
    Look("jewels");
    const Shared<JewelItem> ruby = JewelItemMgr::Instance()->GetJewelItemByItemID(101);
    const int32_t held = std::exchange(ruby->_count, 77);
    SubWindow_Reward::eventClosed.Raise();  // a claim above the list
    Play("see text 77");
    ruby->_count = held;
    Refuse("tap Rows/JewelSlot_0\ntap btnOk_jewel");
    Do("tap Rows/JewelSlot_0\nsee text \"Set Chipped Ruby into\"\ntap btnOk_jewel");
    Play("see no window UIInvenJewel");
    EXPECT_FLOAT_EQ(attack(), plain + 8);

    Play(R"(
        tap btnForge
        tap btnJewel
        tap Panel/Topazes
        tap "Chipped Topaz"
        run 0.5
        tap 765 112  # its button, and quickly once more: the one of the warning
        tap 765 112
        run 0.3
        see text "will be lost"
    )");
    Look("jewel-warning");
    Play(R"(
        back
        back
        tap btnForge
        tap btnJewel
        tap "Chipped Topaz"
        tap btnOk_jewel
    )");
    Do("tap btnOk_jewel");
    EXPECT_FLOAT_EQ(attack(), plain);
    EXPECT_EQ(JewelItemMgr::Instance()->GetJewelItemByItemID(101)->_count, 4);

    // Another window takes all that was open off the back key.
    Play(R"(
        tap btnForge
        tap btnJewel
        tap "Chipped Topaz"
        open Explore
        wait window ExploreWindow
        run 0.2
        back
        wait window InventoryWindow
        see no window UIItemDetail
        tap itemBatchDisassembleBtn
        open Explore
        wait window ExploreWindow
        run 0.2
        back
        wait window InventoryWindow
        see no window ItemDisassemble
        back
        see no window InventoryWindow
    )");
    ExpectTheSameAtNextLogin();
}

TEST_F(Inventory, ThingsAreUsedAndAFullInventoryGrows) {
    Find(Seeded().state.materiallist, &ServerDefItemMaterial::itemid, 4)->count = 1;
    Enter();
    Open();
    Play("tap TabRune");
    Look("runes");
    Play("tap TabJewel");
    Look("jewel-tab");
    Play("tap TabMaterial");
    Look("materials");
    Do("tap Filters/Packages\ntap Row_0/_eventButton\ntap OkCancel/Yes");
    TakeRewards();
    Play("see text \"nothing of this kind\"");
    Look("empty");
    EXPECT_EQ(Materials(13), 52);

    Play("tap TabEquip\ntap Expand\nwait window SubWindow_IncreaseInven");
    Look("expand");
    Refuse("tap btnOk_expand");
    Do("tap btnOk_expand");
    Play("see no window SubWindow_IncreaseInven\nsee text \" / 110\"");
    EXPECT_EQ(Owned(GDE_PriceType::Gem), 950);
    ExpectTheSameAtNextLogin();
}

TEST_F(Inventory, WhoNeedsRoomBeforeHeCanTakeThingsApartIsToldWhatOpensIt) {
    SC_AccountLogin& state = Seeded().state;
    state.invenequipcount = static_cast<int16_t>(state.itemlist->size());
    Enter();
    ContentsUnlockChecker::Instance()->Initialize();
    Open();
    Play("see text \"Taking apart opens with the reward of Guide 4\"");
}

TEST_F(Inventory, EachLackSaysWhyAndOnlyTheChosenStackAndSocketCount) {
    SC_AccountLogin& state = Seeded().state;
    Find(state.materiallist, &ServerDefItemMaterial::itemid, 5)->count = 1;
    Add(state.materiallist) = {.itemidx = 9999, .itemid = 4, .count = 7};
    ServerDefItem& sword = *state.itemlist->front();
    sword.jewelSlotCount = 2;
    sword.jewelSlotID1 = 201;
    state.fatigue = 100;
    Enter();
    Open();
    Play(R"(
        tap Filters/Helmets
        tap Row_3/_eventButton
        tap btnForge
        tap reinforce
        tap btnOk_reinforce
        wait text "not have enough whetstones"
        back
        back
    )");
    EXPECT_TRUE(Requests<CS_EquipItemReinforce>().empty());

    Do(R"(
        tap Filters/Weapons
        tap Row_0/_eventButton
        tap jewelGroup/SocketLine
        tap Rows/JewelSlot_0
        tap btnOk_jewel
    )");
    EXPECT_EQ(account().itemlist->front()->jewelSlotID2, 101);

    Do(R"(
        back
        tap TabMaterial
        tap Filters/Consumables
        tap Row_0/_eventButton
        wait text "can only use this once"
        tap Ok/Yes
        run 0.5
        tap Row_1/_eventButton
        tap OkCancel/Yes
    )");
    EXPECT_EQ(AccountMgr::Instance()->stamina(), 50);
    host->Order(GameHost::Refusal(1, "network_err_item"));
    Do("tap Filters/Packages\ntap Row_1/_eventButton\ntap OkCancel/Yes");
    EXPECT_EQ(Requests<CS_ItemUse>().back().idx, 9999u);
}

TEST_F(Inventory, TheJewelListLeadsToTheSmithyAndBackToWhereItWasOpened) {
    Seeded().state.itemlist->front()->jewelSlotCount = 1;
    Enter();
    Play(R"(
        open actorInfo
        tap Btn_Tab_Equip
        wait window HeroInfoWindow_Item
        run 0.5
        tap equipSlots/Weapon
        tap btnForge
        tap btnJewel
    )");
    Look("jewels-of-hero");
    Play(R"(
        tap MakeJewels
        wait window SmithyCraftJewelWindow
        run 0.5
        back
        wait window HeroInfoWindow_Item
        run 0.5
        tap equipSlots/Weapon
        tap btnForge
        tap btnJewel
    )");
    Do("tap Rows/JewelSlot_0\ntap btnOk_jewel");
    Play(R"(
        see no window UIInvenJewel
        see no window UIItemDetail
        back
        see no window HeroInfoWindow_Item
    )");
    EXPECT_EQ(account().itemlist->front()->jewelSlotID1, 101);

    Play("back\nrun 1");
    Open();
    Play(R"(
        tap Row_0/_eventButton
        tap btnForge
        tap btnJewel
        tap MakeJewels
        wait window SmithyCraftJewelWindow
        run 0.5
    )");
    EXPECT_FALSE(*HeroInfoWindow::IsActiveEquipWindow);
    Play(R"(
        back
        wait window InventoryWindow
        run 0.2
        back
        see no window InventoryWindow
    )");
}

TEST_F(Inventory, WhoIsShortGoesToTheShopAndComesBackWithoutADeadPress) {
    Seeded().state.gold = 399;
    Seeded().state.diamond = 49;
    Enter();
    const auto leave = [&] {
        Play(R"(
            run 0.3
            back
            run 0.3
            see no window InventoryWindow
            back
            wait window SubWindow_GameQuit
            back
            run 0.3
        )");
    };
    const std::string reinforce =
        "tap Filters/Helmets\ntap Row_3/_eventButton\ntap btnForge\ntap reinforce\n";
    Open();
    Play(reinforce + "wait text Shop");
    Look("reinforce-short");
    Play(R"(
        tap btnOk_reinforce
        wait window ShopWindow
        run 0.3
        see no window UIItemDetail
    )");
    EXPECT_EQ(ShopMgr::Instance()->categoryType, GDE_ShopCategoryType::Gold);
    Do("tap ShopItem_11/Buy\ntap btnBuy");
    Play(R"(
        tap Ok/Yes
        run 0.5
        back
        wait window InventoryWindow
        see no window SubWindow_Reinforce
    )");
    leave();

    Open();
    Play("tap Expand\nwait text Shop");
    Look("expand-short");
    Play("tap btnOk_expand\nwait window ShopWindow\nrun 0.3");
    EXPECT_EQ(ShopMgr::Instance()->categoryType, GDE_ShopCategoryType::Gem);
    Play("back\nwait window InventoryWindow\nsee no window SubWindow_IncreaseInven");
    Do(reinforce + "tap btnOk_reinforce");
    Play(R"(
        wait text "can gain further levels"
        tap Ok/Yes
        run 0.5
        back
    )");
    leave();

    const std::pair<std::string, std::string> dialogs[] = {
        {"tap Row_0/_eventButton\ntap btnForge", "UIItemDetail"},
        {"tap itemBatchDisassembleBtn\ntap _commonTooggle\ntap _grayUI", "SubWindow_Disassemble"},
        {"tap hideEquipFilter\ntap itemDisassembleBtn\ntap Row_0/_eventButton\ntap itemDisassembleOk",
         "SubWindow_Disassemble"}};
    for (const auto& [taps, dialog] : dialogs) {
        SCOPED_TRACE(taps);
        Open();
        Play(taps + "\nwait window " + dialog +
             "\nopen shop\nwait window ShopWindow\nrun 0.3\nsee no window " + dialog +
             "\nback\nwait window InventoryWindow\nsee object itemDisassembleBtn");
        EXPECT_EQ(Marks(), 0u);
        leave();
    }
}

TEST_F(Inventory, RunesAreNewUntilTheirTabWasSeen) {
    Enter();
    const Shared<RuneItem> rune = RuneItemMgr::Instance()->GetRuneItems(RuneEnhanceTab::Lion).at(0);
    rune->isNew = true;
    const auto marks = [] { return ScreenReader::FindObjects("_markNew").size(); };
    Open();
    Play("tap TabJewel\nback\nrun 0.3");
    Open();
    Play("tap TabRune");
    EXPECT_EQ(marks(), 1u);
    Play("tap Filters/Mark");
    EXPECT_EQ(marks(), 0u);
    Play("tap Filters/Lion");
    EXPECT_EQ(marks(), 1u);
    Play("tap TabEquip\nback\nrun 0.3");
    EXPECT_FALSE(rune->isNew);
}

TEST_F(Inventory, TheBackKeyDuringAWaitLosesNothing) {
    Seeded().state.itemlist->front()->jewelSlotCount = 1;
    Enter();
    const auto slowly = [&](const std::string& taps) {
        host->Order({.kind = GameHost::Trouble::IsSlow, .number = 300});
        Do(taps);
    };
    Open();
    slowly("tap Expand\ntap btnOk_expand\nback");
    Play("see text \" / 110\"");
    slowly(R"(
        tap Filters/Helmets
        tap Row_3/_eventButton
        tap btnForge
        tap reinforce
        tap btnOk_reinforce
        back
        back
    )");
    Play("tap Ok/Yes\nrun 0.5\nsee no window UIItemDetail");
    slowly(R"(
        tap Filters/Weapons
        tap Row_0/_eventButton
        tap jewelGroup/SocketLine
        tap Rows/JewelSlot_0
        tap btnOk_jewel
        back
    )");
    Play("see no window UIInvenJewel\nsee window UIItemDetail\nback");
    slowly(R"(
        tap TabMaterial
        tap Filters/Packages
        tap Row_0/_eventButton
        tap OkCancel/Yes
        run 2 frames
        back
    )");
    TakeRewards();
    Play("see no window InventoryWindow");
    ExpectTheSameAtNextLogin();
}

TEST_F(Inventory, ThreeHundredPiecesScrollThroughTheSameRows) {
    Seeded().state.invenequipcount = 300;
    while (Seeded().state.itemlist->size() < 300)
        Own(20101 + static_cast<int32_t>(Seeded().state.itemlist->size() % 5));
    Enter();
    Open();
    const auto rows = [] { return ScreenReader::FindObjects("_content").at(0)->GetChildren(); };
    const std::vector<Ref<SceneObject>> before = rows();
    EXPECT_LT(before.size(), 30u);
    for (int32_t i = 0; i < 40 && ScreenReader::FindObjects("Row_299").empty(); ++i)
        Play("drag 700 140 700 540 0.1\nrun 0.4");
    Play("run 3");
    SubWindow_Reward::eventClosed.Raise();  // a claim above the list leaves the place in it
    Play("run 2 frames\nsee object Row_299");
    EXPECT_EQ(rows(), before);

    Play(R"(
        tap itemBatchDisassembleBtn
        tap _rareTooggle
        see text 10/10
        wait text "no more than 10"
        back
        tap Expand
        wait text "cannot be expanded"
        tap Ok/Yes
        run 0.5
        see no window SubWindow_IncreaseInven
        back
        see no window InventoryWindow
    )");
}

}  // namespace
