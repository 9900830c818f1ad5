#include "BattleRun.h"
#include "data/ProgramItemScript.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/text/Format.h"
#include "game/Holdings.h"
#include "net/account/AccountMgr.h"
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

    void Open() { Play("tap GlobalMenu\ntap Entries/Inventory\nwait window InventoryWindow\nrun 0.2"); }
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
        Play("wait window SubWindow_Reward\ntap _confirmButton\nwait no window SubWindow_Reward");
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
    Play(
        "tap hideEquipFilter\ntap Filters/Rings\ntap Row_0/_eventButton\ntap btnForge\ntap btnDisassemble\n"
        "wait window SubWindow_Disassemble\ntap btnCancel_disassemble\nsee no window UIItemDetail\ntap Filters/Rings");
    EXPECT_EQ(Marks(), 0u);
    Play(
        "tap Row_0/_eventButton\ntap btnForge\ntap btnDisassemble\ntap btnOk_disassemble\nwait text \"legendary or belong\"");
    Do("tap OkCancel/Yes");
    TakeRewards();
    Play("see no window UIItemDetail\nsee no object Row_1");
    EXPECT_EQ(Materials(108), 53);

    Play(
        "tap itemDisassembleBtn\ntap Row_0/_eventButton\ntap Filters/Cloaks\ntap Row_0/_eventButton\ntap hideEquipFilter\ntap Row_0/_eventButton\n"
        "wait text \"A hero wears this piece\"\ntap Filters/Weapons\ntap Row_0/_eventButton\nwait text \"wears this weapon\"\n"
        "tap Filters/Cloaks\nsee text \"2 of 10\"");
    EXPECT_EQ(Marks(), 1u);
    Look("choosing");
    Play("tap itemDisassembleOk\ntap Piece_1\nsee text \"Take 1 item apart\"\nback\nsee text \"1 of 10\"");
    EXPECT_EQ(Marks(), 0u);
    Refuse("tap itemDisassembleOk\ntap btnOk_disassemble");
    // The back key does not get between request and reply.
    const size_t sent = Requests<CS_HeroItemDisaaemble>().size();
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 300});
    Do("tap btnOk_disassemble\nback");
    TakeRewards();
    Play("see object itemDisassembleBtn\ntap itemDisassembleBtn\nback\nsee object itemDisassembleBtn");
    EXPECT_EQ(Requests<CS_HeroItemDisaaemble>().size(), sent + 1);
    EXPECT_EQ(Pieces(), pieces - 2);

    Play(
        "tap Filters/Necklaces\ntap itemBatchDisassembleBtn\nsee text 0/10\ntap _commonTooggle\ntap _uncomonTooggle\n"
        "see text 1/10\ntap _helmetTooggle\ntap _armorTooggle\ntap _capeTooggle\nsee text 4/10");
    Look("batch");
    Play("tap _grayUI\ntap Piece_0");
    Look("disassemble");
    Do("tap btnOk_disassemble");
    TakeRewards();
    Play("see no window ItemDisassemble\nback\nwait no window InventoryWindow");
    EXPECT_EQ(Pieces(), pieces - 5);

    // What a hero wears goes only by its detail panel.
    Open();
    Do("tap Filters/Helmets\ntap Row_0/_eventButton\ntap btnForge\ntap btnDisassemble\ntap equipActors/Panel/btnConfirm\n"
       "tap btnOk_disassemble");
    TakeRewards();
    Play("see no window UIItemDetail\nsee no object Row_3\nback\nwait no window InventoryWindow");
    EXPECT_EQ(account().presetlist->front()->helmet, 0u);
    ExpectTheSameAtNextLogin();
}

TEST_F(Inventory, ANewPlayerTakesNothingApartYet) {
    rules.newAccounts = NewAccount::Taught;
    Enter();
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    Open();
    Play("see no object itemDisassembleBtn\nsee no object itemBatchDisassembleBtn\ntap Row_0/_eventButton\n"
         "wait window UIItemDetail\nsee no object btnForge");
}

TEST_F(Inventory, APieceIsReinforcedAndTheSwordGetsAJewel) {
    Seeded().state.itemlist->front()->jewelSlotCount = 1;
    Enter();
    Open();
    Play(
        "tap Filters/Helmets\ntap Row_3/_eventButton\ntap btnForge\ntap reinforce\nwait window SubWindow_Reinforce\n"
        "see text \"Level 15 / 15\"\nsee text \"Level 15 / 20\"\nsee text \"2 needed\"");
    Look("reinforce");
    Refuse("tap btnOk_reinforce");
    Do("tap btnOk_reinforce");
    Play("wait text \"can gain further levels\"\ntap Ok/Yes\nrun 0.5\nsee text \"Level 15 / 20\"\n"
         "tap btnForge\ntap reinforce\nwait text \"reach its max level\"\ntap closeEvent");
    EXPECT_EQ(std::pair(Owned(GDE_PriceType::Gold), Materials(5)), std::pair(50000 - 400, 48));

    const auto attack = [] {
        const Shared<ActorData> mark = ActorDataMgr::Instance()->FindActorDataByActorID(GameDB::ActorID_Mark);
        LobbyActor_Status status;
        status.Init(mark->actorScript(), mark->actorSerialID());
        return status.GetAttackPower();
    };
    const float plain = attack();
    Play(
        "tap Filters/Weapons\ntap Row_0/_eventButton\ntap jewelGroup/SocketLine\nwait window UIInvenJewel\nsee no text \"Chipped Topaz\"");
    Look("jewels");
    Refuse("tap Rows/JewelSlot_0\ntap btnOk_jewel");
    Do("tap Rows/JewelSlot_0\nsee text \"Set Chipped Ruby into\"\ntap btnOk_jewel");
    Play("see no window UIInvenJewel");
    EXPECT_FLOAT_EQ(attack(), plain + 8);

    Play(
        "tap btnForge\ntap btnJewel\ntap Panel/Topazes\ntap \"Chipped Topaz\"\ntap btnOk_jewel\nsee text \"will be lost\"");
    Look("jewel-warning");
    Play("back\nback\ntap btnForge\ntap btnJewel\ntap \"Chipped Topaz\"\ntap btnOk_jewel");
    Do("tap btnOk_jewel");
    EXPECT_FLOAT_EQ(attack(), plain);
    EXPECT_EQ(JewelItemMgr::Instance()->GetJewelItemByItemID(101)->_count, 4);

    // Another window takes all that was open off the back key.
    Play(
        "tap btnForge\ntap btnJewel\ntap \"Chipped Topaz\"\nopen Explore\nwait window ExploreWindow\nrun 0.2\nback\n"
        "wait window InventoryWindow\nsee no window UIItemDetail\ntap itemBatchDisassembleBtn\nopen Explore\n"
        "wait window ExploreWindow\nrun 0.2\nback\nwait window InventoryWindow\nsee no window ItemDisassemble\n"
        "back\nsee no window InventoryWindow");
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
    Play("tap Filters/Helmets\ntap Row_3/_eventButton\ntap btnForge\ntap reinforce\ntap btnOk_reinforce\n"
         "wait text \"not have enough whetstones\"\nback\nback");
    EXPECT_TRUE(Requests<CS_EquipItemReinforce>().empty());

    Do("tap Filters/Weapons\ntap Row_0/_eventButton\ntap jewelGroup/SocketLine\ntap Rows/JewelSlot_0\ntap btnOk_jewel");
    EXPECT_EQ(account().itemlist->front()->jewelSlotID2, 101);

    Do("back\ntap TabMaterial\ntap Filters/Consumables\ntap Row_0/_eventButton\nwait text \"can only use this once\"\ntap Ok/Yes\n"
       "run 0.5\ntap Row_1/_eventButton\ntap OkCancel/Yes");
    EXPECT_EQ(AccountMgr::Instance()->stamina(), 50);
    host->Order(GameHost::Refusal(1, "network_err_item"));
    Do("tap Filters/Packages\ntap Row_1/_eventButton\ntap OkCancel/Yes");
    EXPECT_EQ(Requests<CS_ItemUse>().back().idx, 9999u);
}

TEST_F(Inventory, TheJewelListLeadsToTheSmithyAndBackToWhereItWasOpened) {
    Seeded().state.itemlist->front()->jewelSlotCount = 1;
    Enter();
    Play(
        "open actorInfo\ntap Btn_Tab_Equip\nwait window HeroInfoWindow_Item\nrun 0.5\ntap equipSlots/Weapon\ntap btnForge\ntap btnJewel");
    Look("jewels-of-hero");
    Play(
        "tap MakeJewels\nwait window SmithyCraftJewelWindow\nrun 0.5\nback\nwait window HeroInfoWindow_Item\nrun 0.5\n"
        "tap equipSlots/Weapon\ntap btnForge\ntap btnJewel");
    Do("tap Rows/JewelSlot_0\ntap btnOk_jewel");
    Play("see no window UIInvenJewel\nsee no window UIItemDetail\nback\nsee no window HeroInfoWindow_Item");
    EXPECT_EQ(account().itemlist->front()->jewelSlotID1, 101);

    Play("back\nrun 1");
    Open();
    Play(
        "tap Row_0/_eventButton\ntap btnForge\ntap btnJewel\ntap MakeJewels\nwait window SmithyCraftJewelWindow\nrun 0.5");
    EXPECT_FALSE(*HeroInfoWindow::IsActiveEquipWindow);
    Play("back\nwait window InventoryWindow\nrun 0.2\nback\nsee no window InventoryWindow");
}

TEST_F(Inventory, WhoIsShortGoesToTheShopAndComesBackWithoutADeadPress) {
    Seeded().state.gold = 399;
    Seeded().state.diamond = 49;
    Enter();
    const auto leave = [&] {
        Play(
            "run 0.3\nback\nrun 0.3\nsee no window InventoryWindow\nback\nwait window SubWindow_GameQuit\nback\nrun 0.3");
    };
    const std::string reinforce =
        "tap Filters/Helmets\ntap Row_3/_eventButton\ntap btnForge\ntap reinforce\n";
    Open();
    Play(reinforce + "wait text Shop");
    Look("reinforce-short");
    Play("tap btnOk_reinforce\nwait window ShopWindow\nrun 0.3\nsee no window UIItemDetail");
    EXPECT_EQ(ShopMgr::Instance()->categoryType, GDE_ShopCategoryType::Gold);
    Do("tap ShopItem_11/Buy\ntap btnBuy");
    Play("tap Ok/Yes\nrun 0.5\nback\nwait window InventoryWindow\nsee no window SubWindow_Reinforce");
    leave();

    Open();
    Play("tap Expand\nwait text Shop");
    Look("expand-short");
    Play("tap btnOk_expand\nwait window ShopWindow\nrun 0.3");
    EXPECT_EQ(ShopMgr::Instance()->categoryType, GDE_ShopCategoryType::Gem);
    Play("back\nwait window InventoryWindow\nsee no window SubWindow_IncreaseInven");
    Do(reinforce + "tap btnOk_reinforce");
    Play("wait text \"can gain further levels\"\ntap Ok/Yes\nrun 0.5\nback");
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
    slowly(
        "tap Filters/Helmets\ntap Row_3/_eventButton\ntap btnForge\ntap reinforce\ntap btnOk_reinforce\nback\nback");
    Play("tap Ok/Yes\nrun 0.5\nsee no window UIItemDetail");
    slowly(
        "tap Filters/Weapons\ntap Row_0/_eventButton\ntap jewelGroup/SocketLine\ntap Rows/JewelSlot_0\ntap btnOk_jewel\nback");
    Play("see no window UIInvenJewel\nsee window UIItemDetail\nback");
    slowly(
        "tap TabMaterial\ntap Filters/Packages\ntap Row_0/_eventButton\ntap OkCancel/Yes\nrun 2 frames\nback");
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
    Play("see object Row_299");
    EXPECT_EQ(rows(), before);

    Play(
        "tap itemBatchDisassembleBtn\ntap _rareTooggle\nsee text 10/10\nwait text \"no more than 10\"\nback\n"
        "tap Expand\nwait text \"cannot be expanded\"\ntap Ok/Yes\nrun 0.5\nsee no window SubWindow_IncreaseInven\n"
        "back\nsee no window InventoryWindow");
}

}  // namespace
